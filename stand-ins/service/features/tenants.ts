/*
 * Manages the businesses on the platform for administrators and resellers: opening, listing,
 * contact details, status, logo, the settings of the desktop program, renaming and support logins.
 * Routes that name a business go through `tenantInCharge`, which limits a reseller to its own.
 * Opening one also runs the `open` hooks of the registered features, and usage figures are
 * gathered from those same features. The second group of routes is for system administrators only.
 */
import { randomBytes } from 'node:crypto'
import { block, createAccount, setPassword } from '../accounts'
import type { Call } from '../call'
import { del, feature, features, get, post, put, type UsageColumn } from '../feature'
import type { Fields } from '../fields'
import { pageOf, searchable, selectRows } from '../lists'
import { isInCharge, type Tenant, tenants, type User, users } from '../people'
import { conflict, notFound } from '../refusal'
import type { Service } from '../service'
import { table } from '../tables'
import { keepFiles } from './files'
import { resellers } from './resellers'

/**
 * Also used to work back when a support login was created, so a change affects the creation times
 * shown for existing logins.
 */
const SUPPORT_LOGIN_MS = 24 * 60 * 60 * 1000

/** How the business's own copy of the desktop program is built. */
const appBuild = table({ forcedMode: null as string | null, settingsVisible: true, whiteLabel: true })

/** All businesses for an administrator, the own ones for a reseller. */
const tenantsInCharge = ({ service, user }: Call) => tenants(service).all.filter(tenant => isInCharge(user, tenant))

/**
 * A business outside the caller's charge gets the same 404 as an unknown id. Routes should take a
 * business from here and not from the table, or a reseller could reach those of others.
 */
export function tenantInCharge(call: Call, id: string) {
  const tenant = tenantsInCharge(call).find(tenant => tenant.id === id)
  if (!tenant) throw notFound('İşletme bulunamadı.')
  return tenant
}

export function openBusiness(service: Service, details: Partial<Tenant> & { name: string }) {
  const slug = freeSlug(service, details.name)
  const createdAt = new Date().toISOString()
  // `details` is spread last, so a caller that passes its own `slug` or `createdAt` overrides the
  // values made here.
  const tenant = tenants(service).add({ slug, schemaName: slug.replaceAll('-', '_'), createdAt, ...details })
  // Runs after the business is in the table, so that a feature's hook gets the stored row with its
  // defaults filled in.
  for (const { open } of features) open?.(tenant)
  return tenant
}

/**
 * Turns a name into the part of a web address that stands for the business. Each run of other
 * characters becomes one hyphen, and a hyphen at either end is cut: "ada & su!" gives "ada-su".
 * When businesses already have slugs that begin this way, a number is added.
 */
function freeSlug(service: Service, name: string, own?: Tenant) {
  const slug = searchable(name)
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
  // A rename passes the business as `own`. Otherwise its present slug would count as taken, and
  // saving an unchanged name would add a number to it.
  const taken = tenants(service).all.filter(tenant => tenant !== own && tenant.slug.startsWith(slug)).length
  return taken ? `${slug}-${taken + 1}` : slug
}

/**
 * The expiry date is what tells a support login from the business's own users, as both can have
 * the same role.
 */
const isSupportLogin = (user: User, tenant: Tenant) => user.tenantId === tenant.id && user.expiresAt !== null

/**
 * Support logins have the owner's role too. If they weren't left out, a password reset could reach
 * one of them in place of the real owner.
 */
const ownerOf = (service: Service, tenant: Tenant) =>
  users(service).all.find(
    user => user.tenantId === tenant.id && user.role === 'SalonOwner' && !isSupportLogin(user, tenant),
  )

/**
 * Adds up what the features report for one column. A feature that doesn't report it counts as
 * zero, so a new feature needs no change here.
 */
const usageOf = (tenant: Tenant, column: UsageColumn) =>
  features.reduce((sum, { usage }) => sum + (usage?.[column]?.(tenant) ?? 0), 0)

function detailOf(service: Service, tenant: Tenant) {
  // May be undefined, and `owner` is then undefined in the answer as well. Only four fields of the
  // account are copied, so that nothing else of it goes out.
  const owner = ownerOf(service, tenant)
  return {
    ...tenant,
    owner: owner && { firstName: owner.firstName, lastName: owner.lastName, email: owner.email, phone: owner.phone },
    usageStats: {
      totalSmsSent: usageOf(tenant, 'sms'),
      totalEmailSent: usageOf(tenant, 'email'),
      totalCustomers: usageOf(tenant, 'customers'),
      totalAppointments: usageOf(tenant, 'appointments'),
      totalStaff: usageOf(tenant, 'staff'),
    },
  }
}

/**
 * Used for opening and for updating. Each field falls back to an empty text, so an update that
 * sends only the city empties the other four.
 */
const contact = (body: Fields) => ({
  contactEmail: body.text('contactEmail', ''),
  contactPhone: body.text('contactPhone', ''),
  address: body.text('address', ''),
  city: body.text('city', ''),
  district: body.text('district', ''),
})

const appBuildView = (tenant: Tenant) => ({
  ...appBuild(tenant).single,
  name: tenant.name,
  slug: tenant.slug,
  logoUrl: tenant.logoUrl,
  hasLogo: tenant.logoUrl !== null,
})

feature({
  for: ['SystemAdmin', 'ResellerAdmin'],
  routes: [
    get('/tenants', call => {
      const found = selectRows(tenantsInCharge(call), call.query, {
        search: ['name', 'contactEmail', 'contactPhone', 'address'],
        filters: {
          // The word "merkez" selects businesses without a reseller. Any other value is compared
          // as a reseller's id.
          reseller: ({ resellerId }, wanted) => (wanted === 'merkez' ? !resellerId : resellerId === wanted),
        },
      })
      const page = pageOf(found, call.query)
      // Applied after paging, so reseller names are looked up only for the rows that are sent.
      const resellerName = ({ resellerId }: Tenant) =>
        resellerId ? resellers(call.service).get(resellerId).name : null
      return { ...page, items: page.items.map(tenant => ({ ...tenant, resellerName: resellerName(tenant) })) }
    }),
    get('/tenants/:id', (call, id) => detailOf(call.service, tenantInCharge(call, id))),
    post('/tenants', ({ service, user, body }) => {
      const name = body.text('name')
      // The account comes first: if it can't be created, no business has been opened yet. Its
      // `tenantId` can therefore be filled in only below, once the business has an id.
      const owner = createAccount(service, {
        role: 'SalonOwner',
        firstName: body.text('ownerFirstName'),
        lastName: body.text('ownerLastName'),
        phone: body.text('ownerPhone'),
        email: body.text('ownerEmail'),
        password: body.text('ownerPassword'),
      })
      // Takes over the reseller of the user who opens it, which puts a reseller's new business in
      // that reseller's charge.
      const tenant = openBusiness(service, { name, ...contact(body), resellerId: user.resellerId })
      owner.tenantId = tenant.id
      return { tenantId: tenant.id, name }
    }),
    put('/tenants/:id', (call, id) =>
      detailOf(call.service, Object.assign(tenantInCharge(call, id), contact(call.body))),
    ),
    put('/tenants/:id/status', (call, id) => {
      tenantInCharge(call, id).status = call.body.number('status')
    }),
    post('/tenants/:id/reset-password', (call, id) => {
      const owner = ownerOf(call.service, tenantInCharge(call, id))
      if (!owner) throw notFound('İşletmenin sahibi bulunamadı.')
      setPassword(owner, call.body.text('newPassword'))
      // Ends the owner's running sessions, so that whoever signed in with the old password has to
      // sign in again.
      call.service.sessions.endWhere(({ user }) => user === owner)
    }),
    post('/tenants/:id/logo', async (call, id) => {
      const tenant = tenantInCharge(call, id)
      const [logo] = await keepFiles(call, 'file', 'logos')
      // An upload without a file clears the logo, just as the delete route does.
      tenant.logoUrl = logo?.url ?? null
      return { logoUrl: tenant.logoUrl }
    }),
    del('/tenants/:id/logo', (call, id) => {
      tenantInCharge(call, id).logoUrl = null
    }),
    get('/tenants/:id/app-build-config', (call, id) => appBuildView(tenantInCharge(call, id))),
    put('/tenants/:id/app-build-config', (call, id) => {
      const tenant = tenantInCharge(call, id)
      const { forcedMode } = appBuild(tenant).draft(call.body.raw)
      // No mode at all is allowed and means that none is forced. The check comes before the
      // assignment, so a refused mode leaves the stored settings unchanged.
      if (forcedMode && !['restaurant', 'beauty', 'retail', 'maintenance'].includes(forcedMode))
        throw conflict('Geçersiz mod seçimi.', 'INVALID_FORCED_MODE')
      Object.assign(appBuild(tenant).single, {
        forcedMode,
        settingsVisible: call.body.flag('settingsVisible'),
        whiteLabel: call.body.flag('whiteLabel'),
      })
      return appBuildView(tenant)
    }),
  ],
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/tenants/usage-report', ({ service }) =>
      tenants(service).all.map(tenant => ({
        id: tenant.id,
        name: tenant.name,
        city: tenant.city,
        status: tenant.status,
        createdAt: tenant.createdAt,
        customers: usageOf(tenant, 'customers'),
        sms: usageOf(tenant, 'sms'),
        email: usageOf(tenant, 'email'),
        appointments: usageOf(tenant, 'appointments'),
        staff: usageOf(tenant, 'staff'),
        products: usageOf(tenant, 'products'),
        cashTransactions: usageOf(tenant, 'cashTransactions'),
        accountTransactions: usageOf(tenant, 'accountTransactions'),
        orders: usageOf(tenant, 'orders'),
        restoOrders: usageOf(tenant, 'restoOrders'),
      })),
    ),
    put('/tenants/:id/access-settings', (call, id) => {
      // Both flags are read before the business is touched, so a body that is refused changes
      // neither setting.
      const canCustomizeBusinessModes = call.body.flag('canCustomizeBusinessModes')
      const webLoginEnabled = call.body.flag('webLoginEnabled')
      Object.assign(tenantInCharge(call, id), { canCustomizeBusinessModes, webLoginEnabled })
    }),
    get('/tenants/:id/rename-preview', (call, id) =>
      renamePreview(call.service, tenantInCharge(call, id), call.query.get('name') ?? ''),
    ),
    put('/tenants/:id/rename', (call, id) => {
      const tenant = tenantInCharge(call, id)
      // Worked out before the assignment, because it compares the new name and slug with the
      // present ones. Afterwards nothing would seem changed.
      const preview = renamePreview(call.service, tenant, call.body.text('name'))
      // Only name and slug change. `schemaName` was derived from the first slug and stays as it
      // is, so the two can differ after a rename.
      Object.assign(tenant, { name: preview.name, slug: preview.slug })
      return preview
    }),

    post('/tenants/:id/support-user', (call, id) => {
      const password = randomBytes(9).toString('base64url')
      const user = createAccount(call.service, {
        role: 'SalonOwner',
        firstName: 'Destek',
        lastName: 'Ekibi',
        email: `destek-${randomBytes(4).toString('hex')}@korvanta.test`,
        password,
        tenantId: tenantInCharge(call, id).id,
        expiresAt: new Date(Date.now() + SUPPORT_LOGIN_MS).toISOString(),
      })
      // The list below gives no password, so the caller has to keep it from this answer.
      return { email: user.email, password, expiresAt: user.expiresAt }
    }),
    get('/tenants/:id/support-users', (call, id) => {
      const tenant = tenantInCharge(call, id)
      return users(call.service)
        .all.filter(user => isSupportLogin(user, tenant))
        .slice(-50)
        .toReversed()
        .map(({ id, email, expiresAt, isActive }) => {
          // Only the end is stored. A login that ends on 2 May at 10:00 is shown as created on 1
          // May at 10:00.
          const end = Date.parse(expiresAt ?? '')
          const createdAt = new Date(end - SUPPORT_LOGIN_MS).toISOString()
          return { userId: id, emailHint: email, createdAt, expiresAt, isActive, isExpired: end < Date.now() }
        })
    }),
    del('/tenants/:id/support-users/:userId', (call, id, userId) => {
      const user = users(call.service).get(userId)
      // Ties the user to the business in the path and to a support login. Without it, this route
      // could block an owner or a member of staff.
      if (!isSupportLogin(user, tenantInCharge(call, id))) throw notFound()
      block(call.service, user)
    }),
  ],
})

/**
 * Works out what a rename would do without changing anything. The preview route and the rename
 * itself both use it, so the user is shown what will be stored, unless another business takes a
 * similar slug in between.
 */
function renamePreview(service: Service, tenant: Tenant, newName: string) {
  const name = newName.trim()
  const slug = freeSlug(service, name, tenant)
  // Both public addresses contain the slug, so they change only with it. That is why
  // `printedQrAffected` follows `slugChanged` and not `nameChanged`.
  const links = (of: string) => [`https://randevu.korvanta.test/${of}`, `https://menu.korvanta.test/${of}`]
  const [bookingUrl, menuUrl] = links(slug)
  const [previousBookingUrl, previousMenuUrl] = links(tenant.slug)
  const nameChanged = name !== tenant.name
  // Kept apart from the name, since two different names can lead to the same slug, and existing
  // links then go on working.
  const slugChanged = slug !== tenant.slug
  return {
    name,
    slug,
    hasChanges: nameChanged || slugChanged,
    nameChanged,
    previousName: tenant.name,
    slugChanged,
    previousSlug: tenant.slug,
    bookingUrl,
    previousBookingUrl,
    menuUrl,
    previousMenuUrl,
    shortUrl: null,
    menuShortUrl: null,
    shortCodeWillBeGenerated: false,
    printedQrAffected: slugChanged,
  }
}
