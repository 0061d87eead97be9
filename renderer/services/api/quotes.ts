/*
 * Reads and changes quotes on the server and describes the data that is exchanged. The calls are
 * in `quotesApi`, and those for a single quote build their address with `quotePath`. Two queries
 * wrap `getById` and `getAll` for React Query, with `staleTime: 0`, so a cached answer counts as
 * old at once. Creating, duplicating and converting need an idempotency key from the caller;
 * updates and status changes don't.
 */
import { queryOptions } from '@tanstack/react-query'
import { type QuoteStatus, QuoteType } from '../enums/documents'
import {
  bytes,
  type CallOptions,
  get,
  getAnswer,
  getPage,
  once,
  patch,
  path,
  post,
  put,
  quiet,
  remove,
  thenRefreshPage,
  unwrapped,
} from '../http/calls'
import type { StockDocumentLine, StockDocumentLineInput } from './stock'

/** A priced offer, either to a customer or from a supplier. Amounts are in lira. */
export interface Quote {
  id: string
  quoteNo: string
  quoteType: QuoteType
  quoteTypeName?: string | null
  quoteDate: string
  validUntil: string
  status: QuoteStatus
  statusName: string
  supplierId?: string | null
  supplierName?: string | null
  customerId?: string | null
  customerName?: string | null
  referenceNo?: string | null
  description?: string | null
  subTotal: number
  totalDiscount: number
  totalVat: number
  totalAmount: number
  eurTotalAmount?: number | null
  usdTotalAmount?: number | null
  canEdit?: boolean
  canConvert?: boolean
  convertedStockDocumentNo?: string | null
  lines?: QuoteLine[]
}

export interface QuoteLine extends StockDocumentLine {
  description?: string | null
}

/** A quote's type can't be changed later, so only `NewQuote` has it. */
export interface QuoteInput {
  quoteDate: string
  validUntil: string
  supplierId?: string
  customerId?: string
  description?: string
  referenceNo?: string
  lines: (StockDocumentLineInput & { description?: string })[]
}

export interface NewQuote extends QuoteInput {
  quoteType: QuoteType
  /** The request for which suppliers' offers were gathered. */
  quoteRequestId?: string
}

interface QuoteFilter {
  quoteType: QuoteType
  quoteRequestId?: string
  page: number
  pageSize: number
  status?: string
  fromDate?: string
  toDate?: string
}

/**
 * Must not end in a slash, because calls below append parts such as `/status` and `/pdf` to it.
 */
const quotePath = (id: string) => path`/quotes/${id}`

export const quotesApi = {
  getAll: (filter: QuoteFilter, options?: CallOptions) => getPage<Quote>('/quotes', filter, options),
  getById: (id: string) => unwrapped(get<Quote>(quotePath(id))),
  create: (data: NewQuote, idempotencyKey: string) => post('/quotes', data, once(idempotencyKey)),
  update: (id: string, data: QuoteInput) => put(quotePath(id), data),
  duplicate: (id: string, idempotencyKey: string) =>
    unwrapped(
      post<{ quoteId?: string; quoteNo?: string }>(`${quotePath(id)}/duplicate`, undefined, once(idempotencyKey)),
    ),
  updateStatus: (id: string, status: QuoteStatus) => patch(`${quotePath(id)}/status`, { status }),
  // The answer may lack `orderNo`, so callers must cope with a conversion that returns no number.
  convertToOrder: (id: string, idempotencyKey: string) =>
    unwrapped(post<{ orderNo?: string }>(`${quotePath(id)}/convert`, {}, once(idempotencyKey))),
  delete: (id: string) => remove(quotePath(id)),
  exportPdf: (id: string, includeImages: boolean) =>
    thenRefreshPage(getAnswer<Blob>(`${quotePath(id)}/pdf`, { includeImages }, bytes)),
}

/**
 * The key starts with `quote`, not `quotes`. React Query compares keys element by element, so
 * invalidating `['quotes']` reaches the query below but not this one.
 */
export const quoteQuery = (id: string) =>
  queryOptions({
    queryKey: ['quote', id],
    queryFn: () => quotesApi.getById(id),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })

/** Whether a purchase quote exists for a request. Quiet: not every employee who collects offers may read quotes. */
export const isRequestBoughtQuery = (quoteRequestId: string) =>
  queryOptions({
    queryKey: ['quotes', 'isRequestBought', quoteRequestId],
    // Only existence matters, so one quote is enough: page 1 with a size of 1 gives one item
    // (true) or none (false). A failed request isn't turned into false; it stays an error of the
    // query, and `retry: false` makes it final at once.
    queryFn: async () => {
      const filter = { quoteType: QuoteType.Purchase, quoteRequestId, page: 1, pageSize: 1 }
      return (await quotesApi.getAll(filter, quiet)).items.length > 0
    },
    meta: { shows: ['documents'] },
    staleTime: 0,
    retry: false,
  })
