import { readApiError } from '@/utils/apiErrors'
import { useAuthStore } from '../session'
import { currentIdentity } from './identity'
import { probeOnline } from './onlineMonitor'
import type { CachedRead } from './readCache'
import { isOnline } from './status'

/** The place of a list that this user's branch keeps among the cached answers, under a name that no request has. */
export const ownList = (name: string): CachedRead => ({
  address: name,
  branchId: useAuthStore.getState().activeBranchId,
  owner: currentIdentity(),
})

/** No customer waits longer for a server that says nothing. */
const LONGEST_WAIT_MS = 5000

/**
 * The server's answer, or in its place what this computer has kept: at once while the server is known to be away, otherwise
 * as soon as the request gets no answer, at the latest after five seconds.
 */
export async function serverOrKept<Answer>(ask: () => Promise<Answer>, readKept: () => Promise<Answer | undefined>) {
  const known = isOnline() ? undefined : await readKept()
  if (known) return known
  const asked = ask()
  let timer: ReturnType<typeof setTimeout> | undefined
  const isLate = new Promise(resolve => {
    timer = setTimeout(resolve, LONGEST_WAIT_MS)
  })
  const found = await Promise.race([
    asked.catch(error => (readApiError(error).status ? undefined : readKept())),
    isLate.then(() => {
      // Should it be away, the next request doesn't wait.
      probeOnline()
      return readKept()
    }),
  ])
  clearTimeout(timer)
  return found ?? asked
}
