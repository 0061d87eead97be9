import { getApiBaseUrl } from '../connection'
import { unwrapValue } from '../lists'
import { type SessionTenant, useAuthStore } from '../session'
import { revokeRefreshTokens, storedRefreshToken } from './tokens'

type RefreshFailure =
  /** The server doesn't accept the refresh token: only signing in again helps. */
  | { kind: 'refused' }
  /** The business that the session visits has withdrawn its link. */
  | { kind: 'linkRevoked' }
  /** No usable answer. The refresh token may still be good. */
  | { kind: 'unreachable' }

type RefreshOutcome =
  | { kind: 'renewed'; token: string }
  | RefreshFailure
  /** The user signed out or moved to another business meanwhile. */
  | { kind: 'superseded' }

interface RefreshAnswer {
  accessToken?: string
  token?: string
  refreshToken?: string
  tenant?: Partial<SessionTenant> | null
  tenantSwitch?: { isViewOnly?: boolean } | null
}

interface Renewal {
  kind: 'answered'
  token: string
  answer: RefreshAnswer
}

const REFRESH_TIMEOUT_MS = 30_000
const PASSING_REFUSALS = [408, 425, 429]

async function requestNewToken(refreshToken: string): Promise<Renewal | RefreshFailure> {
  try {
    const response = await fetch(`${getApiBaseUrl()}/auth/refresh-token`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ refreshToken }),
      signal: AbortSignal.timeout(REFRESH_TIMEOUT_MS),
    })
    if (response.ok) {
      const answer: RefreshAnswer = unwrapValue(await response.json())
      const token = answer.accessToken ?? answer.token
      return token ? { kind: 'answered', token, answer } : { kind: 'unreachable' }
    }
    if (response.status >= 500 || PASSING_REFUSALS.includes(response.status)) return { kind: 'unreachable' }
    const { errorCode }: { errorCode?: string } = await response.json().catch(() => ({}))
    return { kind: errorCode === 'TENANT_LINK_REVOKED' ? 'linkRevoked' : 'refused' }
  } catch {
    return { kind: 'unreachable' }
  }
}

/** Copies the server's data about the current business into the session. */
function syncTenant({ tenant, tenantSwitch }: RefreshAnswer) {
  const session = useAuthStore.getState()
  if (tenant?.id) {
    if (tenant.name) session.syncTenantName(tenant.id, tenant.name)
    const { modeBackgroundColor, modeThemeAppearance, modeThemeHintDismissed } = tenant
    const { canCustomizeBusinessModes, isOnlineSalesEnabled } = tenant
    session.syncTenantModeTheme(tenant.id, modeBackgroundColor, modeThemeAppearance, modeThemeHintDismissed)
    if (canCustomizeBusinessModes !== undefined)
      session.syncTenantModeRights(tenant.id, canCustomizeBusinessModes !== false)
    if (isOnlineSalesEnabled !== undefined) session.syncTenantOnlineSales(tenant.id, isOnlineSalesEnabled === true)
  }
  session.setViewOnlyTenant(tenantSwitch?.isViewOnly === true)
}

/** Renews the session's access token. An answer that arrives after a change of session is not used for the new one. */
async function refreshAccessToken(): Promise<RefreshOutcome> {
  const { token: formerToken } = useAuthStore.getState()
  const formerRefreshToken = storedRefreshToken()
  if (!formerRefreshToken) return { kind: 'refused' }
  const renewal = await requestNewToken(formerRefreshToken)

  const { token: currentToken, originalTenant, updateTokens } = useAuthStore.getState()
  if (currentToken === formerToken && storedRefreshToken() === formerRefreshToken) {
    if (renewal.kind !== 'answered') return renewal
    updateTokens(renewal.token, renewal.answer.refreshToken)
    syncTenant(renewal.answer)
    return { kind: 'renewed', token: renewal.token }
  }
  if (renewal.kind === 'answered') {
    const { token, answer } = renewal
    if (originalTenant?.refreshToken === formerRefreshToken) {
      const refreshToken = answer.refreshToken ?? formerRefreshToken
      useAuthStore.setState({ originalTenant: { ...originalTenant, token, refreshToken } })
    } else {
      revokeRefreshTokens([answer.refreshToken])
    }
  }
  return { kind: 'superseded' }
}

let refreshInFlight: Promise<RefreshOutcome> | null = null

/** However many requests need a new token at the same time, the server is asked once. */
export function refreshAccessTokenOnce(): Promise<RefreshOutcome> {
  refreshInFlight ??= refreshAccessToken().finally(() => {
    refreshInFlight = null
  })
  return refreshInFlight
}

export async function waitForTokenRefresh() {
  while (refreshInFlight) await refreshInFlight
}
