import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { isInUse } from '@/common/restoTables/floor'
import { openChecksQuery } from '@/services/api/pos'
import { orderTablesQuery, restoZonesQuery } from '@/services/api/restoTables'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { placeChecks } from './openTables'

const TABLES_POLL_MS = 15_000

/** The floor and its open checks as the cash desk sees them. */
export function useCashDesk() {
  const zones = useQuery(restoZonesQuery())
  const allTables = useQuery({ ...orderTablesQuery(), refetchInterval: jitteredPollIntervalFn(TABLES_POLL_MS) })
  const checks = useQuery(openChecksQuery())
  const tables = useMemo(() => allTables.data?.filter(isInUse), [allTables.data])
  return {
    zones: zones.data,
    tables,
    isFailed: [zones, allTables, checks].some(({ data, isError }) => isError && !data),
    /** Missing until they are known: no table counts as paid before that. */
    checks: useMemo(() => checks.data && tables && placeChecks(checks.data, tables), [checks.data, tables]),
    reload: () => {
      for (const query of [zones, allTables, checks]) query.refetch()
    },
  }
}

type CashDesk = ReturnType<typeof useCashDesk>
/** Once everything is there. */
export type OpenCashDesk = Required<{ [Part in 'zones' | 'tables' | 'checks']: NonNullable<CashDesk[Part]> }>
