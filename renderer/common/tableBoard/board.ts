import type { PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { sumMoney } from '@/utils/money'

const NEW = 0
const IN_KITCHEN = 1

/** What a table is still waiting for, as its tile shows it. */
export function awaitedOrders(checks: readonly PosOrder[] = []) {
  const awaited = checks.filter(({ orderStatus }) => orderStatus === NEW || orderStatus === IN_KITCHEN)
  return {
    total: awaited.length > 0 ? sumMoney(awaited.map(({ totalAmount }) => totalAmount)) : undefined,
    lineCount: awaited.reduce((count, { lines = [] }) => count + lines.length, 0),
  }
}

/** The tables that something waits at, each with what waits there. */
export const tablesWith = <Row>(tables: readonly RestoTable[], rowsOfTable: ReadonlyMap<string, readonly Row[]>) =>
  tables.flatMap(table => {
    const rows = rowsOfTable.get(table.id)
    return rows ? [{ table, rows }] : []
  })
