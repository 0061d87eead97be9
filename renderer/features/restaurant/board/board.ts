import { checksTotal } from '@/features/payments/order'
import { POS_ORDER_STATUS, type PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'

const { new: justMade, inKitchen } = POS_ORDER_STATUS

/** Total and number of lines of the orders that are new or in the kitchen, without those at the cash desk. */
export function unservedOrders(checks: readonly PosOrder[] = []) {
  const unserved = checks.filter(({ orderStatus }) => orderStatus === justMade || orderStatus === inKitchen)
  return {
    total: unserved.length > 0 ? checksTotal(unserved) : undefined,
    lineCount: unserved.reduce((count, { lines = [] }) => count + lines.length, 0),
  }
}

/** The tables where something waits, such as a guest's order, each with its waiting rows. */
export const tablesWith = <Row>(tables: readonly RestoTable[], rowsOfTable: ReadonlyMap<string, readonly Row[]>) =>
  tables.flatMap(table => {
    const rows = rowsOfTable.get(table.id)
    return rows ? [{ table, rows }] : []
  })
