import { focusManager, type QueryClient } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { onForbidden } from '@/services/http/errors'
import { bareApiPath } from '@/services/http/requests'
import { branchWork } from '@/services/keptForSession'
import { isPaymentOrOrder } from '@/services/offline/requestRules'
import { isOnline } from '@/services/offline/status'
import { useAuthStore, usualBranch } from '@/services/session'
import { canOpenPage } from '@/shell/app/access'
import { isDialogOpen } from '@/ui/floating'
import { showLastingToast } from '@/ui/lastingToast'
import { refreshEverything } from '@/ui/refreshEverything'
import { windowPlace } from '@/ui/unsavedChanges'
import { readApiError } from '@/utils/apiErrors'
import { isOlderThan } from '@/utils/polling'

const PERIOD_MS = 5 * 60_000
/** A polling screen may be refused again and again, for a reason that reading the rights again doesn't remove. */
const REFUSALS_APART_MS = 2 * 60_000
const CHECK_MS = 1000
const NOTICE_MS = 8000
const WAITING_TOAST = 'branch-waits'

/** The employee's new branch, if the owner has removed them from the active one. */
function newBranch() {
  const { branches, activeBranchId } = useAuthStore.getState()
  const isGone = activeBranchId !== null && !branches.some(({ id }) => id === activeBranchId)
  return isGone ? usualBranch(branches) : undefined
}

/** Names of the unfinished work that keeps the employee in the former branch. */
const unfinishedWork = () => [
  ...branchWork(canOpenPage),
  ...(windowPlace.hasUnsaved() || isDialogOpen() ? ['açık form'] : []),
]

/**
 * The owner may change an employee's rights and branches at any time: the session takes them over without a new
 * sign-in. Returns a function that stops this.
 */
export function followRights(client: QueryClient): () => void {
  let hasEnded = false
  let readAt = 0
  let refusedAt = 0
  let isReading = false
  let hasFailed = false
  /** Time of the last message that another branch waits for unfinished work. 0 if none waits. */
  let toldAt = 0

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

  function notifyWaiting(branch: string, works: readonly string[]) {
    if (!isOlderThan(PERIOD_MS, toldAt)) return
    toldAt = Date.now()
    const text = `Eldeki iş bitince şubeniz değişecek: ${branch}. Bekleyen: ${works.join(', ')}.`
    showLastingToast(text, { id: WAITING_TOAST })
  }

  function endWaiting() {
    if (toldAt) toast.remove(WAITING_TOAST)
    toldAt = 0
  }

  /**
   * Changes to the new branch. Unfinished work delays this, because a cart is sold in the branch in which it was begun,
   * but not if the server already refuses payments and orders from there.
   */
  async function followBranch({ isRefused = false } = {}) {
    const branch = newBranch()
    if (!branch) return endWaiting()
    if (hasFailed || hasEnded) return
    const works = isRefused ? [] : unfinishedWork()
    if (works.length > 0) return notifyWaiting(branch.name, works)
    if (!isRefused && client.isMutating() > 0) return
    try {
      await useAuthStore.getState().setActiveBranch(branch.id)
    } catch {
      // The next reading tries again.
      hasFailed = true
      return
    }
    if (hasEnded) return
    endWaiting()
    toast(`Şubeniz değişti: ${branch.name}`, { duration: NOTICE_MS })
    refreshEverything(client)
  }

  const check = () => (isOlderThan(PERIOD_MS, readAt) ? read() : followBranch())

  const timer = setInterval(check, CHECK_MS)
  const endings = [
    focusManager.subscribe(isFocused => isFocused && read()),
    onForbidden(failure => {
      const { method = 'get', url } = failure.config ?? {}
      const isDenied = readApiError(failure).code === 'MODULE_ACCESS_DENIED'
      if (!isDenied && isPaymentOrOrder(method.toUpperCase(), bareApiPath(url))) followBranch({ isRefused: true })
      if (!isDenied || !isOlderThan(REFUSALS_APART_MS, refusedAt)) return
      refusedAt = Date.now()
      read()
    }),
  ]
  read()
  return () => {
    clearInterval(timer)
    hasEnded = true
    endWaiting()
    for (const end of endings) end()
  }
}
