import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { useOpenBills } from '@/features/payments/useWaitingBills'
import { paidTableIds, useTablesInUse } from '@/features/restaurant/waitingTables'
import { openChecksQuery } from '@/services/api/pos'
import { type RestoTable, type RestoZone, restoZonesQuery } from '@/services/api/restoTables'
import { placeChecks } from './openTables'

/** The floor and its open checks as the cash desk sees them. */
export interface CashDesk {
  zones: readonly RestoZone[]
  tables: readonly RestoTable[]
  checks: ReturnType<typeof placeChecks>
  paidTableIds: ReturnType<typeof paidTableIds>
}

export function useCashDesk() {
  const zones = useQuery(restoZonesQuery())
  const { query: allTables, tables } = useTablesInUse()
  const openChecks = useQuery(openChecksQuery())
  const bills = useOpenBills(openChecks.data)
  const placed = useMemo(
    () => bills && tables && { checks: placeChecks(bills.checks, tables), paidTableIds: paidTableIds(bills, tables) },
    [bills, tables],
  )
  const desk: CashDesk | undefined = zones.data && tables && placed && { zones: zones.data, tables, ...placed }
  return {
    /** Undefined until tables and checks are loaded: no table counts as paid before that. */
    desk,
    isFailed: [zones, allTables, openChecks].some(({ data, isError }) => isError && !data),
    reloadChecks: () => openChecks.refetch(),
    reload: () => {
      for (const query of [zones, allTables, openChecks]) query.refetch()
    },
  }
}
