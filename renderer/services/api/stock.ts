import { queryOptions } from '@tanstack/react-query'
import type {
  CounterpartyReturnStatus,
  StockDocumentSourceType,
  StockDocumentStatus,
  StockDocumentType,
  StockMovementType,
} from '../enums/stock'
import { type CallOptions, get, getPage, once, path, post, quiet, unwrapped } from '../http/calls'

/** A line as a form sends it. Prices in foreign currency come with the exchange rate that was used for them. */
export interface StockDocumentLineInput {
  productId: string
  quantity: number
  /** In lira, without VAT. */
  unitPrice: number
  /** Percent, as is `vatRate`. */
  discountRate?: number
  vatRate?: number
  eurUnitPrice?: number
  eurExchangeRate?: number
  usdUnitPrice?: number
  usdExchangeRate?: number
}

export interface StockDocumentLine extends StockDocumentLineInput {
  id: string
  lineNo: number
  productName: string
  productBarcode?: string | null
  productUnit?: string | null
  discountAmount?: number
  vatAmount?: number
  lineTotal: number
  /** The product's stock before this line was booked. `stockAfter` is the stock afterwards. */
  stockBefore?: number
  stockAfter?: number
}

/** The server's record of one purchase, sale, return or correction of stock. Amounts are in lira. */
export interface StockDocument {
  id: string
  documentNo: string
  documentType: StockDocumentType
  documentTypeName: string
  documentDate: string
  status: StockDocumentStatus
  statusName: string
  /** The part of the program that created the document. Undefined counts as entered by hand. */
  sourceType?: StockDocumentSourceType
  supplierId?: string | null
  supplierName?: string | null
  customerId?: string | null
  customerName?: string | null
  warehouseId?: string | null
  warehouseName?: string | null
  referenceNo?: string | null
  description?: string | null
  subTotal?: number
  totalDiscount?: number
  totalVat?: number
  totalAmount: number
  eurTotalAmount?: number
  usdTotalAmount?: number
  totalQuantity: number
  lineCount: number
  isInvoiced?: boolean
  orderId?: string | null
  /** True for a receipt of the till. It can only be reversed on the receipts screen. */
  isPaidPosReceipt?: boolean
  /** True if the buyer is a linked business. Returns are then started by the buyer. */
  isLinkedTenantSale?: boolean
  /** True for the seller's copy of a return that a linked buyer started. */
  isCounterpartyReturn?: boolean
  /** Only on the buyer's own return: the supplier's decision. */
  counterpartyReturnStatus?: CounterpartyReturnStatus | null
  /** Undefined in lists. */
  lines?: StockDocumentLine[]
}

export interface NewStockDocument {
  documentType: StockDocumentType
  documentDate: string
  lines: StockDocumentLineInput[]
  supplierId?: string
  customerId?: string
  /** Undefined for the default warehouse. */
  warehouseId?: string
  description?: string
  referenceNo?: string
}

interface StockDocumentFilter {
  page?: number
  pageSize?: number
  documentType?: StockDocumentType
  status?: StockDocumentStatus
  startDate?: string
  endDate?: string
  supplierId?: string
  isInvoiced?: boolean
  sourceType?: StockDocumentSourceType
  searchTerm?: string
}

interface StockDocumentCancelResult {
  invoiceCancelled?: boolean
  cancelledInvoiceNo?: string | null
}

export interface StockReturnRequest {
  returnLines: { originalLineId: string; returnQuantity: number }[]
  returnDate: string
  returnReason?: string
  createInvoice: boolean
}

const documentPath = (id: string) => path`/stock-documents/${id}`

/** Writes are quiet, because their callers report the result to the user. */
export const stockDocumentsApi = {
  getAll: (filter?: StockDocumentFilter) => getPage<StockDocument>('/stock-documents', filter),
  getById: (id: string) => unwrapped(get<StockDocument>(documentPath(id))),
  create: (data: NewStockDocument, idempotencyKey: string) =>
    post('/stock-documents', data, { ...once(idempotencyKey), ...quiet }),
  confirm: (id: string, idempotencyKey: string) =>
    post<unknown>(`${documentPath(id)}/confirm`, undefined, { ...once(idempotencyKey), ...quiet }),
  cancel: (id: string, data: { cancellationReason?: string } = {}, idempotencyKey: string) =>
    unwrapped(
      post<StockDocumentCancelResult>(`${documentPath(id)}/cancel`, data, { ...once(idempotencyKey), ...quiet }),
    ),
  createReturn: (id: string, data: StockReturnRequest, idempotencyKey: string) =>
    post<unknown>(`${documentPath(id)}/create-return`, data, { ...once(idempotencyKey), ...quiet }),
  getReturnHistory: (id: string, options?: CallOptions) =>
    get<unknown>(`${documentPath(id)}/returns`, undefined, options),
  createPurchaseReturn: (id: string, data: StockReturnRequest, idempotencyKey: string) =>
    post<unknown>(`${documentPath(id)}/create-purchase-return`, data, { ...once(idempotencyKey), ...quiet }),
  getPurchaseReturnHistory: (id: string) => get<unknown>(`${documentPath(id)}/purchase-returns`),
}

export const stockDocumentQuery = (id: string) =>
  queryOptions({
    queryKey: ['stockDocument', id],
    queryFn: () => stockDocumentsApi.getById(id),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })

/** A change in the stock of one product. */
export interface StockMovement {
  id: string
  /** The server may also send types that aren't listed here. */
  type: StockMovementType
  typeDisplayName: string
  movementDate: string
  productName: string
  productBarcode?: string | null
  /** Below 0 if goods left the stock. */
  quantity: number
  unitPrice: number
  totalAmount: number
  referenceNo?: string | null
  supplierName?: string | null
  customerName?: string | null
}

interface StockMovementFilter {
  page?: number
  pageSize?: number
  type?: StockMovementType
  startDate?: string
  endDate?: string
  supplierId?: string
  warehouseId?: string
}

export const stockMovementsApi = {
  getAll: (filter?: StockMovementFilter) => getPage<StockMovement>('/stock-movements', filter),
}
