/*
 * Logs users in, renews their tokens and logs them out. A login checks the user, then the
 * business, and only then starts a session; `sessionTenant` and `sessionUser` reduce the stored
 * rows to what the client gets. Renewal finds the session by its refresh token and first makes
 * sure that a visit to a linked business still has its link. Logout ends the sessions whose tokens
 * were sent.
 */
import { isViewOnly } from '../access'
import { unauthorized } from '../call'
import { feature, post } from '../feature'
import { linkedTenants, links, TENANT_STATUS, type Tenant, tenants, type User, users } from '../people'
import { Refusal } from '../refusal'
import type { Service } from '../service'
import { activeMode } from './businessModes'

/**
 * The typed address is trimmed and lowercased but the stored one is not, so users must be stored
 * with lowercase addresses to be found.
 */
const userByEmail = (service: Service, email: string) =>
  users(service).all.find(user => user.email === email.trim().toLowerCase())

/**
 * A list of what goes out: a new field of the tenant stays inside until it is added here. Any
 * status but suspended is shown as 'Active'.
 */
export const sessionTenant = ({ id, name, status, ...tenant }: Tenant) => ({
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
 * Works the other way round: everything but these four fields goes out, so a new field that
 * clients mustn't see has to be named here.
 */
const sessionUser = ({ password, moduleKeys, isActive, resellerId, ...user }: User) => user

/** The own business first, then those that a link opens. */
export function accessibleTenants(service: Service, own: Tenant, current = own) {
  const others = linkedTenants(service, own).filter(({ roleName }) => roleName !== 'NoAccess')
  return [{ tenant: own, relationType: 'Own', roleName: 'FullAccess' }, ...others].map(
    ({ tenant, relationType, roleName }) => ({
      tenantId: tenant.id,
      tenantName: tenant.name,
      city: tenant.city,
      relationType,
      roleName,
      isCurrentTenant: tenant === current,
    }),
  )
}

feature({
  for: 'everyone',
  routes: [
    post('/auth/login', ({ service, body }) => {
      const user = userByEmail(service, body.text('email'))
      // Unknown address, inactive user and wrong password share one message, so the answer doesn't
      // tell which it was.
      if (!user?.isActive || user.password !== body.text('password')) throw unauthorized('E-posta veya şifre hatalı.')
      // A user without a business can log in too; the tenant parts of the answer are then
      // undefined and isTestMode is false.
      const tenant = user.tenantId ? tenants(service).get(user.tenantId) : undefined
      if (tenant && tenant.status !== TENANT_STATUS.active)
        throw new Refusal(403, 'İşletme hesabınız askıya alınmış.', 'TENANT_SUSPENDED')

      // Comes after the checks, so a refused login leaves no session behind.
      const { token, refreshToken } = service.sessions.start(user, tenant)
      // Staff with an empty `moduleKeys` get no allowedModules at all, rather than an empty list.
      return {
        token,
        refreshToken,
        user: sessionUser(user),
        tenant: tenant && sessionTenant(tenant),
        accessibleTenants: tenant && user.role === 'SalonOwner' ? accessibleTenants(service, tenant) : undefined,
        allowedModules: user.role === 'Staff' && user.moduleKeys.length > 0 ? user.moduleKeys : undefined,
        isTestMode: tenant?.isTestMode ?? false,
        activeMode: tenant && activeMode(tenant),
      }
    }),

    post('/auth/refresh-token', ({ service, body }) => {
      // The empty object lets an unknown token pass this line, so that the refusal further down
      // can answer it.
      const { tenant, visit } = service.sessions.ofRefreshToken(body.text('refreshToken')) ?? {}
      if (visit && !links(service).find(visit.link.id))
        throw unauthorized('Bağlı işletmeye erişiminiz kaldırıldı.', 'TENANT_LINK_REVOKED')
      const tokens = service.sessions.refresh(body.text('refreshToken'))
      if (!tokens) throw unauthorized('Oturum süreniz doldu. Lütfen tekrar giriş yapın.')
      return {
        accessToken: tokens.token,
        refreshToken: tokens.refreshToken,
        tenant: tenant && sessionTenant(tenant),
        tenantSwitch: { isViewOnly: isViewOnly(service, tokens.session) },
      }
    }),

    post('/auth/logout', ({ service, body }) => {
      // Takes a single token, a list, or both. Tokens without a session are skipped, so repeating
      // a logout does no harm.
      for (const refreshToken of [body.text('refreshToken', ''), ...body.texts('refreshTokens', [])]) {
        const session = service.sessions.ofRefreshToken(refreshToken)
        if (session) service.sessions.end(session)
      }
    }),
  ],
})
