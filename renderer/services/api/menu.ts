import { queryOptions } from '@tanstack/react-query'
import type { OnlineApprovalStatus } from '../enums/approval'
import type { MenuStockTrackingMode } from '../enums/menu'
import { type CallOptions, get, getList, once, path, post, put, quiet, remove, upload } from '../http/calls'
import { writesAt } from '../http/records'

export interface MenuCategory {
  id: string
  name: string
  description?: string | null
  /** Object names, as all pictures of the menu. */
  imageUrl?: string | null
  displayOrder?: number
  isActive: boolean
}

type MenuCategoryInput = Omit<MenuCategory, 'id' | 'isActive'> & { isActive?: boolean }

export interface MenuSubcategory {
  id: string
  name: string
  imageUrl?: string | null
  displayOrder: number
  isActive: boolean
  itemCount?: number
}

type MenuSubcategoryInput = Pick<MenuSubcategory, 'name' | 'imageUrl' | 'displayOrder'>

/** What a dish comes with, or what can be added to it. */
export interface MenuItemIngredient {
  ingredientId: string
  ingredientName?: string
  defaultPrice?: number
  /** It comes with the dish; false: it costs extra. */
  isDefault?: boolean
  isActive?: boolean
}

/** One dish or drink of a menu that is sold at one price. */
export interface ComboComponent {
  /** The menu item that it is; none for something that isn't sold by itself. */
  componentMenuItemId?: string | null
  componentName: string
  quantity: number
  /** In lira, on top of the menu's price. */
  extraPrice?: number
  /** Whose printer gets its kitchen ticket; none: the usual kitchen printer. */
  productGroupId?: string | null
  displayOrder: number
}

/** So much of a stock product goes into one portion. */
export interface RecipeLine {
  productId: string
  quantity: number
  /** The product's own. */
  unit: string
}

export interface MenuItem {
  id: string
  name: string
  categoryId: string
  categoryName?: string | null
  subCategoryId?: string | null
  subCategoryName?: string | null
  description?: string | null
  imageUrl?: string | null
  imageUrl2?: string | null
  /** In lira with VAT; missing until somebody sets it. */
  price?: number | null
  cost?: number | null
  /** Whether guests see it. */
  showPrice?: boolean
  displayOrder?: number
  isActive: boolean
  /** The stock product behind it; the server links them. */
  productId?: string | null
  productName?: string | null
  /** Where it is made. */
  productGroupId?: string | null
  productGroupName?: string | null
  /** Both are offered unless they are false. */
  showExtraIngredients?: boolean
  showRemovableIngredients?: boolean
  ingredients?: MenuItemIngredient[]
  isCombo?: boolean
  components?: ComboComponent[]
  stockTrackingMode?: MenuStockTrackingMode
  recipe?: RecipeLine[]
  /** Missing while the server runs no approvals. */
  onlineApprovalStatus?: OnlineApprovalStatus | null
  onlineApprovalReason?: string | null
}

/** All of an item but its stock product. A text or picture that is left out is cleared. */
export interface MenuItemInput
  extends Pick<MenuItem, 'categoryId' | 'name' | 'productGroupId' | 'description' | 'imageUrl' | 'imageUrl2'> {
  subCategoryId: string | null
  price: number | null
  cost: number
  showPrice: boolean
  showExtraIngredients: boolean
  showRemovableIngredients: boolean
  displayOrder: number
  /** New items are active. */
  isActive?: boolean
  isCombo: boolean
  components: ComboComponent[]
  ingredients: Pick<MenuItemIngredient, 'ingredientId' | 'isDefault'>[]
  stockTrackingMode: MenuStockTrackingMode
  recipeLines: RecipeLine[]
}

interface MenuImportResult {
  imported?: number
  skipped?: number
  categoriesCreated?: number
}

/** An item that was read from a printed menu, but stays hidden until somebody has looked at it. */
export interface MenuScanReviewItem {
  /** Of the menu item. */
  id: string
  name: string
  categoryName: string
  price: number | null
  note?: string | null
  reason: string
  /** All of them, where there are several. */
  reasons?: string[]
  /** The reason in the user's words. */
  reasonText: string
}

export interface MenuScanResult {
  imported: number
  categoriesCreated: number
  skippedDuplicates: number
  needsReviewCount: number
  createdCategories: string[]
  /** Items that were on several photos. */
  duplicatesInScan: number
  needsReview: MenuScanReviewItem[]
  /** What the menu held already, with the item that it was taken for. */
  skipped: { name: string; existingName: string; existingCategoryName?: string | null }[]
  warnings: string[]
}

/** Reading fifteen pages takes the server minutes. */
const MENU_SCAN_TIMEOUT_MS = 290_000

export const menuCategoriesApi = {
  getAll: () => getList<MenuCategory>('/menu-categories'),
  ...writesAt<MenuCategoryInput>('/menu-categories'),
  importExcel: (file: File, idempotencyKey?: string) =>
    upload<MenuImportResult>('/menu-categories/import-excel', 'file', file, once(idempotencyKey)),
}

export const menuSubcategoriesApi = {
  getAll: (categoryId?: string) => getList<MenuSubcategory>('/menu-subcategories', { categoryId }),
  create: (data: MenuSubcategoryInput & { menuCategoryId: string }, idempotencyKey?: string) =>
    post('/menu-subcategories', data, once(idempotencyKey)),
  update: (id: string, data: MenuSubcategoryInput & { isActive: boolean }) =>
    put(path`/menu-subcategories/${id}`, data),
  delete: (id: string) => remove(path`/menu-subcategories/${id}`),
}

export const menuItemsApi = {
  getAll: (categoryId?: string, options?: CallOptions) => getList<MenuItem>('/menu-items', { categoryId }, options),
  ...writesAt<MenuItemInput>('/menu-items'),
  reorder: (ids: string[]) => post('/menu-items/reorder', { ids }),
  getWithoutProduct: () => get<{ items?: MenuItem[] }>('/menu-items/without-product'),
  /** Makes stock products for these items, or for all that have none. */
  syncStock: (ids: string[] | null = null, idempotencyKey?: string) =>
    post<{ createdCount?: number }>('/menu-items/sync-stock', { ids }, once(idempotencyKey)),
  bulkProductGroup: (menuItemIds: string[], productGroupId: string | null) =>
    post<{ updatedCount?: number }>('/menu-items/bulk-product-group', { menuItemIds, productGroupId }),
  importExcel: (file: File, idempotencyKey?: string) =>
    upload<MenuImportResult>('/menu-items/import-excel', 'file', file, once(idempotencyKey)),
  /** Reads photos or PDFs of a printed menu into this one. */
  scanImport: (files: readonly File[]) =>
    upload<MenuScanResult>('/menu-items/scan-import', 'files', files, { ...quiet, timeout: MENU_SCAN_TIMEOUT_MS }),
}

/** The menu changes on other computers too: every query of it asks anew when a screen shows it. */
export const menuCategoriesQuery = () =>
  queryOptions({
    queryKey: ['menuCategories'],
    queryFn: () => menuCategoriesApi.getAll(),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

export const menuSubcategoriesQuery = (categoryId: string) =>
  queryOptions({
    queryKey: ['menuSubCategories', categoryId],
    queryFn: async () =>
      (await menuSubcategoriesApi.getAll(categoryId)).toSorted((a, b) => a.displayOrder - b.displayOrder),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

/** Of one category, or of all with null. */
export const menuItemsQuery = (categoryId: string | null = null, options?: CallOptions) =>
  queryOptions({
    queryKey: ['menuItems', categoryId],
    queryFn: () => menuItemsApi.getAll(categoryId ?? undefined, options),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

/** One item as it is now, for a form that sends all of it back. The server has them in its list only. */
export const menuItemQuery = (id: string) =>
  queryOptions({
    queryKey: ['menuItem', id],
    async queryFn() {
      const item = (await menuItemsApi.getAll()).find(other => other.id === id)
      if (!item) throw new Error(`The menu has no item ${id}`)
      return item
    },
    meta: { shows: ['products'] },
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  })

/** What can be ordered now. */
export const activeMenuItemsQuery = () => queryOptions({ ...menuItemsQuery(), select: onlyActive })
export const activeMenuCategoriesQuery = () => queryOptions({ ...menuCategoriesQuery(), select: onlyActive })

const onlyActive = <Row extends { isActive: boolean }>(rows: Row[]) => rows.filter(({ isActive }) => isActive)
