import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { useWaitingBills } from '@/features/payments/useWaitingBills'
import type { WaitingBills } from '@/features/payments/waitingBills'
import { orderTablesQuery, type RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { isInUse } from './floor'

const { empty, occupied } = RESTO_TABLE_STATUS

/** The tables as people left them, although the server doesn't know it yet. */
function withWaitingStatus(tables: readonly RestoTable[], { orders, tableStatuses }: WaitingBills) {
  const ordering = new Set(orders.map(({ restoTableId }) => restoTableId))
  if (ordering.size + tableStatuses.size === 0) return tables
  return tables.map(table => {
    const status = tableStatuses.get(table.id) ?? table.status
    const taken = status === empty && ordering.has(table.id) ? occupied : status
    return taken === table.status ? table : { ...table, status: taken }
  })
}

const TABLES_POLL_MS = 15_000

/** The tables in use, in the server's order, with the bills that wait to be sent. */
export function useTablesInUse(enabled = true) {
  const query = useQuery({ ...orderTablesQuery(), enabled, refetchInterval: jitteredPollIntervalFn(TABLES_POLL_MS) })
  const waiting = useWaitingBills()
  const tables = useMemo(
    () => query.data && withWaitingStatus(query.data.filter(isInUse), waiting),
    [query.data, waiting],
  )
  return { query, tables, waiting }
}
