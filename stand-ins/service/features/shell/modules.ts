/*
 * Decides which modules a business sees and which are switched on. Three layers work together: the
 * platform's visibility for all businesses, a restriction for one business that overrides it, and
 * the owner's own switch. Owners get just the modules that aren't restricted and may flip their
 * switches; administrators and resellers set restrictions, and system administrators set the
 * visibility. Core modules are exempt from all of these changes.
 */
import { MODULE_CATALOG } from '@/utils/modules'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { tenantInCharge } from '../tenants/tenants'

export const moduleSettings = table({
  moduleKey: '',
  moduleName: '',
  isEnabled: true,
  isAdminControlled: false,
  isAlwaysEnabled: false,
  /** The platform's decision for this business alone; null while the decision for all businesses applies. */
  isRestricted: null as boolean | null,
})
type ModuleSetting = RowOf<typeof moduleSettings>

/** Modules that the platform offers to all businesses, by module key. */
const platformModules = table({ isVisible: true })

const isCore = (moduleKey: string) => moduleKey === 'support_tickets'
/**
 * Looks the key up among the platform's modules, so each module of a business needs a row there;
 * the seed creates them from the same catalog.
 */
const isHidden = (service: Service, { moduleKey }: ModuleSetting) => !platformModules(service).get(moduleKey).isVisible
/**
 * Only null falls through to the platform's decision. A stored false counts, and opens a module
 * for this business that is hidden from the others.
 */
const isRestricted = (service: Service, setting: ModuleSetting) => setting.isRestricted ?? isHidden(service, setting)

/** Lifts the restrictions of the given modules and switches them on. */
export function allowModules(service: Service, tenant: Tenant, moduleKeys: string[]) {
  // Keys that the business has no setting for are ignored and appear in neither of the returned
  // lists.
  const wanted = moduleSettings(tenant).all.filter(({ moduleKey }) => moduleKeys.includes(moduleKey))
  const hidden = wanted.filter(setting => isHidden(service, setting))
  // Hidden modules are reported but left alone. A module that is already open and on needs no
  // change, so it isn't reported as switched on.
  const switchedOn = wanted.filter(
    setting => !hidden.includes(setting) && (isRestricted(service, setting) || !setting.isEnabled),
  )
  // Null instead of false, so that the module follows the platform again if it is hidden for all
  // later.
  for (const setting of switchedOn) Object.assign(setting, { isRestricted: null, isEnabled: true })
  const keysOf = (settings: ModuleSetting[]) => settings.map(({ moduleKey }) => moduleKey)
  return { enabledModuleKeys: keysOf(switchedOn), globallyHiddenKeys: keysOf(hidden) }
}

feature({
  routes: get('/settings/modules', ({ service, tenant }) =>
    moduleSettings(tenant).all.filter(setting => !isRestricted(service, setting)),
  ),
  // Gives the business one setting for each module of the catalog, switched on by default.
  open(tenant) {
    for (const [moduleKey, { label }] of MODULE_CATALOG)
      moduleSettings(tenant).add({
        moduleKey,
        moduleName: label,
        isAlwaysEnabled: isCore(moduleKey),
        // Administrators control this module, because its phone numbers belong to the platform.
        isAdminControlled: moduleKey === 'whatsapp',
      })
  },
  seed({ service, salon }) {
    for (const id of MODULE_CATALOG.keys()) platformModules(service).add({ id })
    // Overwrites the defaults from the opening: the demo salon has just the listed modules
    // switched on.
    for (const setting of moduleSettings(salon).all) setting.isEnabled = SALON_MODULES.includes(setting.moduleKey)
  },
})

feature({
  for: ['SalonOwner'],
  routes: put('/settings/modules', ({ tenant, body }) => {
    for (const sent of body.items()) {
      const setting = moduleSettings(tenant).get(sent.text('id'))
      // Settings that the owner may not change are skipped without an error, so a client can send
      // its whole list back.
      if (!setting.isAlwaysEnabled && !setting.isAdminControlled) setting.isEnabled = sent.flag('isEnabled')
    }
  }),
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/config/modules', ({ service }) =>
      platformModules(service).all.map(({ id, isVisible }) => ({
        moduleKey: id,
        isVisible,
        isAlwaysVisible: isCore(id),
      })),
    ),
    put('/admin/config/modules', ({ service, body }) => {
      for (const sent of body.items()) {
        const id = sent.text('moduleKey')
        // A core module stays visible whatever is sent; the other items of the same call still
        // take effect.
        if (!isCore(id)) platformModules(service).change(id, { isVisible: sent.flag('isVisible') })
      }
    }),
  ],
})

feature({
  for: ['SystemAdmin', 'ResellerAdmin'],
  routes: [
    get('/tenants/:id/modules', (call, id) =>
      moduleSettings(tenantInCharge(call, id)).all.map(setting => ({
        moduleKey: setting.moduleKey,
        moduleName: setting.moduleName,
        isRestricted: isRestricted(call.service, setting),
        isGloballyHidden: isHidden(call.service, setting),
        isAlwaysVisible: isCore(setting.moduleKey),
      })),
    ),
    put('/tenants/:id/modules', (call, id) => {
      const settings = moduleSettings(tenantInCharge(call, id)).all
      for (const sent of call.body.items()) {
        const setting = settings.find(({ moduleKey }) => moduleKey === sent.text('moduleKey'))
        // Unknown keys and core modules are passed over, and the rest of the list is still
        // applied.
        if (!setting || isCore(setting.moduleKey)) continue
        const restricted = sent.flag('isRestricted')
        // Stores a decision only where it differs from the platform's. For a hidden module, true
        // becomes null and false is kept; for a visible one, false becomes null and true is kept.
        // So a business without a deviation follows later changes for all.
        setting.isRestricted = restricted === isHidden(call.service, setting) ? null : restricted
      }
    }),
  ],
})

const SALON_MODULES = [
  'staff',
  'staff_accounts',
  'services',
  'chairs',
  'appointments',
  'customers',
  'campaigns',
  'packages',
  'transactions',
  'cash_registers',
  'bank_accounts',
  'financial_dashboard',
  'expenses',
  'products',
  'pos',
  'pos_sales',
  'orders',
  'suppliers',
  'supplier_customer_system',
  'invoices',
  'cancellation_requests',
  'whatsapp',
  'paymentlinks',
  'virtual_pos',
  'notifications',
  'reports',
  'activity_logs',
  'branch_system',
  'support_tickets',
]
