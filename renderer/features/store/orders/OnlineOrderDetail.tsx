import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { StockReturnDialog } from '@/features/stock/StockReturnDialog'
import { OrderContent } from '@/features/trade/OrderContent'
import {
  canApproveOrder,
  canCancelOrder,
  canInvoiceOrder,
  canMarkDelivered,
  canReceiveOrder,
  canReturnOrder,
  canShipOrder,
} from '@/features/trade/orderRules'
import { type Order, orderQuery } from '@/services/api/orders'
import { OrderStatus, OrderType } from '@/services/enums/documents'
import { OnlinePaymentStatus } from '@/services/enums/payments'
import { Button } from '@/ui/Button'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { toneClass } from '@/ui/ToneBadge'
import { useIsBeingChanged } from '@/ui/useIsBeingChanged'
import { OnlineOrderStatus } from './OnlineOrderStatus'
import { onlinePaymentStatusInfo } from './onlinePayment'
import type { OnlineOrderSteps } from './useOnlineOrderSteps'

interface OnlineOrderDetailProps {
  /** The order as the list has it. Shown until the full order is loaded. */
  listed: Order
  steps: OnlineOrderSteps
  onInvoice: (order: Order) => void
  onClose: () => void
}

export function OnlineOrderDetail({ listed, steps, onInvoice, onClose }: OnlineOrderDetailProps) {
  const { data: order = listed, isFetchedAfterMount } = useQuery(orderQuery(listed.id))
  return (
    <Modal title="Online Sipariş Detayı" size="5xl" onClose={onClose}>
      <OrderContent
        order={order}
        state={<OnlineOrderStatus order={order} />}
        notice={<PaymentNotice order={order} />}
        facts={[
          ['Fatura Durumu', order.invoiceId || order.status === OrderStatus.Invoiced ? 'Faturalandı' : undefined],
        ]}
        reasonLabel={order.status === OrderStatus.Rejected ? 'Red Nedeni' : 'İptal Nedeni'}
      />
      {/* Hidden until the order was fetched again: older data may lack the order's new invoice. */}
      {isFetchedAfterMount && <Actions order={order} steps={steps} onInvoice={onInvoice} onClose={onClose} />}
    </Modal>
  )
}

/** Explains why an order waits for its card payment, or why the payment failed. */
function PaymentNotice({ order: { onlinePaymentStatus } }: { order: Order }) {
  const payment = onlinePaymentStatusInfo(onlinePaymentStatus)
  if (!payment || onlinePaymentStatus === OnlinePaymentStatus.Paid) return null
  return <p className={`rounded-md px-4 py-3 ${toneClass(payment.tone)}`}>{payment.description}</p>
}

type ActionsProps = Omit<OnlineOrderDetailProps, 'listed'> & { order: Order }

function Actions({ order, steps, onInvoice, onClose }: ActionsProps) {
  const [isReturning, setReturning] = useState(false)
  const { actions } = steps
  const isBeingChanged = useIsBeingChanged(order.id)
  const run = (action: 'approve' | 'ship' | 'deliver') => () => actions.run({ id: order.id, action })
  const sendBack = () =>
    order.stockDocumentId ? setReturning(true) : toast.error('Bu siparişe ait stok fişi bulunamadı')
  const buttons = [
    { label: 'Onayla', isOffered: canApproveOrder(order), onClick: run('approve') },
    { label: 'Gönder', isOffered: canShipOrder(order), onClick: run('ship') },
    { label: 'Teslim Al', isOffered: canReceiveOrder(order), onClick: run('deliver') },
    {
      label: 'Teslim Edildi',
      isOffered: canMarkDelivered(order),
      onClick: () => steps.markDelivered(order),
    },
  ]
  return (
    <DialogActions>
      {buttons.map(
        ({ label, isOffered, onClick }) =>
          isOffered && (
            <Button key={label} disabled={isBeingChanged || actions.isPending} onClick={onClick}>
              {label}
            </Button>
          ),
      )}
      {canCancelOrder(order) && (
        <Button
          look="secondary"
          disabled={isBeingChanged || steps.isCancelling(order)}
          onClick={() => steps.cancel(order)}
        >
          İptal Et
        </Button>
      )}
      {canInvoiceOrder(order) && (
        <Button look="secondary" onClick={() => onInvoice(order)}>
          Satış Faturası Kes
        </Button>
      )}
      {order.orderType === OrderType.Purchase && canReturnOrder(order) && (
        <Button look="secondary" onClick={sendBack}>
          İade
        </Button>
      )}
      <CloseButton onClose={onClose} />
      {isReturning && order.stockDocumentId && (
        <StockReturnDialog
          documentId={order.stockDocumentId}
          kind="purchase"
          title={`Tedarikçiye İade - ${order.orderNo}`}
          startsEmpty
          onReturned={onClose}
          onClose={() => setReturning(false)}
        />
      )}
    </DialogActions>
  )
}
