import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { cancellationNotice } from '@/features/payments/refundNotice'
import { type CourierOrder, courierOrderQuery } from '@/services/api/courierOrders'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { LengthCounter } from '@/ui/LengthCounter'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { TextArea } from '@/ui/TextInput'
import { KIOSK_BUILD } from '@/utils/build'
import { toTrDateTimeString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { CustomerHistory } from '../CustomerHistory'
import { KitchenButton } from '../order/OrderButtons'
import { OrderContents } from '../order/OrderContents'
import { Warning } from '../order/Warning'
import { canEnd, useCancellation } from '../orderActions'
import { orderSourceLabel, orderStatusName, paymentMethodName } from '../orderLabels'

interface BoardOrderDialogProps {
  order: CourierOrder
  onClose: () => void
}

/** Shows an order as the board lists it now. */
export function BoardOrderDialog({ order, onClose }: BoardOrderDialogProps) {
  const [isCancelling, setCancelling] = useState(false)
  // Lists come without the contents of orders that were entered by hand.
  const isComplete = Boolean(order.items?.length)
  const full = useQuery({ ...courierOrderQuery(order.id), enabled: !isComplete })
  return (
    <Modal
      title={`#${order.orderNo}`}
      subtitle={`${orderStatusName(order.status)} · ${orderSourceLabel(order)}`}
      size="2xl"
      onClose={onClose}
    >
      <div className="space-y-4">
        <OrderFacts order={order} />
        <CustomerHistory order={order} onLeave={onClose} />
        <QueryView
          query={isComplete ? { ...full, data: order } : full}
          loading={<p className="text-faint">Sipariş kalemleri yükleniyor…</p>}
          errorText="Sipariş kalemleri yüklenemedi."
        >
          {loaded => <OrderContents order={loaded} />}
        </QueryView>
      </div>
      {isCancelling ? (
        <CancelWithReason order={order} onDone={onClose} onBack={() => setCancelling(false)} />
      ) : (
        <DialogActions>
          <KitchenButton order={order} size="md" />
          {canEnd(order.status) && (
            <Button look="danger" onClick={() => setCancelling(true)}>
              İptal Et
            </Button>
          )}
          <CloseButton onClose={onClose} />
        </DialogActions>
      )}
    </Modal>
  )
}

/** A locked device shows neither the phone number nor the address. */
function OrderFacts({ order }: { order: CourierOrder }) {
  const { actualPickupTime, actualDeliveryTime } = order
  return (
    <div>
      <KeyValueRow label="Müşteri" value={order.customerName || '-'} />
      {!KIOSK_BUILD && <KeyValueRow label="Telefon" value={order.customerPhone || '-'} />}
      <KeyValueRow label="Tutar" value={formatMoney(order.totalAmount)} />
      <KeyValueRow label="Ödeme" value={paymentMethodName(order.paymentMethod) ?? 'Bilinmiyor'} />
      <KeyValueRow label="Kurye" value={order.assignedCourierName || 'Atanmadı'} />
      <KeyValueRow label="Oluşturulma" value={toTrDateTimeString(order.createdAt)} />
      {actualPickupTime && <KeyValueRow label="Teslim Alındı" value={toTrDateTimeString(actualPickupTime)} />}
      {actualDeliveryTime && <KeyValueRow label="Teslim Edildi" value={toTrDateTimeString(actualDeliveryTime)} />}
      {!KIOSK_BUILD && <KeyValueRow label="Adres" value={order.customerAddress || '-'} />}
    </div>
  )
}

const CANCEL_REASON_MAX_LENGTH = 500

interface CancelWithReasonProps {
  order: CourierOrder
  onDone: () => void
  onBack: () => void
}

function CancelWithReason({ order, onDone, onBack }: CancelWithReasonProps) {
  const [typed, setTyped] = useState('')
  const reason = typed.trim()
  const cancel = useCancellation(order, onDone)
  return (
    <DialogActions>
      <div className="w-full">
        <Warning text={cancellationNotice(order)} />
        <FormField
          label="İptal sebebi (zorunlu)"
          action={<LengthCounter length={reason.length} max={CANCEL_REASON_MAX_LENGTH} />}
          className="mt-2"
        >
          <TextArea
            autoFocus
            rows={2}
            maxLength={CANCEL_REASON_MAX_LENGTH}
            placeholder="Ör. müşteri vazgeçti"
            value={typed}
            onChange={event => setTyped(event.target.value)}
          />
        </FormField>
      </div>
      <Button look="secondary" disabled={cancel.isPending} onClick={onBack}>
        Vazgeç
      </Button>
      <Button look="danger" disabled={!reason} busy={cancel.isPending && '...'} onClick={() => cancel.run(reason)}>
        İptali Onayla
      </Button>
    </DialogActions>
  )
}
