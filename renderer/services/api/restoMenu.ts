export {
  activeMenuCategoriesQuery,
  activeMenuItemsQuery,
  type ComboComponent,
  type MenuCategory,
  type MenuItem,
  type MenuItemIngredient,
} from './menu'
