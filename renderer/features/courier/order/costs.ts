import type { CourierOrder, OrderCost } from '@/services/api/courierOrders'

/** What the server suggests counts until somebody has written the real amounts down. */
export function initialCost(order: CourierOrder): OrderCost {
  const { costRecordedAt, courierFee, discountAmount, platformCommissionAmount } = order
  const suggested = costRecordedAt ? undefined : order
  return {
    courierFee: courierFee || suggested?.suggestedCourierFee || 0,
    discountAmount: discountAmount ?? 0,
    platformCommissionAmount: platformCommissionAmount || suggested?.suggestedCommission || 0,
  }
}
