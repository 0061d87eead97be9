/*
 * Asks for a reason and rejects a guest's pending QR order. The quick reasons and the text area
 * write to the same state, so a picked reason can still be edited. Submitting sends the text as it
 * stands at that moment.
 */
import { useState } from 'react'
import { QR_REJECT_QUICK_REASONS, QR_REJECT_REASON_MAX } from '@/alerts/qr/pending'
import { type PendingQrOrder, restoQrOrdersApi } from '@/services/api/restoQrOrders'
import { Chip } from '@/ui/Chip'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { guestOrderErrorText } from './useGuestOrderApproval'

interface RejectGuestOrderDialogProps {
  order: PendingQrOrder
  onClose: () => void
}

export function RejectGuestOrderDialog({ order, onClose }: RejectGuestOrderDialogProps) {
  // Optional, so submitting doesn't check it. A chip looks chosen only while the text equals its
  // reason exactly: one more typed character clears the mark.
  const [reason, setReason] = useState('')
  // The error texts are shared with the approval of guests' orders, so a failure is explained in
  // the same words for both answers.
  const rejection = useWrite<void, unknown>({
    send: () => restoQrOrdersApi.reject(order.id, reason),
    changes: ['guests', 'floor'],
    done: 'QR siparişi reddedildi',
    failed: 'QR siparişi reddedilemedi',
    errorText: guestOrderErrorText,
    onClose,
  })
  return (
    <RecordDialog
      title="QR Siparişini Reddet"
      onClose={onClose}
      onSubmit={() => rejection.run()}
      save={rejection}
      submitLabel="Reddet"
      submitLook="danger"
      savingLabel="Reddediliyor..."
      cancelLabel="Vazgeç"
    >
      <p className="mb-3 text-muted">Sebep müşterinin ekranında gösterilir. Kişisel bilgi yazmayın.</p>
      <div className="mb-3 flex flex-wrap gap-2">
        {QR_REJECT_QUICK_REASONS.map(quickReason => (
          <Chip key={quickReason} isLarge isChosen={quickReason === reason} onClick={() => setReason(quickReason)}>
            {quickReason}
          </Chip>
        ))}
      </div>
      <TextArea
        aria-label="Sebep"
        rows={3}
        placeholder="Sebep (isteğe bağlı)"
        maxLength={QR_REJECT_REASON_MAX}
        value={reason}
        onChange={({ target }) => setReason(target.value)}
      />
    </RecordDialog>
  )
}
