import type { ModuleSetting } from '@/services/api/modules'
import type { RestoOrderSettings } from '@/services/api/restoOrderSettings'

/** A courier order's kitchen ticket prints by itself until the business says otherwise. */
export const printsCourierTickets = (settings?: RestoOrderSettings) =>
  settings?.printKitchenOrderOnCourierSend !== false

interface AlertViewer {
  modules: readonly ModuleSetting[]
  /** Always true for the owner. */
  hasModuleAccess: (moduleKey: string) => boolean
  hasOnlineSales: boolean
  settings?: RestoOrderSettings
}

/** Which alerts concern a user, by what the business uses and what the user may see. */
export function alertGates({ modules, hasModuleAccess, hasOnlineSales, settings }: AlertViewer) {
  const uses = (moduleKey: string) => modules.some(module => module.moduleKey === moduleKey && module.isEnabled)
  const hasTables = uses('resto_tables') || uses('resto_pos')
  const guestsOrder =
    uses('resto_orders') && hasModuleAccess('resto_orders') && settings?.tableQrOrderingEnabled === true
  return {
    calls: hasTables && hasModuleAccess('resto_tables'),
    kitchen: hasTables && hasModuleAccess('pos'),
    courier: uses('courier') && hasModuleAccess('courier'),
    online: hasOnlineSales && uses('online_orders') && hasModuleAccess('online_orders'),
    guestsOrder,
    printsGuestOrders: guestsOrder && settings?.printKitchenOrderOnSend !== false,
    /** Guests' orders reach the kitchen without approval. */
    skipsApproval: guestsOrder && settings?.tableQrOrderProcessing === 'auto_kitchen',
  }
}

export type AlertGates = ReturnType<typeof alertGates>
