/*
 * Asks for a call's current data and passes the answer on to the cached lists and to the caller.
 * useCallSync offers a loud and a quiet request that share one lock. useAutomaticSync drives the
 * quiet one by a timer until the call no longer rings, the attempts are used up or a failure is
 * final.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { toast } from 'react-hot-toast'
import { type CallRecord, callCenterApi, callCenterTenantQuery, tenantCallsKey } from '@/services/api/callCenter'
import type { ListPage } from '@/services/lists'
import { readApiError, showApiErrorToast } from '@/utils/apiErrors'
import { callCenterErrorText, SYNC_TEXTS } from '../messages'
import { patchPagedItem, patchRecentCall } from '../recentCalls'
import { canSyncCall, isRinging } from './dialRules'
import { callSyncDelay, callSyncResult, isFinalSyncFailure } from './syncRules'

/** Updates a call in every cached list that contains it, without fetching the lists again. */
function applyCallUpdate(queryClient: QueryClient, call: CallRecord) {
  // A card that isn't cached stays absent: an updater that returns undefined writes nothing.
  queryClient.setQueryData(callCenterTenantQuery(call.tenantId).queryKey, card => card && patchRecentCall(card, call))
  // The key works as a prefix, so the update reaches each cached page of this business's calls.
  queryClient.setQueriesData<ListPage<CallRecord>>(
    { queryKey: tenantCallsKey(call.tenantId) },
    page => page && patchPagedItem(page, call),
  )
}

/** Fetches a call's data from the exchange, one request at a time. Only `sync` tells the user the result. */
export function useCallSync(onUpdate?: (call: CallRecord) => void) {
  const queryClient = useQueryClient()
  // A ref changes at once, while state would wait for the next render and let a second request
  // slip through.
  const isRunning = useRef(false)
  const [isSyncing, setSyncing] = useState(false)

  const ask = async (id: string, isQuiet: boolean) => {
    // The result is then undefined: `sync` shows no toast, and `syncQuietly` still resolves to
    // true.
    if (isRunning.current) return
    isRunning.current = true
    try {
      const result = callSyncResult(await callCenterApi.syncCall(id, isQuiet))
      if (result.call) {
        applyCallUpdate(queryClient, result.call)
        onUpdate?.(result.call)
      }
      return result
    } finally {
      isRunning.current = false
    }
  }

  return {
    isSyncing,
    /** Returns whether a later retry makes sense. */
    syncQuietly: (id: string) =>
      ask(id, true).then(
        () => true,
        error => !isFinalSyncFailure(readApiError(error).status),
      ),
    sync: async (id: string) => {
      setSyncing(true)
      try {
        const result = await ask(id, false)
        if (result) (result.call ? toast : toast.error)(result.text, { id: 'call-center-sync' })
      } catch (error) {
        showApiErrorToast(error, SYNC_TEXTS.failed, { errorText: callCenterErrorText })
      } finally {
        setSyncing(false)
      }
    },
  }
}

/** Fetches the data of a ringing call from the exchange a few times by itself. */
export function useAutomaticSync(call: CallRecord, syncQuietly: (id: string) => Promise<boolean>) {
  const [openedAt] = useState(Date.now)
  const [attempt, setAttempt] = useState(0)
  const [isStopped, setStopped] = useState(false)
  const isWanted = !isStopped && isRinging(call) && canSyncCall(call)
  // As an effect event it reads the latest call and attempt, so a new `call` object doesn't
  // restart the timer.
  const askNow = useEffectEvent(async () => {
    if (!(await syncQuietly(call.id))) setStopped(true)
    // Counts failures too. The new number reruns the effect, which plans the next attempt.
    setAttempt(attempt + 1)
  })
  useEffect(() => {
    // Delays count from the opening, not from the last answer: if attempt 0 is answered at 45 s,
    // attempt 1 waits 55 s and starts at 100 s.
    const delay = isWanted ? callSyncDelay(attempt, Date.now() - openedAt) : undefined
    if (delay === undefined) return
    const timer = setTimeout(() => askNow(), delay)
    return () => clearTimeout(timer)
  }, [isWanted, attempt, openedAt])
}
