import { focusManager, type QueryClient } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { onForbidden } from '@/services/http/errors'
import { hasUnsentWork } from '@/services/keptForSession'
import { isOnline } from '@/services/offline/status'
import { useAuthStore, usualBranch } from '@/services/session'
import { refreshEverything } from '@/services/subjects'
import { isDialogOpen } from '@/ui/floating'
import { windowPlace } from '@/ui/unsavedChanges'
import { readApiError } from '@/utils/apiErrors'
import { isOlderThan } from '@/utils/polling'

const PERIOD_MS = 5 * 60_000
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
  let hasEnded = false
  let readAt = 0
  let refusedAt = 0
  let isReading = false
  let hasFailed = false
  /** The branch that was announced while a cart was in hand. */
  let announced: string | undefined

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
    if (!branch || hasFailed || hasEnded) return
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
    if (hasEnded) return
    toast(`Şubeniz değişti: ${branch.name}`, { duration: NOTICE_MS })
    refreshEverything(client)
  }

  const look = () => (isOlderThan(PERIOD_MS, readAt) ? read() : followBranch())

  const timer = setInterval(look, LOOK_MS)
  const endings = [
    focusManager.subscribe(isFocused => isFocused && read()),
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
    hasEnded = true
    for (const end of endings) end()
  }
}
