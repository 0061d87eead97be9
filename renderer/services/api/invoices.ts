import { queryOptions } from '@tanstack/react-query'
import type { CancellationStatus, EInvoiceStatus, InvoiceStatus, InvoiceType } from '../enums/documents'
import { bytes, get, getAnswer, getPage, once, path, post, put, quiet, thenRefreshPage, unwrapped } from '../http/calls'
import type { StockDocumentLine } from './stock'

interface PartyAddress {
  name?: string | null
  address?: string | null
  district?: string | null
  city?: string | null
  phone?: string | null
  email?: string | null
  taxNumber?: string | null
  taxOffice?: string | null
}

/** Data of the customer or supplier, as it was when the invoice was created. */
export interface InvoiceParty extends PartyAddress {
  postalCode?: string | null
  countryCode?: string | null
  /** Only for suppliers. */
  contactPerson?: string | null
  /** False for a company. */
  isIndividual?: boolean
}

/** Amounts are in lira unless the field's name says otherwise. An invoice is never edited, only cancelled. */
export interface Invoice {
  id: string
  invoiceNo: string
  invoiceType: InvoiceType
  invoiceTypeName?: string | null
  invoiceDate: string
  dueDate?: string | null
  status: InvoiceStatus
  statusName: string
  customerId?: string | null
  customerName?: string | null
  supplierId?: string | null
  supplierName?: string | null
  stockDocumentNo?: string | null
  subTotal: number
  discountTotal: number
  vatTotal: number
  grandTotal: number
  eurTotalAmount?: number | null
  usdTotalAmount?: number | null
  description?: string | null
  /** Status at the integrator. Null if the invoice wasn't sent. */
  eInvoiceStatus?: EInvoiceStatus | null
  eInvoiceStatusName?: string | null
  eInvoiceNumber?: string | null
  eInvoiceUUID?: string | null
  /** True for private persons. Companies get an e-invoice. */
  isEArchive?: boolean
  /** Undefined in lists, as are all fields below. */
  companyInfo?: PartyAddress | null
  customerInfo?: InvoiceParty | null
  supplierInfo?: InvoiceParty | null
  lines?: StockDocumentLine[]
}

export const eInvoiceKind = ({ isEArchive }: Invoice) => (isEArchive ? 'e-Arşiv' : 'e-Fatura')

interface InvoiceFilter {
  invoiceType?: InvoiceType
  searchTerm?: string
  /** True for invoices that were sent to the tax administration. */
  hasEInvoice?: boolean
  page: number
  pageSize: number
  status?: string
  startDate?: string
  endDate?: string
}

export interface InvoiceFromStockDocumentRequest {
  stockDocumentId: string
  invoiceDate: string
  supplierId?: string
  customerId?: string
  dueDate?: string
  description?: string
  partyAddress?: string
  partyCity?: string
  partyDistrict?: string
  partyPostalCode?: string
  partyCountryCode?: string
}

/** Between linked businesses an invoice is only cancelled if the other business agrees. */
export interface InvoiceCancellationRequest {
  id: string
  invoiceNo?: string | null
  invoiceAmount?: number | null
  requestType: string
  /** `CANCELLATION_REQUEST`, or the number of another kind of request. */
  requestTypeValue: number
  requesterTenantName?: string | null
  requesterNote?: string | null
  approverNote?: string | null
  status: string
  statusValue: CancellationStatus
  requestDate: string
  /** True if this business must answer the request. */
  isIncoming: boolean
  /** True if the request is also stored at the other business. */
  hasRemote?: boolean
}

export const CANCELLATION_REQUEST = 1

interface RequestFilter {
  direction?: 'incoming' | 'outgoing'
  status?: string
  page: number
  pageSize: number
}

const invoicePath = (id: string) => path`/invoices/${id}`

export const invoicesApi = {
  getAll: (filter: InvoiceFilter) => getPage<Invoice>('/invoices', filter),
  getById: (id: string) => unwrapped(get<Invoice>(invoicePath(id))),
  createFromStockDocument: (data: InvoiceFromStockDocumentRequest, idempotencyKey: string) =>
    unwrapped(
      post<{ invoiceNo?: string }>('/invoices/from-stock-document', data, { ...once(idempotencyKey), ...quiet }),
    ),
  /** The answer may hold a `warning`. */
  cancel: (id: string, idempotencyKey: string) =>
    post<unknown>(`${invoicePath(id)}/cancel`, {}, { ...once(idempotencyKey), ...quiet }),
  createCancellationRequest: (id: string, idempotencyKey: string) =>
    post<unknown>(
      `${invoicePath(id)}/cancellation-request`,
      { requestType: CANCELLATION_REQUEST },
      { ...once(idempotencyKey), ...quiet },
    ),
  getCancellationRequestByInvoice: (id: string) =>
    getPage<InvoiceCancellationRequest>(`${invoicePath(id)}/cancellation-request`),
  getCancellationRequests: (filter: RequestFilter) =>
    getPage<InvoiceCancellationRequest>('/invoices/cancellation-requests', filter),
  respondCancellationRequest: (requestId: string, answer: { isApproved: boolean; note?: string }) =>
    put<unknown>(path`/invoices/cancellation-requests/${requestId}/respond`, answer, quiet),
  exportPdf: (id: string, includeImages: boolean) =>
    thenRefreshPage(getAnswer<Blob>(`${invoicePath(id)}/pdf`, { includeImages }, { ...bytes, ...quiet })),
}

export const invoiceQuery = (id: string) =>
  queryOptions({
    queryKey: ['invoice', id],
    queryFn: () => invoicesApi.getById(id),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })

export const cancellationRequestQuery = (invoiceId: string) =>
  queryOptions({
    queryKey: ['cancellationRequest', invoiceId],
    queryFn: async () => (await invoicesApi.getCancellationRequestByInvoice(invoiceId)).items[0] ?? null,
    meta: { shows: ['documents'] },
    staleTime: 0,
  })
