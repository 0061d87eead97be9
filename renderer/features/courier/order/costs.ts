import type { CourierOrder, OrderCost } from '@/services/api/courierOrders'

/** Starts from the server's suggested amounts until an employee has saved the actual ones. */
export function initialCost(order: CourierOrder): OrderCost {
  const { costRecordedAt, courierFee, discountAmount, platformCommissionAmount } = order
  const suggested = costRecordedAt ? undefined : order
  return {
    courierFee: courierFee || suggested?.suggestedCourierFee || 0,
    discountAmount: discountAmount ?? 0,
    platformCommissionAmount: platformCommissionAmount || suggested?.suggestedCommission || 0,
  }
}
