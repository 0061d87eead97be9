/*
 * Checks the shipping amounts in the checkout settings and puts into words what shoppers get: the
 * shipping fee, and the reason why card payment isn't available. These are pure functions of the
 * settings or the amounts, and a fault or reason of undefined means that there is nothing to
 * report. The same conditions on platform and account return in waitsForFeesOnly, which tells
 * whether the fee notice can stand in for the longer explanation.
 */
import { feeAckPending } from '@/features/payments/feeDisclosure'
import type { CheckoutSettings } from '@/services/api/marketplacePayout'
import { PayoutAccountStatus } from '@/services/enums/store'
import { formatTlAmount } from '@/utils/money'
import { payoutAccountStatusInfo } from './payoutLabels'

/** In lira, both inclusive. */
const MAX_SHIPPING_FEE = 100_000
/**
 * The limits are repeated as text in the messages below, so a change has to be made in both
 * places.
 */
const MAX_FREE_SHIPPING_THRESHOLD = 10_000_000

/**
 * An empty field counts as 0 and passes. Exactly 100,000 is still accepted; 100,000.01 is not.
 */
export const shippingFeeFault = (fee: number | null) =>
  (fee ?? 0) > MAX_SHIPPING_FEE
    ? 'Kargo ücreti 0 ile 100.000 TL arasında bir tutar olmalıdır (en çok 2 ondalık).'
    : undefined

/**
 * Works like the fee check: null, meaning no threshold, passes, and so does exactly 10,000,000.
 */
export const thresholdFault = (threshold: number | null) =>
  (threshold ?? 0) > MAX_FREE_SHIPPING_THRESHOLD
    ? 'Ücretsiz kargo eşiği 0 ile 10.000.000 TL arasında bir tutar olmalıdır (en çok 2 ondalık).'
    : undefined

/** The shipping fee as shoppers will read it. */
export function shippingFeeSummary(fee: number | null, threshold: number | null): string {
  // Null and 0 both mean free shipping, and the threshold is then left out, since there is no fee
  // for it to waive.
  if (!fee) return 'Kargo ücretsiz (0 TL)'
  // Only null means that there is no threshold. With a fee of 50 and a threshold of 500, the text
  // gives the fee and adds that orders of 500 and above ship free.
  return `Kargo ${formatTlAmount(fee)}${threshold === null ? ' (ücretsiz kargo eşiği yok)' : `; ${formatTlAmount(threshold)} ve üzeri siparişlerde ücretsiz`}`
}

/** Why shoppers can't pay by card now. Undefined when they can. */
export function onlinePaymentAvailabilityText(settings: CheckoutSettings): string | undefined {
  // The reasons are tested from the outermost inward: platform, missing account, unapproved
  // account, then the business's own switch. The user thus reads about the obstacle that has to go
  // first.
  const { payoutAccountStatus: status } = settings
  if (settings.onlinePaymentAvailable) return
  // Only an explicit false counts; an absent flag falls through to the next reason.
  if (settings.platformReady === false)
    return 'Pazaryeri ödeme altyapısı henüz platform tarafından etkinleştirilmedi; online ödeme şimdilik müşterilere gösterilmez.'
  // Has to come before the comparison with Approved, which a missing status would also fail,
  // giving a text about an account that doesn't exist.
  if (status == null)
    return "Online ödeme için önce Sistem Ayarları → Pazaryeri Ödeme Hesabı'ndan IBAN bilgilerinizi kaydedin; hesap onaylanınca seçenek açılır."
  if (status !== PayoutAccountStatus.Approved)
    return `Pazaryeri ödeme hesabınız "${payoutAccountStatusInfo(status).label}" durumunda; hesap onaylanana kadar online ödeme müşterilere gösterilmez.`
  // Reached with an approved account. If the switch is on, the cause isn't known here, so the text
  // stays general.
  return settings.onlinePaymentEnabled
    ? 'Online ödeme şu an kullanılamıyor.'
    : 'Online ödeme kapalı; müşteriler yalnız mevcut ödeme yöntemleriyle sipariş verir.'
}

/** Whether only the fees are still to be accepted. The notice about the fees is then enough. */
export const waitsForFeesOnly = (settings: CheckoutSettings) =>
  feeAckPending(settings.marketplaceFeeAck, settings.onlinePaymentEnabled) &&
  settings.platformReady !== false &&
  settings.payoutAccountStatus === PayoutAccountStatus.Approved
