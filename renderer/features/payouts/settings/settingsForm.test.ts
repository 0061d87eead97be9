/*
 * Checks the settings form as a round trip: stored settings become form text, edits are applied,
 * and validation gives either a request body or an error text. Most cases start from one stored
 * record and change a field or two, so a result can be traced to that change. The expected
 * warnings and errors are matched by their first words or a fragment, so rewording those parts of
 * a message breaks a test.
 */
import { expect, test } from 'vitest'
import type { MarketplaceSettings } from '@/services/api/marketplaceAdmin'
import {
  criticalChangeWarnings,
  onLatestSettings,
  type SettingsForm,
  settingsFormFromServer,
  validateSettingsForm,
} from './settingsForm'
import { mergeTestTenant, readTestTenants, testTenantAddError } from './testTenants'

const ID = '3f2504e0-4f89-11d3-9a0c-0305e82c3301'
/**
 * Changing only the first digit keeps both ids valid GUIDs that differ from ID and from each
 * other.
 */
const [OWN, COLLEAGUES] = [ID.replace(/^3/, '4'), ID.replace(/^3/, '5')]
/**
 * The three hold periods are left out on purpose of the type's optional fields, so forms built
 * from this record show the fallbacks 14, 30 and 1.
 */
const STORED: MarketplaceSettings = {
  isEnabled: true,
  testMode: false,
  merchantId: '12',
  hasMerchantKey: true,
  hasMerchantSalt: true,
  transfersPaused: false,
  autoRefundsPaused: false,
  restaurantAcceptTimeoutMinutes: 30,
  ecommerceAcceptTimeoutHours: 72,
  feeDisclosureRateText: '%3',
  testTenantIds: [ID],
}

test('a save takes over what a colleague has changed since the page was opened', () => {
  const opened = settingsFormFromServer(STORED)
  const latest = {
    ...STORED,
    transfersPaused: true,
    testMode: true,
    restaurantHoldDays: 5,
    testTenantIds: [ID, COLLEAGUES],
  }
  // Here the administrator removes ID and adds OWN while the colleague adds COLLEAGUES. Merging by
  // row gives [COLLEAGUES, OWN]: the removal holds, and neither addition is lost.
  const typed = { ...opened, feeDisclosureRateText: '%4', testTenants: [{ id: OWN, name: 'Ada' }] }
  const form = onLatestSettings(typed, opened, latest)
  const body = validateSettingsForm(form, latest)
  expect(body).toMatchObject({
    transfersPaused: true,
    testMode: true,
    restaurantHoldDays: 5,
    feeDisclosureRateText: '%4',
    merchantKey: null,
    testTenantIds: [COLLEAGUES, OWN],
  })
  // The warnings compare with the latest settings, not the opened ones. Test mode is already on
  // there, so only the fee text, from %3 to %4, is reported.
  expect(typeof body !== 'string' && criticalChangeWarnings(latest, body)).toEqual([expect.stringMatching(/^Ücret/)])
})

test.each<[Partial<SettingsForm>, Partial<MarketplaceSettings>, unknown]>([
  [{ merchantId: '12a' }, {}, /yalnız rakamlardan/],
  [{ merchantKey: '********' }, {}, { merchantKey: null }],
  [{ merchantSalt: ' yeni ' }, {}, { merchantSalt: 'yeni' }],
  [{}, { hasMerchantKey: false }, /merchant_key\) zorunludur/],
  [{ isEnabled: false, merchantId: '' }, { hasMerchantKey: false }, { isEnabled: false }],
  [{ ecommerceHoldDaysAfterDelivery: '0', restaurantHoldDays: ' 7 ' }, {}, { restaurantHoldDays: 7 }],
  [{ restaurantHoldDays: '0' }, {}, /Restoran bekleme/],
  [{ restaurantHoldDays: '7.5' }, {}, /Restoran bekleme/],
  [{ restaurantAcceptTimeoutMinutes: '5' }, {}, /Restoran kabul/],
  [{ restaurantAcceptTimeoutMinutes: '0' }, {}, { restaurantAcceptTimeoutMinutes: 0 }],
  [{ ecommerceAcceptTimeoutHours: '12' }, {}, /E-ticaret onay/],
  // Older servers lack these settings: they are neither checked nor sent.
  [{ ecommerceAcceptTimeoutHours: '12' }, { autoRefundsPaused: undefined }, { merchantId: '12' }],
])('%o', (change, stored, expected) => {
  const settings = { ...STORED, ...stored }
  const body = validateSettingsForm({ ...settingsFormFromServer(settings), ...change }, settings)
  if (expected instanceof RegExp) expect(body).toMatch(expected)
  else expect(body).toMatchObject(Object(expected))
  // The "in" check tells an explicit undefined, which simulates an older server, from a row that
  // doesn't mention the field at all.
  if (stored.autoRefundsPaused === undefined && 'autoRefundsPaused' in stored)
    expect(body).not.toHaveProperty('ecommerceAcceptTimeoutHours')
})

test('changes that affect businesses or money must be confirmed', () => {
  const warningsFor = (change: Partial<SettingsForm>, stored: Partial<MarketplaceSettings> = {}) => {
    const settings = { ...STORED, ...stored }
    const body = validateSettingsForm({ ...settingsFormFromServer(settings), ...change }, settings)
    return typeof body === 'string' ? body : criticalChangeWarnings(settings, body).map(text => text.slice(0, 14))
  }
  expect(warningsFor({})).toEqual([])
  expect(warningsFor({ testMode: false }, { testMode: true })).toEqual(['TEST MODU KAPA', 'Test işletmesi'])
  expect(warningsFor({ testMode: true, testTenants: [] })).toEqual(['Test modu açıl', 'Test modu açık'])
  // The order matters: toEqual compares the list in the sequence in which criticalChangeWarnings
  // builds it.
  expect(warningsFor({ isEnabled: false, merchantId: '13', merchantKey: 'k' })).toEqual([
    'Pazaryeri KAPA',
    'Mağaza anahtar',
    'Mağaza no (mer',
  ])
  // Entering a first merchant id replaces nothing, so it needs no confirmation.
  expect(warningsFor({ merchantId: '13' }, { merchantId: '' })).toEqual([])
  expect(warningsFor({ restaurantAcceptTimeoutMinutes: '0', ecommerceAcceptTimeoutHours: '0' })).toHaveLength(2)
})

test('a test business is listed once, in whichever form its id comes', () => {
  // The same id comes twice, in lower case with a name and in upper case without one. The named
  // entry is read first and its name survives.
  const list = readTestTenants({ testTenants: [{ id: ID, name: 'Ihlamur' }], testTenantIds: [ID.toUpperCase()] })
  expect(list).toEqual([{ id: ID, name: 'Ihlamur' }])
  expect(readTestTenants({})).toBeNull()
  expect(testTenantAddError(`{${ID.toUpperCase()}}`, list ?? [])).toBe('Bu işletme zaten listede.')
  expect(testTenantAddError('12', [])).toMatch(/geçerli bir GUID/)
  expect(mergeTestTenant([{ id: ID, name: '' }], { id: ID, name: ' Ada ' })).toEqual([{ id: ID, name: 'Ada' }])
})
