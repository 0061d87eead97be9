import type { ExchangeRates } from '@/features/documentParts/documentLines'
import {
  type EnteredLine,
  NO_PRICES,
  pricesOfProduct,
  vatOfProduct,
  withLira,
} from '@/features/documentParts/entryPrices'
import type { Product } from '@/services/api/products'
import type { QuoteInput, QuoteLine } from '@/services/api/quotes'
import { roundTo } from '@/utils/numbers'

/** A line of the form. Its rates are those of the day it was added, and stay. */
export interface QuoteDraftLine {
  key: string
  productId: string
  productName: string
  quantity: number
  /** In lira. */
  unitPrice: number
  discountRate: number
  vatRate: number
  description: string
  eurUnitPrice?: number
  eurExchangeRate?: number
  usdUnitPrice?: number
  usdExchangeRate?: number
}

export const toDraftLine = (line: QuoteLine): QuoteDraftLine => ({
  key: line.id,
  productId: line.productId,
  productName: line.productName,
  quantity: line.quantity,
  unitPrice: line.unitPrice,
  discountRate: line.discountRate ?? 0,
  vatRate: line.vatRate ?? 0,
  description: line.description ?? '',
  eurUnitPrice: line.eurUnitPrice || undefined,
  eurExchangeRate: line.eurExchangeRate || undefined,
  usdUnitPrice: line.usdUnitPrice || undefined,
  usdExchangeRate: line.usdExchangeRate || undefined,
})

/** The rates with which a quote was made: those of its first line that has any. */
export const ratesOf = (lines: readonly QuoteDraftLine[]): ExchangeRates => ({
  eur: lines.find(({ eurExchangeRate = 0 }) => eurExchangeRate > 0)?.eurExchangeRate ?? 0,
  usd: lines.find(({ usdExchangeRate = 0 }) => usdExchangeRate > 0)?.usdExchangeRate ?? 0,
})

type OfProduct = [product: Product, priceField: 'salePrice' | 'purchasePrice', rates: ExchangeRates]

/** Another product brings its own prices, in all currencies. */
export const withEntryProduct = (
  entry: EnteredLine,
  ...[{ id, vatRate, ...product }, priceField, rates]: OfProduct
): EnteredLine => ({
  ...entry,
  productId: id,
  vatRate: vatOfProduct(entry, vatRate),
  prices: pricesOfProduct(entry, withLira(NO_PRICES, product[priceField] ?? 0, rates)),
})

/** An emptied lira price stands for the product's own. */
export function withPrice(entry: EnteredLine, ...product: OfProduct): EnteredLine {
  const { lira, eur, usd } = entry.prices
  if (lira > 0) return entry
  const { prices } = withEntryProduct(entry, ...product)
  return { ...entry, prices: { ...prices, eur: eur || prices.eur, usd: usd || prices.usd } }
}

let lastKey = 0

/** A product that is already in the quote adds its quantity to the existing line. */
export function addEntry(
  lines: readonly QuoteDraftLine[],
  { productId, quantity, discountRate, vatRate, prices }: EnteredLine,
  productName: string,
  rates: ExchangeRates,
): QuoteDraftLine[] {
  if (lines.some(line => line.productId === productId))
    return lines.map(line => (line.productId === productId ? { ...line, quantity: line.quantity + quantity } : line))
  const added: QuoteDraftLine = {
    key: `qi-${++lastKey}`,
    productId,
    productName,
    quantity,
    unitPrice: prices.lira,
    discountRate,
    vatRate,
    description: '',
    eurUnitPrice: prices.eur || undefined,
    eurExchangeRate: rates.eur || undefined,
    usdUnitPrice: prices.usd || undefined,
    usdExchangeRate: rates.usd || undefined,
  }
  return [...lines, added]
}

const inCurrency = (lira: number, rate = 0) => (rate > 0 ? { price: roundTo(lira / rate, 4) } : null)

/** A changed price also changes the line's prices in the other currencies, by the line's own rates. */
export function changeLine(line: QuoteDraftLine, change: Partial<QuoteDraftLine>): QuoteDraftLine {
  const next = { ...line, ...change }
  const { eurExchangeRate: eurRate = 0, usdExchangeRate: usdRate = 0 } = line
  if (change.unitPrice === undefined) {
    const { eurUnitPrice: eur, usdUnitPrice: usd } = change
    if (eur !== undefined && eurRate > 0) next.unitPrice = roundTo(eur * eurRate, 2)
    else if (usd !== undefined && usdRate > 0) next.unitPrice = roundTo(usd * usdRate, 2)
    else return next
  }
  const [inEuro, inDollar] = [inCurrency(next.unitPrice, eurRate), inCurrency(next.unitPrice, usdRate)]
  if (inEuro && change.eurUnitPrice === undefined) next.eurUnitPrice = inEuro.price
  if (inDollar && change.usdUnitPrice === undefined) next.usdUnitPrice = inDollar.price
  return next
}

/** Empty fields are left out. */
export const toQuoteLines = (lines: readonly QuoteDraftLine[]): QuoteInput['lines'] =>
  lines.map(({ key: _, productName: _name, description, ...line }) => ({
    ...line,
    description: description || undefined,
    eurUnitPrice: line.eurUnitPrice || undefined,
    usdUnitPrice: line.usdUnitPrice || undefined,
  }))
