import toast from 'react-hot-toast'
import { getApiBaseUrl } from '../connection'
import { unwrapRecord } from '../lists'
import { quarantineForEndedSession, quarantineForRevokedLink } from '../offline/endedSessions'
import { loadPageAt } from '../pageAddress'
import { isOwnerUser } from '../roles'
import { type SessionTenant, useAuthStore } from '../session'
import { clearWorkspaceTabsStorage } from '../workspaceTabsStorage'
import { refreshAccessTokenOnce, waitForTokenRefresh } from './accessToken'
import { bareApiPath } from './requests'
import { readTokenClaim, storedRefreshToken } from './tokens'

interface SessionNotice {
  /** Equal notices replace each other. */
  id: string
  text: string
  isError: boolean
}

const NOTICE_KEY = 'pending_session_notice'
const NOTICE_MS = 10_000
const SWITCH_TIMEOUT_MS = 10_000

const showNotice = ({ id, text, isError }: SessionNotice) =>
  (isError ? toast.error : toast)(text, { id, duration: NOTICE_MS })

/** Loads the page at a route and shows the notice there. */
function leaveFor(route: string, notice: SessionNotice) {
  showNotice(notice)
  try {
    sessionStorage.setItem(NOTICE_KEY, JSON.stringify(notice))
  } catch {
    // Without storage the notice only shows until the page reloads.
  }
  loadPageAt(route)
}

/** Shows, once after a page load, why the session before it ended. */
export function showPendingSessionNotice() {
  try {
    const notice = sessionStorage.getItem(NOTICE_KEY)
    sessionStorage.removeItem(NOTICE_KEY)
    if (notice) showNotice(JSON.parse(notice))
  } catch {
    // Without storage no notice was left.
  }
}

/** Ends a session that the server no longer accepts, and says why. The route guard leads to the login page. */
export function signOutWithNotice(id: string, text: string) {
  useAuthStore.getState().endSession()
  showNotice({ id, text, isError: true })
  const unsubscribe = useAuthStore.subscribe(({ isAuthenticated }) => {
    if (!isAuthenticated) return
    toast.remove(id)
    unsubscribe()
  })
}

/** The refresh token that a further switch replaces. Null unless the session is in another business. */
export function tenantSwitchRefreshToken(): string | null {
  const { originalTenant, token } = useAuthStore.getState()
  return originalTenant || readTokenClaim(token, 'tenant_link_id') ? storedRefreshToken() : null
}

export interface TenantSwitchAnswer {
  token?: string
  refreshToken?: string
  tenantId?: string
  tenantName?: string
  schemaName?: string
  isViewOnly?: boolean
  relationType?: 'Own' | 'Parent' | 'Child'
  error?: string
}

/** Requests a session in the user's own business, with the token of the withdrawn session. */
async function requestOwnSession(ownTenantId: string, token: string): Promise<TenantSwitchAnswer | null> {
  try {
    const response = await fetch(`${getApiBaseUrl()}/tenant-links/switch`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
      body: JSON.stringify({ targetTenantId: ownTenantId, currentRefreshToken: storedRefreshToken() ?? undefined }),
      signal: AbortSignal.timeout(SWITCH_TIMEOUT_MS),
    })
    const answer: TenantSwitchAnswer = response.ok ? unwrapRecord(await response.json()) : {}
    return answer.relationType === 'Own' ? answer : null
  } catch {
    return null
  }
}

async function returnHomeFromRevokedLink() {
  const notice = {
    id: 'tenant-link-revoked',
    text: 'Bağlı işletmeye erişiminiz kaldırıldı. Kendi işletmenize dönülüyor.',
    isError: true,
  }
  showNotice(notice)
  const { token, originalTenant: home, switchTenantContext, returnToOriginalTenant } = useAuthStore.getState()
  await quarantineForRevokedLink(token)
  const ownTenantId = home?.tenant.id ?? readTokenClaim(token, 'origin_tenant_id')

  const answer = ownTenantId && token ? await requestOwnSession(ownTenantId, token) : null
  if (useAuthStore.getState().token !== token) return
  if (answer?.token) {
    const { tenantId: id = '', tenantName: name = '', schemaName } = answer
    const tenant: SessionTenant = home?.tenant ?? { id, name, schemaName, status: 'Active' }
    const refreshToken = answer.refreshToken ?? home?.refreshToken
    switchTenantContext(answer.token, tenant, undefined, { refreshToken, relationType: 'Own' })
  } else if (home?.refreshToken) {
    await waitForTokenRefresh()
    returnToOriginalTenant()
    const { kind } = await refreshAccessTokenOnce()
    if (kind === 'refused') return signInAgain()
  } else {
    return signInAgain()
  }
  clearWorkspaceTabsStorage()
  leaveFor('/', notice)
}

const signInAgain = () =>
  signOutWithNotice('tenant-link-revoked', 'Bağlı işletme erişiminiz kaldırıldı. Lütfen tekrar giriş yapın.')

let revokedLinkFlow: Promise<void> | null = null

export const isLinkRevokedFlowActive = () => revokedLinkFlow !== null

/**
 * Called when the visited business has withdrawn its link. Returns to the user's own business, once for all requests
 * that were refused.
 */
export function startLinkRevokedFlow() {
  const { token } = useAuthStore.getState()
  if (revokedLinkFlow || !readTokenClaim(token, 'tenant_link_id')) return
  revokedLinkFlow = returnHomeFromRevokedLink().finally(() => {
    revokedLinkFlow = null
  })
}

/**
 * Whether a refusal ends the current visit to another business. Only a visit of the older kind, whose token names no
 * link, ends like this. False for requests of an earlier session.
 */
export function isLegacySwitchRevoked(errorCode: string | undefined, address = '', sentToken: string | null) {
  const { token } = useAuthStore.getState()
  return (
    errorCode === 'TENANT_SWITCH_NOT_ALLOWED' &&
    !bareApiPath(address).endsWith('/tenant-links/switch') &&
    token !== null &&
    token === sentToken &&
    !readTokenClaim(token, 'tenant_link_id')
  )
}

const LEGACY_SWITCH_NOTICE = {
  owner:
    'Güvenlik güncellemesi nedeniyle bağlı işletme oturumu kapatıldı. Kendi işletmenize dönüldü; gerekirse işletme seçiciden tekrar geçiş yapın.',
  others: 'Bağlı işletmeye geçiş artık yalnızca işletme sahibine açık. Kendi işletmenize dönüldü.',
  noWayBack: 'Bağlı işletme oturumunuz artık geçerli değil. Lütfen çıkış yapıp tekrar giriş yapın.',
}

let isEndingLinkedSession = false

/** Leaves a business that was entered through the older kind of switch, which the server no longer allows. */
export async function endLinkedSession() {
  if (isEndingLinkedSession || isLinkRevokedFlowActive()) return
  isEndingLinkedSession = true
  await quarantineForEndedSession(useAuthStore.getState().token)
  isEndingLinkedSession = false
  const id = 'legacy-switch-session'
  const { originalTenant, user, returnToOriginalTenant } = useAuthStore.getState()
  if (!originalTenant) {
    showNotice({ id, text: LEGACY_SWITCH_NOTICE.noWayBack, isError: true })
    return
  }
  returnToOriginalTenant()
  clearWorkspaceTabsStorage()
  leaveFor('/', { id, text: LEGACY_SWITCH_NOTICE[isOwnerUser(user) ? 'owner' : 'others'], isError: false })
}
