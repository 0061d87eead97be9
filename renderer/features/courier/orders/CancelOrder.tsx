/*
 * Asks for confirmation and a reason before an order is cancelled. The typed text belongs to the
 * caller and comes in through props, so it outlives this dialog. The object from useCancellation
 * serves twice: its run sends the reason, and RecordDialog receives it as `save`.
 */
import { cancellationNotice } from '@/features/payments/refundNotice'
import type { CourierOrder } from '@/services/api/courierOrders'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { Warning } from '../order/Warning'
import { useCancellation } from '../orderActions'

interface CancelOrderProps {
  order: CourierOrder
  reason: string
  onReason: (reason: string) => void
  onClose: () => void
}

export function CancelOrder({ order, reason, onReason, onClose }: CancelOrderProps) {
  // The hook gets onClose too, so closing isn't left to the Cancel button. The reason is passed on
  // exactly as typed, even when empty.
  const cancel = useCancellation(order, onClose)
  return (
    <RecordDialog
      title="Siparişi İptal Et"
      size="sm"
      submitLabel="İptal Et"
      submitLook="danger"
      savingLabel="İşleniyor..."
      cancelLabel="Vazgeç"
      save={cancel}
      onSubmit={() => cancel.run(reason)}
      onClose={onClose}
    >
      <p>Bu siparişi iptal etmek istediğinize emin misiniz?</p>
      <Warning text={cancellationNotice(order)} />
      <FormField label="İptal Nedeni" className="mt-4">
        <TextArea
          rows={3}
          placeholder="İptal nedenini yazın..."
          value={reason}
          onChange={event => onReason(event.target.value)}
        />
      </FormField>
    </RecordDialog>
  )
}
