import type { PriceHistoryEntry, SupplierPriceSummary } from '@/services/api/supplierMappings'
import { formatIsoDateDotted } from '@/utils/days'
import { roundTo } from '@/utils/numbers'

export type Currency = 'TRY' | 'EUR' | 'USD'

export const CURRENCY_SIGNS: Record<Currency, string> = { TRY: '₺', EUR: '€', USD: '$' }

/** Lira for one euro or dollar, as typed by the user. 0 if no rate is typed. */
export type ManualRates = Record<'EUR' | 'USD', number>

const inCurrency = (lira: number, rate: number) => (rate > 0 ? roundTo(lira / rate, 4) : null)

/** The paid price in the chosen currency. Null if no exchange rate is known. */
export function convertPriceToCurrency(entry: PriceHistoryEntry, currency: Currency, rates: ManualRates) {
  const lira = entry.unitPrice ?? 0
  if (currency === 'TRY') return lira
  const [price, rate] =
    currency === 'EUR' ? [entry.eurUnitPrice, entry.eurExchangeRate] : [entry.usdUnitPrice, entry.usdExchangeRate]
  return price || inCurrency(lira, rate || rates[currency])
}

const PREFIXES = { EUR: 'eur', USD: 'usd' } as const

/** One figure of a supplier's summary, in the chosen currency. */
export function summaryPrice(
  summary: SupplierPriceSummary,
  figure: 'Average' | 'Min' | 'Max' | 'Last',
  currency: Currency,
  rates: ManualRates,
) {
  const lira = summary[`${figure.toLowerCase() as Lowercase<typeof figure>}Price`] ?? 0
  if (currency === 'TRY') return lira
  return summary[`${PREFIXES[currency]}${figure}Price`] || inCurrency(lira, rates[currency])
}

const UNKNOWN_SUPPLIER = 'Bilinmiyor'

/** A day of the chart, with the price of each supplier who sold that day. */
interface ChartDay {
  day: string
  prices: Record<string, number>
}

/** The last price of each supplier and day. */
export function chartOf(history: readonly PriceHistoryEntry[], priceOf: (entry: PriceHistoryEntry) => number | null) {
  const days = new Map<string, ChartDay>()
  const suppliers = new Set<string>()
  for (const entry of history
    .filter(({ date }) => date)
    .toSorted((a, b) => (a.date ?? '').localeCompare(b.date ?? ''))) {
    const name = entry.supplierName || UNKNOWN_SUPPLIER
    const day = formatIsoDateDotted(entry.date)
    const price = priceOf(entry)
    suppliers.add(name)
    const point = days.get(day) ?? { day, prices: {} }
    days.set(day, point)
    if (price !== null) point.prices[name] = price
  }
  return { days: [...days.values()], suppliers: [...suppliers] }
}

export const newestFirst = (history: readonly PriceHistoryEntry[]) =>
  history.toSorted((a, b) => (b.date ?? '').localeCompare(a.date ?? ''))
