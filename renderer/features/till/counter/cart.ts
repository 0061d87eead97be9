import { type Composed, type OrderLineIngredient, priceWithExtras } from '@/features/restaurant/ingredients'
import { withoutSentLines } from '@/features/restaurant/restoCart'
import type { ComboComponent } from '@/services/api/menu'
import type { ServicePackage } from '@/services/api/packages'
import { roundTo } from '@/utils/numbers'

/** The goods that a tile adds to the cart: a stock product, a dish or a package. Prices are in lira without VAT. */
export interface PosProductEntry extends Composed {
  /** Entries with the same key share a line of the cart. */
  cartKey: string
  name: string
  /** Undefined until the business sets a price. */
  salePrice?: number
  /** Percent. */
  vatRate: number
  /** The stock product; a package and some dishes have none. */
  productId: string | null
  productGroupId?: string
  categoryName?: string
  /** Shown in small print under the name. */
  detail?: string
  isMenuItem?: boolean
  package?: ServicePackage
  /** The parts of a dish that consists of several. */
  comboComponents?: ComboComponent[]
}

export interface PosCartLine {
  cartItemId: string
  product: PosProductEntry
  quantity: number
  /** Null until the cashier types a price. */
  unitPrice: number | null
  vatRate: number
  /** All ingredients that were offered, with the customer's choice. Undefined if the cashier wasn't asked to choose. */
  ingredients?: OrderLineIngredient[]
}

export type PosCart = readonly PosCartLine[]

const isPackageProduct = (product: PosProductEntry) => product.package !== undefined

export const hasPackage = (cart: PosCart) => cart.some(({ product }) => isPackageProduct(product))

const MAX_PACKAGES_PER_LINE = 100
const MAX_PACKAGES_PER_SALE = 200

const LINE_IS_FULL = `Tek satırda en fazla ${MAX_PACKAGES_PER_LINE} paket satılabilir.`
const SALE_IS_FULL = `Tek satışta en fazla ${MAX_PACKAGES_PER_SALE} paket satılabilir.`

export interface CartChange {
  cart: PosCart
  /** Why the change was made only in part, or not at all. */
  refusal?: string
}

const countPackages = (cart: PosCart) =>
  cart.reduce((count, { product, quantity }) => (isPackageProduct(product) ? count + quantity : count), 0)

const LEAST_QUANTITY = 0.01

/** "−" stops at the least quantity, from which "+" leads back to a whole piece. */
const stepFrom = (quantity: number, step: 1 | -1) =>
  Math.max(LEAST_QUANTITY, (quantity === LEAST_QUANTITY ? 0 : quantity) + step)

const withQuantity = (cart: PosCart, { cartItemId }: PosCartLine, quantity: number) =>
  cart.map(line => (line.cartItemId === cartItemId ? { ...line, quantity } : line))

/**
 * Why the cart can't be sold or sent yet. Without a price, the goods would be given away. Without a quantity, the
 * server would refuse the sale, and in an outage only after the customer has gone.
 */
export function cartRefusal(cart: PosCart): string | undefined {
  const namesOf = (isMeant: (line: PosCartLine) => boolean) =>
    cart
      .filter(isMeant)
      .map(({ product }) => product.name)
      .join(', ')
  const withoutPrice = namesOf(({ unitPrice }) => unitPrice === null)
  if (withoutPrice) return `Önce birim fiyatını girin: ${withoutPrice}`
  const withoutQuantity = namesOf(({ quantity }) => quantity === 0)
  return withoutQuantity ? `Önce adedini girin: ${withoutQuantity}` : undefined
}

const usualPrice = ({ salePrice }: PosProductEntry, ingredients?: OrderLineIngredient[]) =>
  salePrice === undefined ? null : priceWithExtras(salePrice, ingredients)

/** In lira. */
export type PricesByKey = ReadonlyMap<string, number | undefined>

/** A price that the cashier has typed stays, whatever the goods cost now. */
export const withNewPrices = (cart: PosCart, prices: PricesByKey): PosCart =>
  cart.map(line => {
    const { product, ingredients, unitPrice } = line
    const salePrice = prices.get(product.cartKey) ?? product.salePrice
    const isTyped = unitPrice !== usualPrice(product, ingredients)
    if (isTyped || salePrice === product.salePrice) return line
    const repriced = { ...product, salePrice }
    return { ...line, product: repriced, unitPrice: usualPrice(repriced, ingredients) }
  })

const hasLine = (cart: PosCart, { cartItemId }: PosCartLine) => cart.some(line => line.cartItemId === cartItemId)

/**
 * Adds a piece to the line that the cart has already, or a new line. Lines that are being sent get no more pieces: their
 * quantity and typed price are the former customer's.
 */
export function addToCart(cart: PosCart, product: PosProductEntry, beingSent: PosCart = []): CartChange {
  const same = cart.find(
    line => line.product.cartKey === product.cartKey && !line.ingredients && !hasLine(beingSent, line),
  )
  if (isPackageProduct(product)) {
    if (same && same.quantity >= MAX_PACKAGES_PER_LINE) return { cart, refusal: LINE_IS_FULL }
    if (countPackages(cart) >= MAX_PACKAGES_PER_SALE) return { cart, refusal: SALE_IS_FULL }
  }
  return { cart: same ? withQuantity(cart, same, stepFrom(same.quantity, 1)) : addLine(cart, product) }
}

/** The cart after a sale. Pieces that were added to its lines meanwhile have their usual price, or one typed since. */
export const withoutSold = (cart: PosCart, sold: PosCart): PosCart =>
  withoutSentLines(cart, sold).map(line => {
    const isOldPrice = sold.some(
      ({ cartItemId, unitPrice }) => cartItemId === line.cartItemId && unitPrice === line.unitPrice,
    )
    return isOldPrice ? { ...line, unitPrice: usualPrice(line.product, line.ingredients) } : line
  })

/** A dish whose ingredients were chosen always has a line of its own. */
export function addLine(cart: PosCart, product: PosProductEntry, ingredients?: OrderLineIngredient[]): PosCart {
  const unitPrice = usualPrice(product, ingredients)
  const { vatRate } = product
  return [...cart, { cartItemId: crypto.randomUUID(), product, quantity: 1, unitPrice, vatRate, ingredients }]
}

/** Goods are sold by the gram too, packages only whole. */
export function changeQuantity(cart: PosCart, line: PosCartLine, wanted: number): CartChange {
  if (!isPackageProduct(line.product)) return { cart: withQuantity(cart, line, roundTo(wanted, 3)) }
  const others = countPackages(cart.filter(({ cartItemId }) => cartItemId !== line.cartItemId))
  const roomInSale = Math.max(1, MAX_PACKAGES_PER_SALE - others)
  const most = Math.min(MAX_PACKAGES_PER_LINE, roomInSale)
  const whole = Math.max(1, Math.round(wanted))
  const refusal = roomInSale < MAX_PACKAGES_PER_LINE ? SALE_IS_FULL : LINE_IS_FULL
  return { cart: withQuantity(cart, line, Math.min(whole, most)), refusal: whole > most ? refusal : undefined }
}

/** The buttons beside the quantity. Only the bin removes a line. */
export const stepQuantity = (cart: PosCart, line: PosCartLine, step: 1 | -1) =>
  changeQuantity(cart, line, stepFrom(line.quantity, step))
