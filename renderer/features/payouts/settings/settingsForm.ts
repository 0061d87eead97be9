/*
 * Turns marketplace settings into editable text and back into a request body. A form is built from
 * the server's settings, its edits are carried over to the latest ones, and validation then yields
 * a body or the first error text. That body is compared with the settings to find the changes that
 * need confirmation. The pause switches take a separate path that ignores the form, so flipping
 * one can't save half-typed values. Nothing here keeps state or sends a request.
 */
import type { MarketplaceSettings, MarketplaceSettingsUpdate } from '@/services/api/marketplaceAdmin'
import { mergeEdits } from '@/utils/mergeEdits'
import {
  MOST_TEST_TENANTS,
  normalizeGuid,
  readTestTenants,
  type TestTenant,
  TOO_MANY_TEST_TENANTS,
} from './testTenants'

/**
 * Validation applies these three limits to the trimmed text, so spaces around a value don't count.
 * A value of exactly the limit passes.
 */
export const MERCHANT_ID_MAX = 50
export const CREDENTIAL_MAX = 200
export const FEE_TEXT_MAX = 120

export interface SettingsForm {
  isEnabled: boolean
  testMode: boolean
  merchantId: string
  /** Never filled from the server. An empty one keeps the stored key. */
  merchantKey: string
  merchantSalt: string
  /**
   * The day, minute and hour fields hold text as typed, so they can be empty or malformed until
   * validateSettingsForm parses them.
   */
  ecommerceHoldDaysAfterDelivery: string
  ecommerceAutoReleaseDaysAfterShipped: string
  restaurantHoldDays: string
  restaurantAcceptTimeoutMinutes: string
  ecommerceAcceptTimeoutHours: string
  feeDisclosureRateText: string
  /** Null where the server has no such list. */
  testTenants: TestTenant[] | null
}

/** Older servers know no automatic refunds, and none of the settings that came with them. */
export const supportsRefundAutomation = (settings: MarketplaceSettings) =>
  typeof settings.autoRefundsPaused === 'boolean' &&
  typeof settings.restaurantAcceptTimeoutMinutes === 'number' &&
  typeof settings.ecommerceAcceptTimeoutHours === 'number'

/**
 * A missing isEnabled counts as off and a missing testMode as on, so incomplete settings never
 * look like live payments. The fallbacks 14, 30 and 1 are repeated in switchPayload. If they
 * differed, flipping a switch would send other periods than the form shows.
 */
export const settingsFormFromServer = (settings: MarketplaceSettings): SettingsForm => ({
  isEnabled: settings.isEnabled === true,
  testMode: settings.testMode !== false,
  merchantId: settings.merchantId ?? '',
  merchantKey: '',
  merchantSalt: '',
  ecommerceHoldDaysAfterDelivery: String(settings.ecommerceHoldDaysAfterDelivery ?? 14),
  ecommerceAutoReleaseDaysAfterShipped: String(settings.ecommerceAutoReleaseDaysAfterShipped ?? 30),
  restaurantHoldDays: String(settings.restaurantHoldDays ?? 1),
  restaurantAcceptTimeoutMinutes: String(settings.restaurantAcceptTimeoutMinutes ?? 30),
  ecommerceAcceptTimeoutHours: String(settings.ecommerceAcceptTimeoutHours ?? 72),
  feeDisclosureRateText: settings.feeDisclosureRateText ?? '',
  testTenants: readTestTenants(settings),
})

/**
 * Names the field that identifies a row, so that mergeEdits can merge single businesses instead of
 * replacing the whole list.
 */
const ROW_NAMES = { testTenants: 'id' }

/**
 * Applies the changes made in this form to the latest settings: a colleague may have saved others meanwhile. A value that
 * was put back after the last try counts as a change too, because the try may have been carried out.
 */
export const onLatestSettings = (
  form: SettingsForm,
  opened: SettingsForm,
  latest: MarketplaceSettings,
  lastTry = form,
) => mergeEdits(lastTry, form, mergeEdits(opened, form, settingsFormFromServer(latest), ROW_NAMES), ROW_NAMES)

/** The typed secret, or null to keep the stored one. The masked text that stands for the stored one also gives null. */
const newCredentialValue = (typed: string) =>
  typed.trim() && !typed.trim().startsWith('********') ? typed.trim() : null

/**
 * Only digits pass, so an empty text, "-1", "7.5" and "1e3" become NaN, which fails both
 * comparisons and gives undefined. Spaces around the digits are accepted: " 7 " gives 7. Both
 * bounds are included.
 */
function parseBoundedInt(text: string, least: number, most: number) {
  const number = /^\d+$/.test(text.trim()) ? Number(text) : Number.NaN
  return number >= least && number <= most ? number : undefined
}

/**
 * Zero switches a timeout off although it lies below the least value. With bounds 10 and 240, "0"
 * gives 0, "5" gives undefined and "10" gives 10. "0.0" is numerically zero but still fails the
 * digit check.
 */
const parseTimeoutOrOff = (text: string, least: number, most: number) =>
  text.trim() && Number(text) === 0 ? parseBoundedInt(text, 0, 0) : parseBoundedInt(text, least, most)

/** The request body of a save, or the text of the first error. */
export function validateSettingsForm(
  form: SettingsForm,
  settings: MarketplaceSettings,
): MarketplaceSettingsUpdate | string {
  const merchantId = form.merchantId.trim()
  // Null means that nothing new was typed. The checks below then depend on whether the server
  // already has a key and a salt.
  const [merchantKey, merchantSalt] = [newCredentialValue(form.merchantKey), newCredentialValue(form.merchantSalt)]
  const afterDelivery = parseBoundedInt(form.ecommerceHoldDaysAfterDelivery, 0, 30)
  const afterShipping = parseBoundedInt(form.ecommerceAutoReleaseDaysAfterShipped, 1, 90)
  const restaurantHoldDays = parseBoundedInt(form.restaurantHoldDays, 1, 30)
  // Both timeouts are parsed here, but an error in them is reported only after the check for older
  // servers.
  const minutes = parseTimeoutOrOff(form.restaurantAcceptTimeoutMinutes, 10, 240)
  const hours = parseTimeoutOrOff(form.ecommerceAcceptTimeoutHours, 24, 240)
  const feeText = form.feeDisclosureRateText.trim()
  const { testTenants, isEnabled, testMode } = form

  // An empty id passes this check, because it is an error only while the marketplace is enabled.
  if (!/^\d*$/.test(merchantId)) return 'Mağaza no (merchant_id) yalnız rakamlardan oluşmalı.'
  if (merchantId.length > MERCHANT_ID_MAX) return `Mağaza no en fazla ${MERCHANT_ID_MAX} hane olabilir.`
  if ([merchantKey, merchantSalt].some(text => text && text.length > CREDENTIAL_MAX))
    return `Anahtar/tuz en fazla ${CREDENTIAL_MAX} karakter olabilir.`
  // Compared with undefined, not tested for truth, because 0 days is a valid answer here.
  if (afterDelivery === undefined) return 'E-ticaret teslim sonrası bekleme 0–30 gün arasında tam sayı olmalı.'
  if (afterShipping === undefined) return 'Kargodan sonra otomatik serbest bırakma 1–90 gün arasında tam sayı olmalı.'
  if (restaurantHoldDays === undefined) return 'Restoran bekleme süresi 1–30 gün arasında tam sayı olmalı.'
  if (testTenants && testTenants.length > MOST_TEST_TENANTS) return TOO_MANY_TEST_TENANTS
  if (testTenants?.some(({ id }) => !normalizeGuid(id))) return 'Test işletmesi listesinde geçersiz bir kimlik var.'
  // From here on the checks apply only to an enabled marketplace. It can be switched off with no
  // merchant id or credentials at all.
  if (isEnabled && !merchantId) return 'Pazaryeri açıkken mağaza no (merchant_id) zorunludur.'
  if (isEnabled && !merchantKey && !settings.hasMerchantKey)
    return 'Pazaryeri açıkken mağaza anahtarı (merchant_key) zorunludur.'
  if (isEnabled && !merchantSalt && !settings.hasMerchantSalt)
    return 'Pazaryeri açıkken mağaza tuzu (merchant_salt) zorunludur.'

  // transfersPaused comes from the settings, not the form, so a save keeps the state of that
  // switch. An emptied test list is sent as [], while null stands for a server without the list.
  const body: MarketplaceSettingsUpdate = {
    isEnabled,
    testMode,
    merchantId,
    merchantKey,
    merchantSalt,
    ecommerceHoldDaysAfterDelivery: afterDelivery,
    ecommerceAutoReleaseDaysAfterShipped: afterShipping,
    restaurantHoldDays,
    transfersPaused: settings.transfersPaused === true,
    testTenantIds: testTenants?.map(({ id }) => normalizeGuid(id) ?? id) ?? null,
  }
  // Must come before the timeout and fee checks. Otherwise an older server's administrator would
  // be stopped by an error in a setting that is never sent.
  if (!supportsRefundAutomation(settings)) return body
  if (minutes === undefined) return 'Restoran kabul süresi 0 (kapalı) ya da 10–240 dakika arasında tam sayı olmalı.'
  if (hours === undefined) return 'E-ticaret onay süresi 0 (kapalı) ya da 24–240 saat arasında tam sayı olmalı.'
  if (feeText.length > FEE_TEXT_MAX) return `Ücret oranı metni en fazla ${FEE_TEXT_MAX} karakter olabilir.`
  // An emptied fee text is sent as null. That differs from leaving the field out, which
  // criticalChangeWarnings takes as no change.
  return {
    ...body,
    restaurantAcceptTimeoutMinutes: minutes,
    ecommerceAcceptTimeoutHours: hours,
    feeDisclosureRateText: feeText || null,
  }
}

/** Changes that affect businesses and shoppers. The administrator has to confirm each of them. */
export function criticalChangeWarnings(settings: MarketplaceSettings, body: MarketplaceSettingsUpdate): string[] {
  // Reads a missing value as test mode, just as settingsFormFromServer does. Otherwise an
  // untouched form could cause a warning.
  const wasTesting = settings.testMode !== false
  // True only for a step from a running timeout to zero: 30 to 0 warns, 0 to 0 doesn't. A body
  // without the field leaves "after" undefined and gives no warning.
  const isOff = (before = 0, after?: number) => before > 0 && after === 0
  const storedId = settings.merchantId?.trim()
  // Null, undefined and blank text all become '', so going from one to another isn't reported as a
  // change.
  const feeText = (text?: string | null) => text?.trim() ?? ''
  // Each entry is a text, a list of texts or a falsy value from a failed condition. The order here
  // is the order in which the administrator reads them.
  const warnings = [
    wasTesting &&
      !body.testMode && [
        'TEST MODU KAPATILIYOR: bundan sonraki ödemeler GERÇEK para hareketi yaratır.',
        'Test işletmesi listesi canlı modda KULLANILMAZ: onaylı hesabı olan TÜM işletmelerde online ödeme gerçek tahsilatla açılır.',
      ],
    !wasTesting &&
      body.testMode &&
      'Test modu açılıyor: canlı ödemeler test moduna geçer ve online ödeme YALNIZ test işletmesi listesindeki işletmelerde görünür.',
    body.testMode &&
      body.testTenantIds?.length === 0 &&
      'Test modu açık ve test işletmesi listesi BOŞ: hiçbir işletmede online ödeme görünmez.',
    !settings.isEnabled &&
      body.isEnabled &&
      'Pazaryeri AÇILIYOR: onaylı satıcı hesabı olan işletmelerde online ödeme görünür olur.',
    settings.isEnabled &&
      !body.isEnabled &&
      'Pazaryeri KAPATILIYOR: online ödeme seçeneği tüm işletmelerde gizlenir (menü siparişleri işletmenin kendi PayTR yoluna döner).',
    (body.merchantKey || body.merchantSalt) &&
      'Mağaza anahtarı/tuzu değiştiriliyor: yanlış değer ödeme bildirimlerinin doğrulanmasını durdurur.',
    storedId && storedId !== body.merchantId && 'Mağaza no (merchant_id) değiştiriliyor.',
    isOff(settings.restaurantAcceptTimeoutMinutes, body.restaurantAcceptTimeoutMinutes) &&
      'Restoran onay zaman aşımı KAPATILIYOR: online ödenmiş ama restoranın kabul etmediği siparişler otomatik iptal / iade EDİLMEZ (müşteri parası bekler).',
    isOff(settings.ecommerceAcceptTimeoutHours, body.ecommerceAcceptTimeoutHours) &&
      'E-ticaret onay zaman aşımı KAPATILIYOR: online ödenmiş ama satıcının onaylamadığı siparişler otomatik iptal / iade EDİLMEZ (müşteri parası bekler).',
    body.feeDisclosureRateText !== undefined &&
      feeText(body.feeDisclosureRateText) !== feeText(settings.feeDisclosureRateText) &&
      'Ücret oranı bilgi metni değişiyor: işletmelerin online ödeme ücret bilgilendirme metninde görünür (bilgi amaçlıdır; kesin ücret PayTR işlem dökümünden okunur).',
  ]
  // Drops the falsy entries and flattens the pair about leaving test mode into two separate
  // warnings.
  return warnings.flatMap(warning => warning || [])
}

/**
 * A caller should leave out a switch it doesn't change. The change is spread last in
 * switchPayload, so an explicit undefined would overwrite the stored transfersPaused.
 */
export interface SwitchChange {
  transfersPaused?: boolean
  autoRefundsPaused?: boolean
}

/** The request body for a switch. It changes nothing else, whatever the form contains. */
export const switchPayload = (settings: MarketplaceSettings, change: SwitchChange): MarketplaceSettingsUpdate => ({
  isEnabled: settings.isEnabled === true,
  merchantId: settings.merchantId ?? '',
  testMode: settings.testMode !== false,
  ecommerceHoldDaysAfterDelivery: settings.ecommerceHoldDaysAfterDelivery ?? 14,
  ecommerceAutoReleaseDaysAfterShipped: settings.ecommerceAutoReleaseDaysAfterShipped ?? 30,
  restaurantHoldDays: settings.restaurantHoldDays ?? 1,
  merchantKey: null,
  merchantSalt: null,
  testTenantIds: null,
  transfersPaused: settings.transfersPaused === true,
  ...change,
})
