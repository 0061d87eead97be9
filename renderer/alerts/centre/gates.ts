import type { ModuleSetting } from '@/services/api/modules'
import type { RestoOrderSettings } from '@/services/api/restoOrderSettings'
import { isModuleEnabled } from '@/shell/app/menuVisibility'

/** A courier order's kitchen ticket prints by itself until the business says otherwise. */
export const printsCourierTickets = (settings?: RestoOrderSettings) =>
  settings?.printKitchenOrderOnCourierSend !== false

interface GuestViewer {
  modules: readonly ModuleSetting[]
  /** Always true for the owner. */
  hasModuleAccess: (moduleKey: string) => boolean
  settings?: RestoOrderSettings
}

const hasTables = (modules: readonly ModuleSetting[]) =>
  isModuleEnabled(modules, 'resto_tables') || isModuleEnabled(modules, 'resto_pos')

/** How far waiter calls and orders from guests at the tables concern a user. */
export function guestGates({ modules, hasModuleAccess, settings }: GuestViewer) {
  const servesTables = isModuleEnabled(modules, 'resto_orders') && hasModuleAccess('resto_orders')
  const guestsOrder = servesTables && settings?.tableQrOrderingEnabled === true
  return {
    calls: hasTables(modules) && hasModuleAccess('resto_tables'),
    servesTables,
    guestsOrder,
    printsGuestOrders: guestsOrder && settings?.printKitchenOrderOnSend !== false,
    /** Guests' orders reach the kitchen without approval. */
    skipsApproval: guestsOrder && settings?.tableQrOrderProcessing === 'auto_kitchen',
  }
}

interface AlertViewer extends GuestViewer {
  hasOnlineSales: boolean
}

/** Which alerts concern a user, by what the business uses and what the user may see. */
export function alertGates({ hasOnlineSales, ...viewer }: AlertViewer) {
  const { modules, hasModuleAccess } = viewer
  const uses = (moduleKey: string) => isModuleEnabled(modules, moduleKey)
  return {
    kitchen: hasTables(modules) && hasModuleAccess('pos'),
    courier: uses('courier') && hasModuleAccess('courier'),
    online: hasOnlineSales && uses('online_orders') && hasModuleAccess('online_orders'),
    ...guestGates(viewer),
  }
}

export type AlertGates = ReturnType<typeof alertGates>
