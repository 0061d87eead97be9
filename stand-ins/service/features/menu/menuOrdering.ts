/*
 * Keeps one record of ordering settings for each tenant and serves it for reading and changing.
 * Both routes reply with the same view, which adds the available choices, the payout state and the
 * accepted fee disclosure to the stored settings. An update is judged on the merged result before
 * it is written, so a refused request leaves the settings as they were.
 */
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { table } from '../../tables'
import { checkFees, feeAckOf } from '../payments/feeDisclosure'
import { isPayoutReady } from '../store/payoutAccount'

/** How guests order from the online menu. */
export const menuOrdering = table({
  enabled: true,
  deliveryEnabled: true,
  pickupEnabled: true,
  tableEnabled: false,
  tableRequiresLogin: true,
  chatEnabled: true,
  respectWorkingHours: true,
  minAmount: null as number | null,
  deliveryFee: null as number | null,
  paymentMethods: ['cash', 'card_on_delivery'],
  cooldownSeconds: 0,
  maxOpenOrders: 0,
  dulmaroListed: false,
  dulmaroCuisines: [] as string[],
})

const CUISINES = Object.entries({
  kebap: 'Kebap',
  pide: 'Pide & Lahmacun',
  ev_yemekleri: 'Ev Yemekleri',
  corba: 'Çorba',
  burger: 'Burger',
  tatli: 'Tatlı',
  kahvalti: 'Kahvaltı',
}).map(([key, label]) => ({ key, label }))

function answer(tenant: Tenant) {
  const { id: _, ...settings } = menuOrdering(tenant).single
  return {
    ...settings,
    availablePaymentMethods: ['cash', 'card_on_delivery', 'online'],
    payTRConfigured: isPayoutReady(tenant),
    availableCuisines: CUISINES,
    dulmaroUrl: `https://dulmaro.test/${tenant.slug}`,
    marketplaceFeeAck: feeAckOf(tenant),
  }
}

function update({ tenant, body }: Call) {
  // These three fields steer the update and aren't settings, so they are kept out of the patch.
  const {
    acceptMarketplaceFeeDisclosureVersion: version,
    clearMinAmount,
    clearDeliveryFee,
    ...patch
  } = {
    ...(body.raw as Record<string, unknown>),
  }
  const settings = menuOrdering(tenant).single
  // Merged first, so that a patch with nothing but enabled is still checked against the stored
  // payment methods.
  const next = { ...settings, ...patch }
  if (next.paymentMethods.length === 0) throw invalid('En az bir ödeme yöntemi seçilmelidir.')
  checkFees(tenant, next.enabled && next.paymentMethods.includes('online'), version)
  // The clear flags come last and win over an amount in the same request. An unset flag adds
  // nothing, because Object.assign takes no fields from false or undefined.
  Object.assign(settings, patch, clearMinAmount && { minAmount: null }, clearDeliveryFee && { deliveryFee: null })
  return answer(tenant)
}

feature({
  module: ['courier', 'resto_menu', 'qr-menu'],
  routes: get('/settings/menu-ordering', ({ tenant }) => answer(tenant)),
})

feature({
  for: ['SalonOwner'],
  routes: put('/settings/menu-ordering', update),
})
