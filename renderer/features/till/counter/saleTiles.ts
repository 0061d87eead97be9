import { orderedComponents } from '@/features/menu/combo'
import { formatStock } from '@/features/products/stockTexts'
import { normalizeIngredientOption, splitIngredientOptions } from '@/features/restaurant/ingredients'
import { knownIngredients, menuItemIngredients, type RestoCartCandidate } from '@/features/restaurant/restoCart'
import type { Ingredient } from '@/services/api/ingredients'
import type { MenuItem } from '@/services/api/menu'
import type { ServicePackage } from '@/services/api/packages'
import type { PosProduct } from '@/services/api/posCatalogue'
import { readNumber } from '@/utils/numbers'
import { compareTurkish } from '@/utils/text'
import type { PosProductEntry, PricesByKey } from './cart'

/** A product, dish or package, as the sale screen shows it. */
export interface SaleTile {
  entry: PosProductEntry
  detail?: string
  description?: string | null
  note?: string
}

const USUAL_VAT_RATE = 20

export function productTile(product: PosProduct): SaleTile {
  const { id, name, sku, barcode, vatRate = USUAL_VAT_RATE } = product
  const entry = {
    cartKey: id,
    name,
    salePrice: readNumber(product.salePrice),
    vatRate,
    productId: id,
    productGroupId: product.productGroupId ?? undefined,
    categoryName: product.categoryName,
    detail: sku,
    ingredients: (product.ingredients ?? []).map(normalizeIngredientOption),
    showExtraIngredients: product.showExtraIngredients,
    showRemovableIngredients: product.showRemovableIngredients,
  }
  return { entry, detail: sku || barcode, note: `Stok: ${formatStock(product.currentStock)}` }
}

export function packageTile(sold: ServicePackage): SaleTile {
  const detail = `${sold.sessionCount} seans · ${sold.validityDays} gün geçerli`
  const entry = {
    cartKey: `package-${sold.id}`,
    name: sold.name,
    salePrice: sold.price,
    vatRate: 0,
    productId: null,
    detail,
    ingredients: [],
    package: sold,
  }
  return { entry, detail, description: sold.description, note: 'Müşteri zorunlu' }
}

const dishKey = ({ id }: MenuItem) => `menu-${id}`

/** A dish that has lost its price keeps the old one in the carts. */
export const menuPrices = (menuItems: readonly MenuItem[]): PricesByKey =>
  new Map(menuItems.map(item => [dishKey(item), readNumber(item.price)]))

export function menuTile(
  item: MenuItem,
  ingredientsOfProduct: (productId: string) => RestoCartCandidate['ingredients'],
): SaleTile {
  const entry = {
    cartKey: dishKey(item),
    name: item.name,
    salePrice: readNumber(item.price),
    vatRate: 0,
    productId: item.productId ?? null,
    productGroupId: item.productGroupId ?? undefined,
    categoryName: item.categoryName ?? undefined,
    ingredients: knownIngredients({ ingredients: menuItemIngredients(item, ingredientsOfProduct) }),
    showExtraIngredients: item.showExtraIngredients,
    showRemovableIngredients: item.showRemovableIngredients,
    isMenuItem: true,
    comboComponents: orderedComponents(item),
  }
  return { entry, detail: item.categoryName || 'Menü', description: item.description }
}

/** Among other goods, a dish is marked as one. Its description is left out to save room. */
export const foundDishTile = (...dish: Parameters<typeof menuTile>): SaleTile => ({
  ...menuTile(...dish),
  description: undefined,
  note: 'Menü',
})

/** Categories whose products the kitchen can make with other ingredients. */
const FOOD_OR_DRINK = /yiyecek|gıda|içecek|icecek/i

/** Whether to ask for the ingredients before it goes into the cart. */
export function needsIngredientChoice(entry: PosProductEntry, allIngredients: readonly Ingredient[]): boolean {
  if (entry.package) return false
  if (allIngredients.length > 0 && FOOD_OR_DRINK.test(entry.categoryName ?? '')) return true
  const { removable, extras } = splitIngredientOptions(entry, allIngredients)
  return entry.isMenuItem === true && removable.length + extras.length > 0
}

export const POS_SORT_MODES = ['alpha', 'price-asc', 'price-desc'] as const
export type PosSortMode = (typeof POS_SORT_MODES)[number]

const priceOf = ({ entry }: SaleTile) => entry.salePrice ?? 0

const COMPARE = {
  alpha: (a, b) => compareTurkish(a.entry.name, b.entry.name),
  'price-asc': (a, b) => priceOf(a) - priceOf(b),
  'price-desc': (a, b) => priceOf(b) - priceOf(a),
} satisfies Record<PosSortMode, (a: SaleTile, b: SaleTile) => number>

export const sortTiles = (tiles: readonly SaleTile[], mode: PosSortMode) => tiles.toSorted(COMPARE[mode])
