import { OrderStatusBadge } from '@/features/trade/orderRules'
import type { Order } from '@/services/api/orders'
import { OrderStatus, OrderType } from '@/services/enums/documents'
import { ToneBadge } from '@/ui/ToneBadge'
import { onlinePaymentStatusInfo, TEST_PAYMENT_BADGE_TEXT } from '../payoutLabels'

/** The order's own state and that of its card payment. */
export function OnlineOrderStatus({ order }: { order: Order }) {
  const payment = onlinePaymentStatusInfo(order.onlinePaymentStatus)
  // A linked supplier may refuse what this business ordered.
  const isRefused = order.status === OrderStatus.Rejected && order.orderType === OrderType.Purchase
  return (
    <>
      <OrderStatusBadge value={order.status} label={isRefused ? 'Tedarikçi Reddetti' : undefined} />
      {payment && (
        <ToneBadge tone={payment.tone} title={payment.description}>
          {payment.label}
        </ToneBadge>
      )}
      {order.isTestPayment === true && (
        <ToneBadge wrap tone="orange">
          {TEST_PAYMENT_BADGE_TEXT}
        </ToneBadge>
      )}
    </>
  )
}
