import { roundTo } from '@/utils/numbers'
import type { ExchangeRates } from './documentLines'

/** A unit price in three currencies, converted by the document's rates. */
export interface EntryPrices extends ExchangeRates {
  lira: number
  /**
   * Currency of the price that was typed last. That price stays when a rate changes, and the others are computed from
   * it.
   */
  typed: 'lira' | Currency
}

export type Currency = keyof ExchangeRates

export const NO_PRICES: EntryPrices = { lira: 0, eur: 0, usd: 0, typed: 'lira' }

/** A line that is being entered and isn't part of the document yet. */
export interface EnteredLine {
  productId: string
  quantity: number
  discountRate: number
  vatRate: number
  prices: EntryPrices
}

/** A price that was typed while the product was still being searched stays. Another product brings its `own` prices. */
export const pricesOfProduct = ({ productId, prices }: EnteredLine, own: EntryPrices) =>
  productId === '' && prices[prices.typed] > 0 ? prices : own

const USUAL_VAT_RATE = 20

/** A VAT rate that was chosen while the product was still being searched stays. Another product brings its `own`. */
export const vatOfProduct = (line: Pick<EnteredLine, 'productId' | 'vatRate'>, own?: number) =>
  line.productId === '' && line.vatRate !== USUAL_VAT_RATE ? line.vatRate : (own ?? USUAL_VAT_RATE)

/** A line without its product. What the product has brought goes with it. */
export const NO_PRODUCT = { productId: '', prices: NO_PRICES, vatRate: USUAL_VAT_RATE }

export const EMPTY_LINE: EnteredLine = { ...NO_PRODUCT, quantity: 1, discountRate: 0 }

/** Whether something was entered. The product may be missing: its search is still under way, or found several. */
export const isLineBegun = ({ productId, quantity, prices }: EnteredLine) =>
  productId !== '' || ![0, EMPTY_LINE.quantity].includes(quantity) || prices[prices.typed] > 0

const inCurrency = (lira: number, rate: number, before: number) => (rate > 0 ? roundTo(lira / rate, 4) : before)

export const withLira = (before: EntryPrices, lira: number, rates: ExchangeRates): EntryPrices => ({
  typed: 'lira',
  lira,
  eur: inCurrency(lira, rates.eur, before.eur),
  usd: inCurrency(lira, rates.usd, before.usd),
})

/**
 * Sets a price in foreign currency, which stays as it was typed although the lira price computed from it is rounded.
 */
export function withForeign(
  before: EntryPrices,
  currency: Currency,
  price: number,
  rates: ExchangeRates,
  liraDecimals = 2,
): EntryPrices {
  const rate = rates[currency]
  const prices = rate > 0 ? withLira(before, roundTo(price * rate, liraDecimals), rates) : before
  return { ...prices, [currency]: price, typed: price > 0 ? currency : 'lira' }
}

/** Updates the prices after a change of one currency's rate. */
export function withRate(
  before: EntryPrices,
  currency: Currency,
  rates: ExchangeRates,
  liraDecimals?: number,
): EntryPrices {
  if (before.typed === currency) return withForeign(before, currency, before[currency], rates, liraDecimals)
  return before.lira > 0
    ? { ...before, [currency]: inCurrency(before.lira, rates[currency], before[currency]) }
    : before
}
