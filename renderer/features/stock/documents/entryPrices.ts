import { roundTo } from '@/utils/numbers'
import type { ExchangeRates } from '../documentLines'

/** A unit price in three currencies. They follow one another by the document's rates. */
interface EntryPrices extends ExchangeRates {
  lira: number
}

export type Currency = keyof ExchangeRates

const inCurrency = (lira: number, rate: number, before: number) => (rate > 0 ? roundTo(lira / rate, 4) : before)

export const withLira = (before: EntryPrices, lira: number, rates: ExchangeRates): EntryPrices => ({
  lira,
  eur: inCurrency(lira, rates.eur, before.eur),
  usd: inCurrency(lira, rates.usd, before.usd),
})

/** The price stays as it was typed, although the lira price made of it has only two decimals. */
export function withForeign(before: EntryPrices, currency: Currency, price: number, rates: ExchangeRates): EntryPrices {
  const rate = rates[currency]
  const prices = rate > 0 ? withLira(before, roundTo(price * rate, 2), rates) : before
  return { ...prices, [currency]: price }
}

/** A new rate changes the foreign price, never the one in lira. */
export const withRate = (before: EntryPrices, currency: Currency, rate: number): EntryPrices =>
  before.lira > 0 ? { ...before, [currency]: inCurrency(before.lira, rate, before[currency]) } : before
