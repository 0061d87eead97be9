/*
 * Starts, renews and ends sessions, and lets users replace their passwords. Signing in checks the
 * account, then its business, then its reseller, and creates a session only when all of them pass;
 * the answer brings what the client needs to set itself up. Renewal checks a visit to a linked
 * business before it hands out new tokens. Both ways to a new password end other sessions of the
 * user, so devices signed in with the old password must sign in again.
 */
import { randomInt } from 'node:crypto'
import { checkVisit, isViewOnly } from '../../access'
import { findAccount, isBlocked, setPassword } from '../../accounts'
import { unauthorized } from '../../call'
import { feature, get, post } from '../../feature'
import { isSupportLogin, TENANT_STATUS, type Tenant, tenants, type User } from '../../people'
import { invalid, Refusal } from '../../refusal'
import { table } from '../../tables'
import { isSuspended, resellerOf } from '../resellers/resellers'
import { accessibleTenants } from '../tenants/tenantLinks'
import { activeMode } from './businessModes'

/**
 * A code is valid for 15 minutes, counted from the request.
 */
const RESET_CODE_MS = 15 * 60 * 1000

/** Codes to set a new password, by the user's id. */
export const resetCodes = table({ code: '', validUntil: 0 })

/**
 * Picks the fields one by one, so a field added to the business isn't sent to clients until it is
 * listed here. Any status other than suspended is reported as "Active".
 */
const sessionTenant = ({ id, name, status, ...tenant }: Tenant) => ({
  id,
  name,
  status: status === TENANT_STATUS.suspended ? 'Suspended' : 'Active',
  schemaName: tenant.schemaName,
  modeBackgroundColor: tenant.modeBackgroundColor,
  modeThemeAppearance: tenant.modeThemeAppearance,
  modeThemeHintDismissed: tenant.modeThemeHintDismissed,
  isOnlineSalesEnabled: tenant.isOnlineSalesEnabled,
  canCustomizeBusinessModes: tenant.canCustomizeBusinessModes,
})

/**
 * Also a fixed choice of fields: the user's record holds the password, which must not get into the
 * answer.
 */
const sessionUser = ({ id, firstName, lastName, email, phone, role, tenantId, staffId }: User) => ({
  id,
  firstName,
  lastName,
  email,
  phone,
  role,
  tenantId,
  staffId,
})

/** Null: no restriction. */
const grantedModules = ({ role, moduleKeys }: User) => (role === 'Staff' && moduleKeys.length > 0 ? moduleKeys : null)

/**
 * The status is checked for every client, the web switch just for calls that name themselves
 * "web". A support login may use the browser even where the business has closed it to its own
 * users.
 */
function checkOpen(tenant: Tenant, user: User, platform: string | null) {
  if (tenant.status !== TENANT_STATUS.active)
    throw new Refusal(403, 'İşletme hesabınız askıya alınmış.', 'TENANT_SUSPENDED')
  if (platform === 'web' && !tenant.webLoginEnabled && !isSupportLogin(user, tenant))
    throw new Refusal(403, 'İşletmeniz tarayıcıdan girişe kapalı.', 'WEB_LOGIN_DISABLED')
}

feature({
  for: 'everyone',
  routes: [
    post('/auth/login', ({ service, request, body }) => {
      const user = findAccount(service, body.text('email'))
      // An unknown address, a blocked account and a wrong password give the same answer, so the
      // message doesn't tell which one it was.
      if (!user || isBlocked(user) || user.password !== body.text('password'))
        throw unauthorized('E-posta veya şifre hatalı.')
      // Accounts without a business, such as those of administrators, skip its checks and get no
      // tenant in the answer.
      const tenant = user.tenantId ? tenants(service).get(user.tenantId) : undefined
      if (tenant) checkOpen(tenant, user, request.headers.get('x-client-platform'))
      const reseller = resellerOf(service, user)
      if (reseller && isSuspended(reseller))
        throw new Refusal(403, 'Bayi hesabınız askıya alınmış.', 'RESELLER_SUSPENDED')
      user.lastLoginAt = new Date().toISOString()

      user.lastLoginAt = new Date().toISOString()
      const { token, refreshToken } = service.sessions.start(user, tenant)
      return {
        token,
        refreshToken,
        user: sessionUser(user),
        tenant: tenant && sessionTenant(tenant),
        accessibleTenants: tenant && user.role === 'SalonOwner' ? accessibleTenants(service, tenant) : undefined,
        allowedModules: grantedModules(user) ?? undefined,
        isTestMode: tenant?.isTestMode ?? false,
        activeMode: tenant && activeMode(tenant),
      }
    }),

    post('/auth/refresh-token', ({ service, body }) => {
      const refreshToken = body.text('refreshToken')
      // Comes before the refresh, so a withdrawn link ends in its own error instead of new tokens.
      // An unknown token has no visit to check and is refused below.
      checkVisit(service, service.sessions.ofRefreshToken(refreshToken)?.visit)
      const tokens = service.sessions.refresh(refreshToken)
      if (!tokens) throw unauthorized('Oturum süreniz doldu. Lütfen tekrar giriş yapın.')
      const { session, token } = tokens
      return {
        accessToken: token,
        refreshToken: tokens.refreshToken,
        tenant: session.tenant && sessionTenant(session.tenant),
        tenantSwitch: { isViewOnly: isViewOnly(service, session) },
      }
    }),

    post('/auth/logout', ({ service, body }) => {
      // Takes a single token, a list or both, and either may be missing. Tokens without a session
      // are skipped, so a repeated logout does no harm.
      for (const refreshToken of [body.text('refreshToken', ''), ...body.texts('refreshTokens', [])]) {
        const session = service.sessions.ofRefreshToken(refreshToken)
        if (session) service.sessions.end(session)
      }
    }),

    // The answer is the same for an unknown address: it must not tell who has an account.
    post('/auth/forgot-password', ({ service, body }) => {
      const user = findAccount(service, body.text('email'))
      if (!user) return
      // The upper bound is exclusive, so the number runs from 0 to 999999. Padding keeps six
      // digits: 42 becomes "000042".
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      resetCodes(service).add({ id: user.id, code, validUntil: Date.now() + RESET_CODE_MS })
      service.log(`E-posta: ${user.email} için doğrulama kodu ${code}`)
    }),

    post('/auth/reset-password', ({ service, body }) => {
      const user = findAccount(service, body.text('email'))
      const sent = user && resetCodes(service).find(user.id)
      // A missing account, no requested code, a wrong code and an expired one all end in the same
      // message.
      if (!sent || sent.code !== body.text('code') || sent.validUntil < Date.now())
        throw invalid('Doğrulama kodu hatalı veya süresi dolmuş.')
      setPassword(user, body.text('newPassword'))
      // Removes the code after its use, so it can't set a second password within its 15 minutes.
      resetCodes(service).remove(user.id)
      // No session is spared here, because the person resetting the password isn't signed in
      // through this call.
      service.sessions.endWhere(session => session.user === user)
    }),
  ],
})

feature({
  for: 'signedIn',
  routes: [
    post('/auth/change-password', ({ service, session, user, body }) => {
      if (user.password !== body.text('currentPassword')) throw invalid('Mevcut şifreniz hatalı.')
      setPassword(user, body.text('newPassword'))
      // The session of the sent refresh token stays open. If no token is sent, or it belongs to no
      // session, the session of this call is kept instead.
      const kept = service.sessions.ofRefreshToken(body.text('currentRefreshToken', '')) ?? session
      service.sessions.endWhere(other => other.user === user && other !== kept)
    }),
    get('/auth/my-module-permissions', ({ user }) => grantedModules(user)),
  ],
})
