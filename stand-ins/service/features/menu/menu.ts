/*
 * Keeps the menu's categories, subcategories and dishes, and ties each dish to the product that
 * serves as its stock card. The link is the dish's productId: through it a price change on the
 * card reaches the dish, and a sale of the card is resolved into the goods that leave the stock.
 * Reads go through inMenuOrder for the order and viewItem for the names and the cost, which are
 * worked out anew for each answer. The seed fills the tables from DEMO_MENU, category by category,
 * and gives dishes their stock cards last.
 */
import type { ComboComponent, MenuItemIngredient, RecipeLine } from '@/services/api/menu'
import { OnlineApprovalStatus } from '@/services/enums/approval'
import { MenuStockTrackingMode as Mode } from '@/services/enums/menu'
import { roundMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { DEMO_MENU, type DemoDish, dishPicture, PASSIVE_SUBCATEGORY } from '../../demo/menu'
import { feature, get } from '../../feature'
import { findNamed, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { describeProductGroups, productGroups } from '../printers/printers'
import { ingredients } from '../products/ingredients'
import { awaitingReview, LISTING } from '../products/onlineApproval'
import { addProduct, describeProducts, products } from '../products/products'
import { addDrawing } from '../shell/files'

export const menuCategories = table({
  name: '',
  description: '',
  imageUrl: null as string | null,
  displayOrder: 0,
  isActive: true,
})

export const menuSubcategories = table({
  menuCategoryId: '',
  name: '',
  imageUrl: null as string | null,
  displayOrder: 0,
  isActive: true,
})

/**
 * A null productId means that the dish has no stock card yet, and a null price that none is set.
 * Components count only for a combo, and recipeLines only in Recipe mode.
 */
export const menuItems = table({
  categoryId: '',
  subCategoryId: null as string | null,
  productId: null as string | null,
  productGroupId: null as string | null,
  name: '',
  description: '',
  imageUrl: null as string | null,
  imageUrl2: null as string | null,
  price: null as number | null,
  cost: 0,
  showPrice: true,
  showExtraIngredients: false,
  showRemovableIngredients: true,
  displayOrder: 0,
  isActive: true,
  isCombo: false,
  components: [] as ComboComponent[],
  ingredients: [] as MenuItemIngredient[],
  stockTrackingMode: Mode.Direct,
  recipeLines: [] as RecipeLine[],
  ...LISTING,
})
export type DemoMenuItem = RowOf<typeof menuItems>

export interface Goods {
  productId: string
  quantity: number
}

/** The dish that has this product as its stock card. */
export const dishOf = (tenant: Tenant, productId: string) =>
  menuItems(tenant).all.find(dish => dish.productId === productId)

/** Keeps the prices of a dish and of its stock card equal. They include VAT already. */
describeProducts({
  // The dish's values stand in for the card's own. A product that is no dish's stock card gives
  // undefined here.
  figures(tenant, { id }) {
    const dish = dishOf(tenant, id)
    return dish && { salePrice: dish.price, vatRate: 0, productGroupId: dish.productGroupId }
  },
  whenChanged(tenant, { id, salePrice }) {
    const dish = dishOf(tenant, id)
    // A dish without a price compares as 0, so a card saved with 0 leaves its price null instead
    // of turning it into a real price of zero.
    if (dish && salePrice !== (dish.price ?? 0)) dish.price = salePrice
  },
})

/** The goods that leave the stock with a sale: the ingredients of a dish, or the parts of a menu. */
export const soldGoods = (tenant: Tenant, { productId, quantity }: Goods): Goods[] =>
  partsOf(tenant, productId).map(part => ({ productId: part.productId, quantity: part.quantity * quantity }))

/**
 * Lists what one unit of the product takes from the stock; soldGoods then multiplies by the
 * quantity sold. For a combo the two call each other, so a component with a recipe is broken down
 * as well. With 2 menus sold, each with 1 soup that needs 0.08 of a product, the soup gives 0.08 ×
 * 1 and the menu 0.08 × 2 = 0.16.
 */
function partsOf(tenant: Tenant, productId: string): Goods[] {
  const item = dishOf(tenant, productId)
  if (item?.isCombo)
    return item.components.flatMap(({ componentMenuItemId, quantity }) => {
      // A component whose dish is gone or has no stock card takes nothing from the stock.
      const dish = menuItems(tenant).find(componentMenuItemId ?? '')
      return dish?.productId ? soldGoods(tenant, { productId: dish.productId, quantity }) : []
    })
  // Recipe lines are taken as they are and not broken down further. An ordinary product, or a dish
  // in Direct mode, leaves the stock as itself.
  return item?.stockTrackingMode === Mode.Recipe ? item.recipeLines : [{ productId, quantity: 1 }]
}

/**
 * Only a recipe has a computed cost; other dishes, combos included, keep the stored one. Each line
 * is rounded before the sum: 0.08 of a product bought at 50 adds 4. A product that is no longer
 * found adds 0.
 */
function costOf(tenant: Tenant, { stockTrackingMode, recipeLines, cost }: DemoMenuItem) {
  if (stockTrackingMode !== Mode.Recipe) return cost
  const priceOf = (productId: string) => products(tenant).find(productId)?.purchasePrice ?? 0
  return sumMoney(recipeLines.map(({ productId, quantity }) => roundMoney(quantity * priceOf(productId))))
}

/**
 * Shapes a dish for the client. The names are looked up at each call, so a renamed category or
 * product shows at once, and a missing one gives undefined. The recipe lines go out under the name
 * recipe.
 */
export function viewItem(item: DemoMenuItem, { tenant }: Pick<Call, 'tenant'>) {
  const { recipeLines, ...fields } = item
  return {
    ...fields,
    cost: costOf(tenant, item),
    categoryName: menuCategories(tenant).find(item.categoryId)?.name,
    subCategoryName: menuSubcategories(tenant).find(item.subCategoryId ?? '')?.name,
    productName: products(tenant).find(item.productId ?? '')?.name,
    productGroupName: productGroups(tenant).find(item.productGroupId ?? '')?.name,
    recipe: recipeLines,
    ingredients: item.ingredients.flatMap(part => {
      const ingredient = ingredients(tenant).find(part.ingredientId)
      // Deleted since.
      if (!ingredient) return []
      const { name, defaultPrice, isActive } = ingredient
      return { ...part, ingredientName: name, defaultPrice, isActive }
    }),
  }
}

const byOrder = (a: { displayOrder: number }, b: { displayOrder: number }) => a.displayOrder - b.displayOrder

/**
 * Sorts by the category's place first, then by the dish's own displayOrder; subcategories play no
 * part. Using the index rather than the category's displayOrder keeps two categories with equal
 * orders from mixing their dishes.
 */
export function inMenuOrder(tenant: Tenant) {
  const places = new Map(
    menuCategories(tenant)
      .all.toSorted(byOrder)
      .map(({ id }, index) => [id, index]),
  )
  // Dishes of an unknown category go last: with three categories at 0, 1 and 2, they get 3.
  const placeOf = ({ categoryId }: DemoMenuItem) => places.get(categoryId) ?? places.size
  return menuItems(tenant).all.toSorted((a, b) => placeOf(a) - placeOf(b) || byOrder(a, b))
}

/** Adds a stock card for the dish. Its portions aren't counted until the business switches that on. */
export function addStockCard(tenant: Tenant, item: DemoMenuItem) {
  // The purchase price is the cost at this moment, so a recipe must be on the item before the card
  // is made.
  const card = { name: item.name, purchasePrice: costOf(tenant, item), categoryId: 'food', trackStock: false }
  // Writes to the item itself, so callers must pass the table's row and not a copy. An item that
  // already has a card would be linked to the new one.
  item.productId = addProduct(tenant, card).id
}

/** Adds an item that the platform's staff must review. `addStockCard` adds its stock card. */
export const addMenuItem = (tenant: Tenant, details: Partial<DemoMenuItem>) =>
  menuItems(tenant).add({ ...details, ...awaitingReview(tenant, { isNew: true }) })

/** The category of that name, made if there is none. */
export function categoryNamed(tenant: Tenant, name: string) {
  const { all } = menuCategories(tenant)
  // The count of categories becomes the order of the new one, which puts it last as long as the
  // orders run from 0 without gaps.
  return all.find(category => category.name === name) ?? menuCategories(tenant).add({ name, displayOrder: all.length })
}

export const dishNamed = (tenant: Tenant, name: string) => findNamed(menuItems(tenant).all, name)

describeProductGroups((tenant, group) => ({
  menuItemCount: menuItems(tenant).all.filter(({ productGroupId }) => productGroupId === group.id).length,
}))

feature({
  routes: [
    get('/menu-categories', ({ tenant }) => menuCategories(tenant).all.toSorted(byOrder)),
    get('/menu-subcategories', ({ tenant, query }) => {
      // Without a category, or with an empty one, the subcategories of all categories are
      // returned.
      const categoryId = query.get('categoryId')
      // Counts inactive dishes too.
      const countOf = (id: string) => menuItems(tenant).all.filter(item => item.subCategoryId === id).length
      return menuSubcategories(tenant)
        .all.filter(({ menuCategoryId }) => !categoryId || menuCategoryId === categoryId)
        .map(subcategory => ({ ...subcategory, itemCount: countOf(subcategory.id) }))
    }),
    get('/menu-items', call => selectRows(inMenuOrder(call.tenant), call.query).map(item => viewItem(item, call))),
  ],
  // The product groups and products that DEMO_MENU names must exist by now, because idOf throws
  // for a name it can't find.
  seed: ({ service, restaurant }) => seedMenu(service, restaurant),
})

const idOf = (rows: { id: string; name: string }[], name: string) => {
  const row = rows.find(row => row.name === name)
  if (!row) throw new Error(`The demo has no "${name}"`)
  return row.id
}

function seedMenu(service: Service, tenant: Tenant) {
  // The group is a name to look up and not a field of the category, so it is taken out before the
  // rest is stored.
  for (const [displayOrder, { dishes, group, ...category }] of DEMO_MENU.entries()) {
    const { id: categoryId } = menuCategories(tenant).add({ ...category, displayOrder })
    const productGroupId = idOf(productGroups(tenant).all, group)
    for (const [index, [name, items]] of Object.entries(dishes).entries()) {
      const subcategory = {
        menuCategoryId: categoryId,
        name,
        displayOrder: index,
        isActive: name !== PASSIVE_SUBCATEGORY,
      }
      // Dishes listed under an empty name belong to the category directly, so no subcategory is
      // made for them.
      const subCategoryId = name ? menuSubcategories(tenant).add(subcategory).id : null
      for (const dish of items) addDish(service, tenant, dish, { categoryId, subCategoryId, productGroupId })
    }
  }
}

/**
 * Adds one demo dish and resolves the names in it to ids. A combo finds its components among the
 * dishes added so far, so it must come after them in DEMO_MENU.
 */
function addDish(
  service: Service,
  tenant: Tenant,
  { recipe, ingredients, components = [], refusal, hasPicture, hasNoStockCard, ...dish }: DemoDish,
  place: Pick<DemoMenuItem, 'categoryId' | 'subCategoryId' | 'productGroupId'>,
) {
  // Used before the new dish is in the table, so the first dish of a category gets displayOrder 0,
  // the second 1.
  const known = menuItems(tenant).all
  const item = menuItems(tenant).add({
    ...dish,
    ...place,
    displayOrder: known.filter(({ categoryId }) => categoryId === place.categoryId).length,
    isCombo: components.length > 0,
    components: components.map((part, displayOrder) => ({
      ...part,
      componentMenuItemId: known.find(({ name }) => name === part.componentName)?.id,
      extraPrice: 0,
      displayOrder,
    })),
    stockTrackingMode: recipe ? Mode.Recipe : Mode.Direct,
    recipeLines: Object.entries(recipe ?? {}).map(([name, quantity]) => {
      // The unit is copied from the product, since checkItem refuses a recipe line with a
      // different one when the dish is edited.
      const product = products(tenant).get(idOf(products(tenant).all, name))
      return { productId: product.id, quantity, unit: product.unit }
    }),
    ingredients: Object.entries(ingredients ?? {}).map(([ingredientId, isDefault]) => ({ ingredientId, isDefault })),
    showExtraIngredients: ingredients !== undefined,
  })
  // An undefined refusal keeps the approval state of LISTING. A non-empty text marks the dish as
  // rejected for that reason, and any other value as pending.
  if (refusal !== undefined) {
    const { Pending, Rejected } = OnlineApprovalStatus
    Object.assign(item, { onlineApprovalStatus: refusal ? Rejected : Pending, onlineApprovalReason: refusal })
  }
  // The picture's path contains the id, which exists only once the dish has been added.
  if (hasPicture) item.imageUrl = addDrawing(service, tenant, `menu-items/${item.id}`, dishPicture(item.name))
  // Dishes without a card are the ones that /menu-items/without-product lists and sync-stock
  // completes.
  if (!hasNoStockCard) addStockCard(tenant, item)
}
