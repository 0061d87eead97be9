import type { QueryClient } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { subscribeWindowVisibility } from '@/services/desktopAttention'
import { onForbidden } from '@/services/http/errors'
import { hasUnsentWork } from '@/services/keptForSession'
import { isOnline } from '@/services/offline/status'
import { useAuthStore, usualBranch } from '@/services/session'
import { refreshEverything } from '@/services/subjects'
import { isDialogOpen } from '@/ui/floating'
import { windowPlace } from '@/ui/unsavedChanges'
import { readApiError } from '@/utils/apiErrors'

const PERIOD_MS = 5 * 60_000
/** Whoever works at the computer has rights that are no older. */
const AGE_AT_WORK_MS = 60_000
/** A polling screen may be refused again and again for a reason that no reading mends. */
const REFUSALS_APART_MS = 2 * 60_000
const LOOK_MS = 1000
const NOTICE_MS = 8000

/** Where an employee works from now on, if the owner has taken them out of the active branch. */
function newBranch() {
  const { branches, activeBranchId } = useAuthStore.getState()
  const isGone = activeBranchId !== null && !branches.some(({ id }) => id === activeBranchId)
  return isGone ? usualBranch(branches) : undefined
}

/**
 * The owner may change what an employee may do, and where, at any time: the session follows, and nobody has to sign in
 * again. Answers how to stop.
 */
export function followRights(client: QueryClient): () => void {
  const following = new AbortController()
  let readAt = 0
  let refusedAt = 0
  let isReading = false
  let hasFailed = false
  /** The branch that was announced while a cart was in hand. */
  let announced: string | undefined

  // Not just the time that has passed: a clock may be put back.
  const isOlderThan = (ms: number, moment = readAt) => Math.abs(Date.now() - moment) >= ms

  async function read() {
    if (isReading || !isOnline()) return
    isReading = true
    readAt = Date.now()
    const { loadMyModules, loadMyBranches } = useAuthStore.getState()
    await Promise.all([loadMyModules(), loadMyBranches()])
    isReading = false
    hasFailed = false
    followBranch()
  }

  const isBusy = () => hasUnsentWork() || windowPlace.hasUnsaved() || isDialogOpen() || client.isMutating() > 0

  /** A cart is sold in the branch in which it was begun, unless the server takes nothing more from there. */
  async function followBranch({ isRefused = false } = {}) {
    const branch = newBranch()
    if (!branch || hasFailed || following.signal.aborted) return
    if (!isRefused && isBusy()) {
      if (announced !== branch.id) toast(`Eldeki iş bitince şubeniz değişecek: ${branch.name}`, { duration: NOTICE_MS })
      announced = branch.id
      return
    }
    try {
      await useAuthStore.getState().setActiveBranch(branch.id)
    } catch {
      // The next reading tries again.
      hasFailed = true
      return
    }
    announced = undefined
    if (following.signal.aborted) return
    toast(`Şubeniz değişti: ${branch.name}`, { duration: NOTICE_MS })
    refreshEverything(client)
  }

  const look = () => (isOlderThan(PERIOD_MS) ? read() : followBranch())
  const comeBack = (isHidden: boolean) => isHidden || read()
  const work = () => isOlderThan(AGE_AT_WORK_MS) && read()

  const timer = setInterval(look, LOOK_MS)
  const { signal } = following
  for (const event of ['pointermove', 'pointerdown', 'keydown'])
    window.addEventListener(event, work, { signal, capture: true, passive: true })
  window.addEventListener('focus', () => comeBack(false), { signal })
  document.addEventListener('visibilitychange', () => comeBack(document.hidden), { signal })
  const endings = [
    subscribeWindowVisibility(comeBack),
    onForbidden(failure => {
      if (failure.config?.method !== 'get') followBranch({ isRefused: true })
      if (readApiError(failure).code !== 'MODULE_ACCESS_DENIED' || !isOlderThan(REFUSALS_APART_MS, refusedAt)) return
      refusedAt = Date.now()
      read()
    }),
  ]
  read()
  return () => {
    clearInterval(timer)
    following.abort()
    for (const end of endings) end()
  }
}
