import { readApiError } from '@/utils/apiErrors'
import { useAuthStore } from '../session'
import { currentIdentity } from './identity'
import { probeOnline } from './onlineMonitor'
import type { CachedRead } from './readCache'
import { isOnline } from './status'

/**
 * The cache entry of a list that the program stores itself, for this user and branch. `name` must not be the address of
 * a request: the two would overwrite each other.
 */
export const ownList = (name: string): CachedRead => ({
  address: name,
  branchId: useAuthStore.getState().activeBranchId,
  owner: currentIdentity(),
})

/** A customer at the counter must not wait longer for a server that doesn't answer. */
const LONGEST_WAIT_MS = 5000

/**
 * Returns the server's answer, or the data kept on this computer: at once while the server is known to be away,
 * otherwise as soon as the request fails without an answer, at the latest after five seconds.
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
      // Notes whether the server is away: the next request then doesn't wait.
      probeOnline()
      return readKept()
    }),
  ])
  clearTimeout(timer)
  return found ?? asked
}
