/*
 * Links businesses as parent and branch and lets owners move between them. The parent generates an
 * invitation code, the other business joins with it, and the invitation's role passes into the
 * link that this creates. That role later helps to decide which businesses are offered and which
 * an owner may switch to. A session inside another business remembers where its user came from,
 * and access is worked out from that home business, not from the one being visited.
 */
import { randomInt } from 'node:crypto'
import { isViewOnly } from '../../access'
import { del, feature, get, post } from '../../feature'
import { type LinkRole, linkedTenants, links, TENANT_STATUS, type Tenant, tenants } from '../../people'
import { conflict, invalid, notFound, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

/** Invitation codes. A business that uses one becomes a branch of the business that made it. */
const invitations = table({
  code: '',
  isBidirectional: false,
  childToParentRoleName: 'NoAccess' as LinkRole,
  description: '',
  expiresAt: '',
  isCancelled: false,
  usedByTenantName: '',
})

// Without letters and digits that look alike.
const CODE_LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
/**
 * Draws from 32 characters, so an 8-character code is one of about 1.1 trillion. All letters are
 * capitals, on which joining relies when it raises the typed code to upper case.
 */
export const newCode = (length: number) =>
  Array.from({ length }, () => CODE_LETTERS[randomInt(CODE_LETTERS.length)]).join('')

/**
 * The order decides: a code that was used and has since expired still counts as used. Cancelling
 * and joining compare the result with 'Aktif', so that text is more than a label.
 */
export function statusName({
  isCancelled,
  usedByTenantName,
  expiresAt,
}: Pick<RowOf<typeof invitations>, 'isCancelled' | 'usedByTenantName' | 'expiresAt'>) {
  if (isCancelled) return 'İptal Edildi'
  if (usedByTenantName) return 'Kullanıldı'
  // An empty expiresAt parses to NaN, which is never less than the current time, so an invitation
  // without a date would count as active. Each one made here is given a date.
  return Date.parse(expiresAt) < Date.now() ? 'Süresi Doldu' : 'Aktif'
}

/** The own business first, then those that a link opens. */
export function accessibleTenants(service: Service, own: Tenant, current = own) {
  // A link without access is left out here, though the list of links still shows it with canAccess
  // false.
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

// `signedIn`: users whose link was withdrawn must still be able to return to their own business.
feature({
  for: 'signedIn',
  routes: [
    post('/tenant-links/switch', ({ service, session, user, tenant: current, body }) => {
      if (user.role !== 'SalonOwner')
        throw new Refusal(403, 'Bağlı işletmeye geçiş yalnızca işletme sahibine açık.', 'TENANT_SWITCH_NOT_ALLOWED')
      // During a visit, the links of the home business count. An owner from A who is visiting B
      // can go on to C only if A itself is linked to C.
      const home = session.visit?.from ?? current
      const targetId = body.text('targetTenantId')
      const linked = linkedTenants(service, home).find(({ tenant }) => tenant.id === targetId)
      // The home business isn't among its own links, so it's let through by its id. An unknown id
      // and a link without access get the same refusal.
      if (targetId !== home.id && (!linked || linked.roleName === 'NoAccess'))
        throw new Refusal(403, 'Bu işletmeye erişiminiz yok.', 'FORBIDDEN')
      // Past the check above, a missing link can only mean a return home. The status check below
      // then applies to home as well.
      const tenant = linked?.tenant ?? home
      if (tenant.status !== TENANT_STATUS.active)
        throw new Refusal(403, 'Bu işletmenin hesabı askıya alınmış.', 'TENANT_SUSPENDED')

      // Undefined on the way home, so the new session is an ordinary one and not a visit.
      const visit = linked && { link: linked.link, from: home }
      const started = service.sessions.start(user, tenant, visit, body.text('currentRefreshToken', ''))
      return {
        token: started.token,
        refreshToken: started.refreshToken,
        tenantId: tenant.id,
        tenantName: tenant.name,
        schemaName: tenant.schemaName,
        isViewOnly: isViewOnly(service, started.session),
        relationType: linked?.relationType ?? 'Own',
      }
    }),
  ],
})

/**
 * Counts days of 24 hours. A negative number gives a time in the past, with which the demo data
 * makes an expired code.
 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString()

feature({
  module: 'branch_system',
  // Gives the demo one invitation in each state: expired, used, cancelled and active, in that
  // order.
  seed({ restaurant, salon }) {
    const code = (details: Partial<RowOf<typeof invitations>>) =>
      invitations(restaurant).add({ code: newCode(8), expiresAt: inDays(5), ...details })
    code({ expiresAt: inDays(-20) })
    code({ usedByTenantName: salon.name, isBidirectional: true, childToParentRoleName: 'ViewOnly' })
    code({ isCancelled: true })
    code({ description: 'Ataşehir şubesi için', isBidirectional: true, childToParentRoleName: 'FullAccess' })
  },
  routes: [
    get('/tenant-links', ({ service, tenant, user }) => ({
      linkedTenants: linkedTenants(service, tenant).map(({ link, tenant, relationType, roleName }) => ({
        linkId: link.id,
        tenantId: tenant.id,
        tenantName: tenant.name,
        tenantCity: tenant.city,
        roleName,
        canAccess: user.role === 'SalonOwner' && roleName !== 'NoAccess',
        relationType,
        linkedAt: link.linkedAt,
      })),
    })),
    get('/tenant-links/accessible', ({ service, session, tenant }) =>
      accessibleTenants(service, session.visit?.from ?? tenant, tenant),
    ),
    del('/tenant-links/:id', ({ service, tenant }, id) => {
      // The table holds the links of all businesses, so without this check one business could
      // remove a link between two others by its id.
      if (!linkedTenants(service, tenant).some(({ link }) => link.id === id)) throw notFound('Bağlantı bulunamadı.')
      links(service).remove(id)
    }),

    get('/tenant-links/invitations', ({ tenant }) =>
      invitations(tenant)
        .all.toReversed()
        .map(invitation => ({ ...invitation, statusName: statusName(invitation) })),
    ),
    post('/tenant-links/invitations/generate', ({ tenant, body }) => {
      const isBidirectional = body.flag('isBidirectional')
      // The role is read only for a two-way invitation. A one-way one ends with 'NoAccess' even if
      // 'FullAccess' was sent, and a two-way one with any other role becomes 'ViewOnly'.
      const isFull = isBidirectional && body.text('childToParentRole') === 'FullAccess'
      return invitations(tenant).add({
        code: newCode(8),
        isBidirectional,
        childToParentRoleName: isFull ? 'FullAccess' : isBidirectional ? 'ViewOnly' : 'NoAccess',
        description: body.text('description', ''),
        expiresAt: inDays(body.number('expirationDays')),
      })
    }),
    post('/tenant-links/invitations/:id/cancel', ({ tenant }, id) => {
      const invitation = invitations(tenant).get(id)
      // A used, expired or already cancelled code is refused, so a used invitation can't turn into
      // a cancelled one afterwards.
      if (statusName(invitation) !== 'Aktif') throw conflict('Bu davet kodu artık iptal edilemez.')
      invitation.isCancelled = true
    }),
    post('/tenant-links/join', ({ service, tenant, body }) => {
      const code = body.text('code').toUpperCase()
      // Invitations are stored under the business that made them, and the code doesn't say which,
      // so each business is searched.
      for (const parent of tenants(service).all) {
        const invitation = invitations(parent).all.find(invitation => invitation.code === code)
        // A code that is no longer active is passed over like an unknown one, and both end in the
        // same refusal below the loop.
        if (!invitation || statusName(invitation) !== 'Aktif') continue
        if (parent === tenant) throw conflict('Kendi davet kodunuzu kullanamazsınız.')
        if (linkedTenants(service, tenant).some(linked => linked.tenant === parent))
          throw conflict('Bu işletmeyle zaten bağlantınız var.')
        // Marks the code as used, so it serves only once. The refusals above come first, so a
        // failed attempt doesn't spend it.
        invitation.usedByTenantName = tenant.name
        const linkedAt = new Date().toISOString()
        const { childToParentRoleName: childToParentRole } = invitation
        links(service).add({ parentId: parent.id, childId: tenant.id, childToParentRole, linkedAt })
        return { message: `${parent.name} işletmesine katıldınız.` }
      }
      throw invalid('Davet kodu geçersiz veya süresi dolmuş.')
    }),
  ],
})
