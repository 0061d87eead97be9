/*
 * Checks the rule form and the rule texts together with the real trigger table, without mocks. Two
 * helpers, form and rule, supply a complete valid object, and each case overrides just the fields
 * it is about. The form tests cover refusals, the request that is sent and the change of trigger;
 * the text tests compare whole Turkish sentences, so a change of wording must be made here too.
 */
import { expect, test } from 'vitest'
import type { LoyaltyRule } from '@/services/api/loyalty'
import { LoyaltyCalculationMode as Mode, LoyaltyTriggerType as Trigger } from '@/services/enums/loyalty'
import { type LoyaltyRuleFormValues, loyaltyRuleToForm, validateLoyaltyRuleForm, withTriggerType } from './ruleForm'
import { loyaltyRuleDetails, loyaltyRuleSummary } from './ruleTexts'

/**
 * Starts from a new rule and adds the two values it lacks to be valid, a name and points. The
 * spaces around the name let the request test show that it is trimmed.
 */
const form = (fields: Partial<LoyaltyRuleFormValues>) => ({
  ...loyaltyRuleToForm(null),
  name: ' Hoş geldin ',
  points: '10',
  ...fields,
})

/**
 * These fragments are spread into both form values and stored rules, so they hold only fields that
 * the two types share.
 */
const perAmount = { calculationMode: Mode.PerAmount }
const streak = { triggerType: Trigger.AppointmentStreak }
const sale = { triggerType: Trigger.ProductSale }

// toEqual compares the whole errors object, so a row also fails if a second, unexpected error
// turns up. That is why each row breaks a single rule.
test.each<[Partial<LoyaltyRuleFormValues>, object]>([
  [{ name: ' ' }, { name: 'Kural adı zorunludur.' }],
  [{ points: '' }, { points: "Puan 0'dan büyük olmalıdır." }],
  [{ points: '100001' }, { points: 'Puan en fazla 100.000 olabilir.' }],
  [perAmount, { amountStep: 'Tutar başına puan için tutar adımı (ör. her 100 TL) zorunludur.' }],
  [{ ...perAmount, amountStep: 0 }, { amountStep: 'Tutar adımı en az 0,01 olmalıdır.' }],
  [streak, { streakCount: 'Seri kuralı için ardışık randevu sayısı zorunludur.' }],
  [{ ...streak, streakCount: '51' }, { streakCount: 'Ardışık randevu sayısı 2 ile 50 arasında olmalıdır.' }],
  [{ ...sale, productFilterKind: 'product' }, { productFilter: 'Ürün seçin ya da "Tüm ürünler"i işaretleyin.' }],
  [
    { maxAwardsPerCustomer: '0' },
    { maxAwardsPerCustomer: 'Müşteri başına kazanım sınırı 1 ile 1000 arasında olmalıdır.' },
  ],
  [{ validFrom: '2026-05-02', validTo: '2026-05-01' }, { validTo: 'Geçerlilik bitişi başlangıçtan önce olamaz.' }],
])('a rule with %o is refused', (fields, errors) =>
  expect(validateLoyaltyRuleForm(form(fields))).toEqual({ kind: 'refused', errors }),
)

// Fills in fields that a product sale doesn't use. The streak of "99" is over the maximum of 50,
// yet the form must pass because that field is hidden.
test('a rule sends only what its trigger and mode use', () => {
  const checked = validateLoyaltyRuleForm(
    form({
      ...sale,
      minAmount: 0,
      amountStep: 5,
      streakCount: '99',
      serviceId: 's1',
      productId: 'p1',
      productCategoryId: 'c1',
      productFilterKind: 'category',
      validFrom: '2026-05-01',
      validTo: '2026-05-01',
    }),
  )
  // The category filter sends c1 and drops p1, the amount step of 5 is dropped because the mode is
  // FixedPerEvent, and the minimum of 0 becomes null. Equal start and end dates are accepted.
  expect(checked).toEqual({
    kind: 'ready',
    request: {
      name: 'Hoş geldin',
      description: null,
      triggerType: Trigger.ProductSale,
      calculationMode: Mode.FixedPerEvent,
      points: 10,
      amountStep: null,
      minAmount: null,
      streakCount: null,
      serviceId: null,
      productCategoryId: 'c1',
      productId: null,
      maxAwardsPerCustomer: null,
      validFrom: '2026-05-01',
      validTo: '2026-05-01',
      isActive: true,
      onlineChannelGroup: null,
    },
  })
})

// PerUnit is allowed for a product sale and an online order but not for a completed appointment,
// so the second change must fall back.
test('a new trigger keeps the calculation mode if it supports it', () => {
  const perUnit = form({ ...sale, calculationMode: Mode.PerUnit })
  expect(withTriggerType(perUnit, Trigger.OnlineOrder).calculationMode).toBe(Mode.PerUnit)
  expect(withTriggerType(perUnit, Trigger.AppointmentCompleted).calculationMode).toBe(Mode.FixedPerEvent)
})

/**
 * A stored rule with no conditions, so that loyaltyRuleDetails lists just what a test adds.
 */
const rule = (fields: Partial<LoyaltyRule>): LoyaltyRule => ({
  id: 'r1',
  name: 'Kural',
  description: null,
  triggerType: Trigger.AppointmentCompleted,
  calculationMode: Mode.FixedPerEvent,
  points: 5,
  amountStep: null,
  minAmount: null,
  streakCount: null,
  serviceId: null,
  productCategoryId: null,
  productId: null,
  maxAwardsPerCustomer: null,
  validFrom: null,
  validTo: null,
  isActive: true,
  onlineChannelGroup: null,
  awardCount: 0,
  pointsAwarded: 0,
  ...fields,
})

// Rows without points of their own show the 5 from the helper. The third has no amount step and
// must show "?" in its place.
test.each<[Partial<LoyaltyRule>, string]>([
  [{ points: 100_000 }, 'Randevu başına 100.000 puan'],
  [{ ...perAmount, amountStep: 99.5 }, "Her 99,5 TL'ye 5 puan"],
  [perAmount, "Her ? TL'ye 5 puan"],
  [{ calculationMode: Mode.PerUnit }, 'Ürün adedi başına 5 puan'],
  [{ ...streak, streakCount: 3 }, '3 ardışık randevuda 5 puan'],
])('%o reads "%s"', (fields, summary) => expect(loyaltyRuleSummary(rule(fields))).toBe(summary))

// The date carries a time to show that the time isn't displayed. Channel 2 comes without a name,
// so its label must be found in ONLINE_CHANNEL_GROUPS.
test('the conditions of a rule are listed one after another', () => {
  const fields = { triggerType: Trigger.OnlineOrder, minAmount: 250, validFrom: '2026-01-02T00:00:00' }
  expect(loyaltyRuleDetails(rule({ ...fields, onlineChannelGroup: 2, maxAwardsPerCustomer: 1 }))).toEqual([
    'Kanal: QR Menü',
    'En az 250 TL',
    'Müşteri başına yalnız 1 kez',
    'Başlangıç: 02.01.2026',
  ])
})
