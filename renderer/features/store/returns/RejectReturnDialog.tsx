/*
 * Asks the owner for a reason and refuses the request with it. The text dialog collects the reason
 * and hands it to the write, which sends it and closes the dialog when done.
 */
import { orderReturnRequestsApi, type ReturnRequest } from '@/services/api/orderReturns'
import { useWrite } from '@/ui/useWrite'
import { CARE_LIMITS, careErrorText, customerNameOrDefault, orderReference } from '../care/careTexts'
import { TextDialog } from '../care/TextDialog'
import { requestNoun } from './returnRules'

interface RejectReturnDialogProps {
  request: ReturnRequest
  onClose: () => void
}

export function RejectReturnDialog({ request, onClose }: RejectReturnDialogProps) {
  // Refreshes less than an approval does: stock and money are left out, because a refusal moves
  // neither goods nor payments. The idempotency key goes along with the reason, so that a repeated
  // send can be recognised as the same refusal.
  const reject = useWrite({
    send: (reason: string, { idempotencyKey }) => orderReturnRequestsApi.reject(request.id, reason, idempotencyKey),
    changes: ['documents', 'store'],
    done: 'Talep reddedildi.',
    failed: 'Talep reddedilemedi.',
    errorText: careErrorText,
    onClose,
  })
  // An empty reason is refused before anything is sent. The limit for its length is given to the
  // field and repeated in the hint from the same constant, so the two stay equal.
  return (
    <TextDialog
      title="Talebi Reddet"
      intro="Ret nedeni müşteriye gösterilir. Siparişin durumu ve stoklar DEĞİŞMEZ."
      about={
        <>
          <p className="text-muted text-sm">
            {customerNameOrDefault(request.customerName)} · {orderReference(request.orderNo, request.orderId)} ·{' '}
            {requestNoun(request)}
          </p>
          <p className="whitespace-pre-line">{request.reason}</p>
        </>
      }
      field={{
        label: 'Ret nedeni',
        required: true,
        rows: 4,
        max: CARE_LIMITS.returnRejectReason,
        placeholder: 'Talebi neden reddettiğinizi kısaca açıklayın.',
        hint: `En fazla ${CARE_LIMITS.returnRejectReason} karakter.`,
      }}
      refuse={reason => (reason ? undefined : 'Ret nedeni zorunludur.')}
      submitLabel="Talebi Reddet"
      submitLook="danger"
      savingLabel="Reddediliyor..."
      save={reject}
      onSubmit={reject.run}
      onClose={onClose}
    />
  )
}
