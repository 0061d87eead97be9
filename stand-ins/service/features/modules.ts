/*
 * Keeps one row for each tenant and module with its on or off state, and lets the salon owner
 * switch modules. Seeding writes rows for all known modules, including those that are off, so the
 * settings list is complete from the start.
 */
import { feature, get, put } from '../feature'
import { MODULE_NAMES } from '../modules'
import type { Tenant } from '../people'
import { table } from '../tables'

export const moduleSettings = table({
  moduleKey: '',
  moduleName: '',
  isEnabled: true,
  isAdminControlled: false,
  isAlwaysEnabled: false,
})

/**
 * The keys must match those in MODULE_NAMES: addModules walks through that list, so a key found
 * only here has no effect.
 */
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
  'whatsapp',
  'notifications',
  'reports',
  'activity_logs',
  'branch_system',
  'support_tickets',
]

/**
 * The owner can't switch support_tickets, so the enabled list has to contain it.
 */
function addModules(tenant: Tenant, enabled: string[]) {
  for (const [moduleKey, moduleName] of Object.entries(MODULE_NAMES))
    moduleSettings(tenant).add({
      moduleKey,
      moduleName,
      isEnabled: enabled.includes(moduleKey),
      isAlwaysEnabled: moduleKey === 'support_tickets',
    })
}

feature({
  routes: get('/settings/modules', ({ tenant }) => moduleSettings(tenant).all),
  seed({ restaurant, salon, suspended }) {
    addModules(restaurant, Object.keys(MODULE_NAMES))
    addModules(salon, SALON_MODULES)
    addModules(suspended, SALON_MODULES)
  },
})

feature({
  for: ['SalonOwner'],
  routes: put('/settings/modules', ({ tenant, body }) => {
    for (const sent of body.items()) {
      const module = moduleSettings(tenant).get(sent.text('id'))
      // Locked modules are passed over without an error, so a client may send the whole list back.
      if (!module.isAlwaysEnabled && !module.isAdminControlled) module.isEnabled = sent.flag('isEnabled')
    }
  }),
})
