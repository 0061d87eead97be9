/*
 * Keeps the offers that suppliers make for a request, and lets other features add, price and view
 * them. Lines start as copies of the wanted products, take their prices from addOffer or later
 * from priceLines, and are summed up in viewOffer. Pricing lines later leaves the offer's status
 * as it is; only addOffer sets it here.
 */
import { randomUUID } from 'node:crypto'
import type { OfferPrices } from '@/services/api/quoteRequests'
import { SupplierQuoteStatus } from '@/services/enums/purchasing'
import { sumMoney } from '@/utils/money'
import type { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { products } from '../products/products'
import { suppliers } from '../suppliers/suppliers'
import { productMappings } from './productMappings'

/** A wanted product, in a request or in an offer for it. */
export interface WantedLine {
  productId: string
  quantity: number
  unit: string
}

interface OfferLine extends WantedLine, OfferPrices {
  id: string
  /** Quantity that the business chose to buy from this supplier. */
  selectedQuantity: number
}

/** Offers of suppliers, each for one request. */
export const offers = table({
  requestId: '',
  supplierId: '',
  status: SupplierQuoteStatus.Waiting,
  lines: [] as OfferLine[],
})
export type Offer = RowOf<typeof offers>

export const offersFor = (tenant: Tenant, requestId: string) =>
  offers(tenant).all.filter(offer => offer.requestId === requestId)

/**
 * A missing price counts as 0, so one unpriced line is enough to make this false. An offer without
 * lines counts as priced.
 */
export const isPriced = ({ lines }: Offer) => lines.every(({ unitPrice }) => (unitPrice ?? 0) > 0)

export const lineWorth = ({ unitPrice, quantity }: OfferLine) => (unitPrice ?? 0) * quantity

export function addOffer(tenant: Tenant, requestId: string, supplierId: string, lines: (WantedLine & OfferPrices)[]) {
  // Each line gets an id of its own, by which priceLines finds it again.
  const offer = offers(tenant).add({
    requestId,
    supplierId,
    lines: lines.map(line => ({ ...line, id: randomUUID(), selectedQuantity: 0 })),
  })
  // An offer that arrives with all its prices is received at once, without a separate pricing
  // step.
  if (isPriced(offer)) offer.status = SupplierQuoteStatus.Received
  return offer
}

/**
 * A missing figure and a 0 both become null, which means that there is none.
 */
const positive = (sent: Fields, name: string) => sent.number(name, 0) || null

/**
 * The client leaves out emptied exchange rates and foreign prices, so these are cleared. Other missing fields keep
 * their values.
 */
export const readPrices = (sent: Fields, before: OfferPrices): OfferPrices => ({
  unitPrice: sent.number('unitPrice', 0),
  eurExchangeRate: positive(sent, 'eurExchangeRate'),
  usdExchangeRate: positive(sent, 'usdExchangeRate'),
  eurUnitPrice: positive(sent, 'eurUnitPrice'),
  usdUnitPrice: positive(sent, 'usdUnitPrice'),
  vatRate: sent.number('vatRate', before.vatRate ?? 0),
  deliveryDays: sent.number('deliveryDays', before.deliveryDays ?? 0),
  notes: sent.text('notes', before.notes ?? ''),
})

export function priceLines({ lines }: Offer, sent: Fields[]) {
  for (const prices of sent) {
    const line = lines.find(({ id }) => id === prices.text('lineId'))
    if (!line) throw notFound('Teklif kalemi bulunamadı.')
    // Changes the stored line itself. Its id, product and quantities stay, because readPrices
    // returns none of them.
    Object.assign(line, readPrices(prices, line))
  }
}

export function viewOffer(tenant: Tenant, { requestId: _, lines, ...offer }: Offer) {
  // Built once for all lines. If the supplier has several mappings for one product, the last one
  // gives the code.
  const codes = new Map(
    productMappings(tenant)
      .all.filter(({ supplierId }) => supplierId === offer.supplierId)
      .map(({ productId, supplierProductCode }) => [productId, supplierProductCode]),
  )
  // The request's id and the selected quantities stay out of the view. Line numbers are positions
  // counted from 1, and unpriced lines add 0 to the total.
  return {
    ...offer,
    supplierName: suppliers(tenant).find(offer.supplierId)?.name ?? '',
    totalAmount: sumMoney(lines.map(lineWorth)),
    lines: lines.map(({ selectedQuantity: _quantity, ...line }, index) => ({
      ...line,
      lineNo: index + 1,
      productName: products(tenant).get(line.productId).name,
      supplierProductCode: codes.get(line.productId) ?? '',
    })),
  }
}
