/*
 * Manages how a business presents itself: its logo, the settings of its desktop build, and its
 * name with the slug made from it. Resellers may use the logo and build routes, but renaming is
 * left to the platform's administrators. Each route first obtains the business through the same
 * check of who is in charge. The preview and the renaming share one calculation, so both follow
 * the same rules.
 */
import { del, feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import type { Service } from '../../service'
import { table } from '../../tables'
import { keepFiles } from '../shell/files'
import { newCode } from './tenantLinks'
import { freeSlug, tenantInCharge } from './tenants'

/** How the business's own copy of the desktop program is built. */
const appBuild = table({ forcedMode: null as string | null, settingsVisible: true, whiteLabel: true })

/**
 * Name, slug and logo are read from the business each time and not stored with the build settings,
 * so a renaming shows at once. An empty slug is given as null.
 */
const appBuildView = (tenant: Tenant) => ({
  ...appBuild(tenant).single,
  name: tenant.name,
  slug: tenant.slug || null,
  logoUrl: tenant.logoUrl,
  hasLogo: tenant.logoUrl !== null,
})

feature({
  for: ['SystemAdmin', 'ResellerAdmin'],
  routes: [
    post('/tenants/:id/logo', async (call, id) => {
      // Looked up before the upload is kept, so a refusal here leaves no file behind.
      const tenant = tenantInCharge(call, id)
      const [logo] = await keepFiles(call, 'file', 'logos')
      tenant.logoUrl = logo?.url ?? null
      return { logoUrl: tenant.logoUrl }
    }),
    del('/tenants/:id/logo', (call, id) => {
      tenantInCharge(call, id).logoUrl = null
    }),
    get('/tenants/:id/app-build-config', (call, id) => appBuildView(tenantInCharge(call, id))),
    put('/tenants/:id/app-build-config', (call, id) => {
      const tenant = tenantInCharge(call, id)
      const { forcedMode, settingsVisible, whiteLabel } = appBuild(tenant).draft(call.body.raw)
      // An empty or null mode passes and forces nothing. The stored row is assigned only after
      // this check, so a refused mode changes none of the three settings.
      if (forcedMode && !['restaurant', 'beauty', 'retail', 'maintenance'].includes(forcedMode))
        throw conflict('Geçersiz mod seçimi.', 'INVALID_FORCED_MODE')
      Object.assign(appBuild(tenant).single, { forcedMode, settingsVisible, whiteLabel })
      return appBuildView(tenant)
    }),
  ],
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/tenants/:id/rename-preview', (call, id) =>
      renamePreview(call.service, tenantInCharge(call, id), call.query.get('name') ?? ''),
    ),
    put('/tenants/:id/rename', (call, id) => {
      const tenant = tenantInCharge(call, id)
      // Must be worked out before the assignment below; afterwards the old and new names would be
      // equal and no change would be reported.
      const preview = renamePreview(call.service, tenant, call.body.text('name'))
      // An existing code is kept, so short links that were handed out stay the same after a
      // renaming.
      const shortCode = tenant.shortCode ?? newCode(6)
      Object.assign(tenant, { name: preview.name, slug: preview.slug, shortCode })
      return preview
    }),
  ],
})

function renamePreview(service: Service, tenant: Tenant, newName: string) {
  const name = newName.trim()
  // Measured after trimming: 200 characters pass, 201 don't, and spaces alone count as empty.
  if (!name || name.length > 200) throw invalid('İşletme adı 1 ile 200 karakter arasında olmalıdır.')
  const slug = freeSlug(service, name, tenant)
  const links = (of: string) => [`https://randevu.korvanta.test/${of}`, `https://menu.korvanta.test/${of}`]
  const [bookingUrl, menuUrl] = links(slug)
  // A business without a slug had no addresses, so both previous ones stay undefined.
  const [previousBookingUrl, previousMenuUrl] = tenant.slug ? links(tenant.slug) : []
  const nameChanged = name !== tenant.name
  const slugChanged = slug !== tenant.slug
  // Printed codes are affected only if an earlier slug is replaced: going from '' to 'defne' sets
  // slugChanged but not printedQrAffected.
  return {
    name,
    slug,
    hasChanges: nameChanged || slugChanged,
    nameChanged,
    previousName: tenant.name,
    slugChanged,
    previousSlug: tenant.slug || null,
    bookingUrl,
    previousBookingUrl,
    menuUrl,
    previousMenuUrl,
    shortUrl: tenant.shortCode && `https://krv.test/r/${tenant.shortCode}`,
    menuShortUrl: tenant.shortCode && `https://krv.test/m/${tenant.shortCode}`,
    shortCodeWillBeGenerated: tenant.shortCode === null,
    printedQrAffected: slugChanged && tenant.slug !== '',
  }
}
