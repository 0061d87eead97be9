/*
 * Turns stock documents into invoices, and lists, prints and cancels them. An invoice row holds no
 * lines or amounts: both are read from the stock document it names. Making an invoice marks that
 * document as invoiced, books it on the party's account and links the order, in that order;
 * withdrawing one undoes all three. Cancelling through the route adds checks in front of the
 * withdrawal, which itself checks nothing.
 */
import type { InvoiceParty } from '@/services/api/invoices'
import {
  EInvoiceStatus,
  INVOICE_STATUS_LABELS,
  INVOICE_TYPE_LABELS,
  InvoiceStatus,
  InvoiceType,
} from '@/services/enums/documents'
import { ActivityLogType } from '@/services/enums/finance'
import { StockDocumentStatus as Status, StockDocumentType as Type } from '@/services/enums/stock'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid, notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { logActivity } from '../finance/activityLog'
import { profiles } from '../salon/salonProfile'
import { putOnAccount, type StockDocument, stockDocuments, takeOffAccount, totalsOf } from '../stock/stockBooking'
import { partyNames } from '../stock/stockDocuments'
import { returnsOf } from '../stock/stockReturns'
import { suppliers } from '../suppliers/suppliers'
import { documentPdf, setOrderInvoice } from './orders'

/**
 * The party's address is kept as it was given for the invoice, so a later change to the customer
 * or supplier leaves the invoice's address alone.
 */
export const invoices = table({
  invoiceNo: '',
  invoiceType: InvoiceType.Sale,
  status: InvoiceStatus.Approved,
  invoiceDate: '',
  dueDate: null as string | null,
  description: '',
  stockDocumentId: null as string | null,
  supplierId: null as string | null,
  customerId: null as string | null,
  partyAddress: '',
  partyCity: '',
  partyDistrict: '',
  partyPostalCode: '',
  partyCountryCode: '',
  eInvoiceStatus: EInvoiceStatus.NotSent,
  eInvoiceNumber: null as string | null,
  eInvoiceUUID: null as string | null,
  isEArchive: false,
  /** The other business holds the same invoice, and must agree before it is cancelled. */
  isMirrored: false,
  branchId: null as string | null,
  twin: null as { tenantId: string; invoiceId: string } | null,
})
type Invoice = RowOf<typeof invoices>

/**
 * The result can be undefined, so callers fall back to no lines or a zero amount.
 */
const documentOf = (tenant: Tenant, { stockDocumentId }: Invoice) => stockDocuments(tenant).find(stockDocumentId ?? '')

/**
 * A cancelled invoice keeps its stockDocumentId, so the status has to be compared too; otherwise a
 * document whose invoice was withdrawn would still seem invoiced.
 */
export const activeInvoiceOf = (tenant: Tenant, stockDocumentId: string) =>
  invoices(tenant).all.find(
    invoice => invoice.stockDocumentId === stockDocumentId && invoice.status !== InvoiceStatus.Cancelled,
  )

/**
 * Document types that are not listed here can't be invoiced: invoiceDocument refuses them when the
 * lookup gives undefined.
 */
const INVOICE_TYPES: Partial<Record<Type, InvoiceType>> = {
  [Type.Sale]: InvoiceType.Sale,
  [Type.Purchase]: InvoiceType.Purchase,
  [Type.CustomerReturn]: InvoiceType.SaleReturn,
  [Type.SupplierReturn]: InvoiceType.PurchaseReturn,
}

/**
 * Checks everything before the first write. The caller may pass a date, party and address in
 * `details`; what is left out comes from the stock document or the table's defaults.
 */
export function invoiceDocument(tenant: Tenant, document: StockDocument, details: Partial<Invoice> = {}) {
  const invoiceType = INVOICE_TYPES[document.documentType]
  const isInForce = document.status === Status.Confirmed || document.status === Status.PartiallyReturned
  if (invoiceType === undefined || !isInForce || document.isInvoiced) throw conflict('Bu fişten fatura kesilemez.')
  // From here a second invoice for the same document is refused, until withdrawInvoice clears the
  // flag.
  document.isInvoiced = true
  const { invoiceDate = document.documentDate } = details
  // Counts all stored invoices of the tenant, cancelled ones included, and doesn't restart with a
  // new year. With 41 invoices stored and the date 2025-03-01, the number becomes
  // FTR2025000000042.
  const number = String(invoices(tenant).all.length + 1).padStart(9, '0')
  // The order of the fields matters. `details` may replace the branch, but not the number, type or
  // document, which come after it. A null supplier or customer in `details` falls back to the one
  // on the document.
  const invoice = invoices(tenant).add({
    branchId: document.branchId,
    ...details,
    supplierId: details.supplierId ?? document.supplierId,
    customerId: details.customerId ?? document.customerId,
    invoiceNo: `FTR${invoiceDate.slice(0, 4)}${number}`,
    invoiceType,
    invoiceDate,
    stockDocumentId: document.id,
  })
  // Needs the stored stockDocumentId, because the logged amount is read from the document.
  logInvoice(tenant, invoice, ActivityLogType.InvoiceCreated, invoiceDate)
  putOnAccount(tenant, document)
  setOrderInvoice(tenant, document.orderId, invoice)
  return invoice
}

/**
 * Logs a cancellation with the opposite sign, so the two entries cancel out: a document worth 500
 * gives 500 when invoiced and -500 when withdrawn. Only the creation passes a date, that of the
 * invoice.
 */
function logInvoice(tenant: Tenant, invoice: Invoice, type: ActivityLogType, at?: string) {
  const { invoiceNo, customerId } = invoice
  const worth = documentOf(tenant, invoice)?.totalAmount ?? 0
  const amount = type === ActivityLogType.InvoiceCancelled ? -worth : worth
  logActivity(tenant, { type, description: `${invoiceNo} numaralı fatura`, customerId, amount, at })
}

/**
 * Frees the document and its order for another invoice, and takes the amount off the account of the customer or
 * supplier.
 */
export function withdrawInvoice(tenant: Tenant, invoice: Invoice) {
  invoice.status = InvoiceStatus.Cancelled
  logInvoice(tenant, invoice, ActivityLogType.InvoiceCancelled)
  const document = documentOf(tenant, invoice)
  // Without a document there is no flag, account booking or order to undo, so only the status and
  // the log entry change.
  if (!document) return
  document.isInvoiced = false
  takeOffAccount(tenant, document)
  // Passing null also takes an order that was Invoiced back to Delivered.
  setOrderInvoice(tenant, document.orderId, null)
}

/**
 * The states from which an invoice can be cancelled. A second cancellation finds Cancelled and is
 * refused.
 */
const isLive = ({ status }: Invoice) => status === InvoiceStatus.Draft || status === InvoiceStatus.Approved
/**
 * Every state beyond these two counts as sent, a rejected e-invoice included.
 */
const wasSent = ({ eInvoiceStatus: status }: Invoice) =>
  status !== EInvoiceStatus.NotSent && status !== EInvoiceStatus.SendFailed

/**
 * All refusals come before withdrawInvoice, so a refused cancellation leaves the invoice, the
 * account and the order untouched.
 */
function cancel(tenant: Tenant, id: string) {
  const invoice = invoices(tenant).get(id)
  if (!isLive(invoice)) throw conflict('Fatura bu sırada değişti.', 'CONCURRENT_UPDATE')
  // The invoices of returns must be cancelled before that of the original document. Returns
  // without an invoice, or with a cancelled one, don't stand in the way.
  if (returnsOf(tenant, invoice.stockDocumentId ?? '').some(document => activeInvoiceOf(tenant, document.id)))
    throw conflict('Bu faturanın bir iade faturası var.', 'INVOICE_HAS_ACTIVE_RETURN_INVOICE')
  if (invoice.isMirrored)
    throw conflict('Bu faturanın iptali için karşı işletmenin onayı gerekiyor.', 'CANCELLATION_APPROVAL_REQUIRED')
  withdrawInvoice(tenant, invoice)
  // The withdrawal leaves eInvoiceStatus as it was, so it can still be read here. The warning
  // doesn't stop the cancellation; it tells the user what remains to be done elsewhere.
  const warning = wasSent(invoice)
    ? 'Fatura entegratöre gönderilmişti. Entegratör panelinden de iptal etmeniz gerekir.'
    : undefined
  return { value: { warning } }
}

export function viewInvoice(tenant: Tenant, invoice: Invoice) {
  // The address parts are left out because partyInfo returns them with the party's data, and the
  // twin because it points into another business's books.
  const { partyAddress, partyCity, partyDistrict, partyPostalCode, partyCountryCode, twin: _, ...fields } = invoice
  const document = documentOf(tenant, invoice)
  // Calculated from the document's lines on each call; an invoice without a document is totalled
  // over an empty list.
  const totals = totalsOf(document?.lines ?? [], document)
  return {
    ...fields,
    ...partyNames(tenant, invoice),
    invoiceTypeName: `${INVOICE_TYPE_LABELS[invoice.invoiceType]} Faturası`,
    statusName: INVOICE_STATUS_LABELS[invoice.status],
    eInvoiceStatusName: E_INVOICE_LABELS[invoice.eInvoiceStatus] ?? 'İşleniyor',
    stockDocumentNo: document?.documentNo,
    subTotal: totals.subTotal,
    discountTotal: totals.totalDiscount,
    vatTotal: totals.totalVat,
    grandTotal: totals.totalAmount,
    eurTotalAmount: totals.eurTotalAmount,
    usdTotalAmount: totals.usdTotalAmount,
  }
}

/**
 * States without an entry are shown as 'İşleniyor' by viewInvoice.
 */
const E_INVOICE_LABELS: Partial<Record<EInvoiceStatus, string>> = {
  [EInvoiceStatus.NotSent]: 'Gönderilmedi',
  [EInvoiceStatus.Sent]: 'Gönderildi',
  [EInvoiceStatus.Accepted]: 'Kabul Edildi',
  [EInvoiceStatus.Rejected]: 'Reddedildi',
  [EInvoiceStatus.SendFailed]: 'Gönderilemedi',
  [EInvoiceStatus.WaitingResponse]: 'Yanıt Bekleniyor',
}

/** Data of the customer or supplier, with the address that is on the invoice. */
function partyInfo(tenant: Tenant, invoice: Invoice): { customerInfo?: InvoiceParty; supplierInfo?: InvoiceParty } {
  const address = {
    address: invoice.partyAddress,
    city: invoice.partyCity,
    district: invoice.partyDistrict,
    postalCode: invoice.partyPostalCode,
    countryCode: invoice.partyCountryCode,
  }
  // The customer is tried first and the supplier only when none is found, so at most one of the
  // two keys is returned. With neither, the result is empty.
  const customer = customers(tenant).find(invoice.customerId ?? '')
  if (customer) {
    const { companyName, phone, email, taxNumber, taxOffice, isIndividual } = customer
    // An empty company name also gives way to the person's name, which `??` would not do.
    const name = companyName || fullName(customer)
    return { customerInfo: { ...address, name, phone, email, taxNumber, taxOffice, isIndividual } }
  }
  const supplier = suppliers(tenant).find(invoice.supplierId ?? '')
  if (!supplier) return {}
  const { name, contactPerson, phone, email, taxNumber, taxOffice } = supplier
  return { supplierInfo: { ...address, name, contactPerson, phone, email, taxNumber, taxOffice } }
}

/**
 * Contact data comes from the tenant itself, tax data from its salon profile.
 */
function companyInfo(tenant: Tenant) {
  const { name, address, district, city, contactPhone: phone, contactEmail: email } = tenant
  const { taxNumber, taxOffice } = profiles(tenant).single
  return { name, address, district, city, phone, email, taxNumber, taxOffice }
}

function invoicePdf(tenant: Tenant, invoice: Invoice) {
  const { supplierName, customerName } = partyNames(tenant, invoice)
  // Without a document the total stays undefined, and documentPdf adds up the lines instead.
  const { lines = [], totalAmount: total } = documentOf(tenant, invoice) ?? {}
  const head = { no: invoice.invoiceNo, date: invoice.invoiceDate, party: supplierName ?? customerName, total }
  return documentPdf('Fatura', head, lines)
}

// Registered apart from the other routes because this one also lists the stock_movements module.
feature({
  module: ['stock_movements', 'invoices', 'orders', 'online_orders'],
  routes: post('/invoices/from-stock-document', ({ tenant, body }) => {
    const document = stockDocuments(tenant).get(body.text('stockDocumentId'))
    const invoiceDate = body.text('invoiceDate')
    // invoiceDocument takes the first four characters as the year of the invoice number, so the
    // date must have this shape.
    if (!/^\d{4}-\d\d-\d\d$/.test(invoiceDate)) throw invalid('Fatura tarihi geçersiz.')
    const { invoiceNo } = invoiceDocument(tenant, document, {
      invoiceDate,
      dueDate: body.textOrNull('dueDate'),
      description: body.text('description', ''),
      supplierId: body.textOrNull('supplierId'),
      customerId: body.textOrNull('customerId'),
      partyAddress: body.text('partyAddress', ''),
      partyCity: body.text('partyCity', ''),
      partyDistrict: body.text('partyDistrict', ''),
      partyPostalCode: body.text('partyPostalCode', ''),
      partyCountryCode: body.text('partyCountryCode', ''),
    })
    return { value: { invoiceNo } }
  }),
})

feature({
  module: ['invoices', 'orders', 'online_orders'],
  routes: [
    get('/invoices', ({ tenant, query }) => {
      // toReversed makes a new array, so the table keeps its own order.
      const rows = invoices(tenant)
        .all.toReversed()
        .map(invoice => viewInvoice(tenant, invoice))
      // Runs on the finished views, because the party names that are searched exist only there,
      // not in the stored rows.
      const found = selectRows(rows, query, {
        date: 'invoiceDate',
        search: ['invoiceNo', 'customerName', 'supplierName'],
        filters: { hasEInvoice: ({ eInvoiceUUID }, wanted) => (eInvoiceUUID !== null) === (wanted === 'true') },
      })
      return { value: pageOf(found, query) }
    }),
    get('/invoices/:id', ({ tenant }, id) => {
      const invoice = invoices(tenant).get(id)
      const lines = (documentOf(tenant, invoice)?.lines ?? []).map(({ goods: _, ...line }) => line)
      return {
        value: {
          ...viewInvoice(tenant, invoice),
          companyInfo: companyInfo(tenant),
          ...partyInfo(tenant, invoice),
          lines,
        },
      }
    }),
    get('/invoices/:id/pdf', ({ tenant }, id) => invoicePdf(tenant, invoices(tenant).get(id))),
    get('/einvoice/earchive/:id/pdf', ({ tenant }, id) => {
      const invoice = invoices(tenant).get(id)
      // Only an invoice with an e-document has this PDF; the page itself is the same as that of
      // the plain PDF route.
      if (!invoice.eInvoiceUUID) throw notFound('Bu faturanın e-belgesi yok.')
      return invoicePdf(tenant, invoice)
    }),
    post('/invoices/:id/cancel', ({ tenant }, id) => cancel(tenant, id)),
  ],
})
