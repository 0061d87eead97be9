import { type StockDocument, stockDocumentQuery } from '@/services/api/stock'
import {
  CounterpartyReturnStatus,
  StockDocumentSourceType,
  StockDocumentStatus,
  StockDocumentType,
} from '@/services/enums/stock'
import { factsIn } from '@/ui/seenFacts'
import { createErrorText } from '@/utils/apiErrors'

/** Rules that orders, invoices, till sales and stock documents have in common. */

const SUPPLIER_SIDE: ReadonlySet<number> = new Set([StockDocumentType.Purchase, StockDocumentType.SupplierReturn])

/** Whether the other side of a document is a supplier; otherwise it is a customer. */
export const isSupplierSide = (type: StockDocumentType) => SUPPLIER_SIDE.has(type)

const INVOICE_LABELS: Partial<Record<StockDocumentType, string>> = {
  [StockDocumentType.Purchase]: 'Alış Faturası',
  [StockDocumentType.SupplierReturn]: 'Alış İade Faturası',
  [StockDocumentType.Sale]: 'Satış Faturası',
  [StockDocumentType.CustomerReturn]: 'Satış İade Faturası',
}

/** Name of the invoice that can be created from a document of this type. Undefined if there is none. */
export const invoiceLabel = (type: StockDocumentType): string | undefined => INVOICE_LABELS[type]

/** A colleague may have taken goods back since the document was opened. */
export const documentState = (id: string) => factsIn(stockDocumentQuery(id), ({ status }) => status)

type CancelObstacle = 'paidPosReceipt' | 'counterpartyConfirmed' | 'orderLinked'

const isTillReturn = ({ documentType, sourceType }: StockDocument) =>
  documentType === StockDocumentType.CustomerReturn && sourceType === StockDocumentSourceType.Till

/** Why a document can't be cancelled on its own. */
export function cancelObstacle(document: StockDocument): CancelObstacle | null {
  if (document.isPaidPosReceipt || isTillReturn(document)) return 'paidPosReceipt'
  if (document.counterpartyReturnStatus === CounterpartyReturnStatus.Approved) return 'counterpartyConfirmed'
  return document.orderId || document.sourceType === StockDocumentSourceType.Order ? 'orderLinked' : null
}

export const isPendingBuyerReturn = ({ isCounterpartyReturn, status }: StockDocument) =>
  isCounterpartyReturn === true && status === StockDocumentStatus.Draft

export const DOCUMENT_NOTES = {
  cancelledWithOrder: 'Bu fiş bir siparişe bağlı. İptal Siparişler ekranından yapılır.',
  returnedByBuyer: 'İade alıcı işletme tarafından başlatılır.',
  buyerReturnPending: 'Alıcıdan gelen iade — onayınızı bekliyor',
}

/** The server's own text takes precedence over these. */
export const documentErrorText = createErrorText(
  {
    STOCK_DOCUMENT_LINKED_TO_ORDER: DOCUMENT_NOTES.cancelledWithOrder,
    INVOICE_HAS_ACTIVE_RETURN_INVOICE:
      'Bu faturanın iptal edilmemiş bir iade faturası var. Önce iade faturasını iptal edin.',
    CONCURRENT_UPDATE: 'Kayıt bu sırada başka bir işlemle güncellendi. Listeyi yenileyip tekrar deneyin.',
    INVOICE_MIRROR_LINKED:
      'Bu stok belgesinin faturası karşı işletmedeki bir faturayla bağlantılı. Önce faturayı Faturalar ekranından iptal edin.',
  },
  'server',
)
