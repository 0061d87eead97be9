import type { QueryClient } from '@tanstack/react-query'
import { useMemo } from 'react'
import { openChecksQuery, type PosOrder } from '@/services/api/pos'
import { currentIdentity } from '@/services/offline/identity'
import { realIdOf } from '@/services/offline/idMap'
import { sendableBy } from '@/services/offline/sendable'
import { getOfflineSyncStatus, type OfflineSyncStatus, useOfflineStatus } from '@/services/offline/status'
import { areChecksCurrent } from '@/services/offline/unlistedWrites'
import { useAuthStore } from '@/services/session'
import { LONGEST_READING_MS } from '@/ui/seenFacts'
import { inTime } from '@/utils/wait'
import { openBills, type WaitingWrite } from './waitingBills'

function ofBranch({ justSent, waiting }: Pick<OfflineSyncStatus, 'justSent' | 'waiting'>, branchId: string | null) {
  const isHere = ({ headers }: WaitingWrite) => !branchId || (headers['X-Branch-Id'] ?? branchId) === branchId
  return [...justSent, ...waiting].filter(isHere)
}

/**
 * The branch's writes that wait on this computer or were just sent, including those of colleagues and of earlier runs.
 */
export function useWaitingWrites(): readonly WaitingWrite[] {
  const waiting = useOfflineStatus(status => status.waiting)
  const justSent = useOfflineStatus(status => status.justSent)
  const branchId = useAuthStore(session => session.activeBranchId)
  return useMemo(() => ofBranch({ justSent, waiting }, branchId), [justSent, waiting, branchId])
}

const withWaitingWrites = (listed: readonly PosOrder[], writes: readonly WaitingWrite[]) =>
  openBills(listed, writes, { realIdOf, sendable: sendableBy(currentIdentity(), writes) })

/** The open checks with the waiting writes applied. Undefined until the server's list is loaded. */
export function useOpenBills(listed: readonly PosOrder[] | undefined) {
  const writes = useWaitingWrites()
  return useMemo(() => listed && withWaitingWrites(listed, writes), [listed, writes])
}

/** Applies the current waiting writes to a list that was just read. */
export const openBillsNow = (listed: readonly PosOrder[]) =>
  withWaitingWrites(listed, ofBranch(getOfflineSyncStatus(), useAuthStore.getState().activeBranchId))

/**
 * The open checks as they are now. Undefined if the server doesn't tell them in time: guests wait for their bill, and can
 * also pay without a server.
 */
export async function readOpenBills(queryClient: QueryClient) {
  const reading = queryClient.fetchQuery(openChecksQuery()).catch(() => undefined)
  const listed = await inTime(reading, LONGEST_READING_MS)
  return listed && areChecksCurrent() ? openBillsNow(listed).checks : undefined
}
