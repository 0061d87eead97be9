import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { useWaitingBills } from '@/features/payments/useWaitingBills'
import { type WaitingBills, withWaitingOrders } from '@/features/payments/waitingBills'
import { isInUse } from '@/features/restaurant/floor'
import { withWaitingStatus } from '@/features/restaurant/waitingTables'
import { openChecksQuery } from '@/services/api/pos'
import { orderTablesQuery, type RestoTable, type RestoZone, restoZonesQuery } from '@/services/api/restoTables'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { placeChecks } from './openTables'

const TABLES_POLL_MS = 15_000

/** The floor and its open checks as the cash desk sees them. */
export interface CashDesk {
  zones: readonly RestoZone[]
  tables: readonly RestoTable[]
  checks: ReturnType<typeof placeChecks>
  waiting: WaitingBills
}

export function useCashDesk() {
  const zones = useQuery(restoZonesQuery())
  const allTables = useQuery({ ...orderTablesQuery(), refetchInterval: jitteredPollIntervalFn(TABLES_POLL_MS) })
  const openChecks = useQuery(openChecksQuery())
  const waiting = useWaitingBills()
  const tables = useMemo(
    () => allTables.data && withWaitingStatus(allTables.data.filter(isInUse), waiting),
    [allTables.data, waiting],
  )
  const checks = useMemo(
    () => openChecks.data && tables && placeChecks(withWaitingOrders(openChecks.data, waiting), tables),
    [openChecks.data, tables, waiting],
  )
  const desk: CashDesk | undefined = zones.data && tables && checks && { zones: zones.data, tables, checks, waiting }
  return {
    /** Missing until all of it is known: no table counts as paid before that. */
    desk,
    isFailed: [zones, allTables, openChecks].some(({ data, isError }) => isError && !data),
    reloadChecks: () => openChecks.refetch(),
    reload: () => {
      for (const query of [zones, allTables, openChecks]) query.refetch()
    },
  }
}
