import { orderedComponents } from '@/features/menu/combo'
import type { Ingredient } from '@/services/api/ingredients'
import type { ComboComponent, MenuItem } from '@/services/api/menu'
import type { PosProduct } from '@/services/api/posCatalogue'
import { documentAmounts } from '@/utils/lineAmounts'
import { readNumber, withoutNoise } from '@/utils/numbers'
import {
  type Composed,
  type IngredientOption,
  normalizeIngredientOption,
  type OrderLineIngredient,
  priceWithExtras,
} from './ingredients'

/** A menu item, or a stock product that the search found, before it is added to the cart. */
export interface RestoCartCandidate extends Omit<Composed, 'ingredients'> {
  /** Candidates with the same id are added to the same line of the cart. */
  id: string
  name: string
  productId?: string
  productGroupId?: string
  /** In lira. Undefined when no price was set. */
  salePrice?: number
  vatRate: number
  unit: string
  ingredients: readonly IngredientOption[] | MissingIngredients
  /** The dishes of a combo, in their order. Undefined for a single dish. */
  comboComponents?: ComboComponent[]
}

/** Why a product's ingredients aren't known. */
type MissingIngredients = 'loading' | 'unavailable'

export interface RestoCartLine {
  cartItemId: string
  mergeKey: string
  name: string
  productId?: string
  productGroupId?: string
  quantity: number
  /** In lira without VAT, extras included. */
  unitPrice: number
  vatRate: number
  unit: string
  note?: string
  /** The guest at the table who ordered it; null for the whole table. */
  restoTableCustomerId?: string | null
  /** All ingredients that were offered, with the guest's choice. Undefined when the waiter wasn't asked to choose. */
  ingredients?: OrderLineIngredient[]
  comboComponents?: ComboComponent[]
}

export const RESTO_CART_PRICE_MISSING_TEXT =
  'Bu ürünün fiyatı tanımlı değil, sepete eklenemedi. Önce ürüne fiyat girin.'

type IngredientsOfProduct = (productId: string) => RestoCartCandidate['ingredients']

export function menuItemIngredients(
  { ingredients, productId }: MenuItem,
  ingredientsOfProduct: IngredientsOfProduct,
): RestoCartCandidate['ingredients'] {
  if (ingredients?.length)
    return ingredients.filter(({ isActive }) => isActive !== false).map(normalizeIngredientOption)
  return productId ? ingredientsOfProduct(productId) : []
}

export const toRestoCartCandidate = (
  item: MenuItem,
  ingredientsOfProduct: IngredientsOfProduct,
): RestoCartCandidate => ({
  id: item.id,
  name: item.name,
  productId: item.productId ?? undefined,
  productGroupId: item.productGroupId ?? undefined,
  salePrice: readNumber(item.price),
  vatRate: 0,
  unit: 'Adet',
  showExtraIngredients: item.showExtraIngredients,
  showRemovableIngredients: item.showRemovableIngredients,
  ingredients: menuItemIngredients(item, ingredientsOfProduct),
  comboComponents: orderedComponents(item),
})

export const productToRestoCartCandidate = (product: PosProduct): RestoCartCandidate => ({
  id: product.id,
  name: product.name,
  productId: product.id,
  productGroupId: product.productGroupId ?? undefined,
  salePrice: readNumber(product.salePrice),
  vatRate: product.vatRate ?? 0,
  unit: product.unit,
  showExtraIngredients: product.showExtraIngredients,
  showRemovableIngredients: product.showRemovableIngredients,
  ingredients: (product.ingredients ?? []).map(normalizeIngredientOption),
})

type RestoCartAddDecision =
  'price-missing' | 'ingredients-unavailable' | 'ingredients-loading' | 'choose-ingredients' | 'add-direct'

/** Whether a tap adds the dish, asks for its ingredients first, or says why neither works. */
export function decideRestoCartAdd(
  candidate: RestoCartCandidate,
  allIngredients: readonly Ingredient[],
): RestoCartAddDecision {
  const { ingredients, salePrice, comboComponents } = candidate
  if (salePrice === undefined) return 'price-missing'
  const offersRemoval = candidate.showRemovableIngredients !== false
  if (offersRemoval && ingredients === 'unavailable' && !comboComponents) return 'ingredients-unavailable'
  if (offersRemoval && ingredients === 'loading') return 'ingredients-loading'
  const canRemove = offersRemoval && knownIngredients(candidate).some(({ isDefault }) => isDefault)
  const canAdd = candidate.showExtraIngredients !== false && allIngredients.length > 0
  return canRemove || canAdd ? 'choose-ingredients' : 'add-direct'
}

export const knownIngredients = ({ ingredients }: Pick<RestoCartCandidate, 'ingredients'>) =>
  typeof ingredients === 'string' ? [] : ingredients

/** A combo, or a dish whose ingredients were chosen, never joins a line that is there already. */
const canMerge = ({ ingredients, comboComponents }: Pick<RestoCartLine, 'ingredients' | 'comboComponents'>) =>
  !ingredients?.length && !comboComponents

export function addToRestoCart(
  cart: readonly RestoCartLine[],
  candidate: RestoCartCandidate,
  ingredients?: OrderLineIngredient[],
): readonly RestoCartLine[] {
  const { id: mergeKey, name, productId, productGroupId, salePrice, vatRate, unit, comboComponents } = candidate
  if (salePrice === undefined) return cart
  // A guest pays only for pieces that were given to them.
  const same = cart.find(line => line.mergeKey === mergeKey && !line.restoTableCustomerId && canMerge(line))
  if (same && canMerge({ ingredients, comboComponents })) return changeCartQuantity(cart, same.cartItemId, 1)
  const unitPrice = priceWithExtras(salePrice, ingredients)
  return [
    ...cart,
    {
      cartItemId: crypto.randomUUID(),
      mergeKey,
      name,
      productId,
      productGroupId,
      quantity: 1,
      unitPrice,
      vatRate,
      unit,
      ingredients,
      comboComponents,
    },
  ]
}

const changeLine = (cart: readonly RestoCartLine[], cartItemId: string, change: Partial<RestoCartLine>) =>
  cart.map(line => (line.cartItemId === cartItemId ? { ...line, ...change } : line))

/** A line without a piece left is removed. */
export const changeCartQuantity = (cart: readonly RestoCartLine[], cartItemId: string, delta: number) =>
  cart
    .map(line => (line.cartItemId === cartItemId ? { ...line, quantity: line.quantity + delta } : line))
    .filter(({ quantity }) => quantity > 0)

export const removeCartLine = <Line extends Pick<RestoCartLine, 'cartItemId'>>(
  cart: readonly Line[],
  cartItemId: string,
): readonly Line[] => cart.filter(line => line.cartItemId !== cartItemId)

export const setCartLineNote = (cart: readonly RestoCartLine[], cartItemId: string, note: string) =>
  changeLine(cart, cartItemId, { note })

export const setCartLineParticipant = (
  cart: readonly RestoCartLine[],
  cartItemId: string,
  restoTableCustomerId: string | null,
) => changeLine(cart, cartItemId, { restoTableCustomerId })

/** Lines of a guest who has left the table go to the whole table. */
export const withoutParticipant = (cart: readonly RestoCartLine[], participantId: string) =>
  cart.map(line => (line.restoTableCustomerId === participantId ? { ...line, restoTableCustomerId: null } : line))

/** Lines of guests whom a colleague has removed go to the whole table. */
export const withGuestsAtTable = (cart: readonly RestoCartLine[], guests: readonly { id: string }[]) =>
  cart.map(line =>
    guests.some(({ id }) => id === line.restoTableCustomerId) ? line : { ...line, restoTableCustomerId: null },
  )

/** The lines with the menu's current prices. Extras keep the price at which they were chosen. */
export function atMenuPrices(cart: readonly RestoCartLine[], menuItems: readonly MenuItem[]) {
  const prices = new Map(menuItems.map(({ id, price }) => [id, readNumber(price)]))
  return cart.map(line => {
    const price = prices.get(line.mergeKey)
    const unitPrice = price === undefined ? line.unitPrice : priceWithExtras(price, line.ingredients)
    return unitPrice === line.unitPrice ? line : { ...line, unitPrice }
  })
}

/** With VAT: the amount by which the check will grow. */
export const restoCartTotal = (cart: readonly RestoCartLine[]) => documentAmounts(cart).total

/** The cart after an order was sent. Lines and pieces that were added while the request was under way stay. */
export const withoutSentLines = <Line extends Pick<RestoCartLine, 'cartItemId' | 'quantity'>>(
  cart: readonly Line[],
  sent: readonly Line[],
): readonly Line[] => {
  const sentQuantity = new Map(sent.map(({ cartItemId, quantity }) => [cartItemId, quantity]))
  return cart
    .map(line => ({ ...line, quantity: withoutNoise(line.quantity - (sentQuantity.get(line.cartItemId) ?? 0)) }))
    .filter(({ cartItemId, quantity }) => quantity > 0 || !sentQuantity.has(cartItemId))
}

export const restoCartItemCount = (cart: readonly RestoCartLine[]) =>
  cart.reduce((count, { quantity }) => count + quantity, 0)
