/*
 * Sums up a set of checks: their total amounts through sumMoney, and their items counted order by
 * order.
 */
import { orderItemCount } from '@/common/orders/order'
import type { PosOrder } from '@/services/api/pos'
import { sumMoney } from '@/utils/money'

export const checksTotal = (checks: readonly PosOrder[]) => sumMoney(checks.map(({ totalAmount }) => totalAmount))

export const checksItemCount = (checks: readonly PosOrder[]) =>
  checks.reduce((count, check) => count + orderItemCount(check), 0)
