import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { hubListInterval } from '@/alerts/centre/feeds'
import { guestGates } from '@/alerts/centre/gates'
import { tableQrKitchenPrintIssuesQuery } from '@/alerts/qr/issues'
import { groupByRestoTable, pendingQrOrdersByTable } from '@/alerts/qr/pending'
import { useOpenBills } from '@/features/payments/useWaitingBills'
import { openChecksQuery } from '@/services/api/pos'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { pendingTableQrOrdersQuery } from '@/services/api/restoQrOrders'
import { restoZonesQuery } from '@/services/api/restoTables'
import { activeWaiterCallsQuery, waiterCallsApi } from '@/services/api/waiterCalls'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { useWrite } from '@/ui/useWrite'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { checksByTable } from '../floor'
import { paidTableIds, useTablesInUse } from '../waitingTables'

/** One array for all renders: a new one would run every memo and effect that depends on it. */
const NONE: never[] = []

/** Everything that a restaurant's floor shows, kept fresh while `enabled`. */
export function useTableBoardData({ enabled = true } = {}) {
  const often = { enabled, refetchInterval: jitteredPollIntervalFn(10_000) }
  const zones = useQuery({ ...restoZonesQuery(), enabled })
  const { query: allTables, tables } = useTablesInUse(enabled)
  const checks = useQuery({ ...openChecksQuery(), ...often })
  const guests = useGuests(enabled)

  const bills = useOpenBills(checks.data)
  const checksOfTable = useMemo(() => bills && tables && checksByTable(bills.checks, tables), [bills, tables])
  return {
    zones: zones.data,
    /** The tables in use, in the server's order. */
    tables,
    /** By table id. Undefined until the checks are loaded: no table counts as paid before that. */
    checksOfTable,
    paidTableIds: useMemo(() => bills && tables && paidTableIds(bills, tables), [bills, tables]),
    ...guests,
    isFailed: [zones, allTables].some(({ data, isError }) => isError && !data),
    isCheckLoadFailed: checks.isError && !checks.data,
    reload: () => {
      for (const query of [zones, allTables, checks]) query.refetch()
    },
  }
}

/**
 * Guests' calls and orders. The module settings are checked again for the result, because the cache still holds lists
 * that were loaded before a right was taken away or a setting was changed.
 */
function useGuests(enabled: boolean) {
  const { hasModuleAccess, moduleSettings: modules } = useModuleViewer().viewer
  const { data: settings } = useQuery({ ...restoOrderSettingsQuery(), enabled })
  const { calls, servesTables, guestsOrder, skipsApproval } = guestGates({ modules, hasModuleAccess, settings })
  const waiterCalls = useQuery({
    ...activeWaiterCallsQuery(),
    enabled: enabled && calls,
    refetchInterval: jitteredPollIntervalFn(10_000),
  })
  const pending = useQuery({
    ...pendingTableQrOrdersQuery(),
    enabled: enabled && servesTables,
    // Orders from before the business switched ordering off still wait for a decision.
    refetchInterval: query => (guestsOrder || query.state.data?.length ? hubListInterval(query) : false),
  })
  const issues = useQuery({
    ...tableQrKitchenPrintIssuesQuery(),
    enabled: enabled && skipsApproval,
    refetchInterval: hubListInterval,
  })
  return {
    /** Whether guests can order by QR code. */
    guestsOrder,
    waiterCalls: (calls && waiterCalls.data) || NONE,
    /** Guests' orders by QR code that wait for approval, by table id. */
    pendingQrOrders: useMemo(
      () => pendingQrOrdersByTable(servesTables ? (pending.data ?? NONE) : NONE),
      [servesTables, pending.data],
    ),
    /** Guests' orders by QR code whose kitchen ticket wasn't printed, by table id. */
    printIssues: useMemo(
      () => groupByRestoTable(skipsApproval ? (issues.data ?? NONE) : NONE),
      [skipsApproval, issues.data],
    ),
  }
}

/** The waiter's answers to a guest's call. */
export function useWaiterCallActions() {
  const changes = ['guests'] as const
  return {
    acknowledge: useWrite({ send: waiterCallsApi.acknowledge, changes, failed: 'Çağrı güncellenemedi' }),
    complete: useWrite({ send: waiterCallsApi.complete, changes, failed: 'Çağrı tamamlanamadı' }),
  }
}
