import { refreshAccessTokenOnce } from './accessToken'
import { startLinkRevokedFlow } from './sessionEnd'
import { tokenExpiryMs } from './tokens'

const BEFORE_EXPIRY_MS = 5 * 60_000
const SOONEST_MS = 30_000
/** Timers hold 32 bits: a longer wait would end at once. */
const LONGEST_MS = 2_000_000_000

let timer: ReturnType<typeof setTimeout> | undefined

export const cancelProactiveTokenRefresh = () => clearTimeout(timer)

/** Renews the access token shortly before it expires; called again with every new token. */
export function scheduleProactiveTokenRefresh(token: string) {
  cancelProactiveTokenRefresh()
  const expiryMs = tokenExpiryMs(token)
  if (expiryMs === null) return
  const delayMs = Math.min(Math.max(expiryMs - BEFORE_EXPIRY_MS - Date.now(), SOONEST_MS), LONGEST_MS)
  timer = setTimeout(renew, delayMs)
}

/** Sets no new timer: `scheduleProactiveTokenRefresh` is called with the new token. */
async function renew() {
  const { kind } = await refreshAccessTokenOnce()
  if (kind !== 'renewed') console.warn('[TokenRefresh] Proactive refresh failed, will retry on next 401')
  if (kind === 'linkRevoked') startLinkRevokedFlow()
}
