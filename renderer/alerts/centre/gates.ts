import type { ModuleSetting } from '@/services/api/modules'
import type { RestoOrderSettings } from '@/services/api/restoOrderSettings'
import { isModuleEnabled } from '@/shell/app/menuVisibility'

/** A courier order's kitchen ticket prints by itself until the business says otherwise. */
export const printsCourierTickets = (settings?: RestoOrderSettings) =>
  settings?.printKitchenOrderOnCourierSend !== false

interface GuestOrderViewer {
  modules: readonly ModuleSetting[]
  /** Always true for the owner. */
  hasModuleAccess: (moduleKey: string) => boolean
  settings?: RestoOrderSettings
}

/** What a user has to do with the orders that guests place at their table. */
export function guestOrderGates({ modules, hasModuleAccess, settings }: GuestOrderViewer) {
  const servesTables = isModuleEnabled(modules, 'resto_orders') && hasModuleAccess('resto_orders')
  const guestsOrder = servesTables && settings?.tableQrOrderingEnabled === true
  return {
    servesTables,
    guestsOrder,
    printsGuestOrders: guestsOrder && settings?.printKitchenOrderOnSend !== false,
    /** Guests' orders reach the kitchen without approval. */
    skipsApproval: guestsOrder && settings?.tableQrOrderProcessing === 'auto_kitchen',
  }
}

interface AlertViewer extends GuestOrderViewer {
  hasOnlineSales: boolean
}

/** Which alerts concern a user, by what the business uses and what the user may see. */
export function alertGates({ hasOnlineSales, ...viewer }: AlertViewer) {
  const { modules, hasModuleAccess } = viewer
  const uses = (moduleKey: string) => isModuleEnabled(modules, moduleKey)
  const hasTables = uses('resto_tables') || uses('resto_pos')
  return {
    calls: hasTables && hasModuleAccess('resto_tables'),
    kitchen: hasTables && hasModuleAccess('pos'),
    courier: uses('courier') && hasModuleAccess('courier'),
    online: hasOnlineSales && uses('online_orders') && hasModuleAccess('online_orders'),
    ...guestOrderGates(viewer),
  }
}

export type AlertGates = ReturnType<typeof alertGates>
