import { queryOptions } from '@tanstack/react-query'
import type { QuoteRequestStatus, SupplierQuoteStatus } from '../enums/purchasing'
import { get, getList, getPage, once, path, post, put, remove, takesLong, unwrapped } from '../http/calls'

/** Products that a customer wants to buy, for which offers of suppliers are collected. */
export interface QuoteRequest {
  id: string
  requestNo: string
  requestDate: string
  /** Last day for offers. The server sends it as `deadline` or as `validUntil`. */
  deadline?: string | null
  validUntil?: string | null
  customerId?: string | null
  customerName?: string | null
  status: QuoteRequestStatus
  totalQuantity?: number
  description?: string | null
  notes?: string | null
  lines?: QuoteRequestLine[]
}

export interface QuoteRequestLine {
  lineNo?: number
  productId: string
  productName: string
  quantity: number
  unit: string
  description?: string | null
}

export const lastDayOf = ({ deadline, validUntil }: QuoteRequest) => deadline ?? validUntil

export interface QuoteRequestInput {
  customerId?: string
  requestDate: string
  validUntil: string
  description?: string
  lines: { productId: string; quantity: number; unit: string; description?: string }[]
}

/** Prices of one line of an offer, in lira unless the field's name says otherwise. Null until a value is known. */
export interface OfferPrices {
  unitPrice?: number | null
  /** Lira for one euro. */
  eurExchangeRate?: number | null
  usdExchangeRate?: number | null
  eurUnitPrice?: number | null
  usdUnitPrice?: number | null
  vatRate?: number | null
  deliveryDays?: number | null
  notes?: string | null
}

export interface SupplierQuoteLine extends OfferPrices {
  id: string
  lineNo?: number
  productName: string
  supplierProductCode?: string | null
  quantity: number
  unit: string
}

/** One supplier's offer for a request. */
export interface SupplierQuote {
  id: string
  supplierName: string
  status: SupplierQuoteStatus
  /** Without VAT; 0 until there is a price. */
  totalAmount?: number
  lines?: SupplierQuoteLine[]
}

type WithoutNulls<T> = { [Name in keyof T]?: NonNullable<T[Name]> }

export type OfferLinePrices = WithoutNulls<OfferPrices> & { lineId: string; unitPrice: number }

export interface NewSupplierQuote {
  supplierId: string
  lines: (WithoutNulls<OfferPrices> & { productId: string; quantity: number; unit: string })[]
}

/** A supplier's price for one product of a request. */
export interface ComparisonOffer {
  supplierId: string
  supplierName: string
  supplierQuoteLineId: string
  unitPrice: number
  eurUnitPrice?: number | null
  usdUnitPrice?: number | null
  vatRate?: number | null
  /** For the whole line, without VAT. */
  total: number
  deliveryDays?: number | null
  /** Whether the offer is in the saved selection. */
  isSelected: boolean
  quantity?: number | null
}

export interface ComparedProduct {
  productId: string
  productName: string
  sku?: string | null
  /** The quantity that was requested. */
  quantity: number
  unit: string
  offers: ComparisonOffer[]
}

export interface QuoteComparison {
  requestNo?: string
  suppliers: { supplierId: string; supplierName: string; totalAmount?: number }[]
  products: ComparedProduct[]
}

type SentOffer = Omit<ComparisonOffer, 'total' | 'isSelected' | 'unitPrice'> & {
  unitPrice?: number | null
  lineTotal?: number
  totalAmount?: number
  isSelected?: boolean
}
type SentProduct = Omit<ComparedProduct, 'offers'> & { supplierPrices?: SentOffer[]; supplierOffers?: SentOffer[] }
type SentComparison = Partial<Omit<QuoteComparison, 'products'>> & { products?: SentProduct[] }

/** The server has two names for a product's offers, and two for the total of an offer. */
const readComparison = ({ products = [], suppliers = [], requestNo }: SentComparison): QuoteComparison => ({
  requestNo,
  suppliers,
  products: products.map(({ supplierPrices, supplierOffers, ...product }) => ({
    ...product,
    offers: (supplierPrices ?? supplierOffers ?? []).map(({ lineTotal, totalAmount, ...offer }) => ({
      ...offer,
      unitPrice: offer.unitPrice ?? 0,
      total: lineTotal ?? totalAmount ?? 0,
      isSelected: offer.isSelected ?? false,
    })),
  })),
})

/** Without `quantity`, the requested quantity applies. */
export interface SelectedLine {
  lineId: string
  quantity?: number
}

interface QuoteRequestFilter {
  page: number
  pageSize: number
  searchTerm?: string
  status?: number
  fromDate?: string
  toDate?: string
}

const requestPath = (id: string) => path`/supplier-quotes/requests/${id}`
const offerPath = (id: string) => path`/supplier-quotes/supplier-quotes/${id}`

export const quoteRequestsApi = {
  getAll: (filter: QuoteRequestFilter) => getPage<QuoteRequest>('/supplier-quotes/requests', filter),
  getById: (id: string) => unwrapped(get<QuoteRequest>(requestPath(id))),
  create: (data: QuoteRequestInput, idempotencyKey: string) =>
    post('/supplier-quotes/requests', data, once(idempotencyKey)),
  update: (id: string, data: QuoteRequestInput) => put(requestPath(id), data),
  delete: (id: string) => remove(requestPath(id)),
  /** Asks every supplier who is known to sell one of the products. */
  collectOffers: (id: string, idempotencyKey: string) =>
    post(`${requestPath(id)}/collect-offers`, undefined, once(idempotencyKey)),
  getSupplierQuotes: (id: string) => getList<SupplierQuote>(`${requestPath(id)}/supplier-quotes`),
  getComparison: async (id: string) =>
    readComparison(await unwrapped(get<SentComparison>(`${requestPath(id)}/comparison`))),
  selectLines: (id: string, lines: SelectedLine[]) => post(`${requestPath(id)}/select-lines`, { lines }),
  /** Creates a purchase quote for each supplier in the saved selection. */
  createPurchaseQuote: (id: string, idempotencyKey: string) =>
    unwrapped(
      post<{ quoteNo?: string } | undefined>(
        `${requestPath(id)}/create-purchase-quote`,
        undefined,
        once(idempotencyKey),
      ),
    ),
  createManualQuote: (id: string, data: NewSupplierQuote, idempotencyKey: string) =>
    post(`${requestPath(id)}/manual-quote`, data, once(idempotencyKey)),
}

export const supplierQuotesApi = {
  getById: (id: string) => unwrapped(get<SupplierQuote>(offerPath(id))),
  updateLines: (id: string, lines: OfferLinePrices[]) => put(`${offerPath(id)}/lines`, { lines }),
  updateStatus: (id: string, status: SupplierQuoteStatus) => put(`${offerPath(id)}/status`, { status }),
  importPrices: (id: string, items: OfferLinePrices[]) => post(`${offerPath(id)}/import`, { items }, takesLong),
}

export const quoteRequestQuery = (id: string) =>
  queryOptions({
    queryKey: ['quoteRequest', id],
    queryFn: () => quoteRequestsApi.getById(id),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })

const OFFERED_REQUESTS = 200

/** The newest requests, for lists of choices. */
export const recentQuoteRequestsQuery = () =>
  queryOptions({
    queryKey: ['quoteRequests', 'recent'],
    queryFn: async () => (await quoteRequestsApi.getAll({ page: 1, pageSize: OFFERED_REQUESTS })).items,
    meta: { shows: ['documents'] },
  })

export const supplierQuotesQuery = (requestId: string) =>
  queryOptions({
    queryKey: ['supplierQuotes', requestId],
    queryFn: () => quoteRequestsApi.getSupplierQuotes(requestId),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })

export const quoteComparisonQuery = (requestId: string) =>
  queryOptions({
    queryKey: ['quoteComparison', requestId],
    queryFn: () => quoteRequestsApi.getComparison(requestId),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })

export const supplierQuoteQuery = (id: string) =>
  queryOptions({
    queryKey: ['supplierQuoteDetail', id],
    queryFn: () => supplierQuotesApi.getById(id),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })
