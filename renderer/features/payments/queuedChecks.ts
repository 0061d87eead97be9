import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { create } from 'zustand'
import { invalidateKitchenAndCashierOrders, openChecksQuery, type PosOrder } from '@/services/api/pos'
import { useOfflineSyncStatus } from '@/services/offline/useOfflineSyncStatus'
import { onSessionReset } from '@/services/session'

/**
 * Checks with a change or a payment that still waits in this computer, with the versions that they had then. What the
 * server lists of them is old: whoever paid or changed them by it would do so twice.
 */
type QueuedChecks = ReadonlyMap<string, number | undefined>

const useQueued = create<{ checks: QueuedChecks }>(() => ({ checks: new Map() }))
onSessionReset(() => useQueued.setState({ checks: new Map() }))

export const markQueued = (added: readonly PosOrder[]) =>
  useQueued.setState(({ checks }) => ({
    checks: new Map([...checks, ...added.map(({ id, version }) => [id, version] as const)]),
  }))

/** Whether this computer has something to send. What is held waits for another user, and may stay for days. */
export function useHasWaitingWrites() {
  const { pendingCount, heldCount } = useOfflineSyncStatus()
  return pendingCount > heldCount
}

/** The checks that nobody may change or pay. They are released once the server knows what happened to them. */
export function useQueuedChecks(): QueuedChecks {
  const { checks } = useQueued()
  const queryClient = useQueryClient()
  const { data: open } = useQuery({ ...openChecksQuery(), enabled: checks.size > 0 })
  const hasWaitingWrites = useHasWaitingWrites()
  useEffect(() => {
    if (!open) return
    // Where a version is missing, nobody can tell that the listed check is newer.
    const isStillQueued = ([id, versionThen]: readonly [string, number | undefined]) => {
      const listed = open.find(check => check.id === id)
      return hasWaitingWrites && listed !== undefined && !(Number(listed.version) > Number(versionThen))
    }
    const kept = [...checks].filter(isStillQueued)
    if (kept.length === checks.size) return
    useQueued.setState({ checks: new Map(kept) })
    if (!hasWaitingWrites) invalidateKitchenAndCashierOrders(queryClient)
  }, [open, checks, hasWaitingWrites, queryClient])
  return checks
}
