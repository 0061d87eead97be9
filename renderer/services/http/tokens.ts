import { isRecord } from '@/utils/foreignData'
import { getApiBaseUrl } from '../connection'

const REFRESH_TOKEN_KEY = 'refresh_token'

export const storedRefreshToken = () => localStorage.getItem(REFRESH_TOKEN_KEY) || null

export function storeRefreshToken(token: string | null | undefined) {
  if (token) localStorage.setItem(REFRESH_TOKEN_KEY, token)
}

export const forgetRefreshToken = () => localStorage.removeItem(REFRESH_TOKEN_KEY)

/** The claims in an access token. The server checks the signature, the page doesn't. */
export function parseJwtPayload(token: string | null | undefined): Record<string, unknown> | null {
  const [, payload, ...rest] = token?.split('.') ?? []
  if (!payload || rest.length !== 1) return null
  try {
    const bytes = Uint8Array.from(atob(payload.replaceAll('-', '+').replaceAll('_', '/')), char => char.charCodeAt(0))
    const claims: unknown = JSON.parse(new TextDecoder().decode(bytes))
    return isRecord(claims) ? claims : null
  } catch {
    return null
  }
}

export function tokenExpiryMs(token: string | null | undefined): number | null {
  const exp = parseJwtPayload(token)?.exp
  return typeof exp === 'number' && exp > 0 ? exp * 1000 : null
}

export function readTokenClaim(token: string | null | undefined, name: string): string | null {
  const claim = parseJwtPayload(token)?.[name]
  return typeof claim === 'string' ? claim : null
}

const MOST_REVOKED_AT_ONCE = 5

/** Ends sessions on the server in the background, even while the page closes. */
export function revokeRefreshTokens(tokens: readonly (string | null | undefined)[]) {
  const refreshTokens = [...new Set(tokens.filter(token => token?.trim()))].slice(0, MOST_REVOKED_AT_ONCE)
  if (refreshTokens.length === 0) return
  fetch(`${getApiBaseUrl()}/auth/logout`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ refreshToken: refreshTokens[0], refreshTokens }),
    credentials: 'omit',
    keepalive: true,
    signal: AbortSignal.timeout(5000),
  }).catch(() => {})
}
