/*
 * Keeps the platform's one set of card payment settings, and lets system administrators read,
 * change and check them. Other modules read the stored row on each use, so a saved change applies
 * at once, also to payments that already exist. Each answer with settings goes through `view`,
 * which leaves out key and salt and adds values derived from the row, such as whether card payment
 * is ready.
 */
import { randomUUID } from 'node:crypto'
import { OrderChannel } from '@/services/enums/store'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import { type Tenant, tenants } from '../../people'
import { PASSWORD_MASK } from '../../providerAccounts'
import { Refusal } from '../../refusal'
import { table } from '../../tables'

/** How the platform collects card payments for all businesses. */
export const platformSettings = table({
  isEnabled: true,
  testMode: false,
  merchantId: '482113',
  /** Key and salt never leave the server. */
  merchantKey: String(randomUUID()),
  merchantSalt: String(randomUUID()),
  ecommerceHoldDaysAfterDelivery: 14,
  ecommerceAutoReleaseDaysAfterShipped: 30,
  restaurantHoldDays: 1,
  transfersPaused: false,
  autoRefundsPaused: false,
  restaurantAcceptTimeoutMinutes: 30,
  ecommerceAcceptTimeoutHours: 72,
  feeDisclosureRateText: '%2,49 + 0,25 ₺' as string | null,
  refundAutomationActivatedAt: '',
  testTenantIds: [] as string[],
  lastTestedAt: null as string | null,
  lastTestSuccess: null as boolean | null,
  lastTestError: null as string | null,
})

const isComplete = (service: object) => {
  const { merchantId, merchantKey, merchantSalt } = platformSettings(service).single
  return Boolean(merchantId && merchantKey && merchantSalt)
}

const isPlatformReady = (service: object) => platformSettings(service).single.isEnabled && isComplete(service)

/** In test mode, only the businesses on its list offer card payment. */
export function offersCards(service: object, tenant: Tenant) {
  const { testMode, testTenantIds } = platformSettings(service).single
  return isPlatformReady(service) && (!testMode || testTenantIds.includes(tenant.id))
}

/**
 * Counted from the delivery by `releaseAfter`, not stored with the payment. With 14 days, a shop
 * order delivered on 1 March is released from 15 March; changing the setting moves that date for
 * payments still held.
 */
export function holdDaysOf(service: object, channel: OrderChannel) {
  const { ecommerceHoldDaysAfterDelivery, restaurantHoldDays } = platformSettings(service).single
  return channel === OrderChannel.Shop ? ecommerceHoldDaysAfterDelivery : restaurantHoldDays
}

function view(service: Call['service']) {
  // Taking key and salt out here is what keeps them out of `...settings`. A new secret field must
  // be removed in the same place, or it would be sent.
  const { id: _, merchantKey, merchantSalt, ...settings } = platformSettings(service).single
  return {
    ...settings,
    isReady: isPlatformReady(service),
    hasMerchantKey: merchantKey !== '',
    hasMerchantSalt: merchantSalt !== '',
    merchantKeyMasked: merchantKey && PASSWORD_MASK,
    merchantSaltMasked: merchantSalt && PASSWORD_MASK,
    source: isComplete(service) ? 'database' : '',
    testTenants: settings.testTenantIds.map(id => ({ id, name: tenants(service).get(id).name })),
    callbackUrls: {},
  }
}

/**
 * `save` reads each name in this list as a number and keeps the stored value if the field is
 * missing. The constant type lets it assign to these settings by name.
 */
const NUMBERS = [
  'ecommerceHoldDaysAfterDelivery',
  'ecommerceAutoReleaseDaysAfterShipped',
  'restaurantHoldDays',
  'restaurantAcceptTimeoutMinutes',
  'ecommerceAcceptTimeoutHours',
] as const

/** Missing fields keep their values, and so do an empty key and salt. */
function save({ service, body }: Call) {
  const settings = platformSettings(service).single
  const testTenantIds = body.texts('testTenantIds', settings.testTenantIds)
  // Checked before the first write, so an unknown business leaves all settings as they were.
  // `view` also needs each listed business to exist, because it looks up the name.
  if (testTenantIds.some(id => !tenants(service).find(id)))
    throw new Refusal(400, 'Test işletmesi bulunamadı.', 'TEST_TENANT_NOT_FOUND')
  for (const name of NUMBERS) settings[name] = body.number(name, settings[name])
  // A null key or salt falls back to the stored one. The activation time is set by the first save
  // and kept by later ones.
  Object.assign(settings, {
    isEnabled: body.flag('isEnabled'),
    testMode: body.flag('testMode'),
    merchantId: body.text('merchantId', ''),
    merchantKey: body.textOrNull('merchantKey') ?? settings.merchantKey,
    merchantSalt: body.textOrNull('merchantSalt') ?? settings.merchantSalt,
    transfersPaused: body.flag('transfersPaused', settings.transfersPaused),
    autoRefundsPaused: body.flag('autoRefundsPaused', settings.autoRefundsPaused),
    testTenantIds,
    refundAutomationActivatedAt: settings.refundAutomationActivatedAt || new Date().toISOString(),
  })
  // Null is a real value here and removes the text, so a missing field has to be told apart from
  // one sent as null. `Object(...)` turns a null body into an empty object, on which `hasOwn`
  // doesn't throw.
  if (Object.hasOwn(Object(body.raw), 'feeDisclosureRateText'))
    settings.feeDisclosureRateText = body.textOrNull('feeDisclosureRateText')
  return view(service)
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/marketplace/settings', ({ service }) => view(service)),
    put('/admin/marketplace/settings', save),
    post('/admin/marketplace/settings/test', ({ service }) => {
      // The test only checks that merchant number, key and salt are filled in; it doesn't contact
      // the payment service. The result is stored, so it also appears in later views.
      const success = isComplete(service)
      const lastTestError = success ? null : 'Mağaza bilgileri eksik.'
      const lastTestedAt = new Date().toISOString()
      Object.assign(platformSettings(service).single, { lastTestedAt, lastTestSuccess: success, lastTestError })
      return { success, message: lastTestError }
    }),
  ],
})
