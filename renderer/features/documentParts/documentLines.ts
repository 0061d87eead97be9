import type { StockDocumentLineInput } from '@/services/api/stock'
import { finiteOrZero, roundTo } from '@/utils/numbers'

/** Lira for one euro or dollar; 0 while none was given. */
export interface ExchangeRates {
  eur: number
  usd: number
}

/** In lira: half a kuruş, by which rounding can change a price, plus a margin for floating-point errors. */
const KURUS_TOLERANCE = 0.0051

/** Keeps a price as it was typed in the foreign currency, as long as it still gives the price in lira. */
function foreignPrice(unitPrice: number, rate: number, ownPrice = 0, ownRate = 0): number {
  const stillFits = ownPrice > 0 && ownRate === rate && Math.abs(ownPrice * rate - unitPrice) <= KURUS_TOLERANCE
  return stillFits ? ownPrice : roundTo(finiteOrZero(unitPrice) / rate, 4)
}

/** The lines as they are sent. All of them get the document's current rates, whenever they were entered. */
export const toDocumentLines = (
  lines: readonly StockDocumentLineInput[],
  { eur, usd }: ExchangeRates,
): StockDocumentLineInput[] =>
  lines.map(line => ({
    productId: line.productId,
    quantity: line.quantity,
    unitPrice: line.unitPrice,
    discountRate: line.discountRate ?? 0,
    vatRate: line.vatRate ?? 0,
    ...(eur > 0 && {
      eurUnitPrice: foreignPrice(line.unitPrice, eur, line.eurUnitPrice, line.eurExchangeRate),
      eurExchangeRate: eur,
    }),
    ...(usd > 0 && {
      usdUnitPrice: foreignPrice(line.unitPrice, usd, line.usdUnitPrice, line.usdExchangeRate),
      usdExchangeRate: usd,
    }),
  }))
