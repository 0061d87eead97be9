import { eInvoiceKind, type Invoice } from '@/services/api/invoices'
import { EInvoiceStatus as Sent, InvoiceStatus as Status, InvoiceType as Type } from '@/services/enums/documents'
import { StockDocumentType } from '@/services/enums/stock'
import type { BadgeTone } from '@/ui/ToneBadge'

interface InvoiceKind {
  title: string
  isSaleSide: boolean
  /** The stock documents from which "Yeni Fatura" makes invoices; returns bring theirs along. */
  documentType?: StockDocumentType.Sale | StockDocumentType.Purchase
}

export const INVOICE_KINDS: Record<Type, InvoiceKind> = {
  [Type.Sale]: { title: 'Satış Faturaları', isSaleSide: true, documentType: StockDocumentType.Sale },
  [Type.Purchase]: { title: 'Alış Faturaları', isSaleSide: false, documentType: StockDocumentType.Purchase },
  [Type.SaleReturn]: { title: 'Satış İade Faturaları', isSaleSide: true },
  [Type.PurchaseReturn]: { title: 'Alış İade Faturaları', isSaleSide: false },
}

/** Cancelled and returned invoices allow no further action. */
export const isOpenInvoice = ({ status }: Pick<Invoice, 'status'>) =>
  status !== Status.Cancelled && status !== Status.Returned

const isUnsent = (status: Sent | null | undefined) =>
  status == null || status === Sent.NotSent || status === Sent.SendFailed

export const canSendEInvoice = ({ invoiceType, status, eInvoiceStatus }: Invoice) =>
  INVOICE_KINDS[invoiceType]?.isSaleSide === true && status === Status.Approved && isUnsent(eInvoiceStatus)

const E_INVOICE_TONES: Partial<Record<Sent, BadgeTone>> = {
  [Sent.Sending]: 'blue',
  [Sent.Sent]: 'green',
  [Sent.Accepted]: 'green',
  [Sent.ApprovedByReceiver]: 'green',
  [Sent.Processing]: 'blue',
  [Sent.WaitingResponse]: 'amber',
  [Sent.Rejected]: 'red',
  [Sent.RejectedByReceiver]: 'red',
  [Sent.Cancelled]: 'red',
  [Sent.Error]: 'red',
}

/** An invoice's state at the integrator. Null until it was sent. */
export function eInvoiceState(invoice: Invoice) {
  const { eInvoiceStatus, eInvoiceStatusName, eInvoiceNumber } = invoice
  if (eInvoiceStatus == null || isUnsent(eInvoiceStatus)) return null
  return {
    kind: eInvoiceKind(invoice),
    tone: E_INVOICE_TONES[eInvoiceStatus] ?? ('gray' as const),
    label: eInvoiceStatusName?.trim() || 'Gonderildi',
    number: eInvoiceNumber,
  }
}

const FAILURES: readonly (Sent | null | undefined)[] = [Sent.SendFailed, Sent.Error]

/** The badge for a list. A failed invoice may have no UUID yet, but must not look like one that was never sent. */
export function eInvoiceBadge(invoice: Invoice): { kind: string; tone: BadgeTone } | null {
  if (FAILURES.includes(invoice.eInvoiceStatus)) return { kind: eInvoiceKind(invoice), tone: 'red' }
  return invoice.eInvoiceUUID ? eInvoiceState(invoice) : null
}
