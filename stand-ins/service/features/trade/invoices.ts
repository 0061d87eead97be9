import { InvoiceStatus, InvoiceType } from '@/services/enums/documents'
import { StockDocumentStatus as Status, StockDocumentType as Type } from '@/services/enums/stock'
import { feature, post } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { type StockDocument, stockDocuments } from '../stock/stockBooking'

export const invoices = table({
  invoiceNo: '',
  invoiceType: InvoiceType.Sale,
  status: InvoiceStatus.Approved,
  invoiceDate: '',
  stockDocumentId: null as string | null,
  supplierId: null as string | null,
  customerId: null as string | null,
  partyAddress: '',
  partyCity: '',
  partyDistrict: '',
  partyPostalCode: '',
  partyCountryCode: '',
  totalAmount: 0,
  /** The other business holds the same invoice. */
  isMirrored: false,
})
type Invoice = RowOf<typeof invoices>

export const activeInvoiceOf = (tenant: Tenant, stockDocumentId: string) =>
  invoices(tenant).all.find(
    invoice => invoice.stockDocumentId === stockDocumentId && invoice.status !== InvoiceStatus.Cancelled,
  )

const INVOICE_TYPES: Partial<Record<Type, InvoiceType>> = {
  [Type.Sale]: InvoiceType.Sale,
  [Type.Purchase]: InvoiceType.Purchase,
  [Type.CustomerReturn]: InvoiceType.SaleReturn,
  [Type.SupplierReturn]: InvoiceType.PurchaseReturn,
}

export function invoiceDocument(tenant: Tenant, document: StockDocument, details: Partial<Invoice> = {}) {
  const invoiceType = INVOICE_TYPES[document.documentType]
  const isInForce = document.status === Status.Confirmed || document.status === Status.PartiallyReturned
  if (invoiceType === undefined || !isInForce || document.isInvoiced) throw conflict('Bu fişten fatura kesilemez.')
  document.isInvoiced = true
  const { invoiceDate = document.documentDate } = details
  const number = String(invoices(tenant).all.length + 1).padStart(9, '0')
  return invoices(tenant).add({
    supplierId: document.supplierId,
    customerId: document.customerId,
    ...details,
    invoiceNo: `FTR${invoiceDate.slice(0, 4)}${number}`,
    invoiceType,
    invoiceDate,
    stockDocumentId: document.id,
    totalAmount: document.totalAmount,
  })
}

feature({
  module: 'stock_movements',
  routes: post('/invoices/from-stock-document', ({ tenant, body }) => {
    const document = stockDocuments(tenant).get(body.text('stockDocumentId'))
    const invoiceDate = body.text('invoiceDate')
    if (!/^\d{4}-\d\d-\d\d$/.test(invoiceDate)) throw invalid('Fatura tarihi geçersiz.')
    const { invoiceNo } = invoiceDocument(tenant, document, {
      invoiceDate,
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
