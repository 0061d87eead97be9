/*
 * Keeps the modes of each business, which are named sets of modules with a theme, and says which
 * one is active. A business gets the built-in modes when it opens; its users can list and activate
 * them, and its owner can add, edit and remove modes if the business may customize them. System
 * administrators can set the modules of a mode from outside, which also switches those modules on
 * in the business's module settings.
 */
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { change, resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { tenantInCharge } from '../tenants/tenants'
import { allowModules } from './modules'

export const businessModes = table({
  name: '',
  themeKey: 'custom',
  moduleKeys: [] as string[],
  isBuiltIn: false,
  isActive: false,
})

/**
 * Undefined while no mode is active, as in a newly opened business. Activating a mode sets the
 * others to inactive, so the first match is enough.
 */
export const activeMode = (tenant: Tenant) => businessModes(tenant).all.find(mode => mode.isActive)

/**
 * Runs before a mode is stored. The permission comes first, so a business without it gets the 403
 * whatever it sent.
 */
function checkMode(mode: RowOf<typeof businessModes>, { tenant }: Call) {
  if (!tenant.canCustomizeBusinessModes)
    throw new Refusal(403, 'Mod özelleştirme bu işletmeniz için kapalı.', 'MODE_CUSTOMIZATION_DISABLED')
  if (!mode.name.trim()) throw invalid('Mod adı zorunludur.')
  const stored = businessModes(tenant).find(mode.id)
  // A new mode has no stored row and passes. A built-in one must keep its name and theme, but a
  // change to its module keys alone goes through.
  if (stored?.isBuiltIn && (stored.name !== mode.name || stored.themeKey !== mode.themeKey))
    throw conflict('Hazır modun adı ve teması değiştirilemez.')
}

feature({
  routes: [
    resource('/business-modes', businessModes, { shape: 'array', only: ['list'] }),
    get('/business-modes/active', ({ tenant }) => activeMode(tenant) ?? null),
    change('PUT', '/business-modes/:id/activate', businessModes, {
      to: { isActive: true },
      others: { isActive: false },
    }),
    put('/business-modes/deactivate', ({ tenant }) => {
      // Leaves the business without an active mode; the route for the active mode then answers
      // null.
      for (const mode of businessModes(tenant).all) mode.isActive = false
    }),
  ],
  open(tenant) {
    // Each business gets rows of its own, so a later change to a mode's modules stays within that
    // business. isActive keeps its default of false.
    for (const mode of BUILT_IN_MODES) businessModes(tenant).add({ ...mode, isBuiltIn: true })
  },
  seed({ salon }) {
    // Exactly the modes with the theme "beauty" become active, so the demo salon starts with its
    // own mode chosen.
    for (const mode of businessModes(salon).all) mode.isActive = mode.themeKey === 'beauty'
  },
})

feature({
  for: ['SalonOwner'],
  routes: resource('/business-modes', businessModes, {
    only: ['create', 'update', 'remove'],
    check: checkMode,
    // The mode in use can't be removed, since the business would lose its active mode without
    // having chosen another.
    beforeRemove(mode, { tenant }) {
      if (!tenant.canCustomizeBusinessModes) throw new Refusal(403, 'Mod özelleştirme bu işletmeniz için kapalı.')
      if (mode.isBuiltIn) throw conflict('Hazır modlar silinemez.')
      if (mode.isActive) throw conflict('Aktif mod silinemez. Önce başka bir moda geçin.')
    },
  }),
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/tenants/:id/business-modes', (call, id) => businessModes(tenantInCharge(call, id)).all),
    put('/tenants/:id/business-modes/:modeId/modules', (call, id, modeId) => {
      // The business is the one named in the path, not one the administrator is signed in to.
      const tenant = tenantInCharge(call, id)
      const moduleKeys = call.body.texts('moduleKeys')
      // Stores the keys in the mode first and then opens the same modules in the settings. Modules
      // that the mode no longer lists aren't switched off by this.
      businessModes(tenant).change(modeId, { moduleKeys })
      return { ...allowModules(call.service, tenant, moduleKeys), alignmentFailed: false, alignmentFailedKeys: [] }
    }),
  ],
})

const STAFF = ['staff', 'staff_accounts']
const RESTAURANT = [
  'cashier',
  'resto_orders',
  'resto_pos',
  'kitchen',
  'resto_tables',
  'resto_menu',
  'product_groups',
  'qr-menu',
  'receipts',
  'printer_settings',
]

/**
 * Read when a business opens, which is after this module has loaded; that is why the list may
 * stand below the code that uses it. The shared groups are spread into the modes, so a key added
 * to one of them reaches each mode that includes it.
 */
const BUILT_IN_MODES = [
  { name: 'Restoran', themeKey: 'restaurant', moduleKeys: [...RESTAURANT, 'fiscal_register', 'courier'] },
  {
    name: 'Güzellik Salonu',
    themeKey: 'beauty',
    moduleKeys: [...STAFF, 'services', 'chairs', 'appointments', 'campaigns', 'packages', 'customers', 'products'],
  },
  {
    name: 'Perakende',
    themeKey: 'retail',
    moduleKeys: [
      ...STAFF,
      'customers',
      'products',
      'stock_movements',
      'pos',
      'pos_sales',
      'orders',
      'suppliers',
      'invoices',
    ],
  },
  { name: 'Bakım & Takip', themeKey: 'maintenance', moduleKeys: ['maintenance', 'customers', 'products', ...STAFF] },
  {
    name: 'Otel',
    themeKey: 'hotel',
    moduleKeys: ['hotel_dashboard', 'hotel_reservations', 'hotel_rooms', 'hotel_roomtypes', 'hotel_folio'],
  },
  {
    name: 'Danışmanlık',
    themeKey: 'consulting',
    moduleKeys: [
      'consulting_dashboard',
      'consulting_cases',
      'consulting_leads',
      'consulting_appointments',
      'consulting_documents',
      'consulting_payments',
      'consulting_partners',
      'consulting_reports',
      'consulting_settings',
      'customers',
    ],
  },
  { name: 'Hızlı Restoran', themeKey: 'quick_restaurant', moduleKeys: [...RESTAURANT, ...STAFF, 'courier'] },
]
