/*
 * Puts loyalty rules and settings into short Turkish texts for display. loyaltyRuleSummary says
 * what a rule awards, loyaltyRuleDetails lists the conditions on it, and loyaltySettingsSummary
 * gives the state of the programme. Trigger and channel wording comes from the tables in triggers,
 * so a label changed there changes here too. The functions only read their arguments.
 */
import type { LoyaltyRule, LoyaltySettings } from '@/services/api/loyalty'
import { LoyaltyCalculationMode, LoyaltyTriggerType } from '@/services/enums/loyalty'
import { formatIsoDateDotted } from '@/utils/days'
import { formatInteger, formatNumber } from '@/utils/numbers'
import { ONLINE_CHANNEL_GROUPS, triggerOf } from './triggers'

export const formatPoints = (points: number) => `${formatInteger(points)} puan`

/**
 * Shows decimals only where needed: 250 gives "250" and 99.5 gives "99,5".
 */
const formatAmount = (lira: number) => formatNumber(lira, [0, 2])

/**
 * Just the fields that the sentence needs, so values of an unfinished rule can be summarised
 * without the rest of it.
 */
type Award = Pick<LoyaltyRule, 'triggerType' | 'calculationMode' | 'points' | 'amountStep' | 'streakCount'>

/** Points that a rule gives: "Her 100 TL'ye 5 puan". Values that aren't entered yet are shown as "?". */
export function loyaltyRuleSummary({ triggerType, calculationMode, points, amountStep, streakCount }: Award): string {
  const award = formatPoints(points)
  // Comes before the mode checks, since a streak is described by its number of appointments
  // whatever the mode.
  if (triggerType === LoyaltyTriggerType.AppointmentStreak) return `${streakCount ?? '?'} ardışık randevuda ${award}`
  if (calculationMode === LoyaltyCalculationMode.PerAmount)
    return `Her ${amountStep ? formatAmount(amountStep) : '?'} TL'ye ${award}`
  if (calculationMode === LoyaltyCalculationMode.PerUnit) return `Ürün adedi başına ${award}`
  // The trim removes the leading space left when the trigger is unknown or has no perEvent text.
  return `${triggerOf(triggerType)?.perEvent ?? ''} ${award}`.trim()
}

/** Conditions under which a rule gives its points. */
export function loyaltyRuleDetails(rule: LoyaltyRule): string[] {
  const most = rule.maxAwardsPerCustomer
  // Conditions that don't apply come out as false, null, 0 or an empty string, and flatMap drops
  // these by replacing them with an empty list. The order here is the order shown.
  return [
    rule.triggerType === LoyaltyTriggerType.OnlineOrder && `Kanal: ${channelName(rule)}`,
    rule.serviceName && `Hizmet: ${rule.serviceName}`,
    rule.productName && `Ürün: ${rule.productName}`,
    rule.productCategoryName && `Kategori: ${rule.productCategoryName}`,
    rule.minAmount && `En az ${formatAmount(rule.minAmount)} TL`,
    most && (most === 1 ? 'Müşteri başına yalnız 1 kez' : `Müşteri başına en fazla ${formatInteger(most)} kez`),
    validityText(rule),
  ].flatMap(detail => detail || [])
}

/**
 * A name delivered with the rule wins over the local label. Without a name, a missing group and an
 * unlisted one get different texts.
 */
function channelName({ onlineChannelGroup, onlineChannelGroupName }: LoyaltyRule) {
  if (onlineChannelGroupName) return onlineChannelGroupName
  if (!onlineChannelGroup) return 'Kanal seçilmemiş'
  return ONLINE_CHANNEL_GROUPS.find(({ value }) => value === onlineChannelGroup)?.label ?? 'Bilinmeyen kanal'
}

/**
 * With neither date the result is an empty string, which loyaltyRuleDetails leaves out.
 */
function validityText({ validFrom, validTo }: LoyaltyRule) {
  const [from, to] = [formatIsoDateDotted(validFrom, ''), formatIsoDateDotted(validTo, '')]
  if (from && to) return `Geçerlilik: ${from} – ${to}`
  if (from) return `Başlangıç: ${from}`
  return to && `Bitiş: ${to}`
}

/** The loyalty programme in a line, for its card on the settings page. */
export function loyaltySettingsSummary(settings: LoyaltySettings | undefined, isLoading: boolean): string {
  // Loading is tested first because settings may still be undefined then, which would otherwise
  // show the invitation to set up rules.
  if (isLoading) return 'Yükleniyor...'
  if (!settings) return 'Müşterilerin puan kazanma kurallarını belirleyin'
  if (!settings.isEnabled) return 'Kapalı - müşteriler puan kazanmıyor'
  const { activeRuleCount } = settings
  return activeRuleCount > 0 ? `Açık - ${formatInteger(activeRuleCount)} aktif kural` : 'Açık - henüz aktif kural yok'
}
