import type { CourierCostComparison } from '@/services/api/courierPayments'

export const costPerDelivery = (cost = 0, count = 0) => (count > 0 ? cost / count : 0)

/**
 * The kind of courier that costs less per delivery, and the difference. Undefined while only one kind delivers. At
 * equal costs, staff are named.
 */
export function cheaperCouriers(costs: CourierCostComparison): { kind: 'staff' | 'pool'; saving: number } | undefined {
  if (!costs.staffDeliveryCount || !costs.poolDeliveryCount) return
  const staff = costPerDelivery(costs.staffCourierCost, costs.staffDeliveryCount)
  const pool = costPerDelivery(costs.poolCourierCost, costs.poolDeliveryCount)
  return staff <= pool ? { kind: 'staff', saving: pool - staff } : { kind: 'pool', saving: staff - pool }
}
