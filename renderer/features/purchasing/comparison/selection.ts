import type { ComparedProduct, ComparisonOffer, QuoteComparison, SelectedLine } from '@/services/api/quoteRequests'

/** The selected offers: the quantity to buy by the id of the offer's line. Null while the quantity's field is empty. */
export type Selection = ReadonlyMap<string, number | null>

/** A product without a price can't be bought. */
export const isOffered = ({ unitPrice }: ComparisonOffer) => unitPrice > 0

export const savedSelection = ({ products }: QuoteComparison): Selection =>
  new Map(
    products.flatMap(({ offers, quantity: requested }) =>
      offers
        .filter(({ isSelected }) => isSelected)
        .map(({ supplierQuoteLineId, quantity }) => [supplierQuoteLineId, quantity || requested] as const),
    ),
  )

/**
 * Applies a selection that was made among the offers `before` to those of `now`. Products whose selection the user has
 * changed keep it. All others get the selection that is saved on the server. The selection that was `tried` may be stored
 * although its answer got lost: putting it back is a change too.
 */
export function mergeSelection(
  selection: Selection,
  before: QuoteComparison,
  now: QuoteComparison,
  tried?: Selection,
): Selection {
  const [start, saved] = [savedSelection(before), savedSelection(now)]
  const isChanged = (id: string) => [start, tried ?? start].some(known => selection.get(id) !== known.get(id))
  const merged = new Map(selection)
  for (const { offers } of now.products) {
    const lineIds = offers.map(offer => offer.supplierQuoteLineId)
    if (lineIds.some(isChanged)) continue
    for (const id of lineIds) {
      const quantity = saved.get(id)
      if (quantity === undefined) merged.delete(id)
      else merged.set(id, quantity)
    }
  }
  return merged
}

/** Lines with a typed 0 are left out, as they aren't bought. Without a quantity, the server buys the requested one. */
export const toSelectedLines = (selection: Selection): SelectedLine[] =>
  [...selection].flatMap(([lineId, quantity]) => (quantity === 0 ? [] : { lineId, quantity: quantity ?? undefined }))

export const isSameSelection = (one: Selection, other: Selection) =>
  one.size === other.size && [...one].every(([lineId, quantity]) => other.get(lineId) === quantity)

/** Selects or deselects an offer. Other offers for the product stay selected. */
export function toggleOffer(selection: Selection, lineId: string, requested: number): Selection {
  const changed = new Map(selection)
  if (!changed.delete(lineId)) changed.set(lineId, requested)
  return changed
}

/** Selects one offer, and deselects the others for the product. */
export function chooseOnly(selection: Selection, { offers, quantity }: ComparedProduct, lineId: string): Selection {
  const changed = new Map(selection)
  for (const { supplierQuoteLineId } of offers) changed.delete(supplierQuoteLineId)
  return changed.set(lineId, quantity)
}

/** The lowest and the highest price of a product. Undefined if no supplier has named a price. */
export function priceRange({ offers }: ComparedProduct) {
  const prices = offers.filter(isOffered).map(({ unitPrice }) => unitPrice)
  return prices.length > 0 ? { lowest: Math.min(...prices), highest: Math.max(...prices) } : undefined
}

interface ChosenLine {
  lineId: string
  productName: string
  unit: string
  quantity: number
  unitPrice: number
  /** Percent. */
  vatRate?: number | null
  total: number
  deliveryDays: number
}

/** Totals of the selection, supplier by supplier. */
export function summarizeSelection({ products }: QuoteComparison, selection: Selection) {
  const suppliers = new Map<string, { supplierName: string; subtotal: number; lines: ChosenLine[] }>()
  for (const { offers, quantity: requested, productName, unit } of products)
    for (const { supplierQuoteLineId: lineId, supplierId, supplierName, unitPrice, vatRate, deliveryDays } of offers) {
      const quantity = selection.has(lineId) ? (selection.get(lineId) ?? requested) : 0
      if (quantity === 0) continue
      const total = unitPrice * quantity
      const group = suppliers.get(supplierId) ?? { supplierName, subtotal: 0, lines: [] }
      suppliers.set(supplierId, group)
      group.subtotal += total
      group.lines.push({
        lineId,
        productName,
        unit,
        quantity,
        unitPrice,
        vatRate,
        total,
        deliveryDays: deliveryDays ?? 0,
      })
    }
  const groups = [...suppliers.values()]
  const lines = groups.flatMap(group => group.lines)
  const total = groups.reduce((sum, { subtotal }) => sum + subtotal, 0)
  const pieces = lines.reduce((sum, { quantity }) => sum + quantity, 0)
  return { groups, count: lines.length, total, averagePrice: pieces > 0 ? total / pieces : 0 }
}

/** Props of a table in which offers are selected. */
export interface OfferTableProps {
  comparison: QuoteComparison
  selection: Selection
  onChange: (changed: (before: Selection) => Selection) => void
}

export interface ProductRowProps extends Omit<OfferTableProps, 'comparison'> {
  product: ComparedProduct
  suppliers: QuoteComparison['suppliers']
}

/** Keeps `memo` from rendering a product's row unless the selection of its own offers changed. */
export const isSameRow = (before: ProductRowProps, after: ProductRowProps) =>
  before.product === after.product &&
  before.suppliers === after.suppliers &&
  after.product.offers.every(({ supplierQuoteLineId: id }) => before.selection.get(id) === after.selection.get(id))
