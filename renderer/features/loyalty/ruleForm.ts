/*
 * Turns a stored loyalty rule into editable field values, checks what was typed and builds the
 * request to send. loyaltyRuleToForm fills the editor, withTriggerType keeps trigger and mode
 * compatible during editing, and validateLoyaltyRuleForm returns either errors by field or a
 * finished request. The checks and the request both ask loyaltyRuleFieldVisibility which fields
 * apply, so the two must keep using the same answer. loyaltyRuleToRequest takes a shorter path: it
 * copies a stored rule straight into a request, without the form or its checks.
 */
import type { LoyaltyRule, LoyaltyRuleRequest } from '@/services/api/loyalty'
import { LoyaltyCalculationMode, LoyaltyOnlineChannelGroup, LoyaltyTriggerType } from '@/services/enums/loyalty'
import { readNumber } from '@/utils/numbers'
import { allowedCalculationModes, loyaltyRuleFieldVisibility } from './triggers'

/**
 * The messages in ruleErrors repeat 100.000, 0,01, 2, 50 and 1000 as plain text, so a changed
 * limit needs a changed message too.
 */
export const LOYALTY_LIMITS = {
  nameMax: 200,
  descriptionMax: 500,
  rulePointsMax: 100_000,
  minAmountStep: 0.01,
  streakMin: 2,
  streakMax: 50,
  maxAwardsMax: 1000,
}

type ProductFilterKind = 'none' | 'product' | 'category'

/** The editor's fields as they are typed. Hidden ones keep their values, which are neither checked nor sent. */
export interface LoyaltyRuleFormValues {
  name: string
  description: string
  triggerType: LoyaltyTriggerType
  calculationMode: LoyaltyCalculationMode
  /**
   * Stays a string while it is typed, like the other counts here; readNumber turns it into a
   * number when the form is checked and sent. Blank means not entered.
   */
  points: string
  amountStep: number | null
  minAmount: number | null
  streakCount: string
  serviceId: string
  productFilterKind: ProductFilterKind
  productId: string
  productCategoryId: string
  maxAwardsPerCustomer: string
  /**
   * Both dates are either "YYYY-MM-DD" or an empty string for an open end. The order check in
   * ruleErrors relies on this form.
   */
  validFrom: string
  validTo: string
  isActive: boolean
  onlineChannelGroup: LoyaltyOnlineChannelGroup
}

/**
 * Cuts a time off a stored date: "2026-01-02T00:00:00" becomes "2026-01-02". Null, blank or
 * differently written text gives an empty string.
 */
const toIsoDateOnly = (text: string | null | undefined) => /^\d{4}-\d\d-\d\d/.exec(text?.trim() ?? '')?.[0] ?? ''
/**
 * Uses ?? so that a stored 0 becomes "0" and not an empty field.
 */
const text = (value: string | number | null | undefined) => String(value ?? '')

/**
 * The kind isn't stored but derived from the ids; a product id wins if both are set.
 */
function storedFilterKind(rule: LoyaltyRule | null): ProductFilterKind {
  if (rule?.productId) return 'product'
  return rule?.productCategoryId ? 'category' : 'none'
}

/** Null gives the values of a new rule. */
export const loyaltyRuleToForm = (rule: LoyaltyRule | null): LoyaltyRuleFormValues => ({
  name: text(rule?.name),
  description: text(rule?.description),
  triggerType: rule?.triggerType ?? LoyaltyTriggerType.AppointmentCompleted,
  calculationMode: rule?.calculationMode ?? LoyaltyCalculationMode.FixedPerEvent,
  points: text(rule?.points),
  amountStep: rule?.amountStep ?? null,
  minAmount: rule?.minAmount ?? null,
  streakCount: text(rule?.streakCount),
  serviceId: text(rule?.serviceId),
  productFilterKind: storedFilterKind(rule),
  productId: text(rule?.productId),
  productCategoryId: text(rule?.productCategoryId),
  maxAwardsPerCustomer: text(rule?.maxAwardsPerCustomer),
  validFrom: toIsoDateOnly(rule?.validFrom),
  validTo: toIsoDateOnly(rule?.validTo),
  isActive: rule?.isActive ?? true,
  onlineChannelGroup: rule?.onlineChannelGroup ?? LoyaltyOnlineChannelGroup.OwnChannels,
})

/** Changes the trigger, and the mode too where the new trigger lacks the chosen one. */
export function withTriggerType(values: LoyaltyRuleFormValues, triggerType: LoyaltyTriggerType): LoyaltyRuleFormValues {
  // Example: PerUnit chosen for a product sale isn't among the modes of AppointmentCompleted, so
  // the mode falls back to the first allowed one, FixedPerEvent. Moving to OnlineOrder keeps
  // PerUnit.
  const modes = allowedCalculationModes(triggerType)
  const [usual = values.calculationMode] = modes
  const calculationMode = modes.includes(values.calculationMode) ? values.calculationMode : usual
  return { ...values, triggerType, calculationMode }
}

/** A rule that has given points keeps its trigger: with another, they would seem earned for something else. */
export const isRuleTriggerLocked = (rule: LoyaltyRule | null) =>
  rule !== null && (rule.isTriggerLocked ?? (rule.awardCount > 0 || rule.pointsAwarded > 0))

type Field = 'name' | 'points' | 'amountStep' | 'streakCount' | 'productFilter' | 'maxAwardsPerCustomer' | 'validTo'
export type LoyaltyRuleErrors = Partial<Record<Field, string>>

/**
 * The kind tells the two outcomes apart, so a caller can reach the request only after ruling out
 * errors.
 */
type CheckedRule = { kind: 'ready'; request: LoyaltyRuleRequest } | { kind: 'refused'; errors: LoyaltyRuleErrors }

/** Errors by field. Fields that the trigger and the mode don't use aren't checked. */
function ruleErrors(values: LoyaltyRuleFormValues): LoyaltyRuleErrors {
  const applies = loyaltyRuleFieldVisibility(values.triggerType, values.calculationMode)
  const { amountStep, productFilterKind, validFrom, validTo } = values
  // Blank points count as 0 and so fail the first points check. The other numbers stay undefined
  // when blank, because there a missing value and a wrong one are treated differently.
  const points = readNumber(values.points) ?? 0
  const streakCount = readNumber(values.streakCount)
  const maxAwards = readNumber(values.maxAwardsPerCustomer)
  const { rulePointsMax, minAmountStep, streakMin, streakMax, maxAwardsMax } = LOYALTY_LIMITS

  const errors: LoyaltyRuleErrors = {}
  if (!values.name.trim()) errors.name = 'Kural adı zorunludur.'
  if (points <= 0) errors.points = "Puan 0'dan büyük olmalıdır."
  if (points > rulePointsMax) errors.points = 'Puan en fazla 100.000 olabilir.'
  if (applies.amountStep) {
    // Null means nothing was entered and gets the "required" message; an entered 0 is below 0.01
    // and gets the minimum message.
    if (amountStep === null) errors.amountStep = 'Tutar başına puan için tutar adımı (ör. her 100 TL) zorunludur.'
    else if (amountStep < minAmountStep) errors.amountStep = 'Tutar adımı en az 0,01 olmalıdır.'
  }
  if (applies.streakCount) {
    if (streakCount === undefined) errors.streakCount = 'Seri kuralı için ardışık randevu sayısı zorunludur.'
    else if (streakCount < streakMin || streakCount > streakMax)
      errors.streakCount = 'Ardışık randevu sayısı 2 ile 50 arasında olmalıdır.'
  }
  if (applies.productFilter) {
    // The kind "none" stands for all products and needs no id. An id left over from the other kind
    // doesn't count.
    if (productFilterKind === 'product' && !values.productId)
      errors.productFilter = 'Ürün seçin ya da "Tüm ürünler"i işaretleyin.'
    if (productFilterKind === 'category' && !values.productCategoryId)
      errors.productFilter = 'Kategori seçin ya da "Tüm ürünler"i işaretleyin.'
  }
  // Blank means no limit and passes, while an entered 0 is refused.
  if (maxAwards !== undefined && (maxAwards < 1 || maxAwards > maxAwardsMax))
    errors.maxAwardsPerCustomer = 'Müşteri başına kazanım sınırı 1 ile 1000 arasında olmalıdır.'
  // Comparing strings works because year, month and day stand in that order with fixed widths.
  // Equal dates pass, which allows a rule valid for a single day.
  if (validFrom && validTo && validTo < validFrom) errors.validTo = 'Geçerlilik bitişi başlangıçtan önce olamaz.'
  return errors
}

function toRuleRequest(values: LoyaltyRuleFormValues): LoyaltyRuleRequest {
  const applies = loyaltyRuleFieldVisibility(values.triggerType, values.calculationMode)
  // Treating a hidden filter as "none" clears both ids below. When it applies, at most one id is
  // sent, although the form may still hold both.
  const filterKind = applies.productFilter ? values.productFilterKind : 'none'
  // Here || also turns an empty string, false or 0 into null, so a minimum amount of 0 is sent as
  // no minimum.
  return {
    name: values.name.trim(),
    description: values.description.trim() || null,
    triggerType: values.triggerType,
    calculationMode: values.calculationMode,
    points: readNumber(values.points) ?? 0,
    amountStep: applies.amountStep ? values.amountStep : null,
    minAmount: values.minAmount || null,
    streakCount: applies.streakCount ? (readNumber(values.streakCount) ?? null) : null,
    serviceId: (applies.service && values.serviceId) || null,
    productCategoryId: filterKind === 'category' ? values.productCategoryId : null,
    productId: filterKind === 'product' ? values.productId : null,
    maxAwardsPerCustomer: readNumber(values.maxAwardsPerCustomer) ?? null,
    validFrom: values.validFrom || null,
    validTo: values.validTo || null,
    isActive: values.isActive,
    onlineChannelGroup: applies.onlineChannel ? values.onlineChannelGroup : null,
  }
}

/**
 * The request is built only when there are no errors, as toRuleRequest checks nothing itself.
 */
export function validateLoyaltyRuleForm(values: LoyaltyRuleFormValues): CheckedRule {
  const errors = ruleErrors(values)
  return Object.keys(errors).length > 0
    ? { kind: 'refused', errors }
    : { kind: 'ready', request: toRuleRequest(values) }
}

/** A whole stored rule as a request, with the given changes. */
export const loyaltyRuleToRequest = (rule: LoyaltyRule, changes: Partial<LoyaltyRuleRequest>): LoyaltyRuleRequest => ({
  name: rule.name,
  description: rule.description ?? null,
  triggerType: rule.triggerType,
  calculationMode: rule.calculationMode,
  points: rule.points,
  amountStep: rule.amountStep ?? null,
  minAmount: rule.minAmount ?? null,
  streakCount: rule.streakCount ?? null,
  serviceId: rule.serviceId ?? null,
  productCategoryId: rule.productCategoryId ?? null,
  productId: rule.productId ?? null,
  maxAwardsPerCustomer: rule.maxAwardsPerCustomer ?? null,
  validFrom: toIsoDateOnly(rule.validFrom) || null,
  validTo: toIsoDateOnly(rule.validTo) || null,
  isActive: rule.isActive,
  onlineChannelGroup: rule.triggerType === LoyaltyTriggerType.OnlineOrder ? (rule.onlineChannelGroup ?? null) : null,
  ...changes,
})
