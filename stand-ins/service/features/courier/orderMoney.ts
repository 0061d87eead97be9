import { CourierOrderStatus } from '@/services/enums/courier'
import { roundMoney, sumMoney } from '@/utils/money'
import type { Tenant } from '../../people'
import { courierConnections } from '../menu/platformMenus'
import type { DemoCourierOrder } from './orderProgress'

/**
 * Where a platform's commission comes from: the order itself or the agreed rate. `missing`: no rate is known. `none`:
 * no platform.
 */
type CommissionSource = 'order' | 'rate' | 'missing' | 'none'

const rateOf = (tenant: Tenant, connectionId: string | null) =>
  connectionId ? (courierConnections(tenant).find(connectionId)?.commissionRate ?? 0) : 0

/** The commission that the platform will probably keep, by its agreed rate. */
export const estimatedCommission = (tenant: Tenant, { connectionId, totalAmount }: DemoCourierOrder) =>
  roundMoney((totalAmount * rateOf(tenant, connectionId)) / 100)

function commissionSource(tenant: Tenant, order: DemoCourierOrder): CommissionSource {
  if (order.costRecordedAt || order.platformCommissionAmount > 0) return 'order'
  if (!order.connectionId) return 'none'
  return rateOf(tenant, order.connectionId) > 0 ? 'rate' : 'missing'
}

/**
 * Income and costs of a delivered order. Used by settlement, platform ledger, zones and couriers' reports, so that all
 * show the same amounts.
 */
export function moneyOf(tenant: Tenant, order: DemoCourierOrder) {
  const { totalAmount: gross, discountAmount: discount, platformCommissionAmount, courierFee, earned } = order
  const source = commissionSource(tenant, order)
  const commission = source === 'rate' ? estimatedCommission(tenant, order) : platformCommissionAmount
  const courierCost = courierFee || earned
  return {
    gross,
    discount,
    commission,
    courierCost,
    net: sumMoney([gross, -discount, -commission, -courierCost]),
    source,
  }
}
type OrderMoney = ReturnType<typeof moneyOf>

export function totalMoney(orders: readonly OrderMoney[]) {
  const total = (field: 'gross' | 'discount' | 'commission' | 'courierCost' | 'net') =>
    sumMoney(orders.map(order => order[field]))
  return {
    gross: total('gross'),
    discount: total('discount'),
    commission: total('commission'),
    courierCost: total('courierCost'),
    net: total('net'),
  }
}

/** `cancelled` includes failed and returned orders. */
export function byOutcome(orders: readonly DemoCourierOrder[]) {
  const { Delivered } = CourierOrderStatus
  return {
    delivered: orders.filter(({ status }) => status === Delivered),
    cancelled: orders.filter(({ status }) => status > Delivered),
    pending: orders.filter(({ status }) => status < Delivered),
  }
}
