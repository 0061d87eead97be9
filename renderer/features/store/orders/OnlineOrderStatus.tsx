import { TEST_PAYMENT_TEXT } from '@/features/payments/payoutRefunds'
import { OrderStatusBadge } from '@/features/trade/orderRules'
import type { Order } from '@/services/api/orders'
import { OrderStatus, OrderType } from '@/services/enums/documents'
import { ToneBadge } from '@/ui/ToneBadge'
import { onlinePaymentStatusInfo } from './onlinePayment'

/** Cancelled, returned and rejected orders get this program's own labels, all others the server's. */
function statusLabel({ status, statusName, orderType }: Order) {
  if (status === OrderStatus.Cancelled || status === OrderStatus.Returned) return
  if (status !== OrderStatus.Rejected) return statusName
  // A linked supplier may refuse what this business ordered.
  return orderType === OrderType.Purchase ? 'Tedarikçi Reddetti' : undefined
}

/** The order's own state and that of its card payment. */
export function OnlineOrderStatus({ order }: { order: Order }) {
  const payment = onlinePaymentStatusInfo(order.onlinePaymentStatus)
  return (
    <>
      <OrderStatusBadge value={order.status} label={statusLabel(order)} />
      {payment && (
        <ToneBadge tone={payment.tone} title={payment.description}>
          {payment.label}
        </ToneBadge>
      )}
      {order.isTestPayment === true && (
        <ToneBadge wrap tone="orange">
          {TEST_PAYMENT_TEXT}
        </ToneBadge>
      )}
    </>
  )
}
