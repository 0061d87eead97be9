import type { WaitingBills } from '@/features/payments/waitingBills'
import type { RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'

const { empty, occupied } = RESTO_TABLE_STATUS

/** The tables as people left them, although the server doesn't know it yet. */
export function withWaitingStatus(tables: readonly RestoTable[], { orders, tableStatuses }: WaitingBills) {
  const ordering = new Set(orders.map(({ restoTableId }) => restoTableId))
  if (ordering.size + tableStatuses.size === 0) return tables
  return tables.map(table => {
    const status = tableStatuses.get(table.id) ?? table.status
    const taken = status === empty && ordering.has(table.id) ? occupied : status
    return taken === table.status ? table : { ...table, status: taken }
  })
}
