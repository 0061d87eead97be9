import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { useWaitingWrites } from '@/features/payments/useWaitingBills'
import { type OpenBills, withWaitingStatuses } from '@/features/payments/waitingBills'
import { orderTablesQuery, type RestoTable } from '@/services/api/restoTables'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { checksByTable, isInUse } from './floor'

/** Tables that were paid on this computer while the server doesn't know it yet, and that have no newer open check. */
export function paidTableIds({ checks, paid }: OpenBills, tables: readonly RestoTable[]): ReadonlySet<string> {
  const open = checksByTable(checks, tables)
  return new Set([...checksByTable(paid, tables).keys()].filter(id => !open.has(id)))
}

const TABLES_POLL_MS = 15_000

/** The tables in use, in the server's order. */
export function useTablesInUse(enabled = true) {
  const query = useQuery({ ...orderTablesQuery(), enabled, refetchInterval: jitteredPollIntervalFn(TABLES_POLL_MS) })
  const waiting = useWaitingWrites()
  const tables = useMemo(
    () => query.data && withWaitingStatuses(query.data.filter(isInUse), waiting),
    [query.data, waiting],
  )
  return { query, tables }
}
