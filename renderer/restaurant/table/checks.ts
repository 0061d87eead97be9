import { toReceiptItem } from '@/common/receiptItems'
import {
  CASHIER_ORDERS_KEY,
  KITCHEN_ORDERS_KEY,
  ORDER_TABLES_KEY,
  type PosOrder,
  type PosOrderLine,
  TABLE_ORDERS_KEY,
} from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { sumMoney } from '@/utils/money'

/** What a change of a table or its checks makes stale. */
export const TABLE_QUERIES = [TABLE_ORDERS_KEY, ORDER_TABLES_KEY, CASHIER_ORDERS_KEY, KITCHEN_ORDERS_KEY]

export const checksTotal = (checks: readonly PosOrder[]) => sumMoney(checks.map(({ totalAmount }) => totalAmount))

/** What a combo consists of is no item of its own. */
export const lineItemCount = ({ parentLineId, quantity = 0 }: PosOrderLine) => (parentLineId ? 0 : quantity)

export const checksItemCount = (checks: readonly PosOrder[]) =>
  checks.flatMap(({ lines = [] }) => lines).reduce((count, line) => count + lineItemCount(line), 0)

/** "(-Soğan), (+Kaşar)" */
export const changesText = ({ ingredients = [] }: PosOrderLine) =>
  ingredients
    .map(({ name, ingredientName, isRemoved }) => `(${isRemoved ? '-' : '+'}${name ?? ingredientName})`)
    .join(', ')

/** The bill as guests ask for it: one receipt, however often they ordered. */
export const billJob = ({ name }: RestoTable, checks: readonly PosOrder[]) => ({
  documentNo: (checks.length === 1 && checks[0]?.documentNo) || 'HESAP',
  tableNo: name,
  items: checks.flatMap(({ lines = [] }) => lines).map(toReceiptItem),
  totalAmount: checksTotal(checks),
})
