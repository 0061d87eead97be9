/*
 * Keeps a tenant's invoices, numbers new ones and finds the valid invoice of a stock document.
 */
import { InvoiceStatus, InvoiceType } from '@/services/enums/documents'
import type { Tenant } from '../people'
import { type RowOf, table } from '../tables'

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

/**
 * The number joins the invoice's year and a running count, which goes on across years. With 41
 * invoices stored, one dated in 2024 becomes FTR2024000000042. It is set after the spread, so it
 * wins over a number in the details.
 */
export const addInvoice = (tenant: Tenant, details: Partial<Invoice> & Pick<Invoice, 'invoiceType' | 'invoiceDate'>) =>
  invoices(tenant).add({
    ...details,
    invoiceNo: `FTR${details.invoiceDate.slice(0, 4)}${String(invoices(tenant).all.length + 1).padStart(9, '0')}`,
  })

/**
 * Undefined when the document has no invoice or only cancelled ones.
 */
export const activeInvoiceOf = (tenant: Tenant, stockDocumentId: string) =>
  invoices(tenant).all.find(
    invoice => invoice.stockDocumentId === stockDocumentId && invoice.status !== InvoiceStatus.Cancelled,
  )
