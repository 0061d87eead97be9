/*
 * Defines the requests that cancel, confirm, reject and create stock documents, each with its
 * messages and the subjects it changes. The components call these writes; `useWrite` hands every
 * `send` an idempotency key, which goes along to the API so that a repeated request can be told
 * from a new one. Results are shown through `showResult`, and failed bookings and cancellations
 * get their texts from `documentRules`.
 */
import { productQuery } from '@/services/api/products'
import { type NewStockDocument, stockDocumentsApi } from '@/services/api/stock'
import { StockDocumentStatus as Status, StockDocumentType as Type } from '@/services/enums/stock'
import { checkSeen, factsIn, type SeenFacts } from '@/ui/seenFacts'
import type { TryStore } from '@/ui/tries'
import { useWrite } from '@/ui/useWrite'
import { showError, showMessage, showSuccess } from '../showResult'
import { bookingErrorText, cancelErrorText } from './documentRules'

const REJECTION = 'Alıcı iadesi reddedildi'

/** The writes that need no further input, for a document's row and its detail. */
export function useDocumentWrites() {
  const cancel = useWrite({
    // The second argument holds the reason. A plain cancellation gives none, while a rejection
    // passes `REJECTION`.
    send: (id: string, { idempotencyKey }) => stockDocumentsApi.cancel(id, undefined, idempotencyKey),
    changes: ['documents', 'stock', 'money'],
    failed: 'Belge iptal edilirken bir hata oluştu',
    errorText: cancelErrorText,
    notifyFailure: showError,
    onDone({ invoiceCancelled, cancelledInvoiceNo }) {
      showSuccess(
        invoiceCancelled
          ? `Belge iptal edildi. Fatura ${cancelledInvoiceNo} da otomatik iptal edildi.`
          : 'Belge başarıyla iptal edildi.',
      )
    },
  })
  const confirmReturn = useWrite({
    send: (id: string, { idempotencyKey }) => stockDocumentsApi.confirm(id, idempotencyKey),
    changes: ['documents', 'stock', 'money'],
    failed: 'İade onaylanamadı',
    notifyFailure: showError,
    // The server's own message comes first; this text is for an answer without one.
    onDone: answer => showMessage(answer, 'Alıcının iadesi onaylandı; stok ve müşteri carisi işlendi.'),
  })
  // There is no request of its own for a rejection: it cancels the draft. On a confirmed return
  // the same call would reverse stock and balance, hence the look at the status first.
  const rejectReturn = useWrite({
    async send(id: string, write) {
      // The same request would undo a return that a colleague has accepted meanwhile.
      checkSeen(Status.Draft, (await stockDocumentsApi.getById(id)).status)
      // Reached only if the return is still a draft; otherwise `checkSeen` ends the write before
      // anything is cancelled.
      return stockDocumentsApi.cancel(id, { cancellationReason: REJECTION }, write.idempotencyKey)
    },
    changes: ['documents', 'stock', 'money'],
    failed: 'İade reddedilemedi',
    notifyFailure: showError,
    onDone: () => showSuccess('Alıcının iadesi reddedildi; stok ve cari değişmedi.'),
  })
  return { cancel, confirmReturn, rejectReturn }
}

export type DocumentWrites = ReturnType<typeof useDocumentWrites>

/** A count is compared with the stock on the screen. The same difference must not be corrected twice. */
export const stockSeen = (productId: string) =>
  factsIn(
    productQuery(productId),
    ({ currentStock }, { documentType }: NewStockDocument) =>
      (documentType === Type.AdjustmentIn || documentType === Type.AdjustmentOut) && currentStock,
  )

interface DocumentCreation {
  draft?: TryStore
  /**
   * Figures that the user relied on, such as `stockSeen` for a count. Left out where nothing has
   * to be compared.
   */
  seen?: SeenFacts<NewStockDocument>
  onBooked: (document: NewStockDocument) => void
}

/**
 * Failures go through `bookingErrorText`, since a lost answer may hide a booked document.
 */
export const useCreateDocument = ({ draft, seen, onBooked }: DocumentCreation) =>
  useWrite({
    send: (document: NewStockDocument, { idempotencyKey }) => stockDocumentsApi.create(document, idempotencyKey),
    about: draft,
    seen,
    changes: ['documents', 'stock', 'money'],
    failed: 'Stok fişi kaydedilemedi',
    errorText: bookingErrorText,
    notifyFailure: showError,
    // Hands on the document as it was sent, not the server's answer, so the caller can tell by its
    // type which draft to empty.
    onDone: (_, document) => onBooked(document),
  })
