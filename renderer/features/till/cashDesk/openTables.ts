import { checksItemCount, checksTotal } from '@/features/payments/order'
import { checksByTable } from '@/features/restaurant/floor'
import { POS_ORDER_STATUS, type PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { parseServerTimestamp } from '@/utils/dates'

const openedAt = ({ documentDate }: PosOrder) => parseServerTimestamp(documentDate)?.getTime() ?? Date.now()

/** The open checks by their tables, and those of no table; the oldest first. */
export function placeChecks(checks: readonly PosOrder[], tables: readonly RestoTable[]) {
  const inOrder = checks.toSorted((a, b) => openedAt(a) - openedAt(b))
  const ofTable = checksByTable(inOrder, tables)
  const seated = new Set([...ofTable.values()].flat())
  return { ofTable, loose: inOrder.filter(check => !seated.has(check)) }
}

export const summarizeChecks = (checks: readonly PosOrder[]) => ({
  checkCount: checks.length,
  itemCount: checksItemCount(checks),
  total: checksTotal(checks),
  atCashDeskCount: checks.filter(({ orderStatus }) => orderStatus === POS_ORDER_STATUS.atCashDesk).length,
})
