/*
 * Holds the calculations behind a sale quote, apart from any React code. `saleLinesOf` turns the
 * compared products into lines with a first margin, `withMargin` and `withSalePrice` return
 * changed copies, and `toSaleQuote` makes the input for the API from the result. Margin and price
 * depend on each other, so a change to one has to go through its function, or the two drift apart.
 */
import type { ComparisonOffer, QuoteComparison, QuoteRequest } from '@/services/api/quoteRequests'
import type { NewQuote } from '@/services/api/quotes'
import { QuoteType } from '@/services/enums/documents'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { roundMoney } from '@/utils/money'
import { isOffered } from '../comparison/selection'

/** A product with its purchase and sale prices, which are in lira without VAT. */
export interface SaleLine {
  /**
   * The product's position in the comparison, so it is unique only within one set of lines.
   */
  key: number
  productId: string
  productName: string
  unit: string
  suppliers: (ComparisonOffer & { bought: number })[]
  totalQuantity: number
  /** Average of all its suppliers, weighted by quantity. */
  averageCost: number
  /**
   * What is offered to the customer. It starts as `totalQuantity` but can be edited freely, and
   * that total stays as it was.
   */
  quantity: number
  /** Percent of the cost. */
  margin: number
  salePrice: number
  vatRate: number
}

export const FIRST_MARGIN = 20
const FIRST_VAT = 20
const VALID_DAYS = 30

/**
 * A cost of 50 with a margin of 20 gives 50 * 1.2 = 60. A negative margin gives a price below the
 * cost.
 */
const priceWith = (cost: number, margin: number) => roundMoney(cost * (1 + margin / 100))

/** Only offers whose selection is saved count. */
export const saleLinesOf = ({ products }: QuoteComparison): readonly SaleLine[] =>
  products.map(({ productId, productName, unit, quantity: requested, offers }, key) => {
    // An offer without a quantity of its own, or with 0, counts for the whole requested quantity.
    const suppliers = offers
      .filter(offer => offer.isSelected && isOffered(offer))
      .map(offer => ({ ...offer, bought: offer.quantity || requested }))
    const totalQuantity = suppliers.reduce((sum, { bought }) => sum + bought, 0)
    const cost = suppliers.reduce((sum, { bought, unitPrice }) => sum + bought * unitPrice, 0)
    // With 10 pieces at 5 and 30 at 7 the cost is 260, and 260 / 40 gives 6.5. A product without a
    // selected offer has a total of 0; the check avoids dividing by it, and the line stays in the
    // table with cost and quantity 0.
    const averageCost = totalQuantity > 0 ? roundMoney(cost / totalQuantity) : 0
    return {
      key,
      productId,
      productName,
      unit,
      suppliers,
      totalQuantity,
      averageCost,
      quantity: totalQuantity,
      margin: FIRST_MARGIN,
      salePrice: priceWith(averageCost, FIRST_MARGIN),
      vatRate: FIRST_VAT,
    }
  })

export const withMargin = (line: SaleLine, margin: number): SaleLine => ({
  ...line,
  margin,
  salePrice: priceWith(line.averageCost, margin),
})

/**
 * Keeps the typed price and derives the margin from it: a price of 65 on a cost of 50 gives 30.
 * Without a cost no percentage exists, so the margin is 0.
 */
export const withSalePrice = (line: SaleLine, salePrice: number): SaleLine => ({
  ...line,
  salePrice,
  margin: line.averageCost > 0 ? roundMoney((salePrice / line.averageCost - 1) * 100) : 0,
})

/**
 * Cost counts the quantity being sold, not the one bought, so lowering a line's quantity lowers
 * both sums.
 */
export function saleFigures(lines: readonly SaleLine[]) {
  const sum = (worth: (line: SaleLine) => number) => lines.reduce((total, line) => total + worth(line), 0)
  const cost = sum(({ averageCost, quantity }) => averageCost * quantity)
  const sale = sum(({ salePrice, quantity }) => salePrice * quantity)
  return { cost, sale, profit: sale - cost, percent: cost > 0 ? ((sale - cost) / cost) * 100 : null }
}

/** Products that aren't bought from any supplier can't be sold. */
export const soldLines = (lines: readonly SaleLine[]) => lines.filter(({ quantity }) => quantity > 0)

export const firstValidUntil = () => toLocalIsoDate(addLocalDays(new Date(), VALID_DAYS))

export const standardDescription = ({ requestNo }: QuoteRequest) => `Teklif Talebi: ${requestNo}`

/**
 * Leaves out lines without a quantity, and sends prices without VAT next to their rate. An empty
 * description is replaced by the standard one, which the form shows as its placeholder.
 */
export const toSaleQuote = (
  request: QuoteRequest,
  lines: readonly SaleLine[],
  { validUntil, description }: { validUntil: string; description: string },
): NewQuote => ({
  quoteType: QuoteType.Sale,
  quoteDate: toLocalIsoDate(new Date()),
  validUntil,
  customerId: request.customerId ?? undefined,
  description: description || standardDescription(request),
  quoteRequestId: request.id,
  lines: soldLines(lines).map(({ productId, quantity, salePrice, vatRate }) => ({
    productId,
    quantity,
    unitPrice: salePrice,
    discountRate: 0,
    vatRate,
  })),
})
