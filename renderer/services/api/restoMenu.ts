import { queryOptions } from '@tanstack/react-query'
import { get } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

export interface MenuCategory {
  id: string
  name: string
  isActive: boolean
}

/** What a dish comes with, or what can be added to it. */
export interface MenuItemIngredient {
  ingredientId: string
  ingredientName?: string
  defaultPrice?: number
  /** False costs extra. */
  isDefault?: boolean
  isActive?: boolean
}

/** One dish or drink of a menu that is sold at one price. */
export interface ComboComponent {
  componentMenuItemId?: string | null
  componentName: string
  quantity: number
  productGroupId?: string | null
  displayOrder: number
}

export interface MenuItem {
  id: string
  name: string
  categoryId: string
  categoryName?: string | null
  description?: string | null
  /** In lira with VAT; missing until somebody sets it. */
  price?: number | null
  isActive: boolean
  /** The stock product behind it. */
  productId?: string | null
  productGroupId?: string | null
  /** Both are offered unless they are false. */
  showExtraIngredients?: boolean
  showRemovableIngredients?: boolean
  ingredients?: MenuItemIngredient[]
  isCombo?: boolean
  components?: ComboComponent[]
}

/** What can be ordered now. The menu changes elsewhere. */
export const activeMenuItemsQuery = () =>
  queryOptions({
    queryKey: ['menuItems-resto'],
    queryFn: async () => normalizeListResponse((await get<AnyList<MenuItem>>('/menu-items')).data).items,
    select: onlyActive,
    staleTime: 0,
  })

export const activeMenuCategoriesQuery = () =>
  queryOptions({
    queryKey: ['menuCategories-resto'],
    queryFn: async () => normalizeListResponse((await get<AnyList<MenuCategory>>('/menu-categories')).data).items,
    select: onlyActive,
    staleTime: 0,
  })

const onlyActive = <Row extends { isActive: boolean }>(rows: Row[]) => rows.filter(({ isActive }) => isActive)
