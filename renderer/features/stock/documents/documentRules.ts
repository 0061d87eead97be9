import {
  cancelObstacle,
  DOCUMENT_NOTES,
  documentErrorText,
  invoiceLabel,
  isPendingBuyerReturn,
} from '@/features/documentParts/rules'
import type { StockDocument } from '@/services/api/stock'
import {
  StockDocumentSourceType as Source,
  StockDocumentStatus as Status,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { readApiError } from '@/utils/apiErrors'
import type { ReturnKind } from '../returns'

export const partyOf = ({ supplierName, customerName }: StockDocument) => supplierName || customerName || '-'

interface DocumentActions {
  /** A linked buyer sends goods back, and waits for an answer. */
  awaitsDecision: boolean
  returnAs: ReturnKind | null
  canCancel: boolean
  /** Explain why an action isn't possible here, and where it is. */
  notes: { text: string; explanation?: string }[]
}

const TILL_RECEIPT_NOTE = {
  text: 'Kasa fişleri Fişler ekranından iptal/iade edilir',
  explanation: 'Kasa fişleri Fişler ekranından iptal/iade edilir; kasa/banka, gelir ve cari otomatik geri alınır.',
}

function returnKind({ documentType, isPaidPosReceipt, isLinkedTenantSale }: StockDocument): ReturnKind | null {
  if (documentType === Type.Purchase) return 'purchase'
  return documentType === Type.Sale && !isPaidPosReceipt && !isLinkedTenantSale ? 'sale' : null
}

/** The actions that a document allows, besides viewing and invoicing it. */
export function documentActions(document: StockDocument): DocumentActions {
  const isConfirmed = document.status === Status.Confirmed
  const isInForce = isConfirmed || document.status === Status.PartiallyReturned
  const obstacle = cancelObstacle(document)
  return {
    awaitsDecision: isPendingBuyerReturn(document),
    returnAs: isInForce ? returnKind(document) : null,
    canCancel: isConfirmed && obstacle === null,
    notes: [
      isConfirmed && obstacle === 'orderLinked' && { text: DOCUMENT_NOTES.cancelledWithOrder },
      isInForce && document.isLinkedTenantSale && { text: DOCUMENT_NOTES.returnedByBuyer },
      isInForce && document.isPaidPosReceipt && TILL_RECEIPT_NOTE,
    ].filter(note => note !== false && note !== undefined),
  }
}

type InvoiceState = { kind: 'invoiced' } | { kind: 'possible'; label: string } | { kind: 'withOrder' } | null

/** Whether a document has its invoice, or can get one here. */
export function invoiceState(document: StockDocument): InvoiceState {
  if (document.isInvoiced) return { kind: 'invoiced' }
  if (document.status !== Status.Confirmed) return null
  if (document.sourceType === Source.Order && !document.isCounterpartyReturn) return { kind: 'withOrder' }
  const label = invoiceLabel(document.documentType)
  return label ? { kind: 'possible', label } : null
}

export function cancelErrorText(error: unknown, fallback: string) {
  const text = documentErrorText(error, fallback)
  const needsInvoice = readApiError(error).code === 'CORPORATE_CUSTOMER_INVOICE_REQUIRED'
  return needsInvoice ? `${text} İptal veya iade faturası kesmeniz gerekiyor.` : text
}

/** A document may be booked although its answer got lost: without this warning, the user would book it again. */
export function bookingErrorText(error: unknown, fallback: string) {
  const { status, text } = readApiError(error)
  return status === undefined && !text
    ? 'Sunucudan yanıt alınamadı; fiş kaydedilmiş olabilir. Tekrar kaydetmeden önce "Stok Fişleri" listesine bakın.'
    : documentErrorText(error, fallback)
}
