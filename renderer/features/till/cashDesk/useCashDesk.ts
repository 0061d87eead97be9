import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { type WaitingBills, withWaitingOrders } from '@/features/payments/waitingBills'
import { useTablesInUse } from '@/features/restaurant/waitingTables'
import { openChecksQuery } from '@/services/api/pos'
import { type RestoTable, type RestoZone, restoZonesQuery } from '@/services/api/restoTables'
import { placeChecks } from './openTables'

/** The floor and its open checks as the cash desk sees them. */
export interface CashDesk {
  zones: readonly RestoZone[]
  tables: readonly RestoTable[]
  checks: ReturnType<typeof placeChecks>
  waiting: WaitingBills
}

export function useCashDesk() {
  const zones = useQuery(restoZonesQuery())
  const { query: allTables, tables, waiting } = useTablesInUse()
  const openChecks = useQuery(openChecksQuery())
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
