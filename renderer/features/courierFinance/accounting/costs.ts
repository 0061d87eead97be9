import type { CourierCostComparison } from '@/services/api/courierPayments'

export const costPerDelivery = (cost = 0, count = 0) => (count > 0 ? cost / count : 0)

/** Who delivers for less, and how much less each time; nothing while only one kind delivers. Equal costs speak for staff. */
export function cheaperCouriers(costs: CourierCostComparison): { kind: 'staff' | 'pool'; saving: number } | undefined {
  if (!costs.staffDeliveryCount || !costs.poolDeliveryCount) return
  const staff = costPerDelivery(costs.staffCourierCost, costs.staffDeliveryCount)
  const pool = costPerDelivery(costs.poolCourierCost, costs.poolDeliveryCount)
  return staff <= pool ? { kind: 'staff', saving: pool - staff } : { kind: 'pool', saving: staff - pool }
}
