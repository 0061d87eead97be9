import { type NewStockDocument, stockDocumentsApi } from '@/services/api/stock'
import type { TryStore } from '@/ui/tries'
import { useWrite } from '@/ui/useWrite'
import { showError, showMessage, showSuccess } from '../showResult'
import { bookingErrorText, cancelErrorText } from './documentRules'

const REJECTION = 'Alıcı iadesi reddedildi'

/** The writes that need no further input, for a document's row and its detail. */
export function useDocumentWrites() {
  const cancel = useWrite({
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
    onDone: answer => showMessage(answer, 'Alıcının iadesi onaylandı; stok ve müşteri carisi işlendi.'),
  })
  const rejectReturn = useWrite({
    send: (id: string, { idempotencyKey }) =>
      stockDocumentsApi.cancel(id, { cancellationReason: REJECTION }, idempotencyKey),
    changes: ['documents', 'stock', 'money'],
    failed: 'İade reddedilemedi',
    notifyFailure: showError,
    onDone: () => showSuccess('Alıcının iadesi reddedildi; stok ve cari değişmedi.'),
  })
  return { cancel, confirmReturn, rejectReturn }
}

export type DocumentWrites = ReturnType<typeof useDocumentWrites>

export const useCreateDocument = (draft: TryStore | undefined, onBooked: (document: NewStockDocument) => void) =>
  useWrite({
    send: (document: NewStockDocument, { idempotencyKey }) => stockDocumentsApi.create(document, idempotencyKey),
    about: draft,
    changes: ['documents', 'stock', 'money'],
    failed: 'Stok fişi kaydedilemedi',
    errorText: bookingErrorText,
    notifyFailure: showError,
    onDone: (_, document) => onBooked(document),
  })
