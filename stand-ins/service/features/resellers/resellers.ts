/*
 * Keeps the resellers and lets a system admin list, create, change and suspend them, and assign
 * businesses to them. Users and tenants point to a reseller by `resellerId`, and the reseller
 * holds no list of them, so admins, tenants and counts are worked out by filtering at each
 * request. The status is stored as a word, while requests send the number of `ResellerStatus`, so
 * `setStatus` and the list filter translate between them.
 */
import { RESELLER_STATUS_LABELS, ResellerStatus } from '@/services/enums/users'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import { TENANT_STATUS, tenants, type User, users } from '../../people'
import { conflict, invalid, notFound, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

export const resellers = table({
  name: '',
  slug: '',
  brandName: '',
  contactEmail: '',
  contactPhone: '',
  domain: null as string | null,
  logoUrl: null as string | null,
  primaryColor: null as string | null,
  address: null as string | null,
  taxNumber: null as string | null,
  taxOffice: null as string | null,
  defaultSmsHeader: null as string | null,
  /** The platform's notes, which the reseller never sees. */
  notes: null as string | null,
  isCourierFleet: false,
  status: 'Active',
  createdAt: '',
})
export type DemoReseller = RowOf<typeof resellers>

/**
 * Anything but 'Active' counts as suspended, so an unknown status locks out rather than lets in.
 */
export const isSuspended = ({ status }: DemoReseller) => status !== 'Active'

/**
 * Gives undefined for a user without a reseller, so callers must handle that case.
 */
export const resellerOf = (service: Service, { resellerId }: User) =>
  resellerId ? resellers(service).find(resellerId) : undefined

/** The reseller of the signed-in user. */
export function ownReseller({ service, user }: Call) {
  const reseller = resellerOf(service, user)
  if (!reseller) throw new Refusal(403, 'Bu işlem için bir bayiye bağlı olmalısınız.', 'FORBIDDEN')
  return reseller
}

/**
 * Goes by the link alone. Disabled users are included, and so they count in `adminUserCount` too.
 */
export const adminsOf = (service: Service, reseller: DemoReseller) =>
  users(service).all.filter(({ resellerId }) => resellerId === reseller.id)

export const tenantsOf = (service: Service, { id }: DemoReseller) =>
  tenants(service).all.filter(({ resellerId }) => resellerId === id)

export function statsOf(service: Service, reseller: DemoReseller) {
  const own = tenantsOf(service, reseller)
  // A tenant with any other status would count in the total only, so the two numbers needn't add
  // up to it.
  const count = (status: number) => own.filter(tenant => tenant.status === status).length
  return {
    totalTenants: own.length,
    activeTenants: count(TENANT_STATUS.active),
    suspendedTenants: count(TENANT_STATUS.suspended),
    adminUserCount: adminsOf(service, reseller).length,
  }
}

/**
 * Reads and checks the body for both creating and updating. `own` is the row being updated, and is
 * left out when creating. The result has no id, status or creation day, so an update can't touch
 * those, but it replaces all other fields: a missing `isCourierFleet` becomes false.
 */
function read(service: Service, body: Fields, own?: DemoReseller) {
  const slug = body.text('slug')
  // Groups of a-z and 0-9, joined by single hyphens: 'ornek-bayi' passes, while 'Ornek',
  // 'ornek--bayi' and '-ornek' are refused.
  if (!/^[a-z0-9]+(-[a-z0-9]+)*$/.test(slug))
    throw invalid('Slug yalnızca küçük harf, rakam ve tire içerebilir (ör: ornek-bayi).')
  // Skips the row itself, or saving a reseller with its slug unchanged would be a conflict.
  if (resellers(service).all.some(other => other !== own && other.slug === slug))
    throw conflict('Bu slug başka bir bayi tarafından kullanılıyor.')
  return {
    name: body.text('name'),
    slug,
    brandName: body.text('brandName'),
    contactEmail: body.text('contactEmail'),
    contactPhone: body.text('contactPhone'),
    domain: body.textOrNull('domain'),
    logoUrl: body.textOrNull('logoUrl'),
    primaryColor: body.textOrNull('primaryColor'),
    address: body.textOrNull('address'),
    taxNumber: body.textOrNull('taxNumber'),
    taxOffice: body.textOrNull('taxOffice'),
    defaultSmsHeader: body.textOrNull('defaultSmsHeader'),
    notes: body.textOrNull('notes'),
    isCourierFleet: body.flag('isCourierFleet', false),
  }
}

/** Suspending a reseller signs out its users. Its businesses go on working. */
function setStatus({ service, body }: Call, id: string) {
  const reseller = resellers(service).get(id)
  const status = body.number('status')
  // `in` looks for the number among the keys of the labels, so only a status that has a label gets
  // through.
  if (!(status in RESELLER_STATUS_LABELS)) throw invalid('Geçersiz durum.')
  reseller.status = status === ResellerStatus.Active ? 'Active' : 'Suspended'
  // Reads the status just set, so this must come after the assignment. It matches the user's own
  // `resellerId`, which is why the owners of its businesses stay signed in.
  if (isSuspended(reseller)) service.sessions.endWhere(({ user }) => user.resellerId === id)
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/resellers', ({ service, query }) => {
      const found = selectRows(resellers(service).all, query, {
        search: ['name', 'slug', 'brandName', 'contactEmail', 'contactPhone'],
        filters: {
          // Compares two yes-or-no answers: the number for suspended keeps the suspended
          // resellers, and any other value keeps the active ones.
          status: (reseller, wanted) => isSuspended(reseller) === (Number(wanted) === ResellerStatus.Suspended),
        },
      })
      // Cut to one page first, so that tenants are counted only for the resellers on it.
      const page = pageOf(found, query)
      return {
        ...page,
        items: page.items.map(reseller => ({ ...reseller, tenantCount: tenantsOf(service, reseller).length })),
      }
    }),
    get('/resellers/:id', ({ service }, id) => {
      const reseller = resellers(service).get(id)
      return { value: { reseller, stats: statsOf(service, reseller) } }
    }),
    post('/resellers', ({ service, body }) =>
      resellers(service).add({ ...read(service, body), createdAt: new Date().toISOString() }),
    ),
    put('/resellers/:id', ({ service, body }, id) => {
      const reseller = resellers(service).get(id)
      // `read` throws before anything is assigned, so a refused body leaves the row as it was.
      return Object.assign(reseller, read(service, body, reseller))
    }),
    put('/resellers/:id/status', setStatus),
    put('/resellers/:id/tenants/:tenantId', ({ service }, id, tenantId) => {
      const tenant = tenants(service).get(tenantId)
      // Applies even if the tenant already belongs to this same reseller. To move a tenant, it
      // must first be removed from its present one.
      if (tenant.resellerId) throw conflict('Bu işletme zaten bir bayiye atanmış.', 'TENANT_ALREADY_ASSIGNED')
      tenant.resellerId = resellers(service).get(id).id
    }),
    del('/resellers/:id/tenants/:tenantId', ({ service }, id, tenantId) => {
      const tenant = tenants(service).get(tenantId)
      // Without this, the path of one reseller could detach a tenant of another.
      if (tenant.resellerId !== id) throw notFound('İşletme bu bayide değil.')
      tenant.resellerId = null
    }),
  ],
})
