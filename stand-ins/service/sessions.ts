import { randomBytes, randomUUID } from 'node:crypto'
import type { Tenant, TenantLink, User } from './people'
import { createToken, readToken } from './tokens'

export interface Session {
  id: string
  user: User
  /** The business that the session works in; platform users have none. */
  tenant?: Tenant
  /** Set while the session works inside a linked business: the link, and the business that the user came from. */
  visit?: { link: TenantLink; from: Tenant }
}

export class Sessions {
  readonly #secret = randomBytes(32).toString('hex')
  readonly #open = new Map<string, Session>()
  readonly #refreshTokens = new Map<string, { session: Session; replaces?: string }>()
  #issued = 0
  #expiredUpTo = 0

  constructor(readonly accessTokenSeconds: number) {}

  /** `replaces` is the refresh token of the session that the new one replaces. */
  start(user: User, tenant?: Tenant, visit?: Session['visit'], replaces?: string) {
    const session: Session = { id: randomUUID(), user, tenant, visit }
    this.#open.set(session.id, session)
    return this.#issueTokens(session, replaces)
  }

  /** The old refresh token stays good until the new one is used: the answer that carries the new one may get lost. */
  refresh(refreshToken: string) {
    const known = this.#refreshTokens.get(refreshToken)
    if (!known || !this.#open.has(known.session.id)) return
    if (known.replaces) this.#refreshTokens.delete(known.replaces)
    return this.#issueTokens(known.session, refreshToken)
  }

  ofRefreshToken(refreshToken: string) {
    return this.#refreshTokens.get(refreshToken)?.session
  }

  ofAccessToken(token: string) {
    const claims = readToken(token, this.#secret)
    if (claims && Number(claims.jti) > this.#expiredUpTo) return this.#open.get(String(claims.sid))
  }

  end(session: Session) {
    this.#open.delete(session.id)
  }

  endWhere(test: (session: Session) => boolean) {
    for (const session of this.#open.values()) if (test(session)) this.end(session)
  }

  /** Every access token given out so far counts as expired; refreshing still works. */
  expireAccessTokens() {
    this.#expiredUpTo = this.#issued
  }

  #issueTokens(session: Session, replaces?: string) {
    const { user, tenant, visit } = session
    this.#issued++
    const token = createToken(
      {
        sid: session.id,
        jti: String(this.#issued),
        exp: Math.floor(Date.now() / 1000) + this.accessTokenSeconds,
        user_id: user.id,
        role: user.role,
        tenant_id: tenant?.id,
        tenant_link_id: visit?.link.id,
        origin_tenant_id: visit?.from.id,
      },
      this.#secret,
    )
    const refreshToken = randomBytes(32).toString('base64url')
    this.#refreshTokens.set(refreshToken, { session, replaces })
    return { session, token, refreshToken }
  }
}
