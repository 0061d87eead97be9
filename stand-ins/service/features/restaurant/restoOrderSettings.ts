/*
 * Keeps one row of settings for each restaurant, which other features read through `single` when
 * they take, print or clean up after an order. Reading the settings and changing the mode are in
 * one feature; the update of the others is in a second one, for `SalonOwner`.
 */
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { overlay, table } from '../../tables'

/** How a restaurant takes orders. */
export const restoOrderSettings = table({
  mode: 'standard',
  requireTableCleaning: false,
  printKitchenOrderOnSend: true,
  printKitchenOrderOnCourierSend: true,
  printReceiptOnSendToCashier: false,
  tableQrOrderingEnabled: false,
  tableQrOrderProcessing: 'approval' as 'approval' | 'auto_kitchen',
  multiBrandEnabled: false,
  orderNotificationSoundUrl: null as string | null,
  alarmRingSeconds: 60,
  receiptFontFamily: 'monospace',
  receiptFontSizePx: 13,
  receiptFontBold: false,
  receiptHeaderTitle: null as string | null,
})

function answer(tenant: Tenant) {
  // The row's own `id` is left out, and `tenantId` is sent instead.
  const { id: _, ...settings } = restoOrderSettings(tenant).single
  // Only null falls back to the restaurant's name. The stored title is sent too, so a client can
  // tell a chosen title from the fallback.
  const effectiveReceiptHeaderTitle = settings.receiptHeaderTitle ?? tenant.name
  return { ...settings, effectiveReceiptHeaderTitle, tenantId: tenant.id }
}

feature({
  routes: [
    get('/settings/resto-order', ({ tenant }) => answer(tenant)),
    put('/settings/resto-order/mode', ({ tenant, body }) => {
      restoOrderSettings(tenant).single.mode = body.text('mode')
    }),
  ],
  seed({ restaurant }) {
    // The other settings keep their defaults, so the demo restaurant's table orders wait for
    // approval.
    restoOrderSettings(restaurant).add({ tableQrOrderingEnabled: true })
  },
})

feature({
  for: ['SalonOwner'],
  routes: [
    put('/settings/resto-order', ({ tenant, body }) => {
      const { single, blank } = restoOrderSettings(tenant)
      overlay(single, blank, body.raw)
      return answer(tenant)
    }),
  ],
})
