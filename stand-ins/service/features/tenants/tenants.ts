/*
 * Opens businesses and lets administrators and resellers look after them. Routes that name a
 * business find it through tenantInCharge, so a reseller reaches only its own. Opening runs in a
 * fixed order: owner's account, free slug, tenant record, the opening step of each feature, and
 * last the link from account to tenant. Usage figures are summed over what the features report and
 * serve both the detail view and the administrator's report.
 */
import { createAccount, setPassword } from '../../accounts'
import type { Call } from '../../call'
import { feature, features, get, post, put, USAGE_COLUMNS } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, searchable, selectRows } from '../../lists'
import { isInCharge, ownersOf, type Tenant, tenants, type User } from '../../people'
import { notFound } from '../../refusal'
import type { Service } from '../../service'
import { resellers } from '../resellers/resellers'

/** All businesses for an administrator, the own ones for a reseller. */
const tenantsInCharge = ({ service, user }: Call) => tenants(service).all.filter(tenant => isInCharge(user, tenant))

/**
 * Looks only among the businesses the caller is in charge of, so another reseller's business is
 * refused exactly like an unknown id.
 */
export function tenantInCharge(call: Call, id: string) {
  const tenant = tenantsInCharge(call).find(tenant => tenant.id === id)
  if (!tenant) throw notFound('İşletme bulunamadı.')
  return tenant
}

interface Opening {
  business: Partial<Tenant> & { name: string }
  owner: Partial<User> & { email: string; password: string }
}

/**
 * Values in business and owner are spread last, so a caller may set its own slug, creation time or
 * role in place of the defaults.
 */
export function openBusiness(service: Service, { business, owner }: Opening) {
  // The account comes first: when it is refused, no business stays behind.
  const account = createAccount(service, { role: 'SalonOwner', ...owner })
  const slug = freeSlug(service, business.name)
  const createdAt = new Date().toISOString()
  const tenant = tenants(service).add({ slug, schemaName: slug.replaceAll('-', '_'), createdAt, ...business })
  // Features without an opening step are passed over. These steps run before the account is linked
  // to the tenant.
  for (const { open } of features) open?.(tenant)
  account.tenantId = tenant.id
  return tenant
}

/** The business's name for its public links, with a number if another business has it already. */
export function freeSlug(service: Service, name: string, own?: Tenant) {
  // Runs of other characters become one hyphen, so cutting a single hyphen from each end is
  // enough. "Çiğdem Pastanesi" becomes "cigdem-pastanesi".
  const slug = searchable(name)
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
  // A business passed as own doesn't block itself, so it can keep its present slug.
  const taken = new Set(tenants(service).all.flatMap(tenant => (tenant === own ? [] : [tenant.slug])))
  let free = slug
  // Counting starts at 2, as the first holder has no number: with "cigdem-pastanesi" and
  // "cigdem-pastanesi-2" taken, the result is "cigdem-pastanesi-3".
  for (let number = 2; taken.has(free); number++) free = `${slug}-${number}`
  return free
}

/**
 * Gives one number per usage column. A feature that reports nothing for a column adds 0, so each
 * column is present even for a new business.
 */
export function usageOf(tenant: Tenant) {
  const counts = USAGE_COLUMNS.map((column): [string, number] => [
    column,
    features.reduce((sum, { usage }) => sum + (usage?.[column]?.(tenant) ?? 0), 0),
  ])
  return Object.fromEntries(counts)
}

export const usageReport = (service: Service) =>
  tenants(service).all.map(tenant => {
    const { id, name, city, status, createdAt } = tenant
    return { id, name, city, status, createdAt, ...usageOf(tenant) }
  })

function detailOf(service: Service, tenant: Tenant) {
  // Only the first owner is shown. Without one, owner stays undefined and the rest of the detail
  // is still returned.
  const [owner] = ownersOf(service, tenant)
  const { sms, email, customers, appointments, staff } = usageOf(tenant)
  return {
    ...tenant,
    owner: owner && { firstName: owner.firstName, lastName: owner.lastName, email: owner.email, phone: owner.phone },
    usageStats: {
      totalSmsSent: sms,
      totalEmailSent: email,
      totalCustomers: customers,
      totalAppointments: appointments,
      totalStaff: staff,
    },
  }
}

/**
 * Shared by opening and editing. As editing takes nothing but these fields, a business's name
 * can't be changed through it.
 */
const contact = (body: Fields) => ({
  contactEmail: body.text('contactEmail', ''),
  contactPhone: body.text('contactPhone', ''),
  address: body.text('address', ''),
  city: body.text('city', ''),
  district: body.text('district', ''),
})

feature({
  for: ['SystemAdmin', 'ResellerAdmin'],
  routes: [
    get('/tenants', call => {
      const found = selectRows(tenantsInCharge(call), call.query, {
        search: ['name', 'contactEmail', 'contactPhone', 'address'],
        date: 'createdAt',
        filters: {
          // "merkez" stands for the businesses that have no reseller; other values are compared
          // with the reseller's id.
          reseller: ({ resellerId }, wanted) => (wanted === 'merkez' ? !resellerId : resellerId === wanted),
        },
      })
      // The page is cut first, so reseller names are looked up only for the rows that are sent.
      const page = pageOf(found, call.query)
      const resellerName = ({ resellerId }: Tenant) =>
        resellerId ? resellers(call.service).get(resellerId).name : null
      return { ...page, items: page.items.map(tenant => ({ ...tenant, resellerName: resellerName(tenant) })) }
    }),
    get('/tenants/:id', (call, id) => detailOf(call.service, tenantInCharge(call, id))),
    post('/tenants', ({ service, user, body }) => {
      // The reseller is taken from the signed-in user, never from the request.
      const { id: tenantId, name } = openBusiness(service, {
        business: { name: body.text('name'), ...contact(body), resellerId: user.resellerId },
        owner: {
          firstName: body.text('ownerFirstName'),
          lastName: body.text('ownerLastName'),
          phone: body.text('ownerPhone'),
          email: body.text('ownerEmail'),
          password: body.text('ownerPassword'),
        },
      })
      return { tenantId, name }
    }),
    put('/tenants/:id', (call, id) =>
      detailOf(call.service, Object.assign(tenantInCharge(call, id), contact(call.body))),
    ),
    put('/tenants/:id/status', (call, id) => {
      tenantInCharge(call, id).status = call.body.number('status')
    }),
    post('/tenants/:id/reset-password', (call, id) => {
      const [owner] = ownersOf(call.service, tenantInCharge(call, id))
      if (!owner) throw notFound('İşletmenin sahibi bulunamadı.')
      setPassword(owner, call.body.text('newPassword'))
      // Sessions opened before the new password end, so the owner has to sign in again.
      call.service.sessions.endWhere(({ user }) => user === owner)
    }),
  ],
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/tenants/usage-report', ({ service }) => usageReport(service)),
    put('/tenants/:id/access-settings', (call, id) => {
      const canCustomizeBusinessModes = call.body.flag('canCustomizeBusinessModes')
      const webLoginEnabled = call.body.flag('webLoginEnabled')
      Object.assign(tenantInCharge(call, id), { canCustomizeBusinessModes, webLoginEnabled })
    }),
  ],
})
