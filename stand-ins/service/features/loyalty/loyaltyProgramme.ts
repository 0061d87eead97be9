/*
 * Serves the loyalty settings, rules and customers' points over the API. Customer routes read
 * balances and spend points, while changing settings or rules and correcting points by hand are in
 * a second group for salon owners. Awards themselves are made elsewhere; here they are counted to
 * describe a rule and to lock its trigger. Manual changes pass through changePoints, which checks
 * the new balance before it books a movement.
 */
import { LoyaltyTransactionType as Kind, LoyaltyTriggerType as Trigger } from '@/services/enums/loyalty'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { pageOf } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { overlay } from '../../tables'
import { customers } from '../customers/customers'
import { salonServices } from '../salon/salonServices'
import {
  addPointMovement,
  loyaltyRules,
  pointMovements,
  pointMovementsOf,
  pointsOf,
  programme,
  type Rule,
  sumPoints,
} from './loyalty'

/**
 * The satisfies clause makes the type check fail when a kind has no name here.
 */
const KIND_NAMES = {
  [Kind.Earn]: 'Kazanım',
  [Kind.Redeem]: 'Kullanım',
  [Kind.Adjustment]: 'Düzeltme',
  [Kind.Reversal]: 'Geri alma',
} satisfies Record<Kind, string>

/**
 * Reversed awards are included, so a rule stays locked, and its count stays up, after its points
 * were taken back.
 */
const awardsOf = (tenant: Tenant, rule: Rule) =>
  pointMovements(tenant).all.filter(({ ruleId, type }) => ruleId === rule.id && type === Kind.Earn)

function viewRule(tenant: Tenant, rule: Rule) {
  const awards = awardsOf(tenant, rule)
  return {
    ...rule,
    serviceName: rule.serviceId && (salonServices(tenant).find(rule.serviceId)?.name ?? null),
    awardCount: awards.length,
    pointsAwarded: sumPoints(awards),
    isTriggerLocked: awards.length > 0,
  }
}

const settingsOf = (tenant: Tenant) => ({
  isEnabled: programme(tenant).single.isEnabled,
  activeRuleCount: loyaltyRules(tenant).all.filter(({ isActive }) => isActive).length,
})

/**
 * Built once for a request, so that naming the movements of a page needs no search through the
 * rules for each row.
 */
const namesOfRules = (tenant: Tenant) => new Map(loyaltyRules(tenant).all.map(({ id, name }) => [id, name]))

function summary({ tenant, query }: Call, customerId: string) {
  if (!customers(tenant).find(customerId)) throw new Refusal(404, 'Müşteri bulunamadı.', 'CUSTOMER_NOT_FOUND')
  const movements = pointMovementsOf(tenant, customerId)
  const ofKind = (wanted: Kind) => movements.filter(({ type }) => type === wanted)
  const ruleNames = namesOfRules(tenant)
  // Sorts a copy by moment, because seeded and backdated movements needn't be in time order in the
  // table.
  const newestFirst = movements.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))
  const page = pageOf(newestFirst, query)
  // The balance and totals cover the customer's whole history and not just the page. Redeemed
  // points are stored as negative and shown as positive. A movement whose rule no longer exists
  // gets a null name.
  return {
    ...page,
    customerId,
    balance: sumPoints(movements),
    totalEarned: sumPoints(ofKind(Kind.Earn)),
    totalRedeemed: -sumPoints(ofKind(Kind.Redeem)),
    isProgramEnabled: programme(tenant).single.isEnabled,
    items: page.items.map(movement => ({
      ...movement,
      typeName: KIND_NAMES[movement.type],
      ruleName: ruleNames.get(movement.ruleId ?? '') ?? null,
    })),
  }
}

/** Books points that an employee spends or corrects by hand. */
function changePoints({ tenant, user, body }: Call, customerId: string, type: Kind, points: number) {
  if (!programme(tenant).single.isEnabled)
    throw conflict('Müşteri sadakat programı kapalı.', 'LOYALTY_PROGRAM_DISABLED')
  // The points arrive signed, so this is the balance after the change.
  const balance = pointsOf(tenant, customers(tenant).get(customerId).id) + points
  // Refuses only a subtraction that ends below zero. A balance of -40 can still be corrected by 10
  // to -30, while taking away 1 is refused.
  if (points < 0 && balance < 0) throw conflict('Yetersiz puan.', 'INSUFFICIENT_POINTS')
  if (balance > 100_000_000) throw conflict('Puan bakiyesi en fazla 100.000.000 olabilir.', 'BALANCE_LIMIT_EXCEEDED')
  const description = body.textOrNull('description')
  addPointMovement(tenant, { customerId, type, points, description, createdByName: fullName(user) })
  return { balance }
}

// Redeeming takes the absolute value and negates it, so 30 and -30 in the request both spend 30
// points. It can't be used to add points.
feature({
  module: 'customers',
  routes: [
    get('/loyalty/settings', ({ tenant }) => settingsOf(tenant)),
    get('/loyalty/rules', ({ tenant }) => loyaltyRules(tenant).all.map(rule => viewRule(tenant, rule))),
    get('/customers/:id/loyalty', summary),
    post('/customers/:id/loyalty/redeem', (call, id) =>
      changePoints(call, id, Kind.Redeem, -Math.abs(call.body.number('points'))),
    ),
  ],
})

function findRule(tenant: Tenant, id: string) {
  const rule = loyaltyRules(tenant).find(id)
  if (!rule) throw new Refusal(404, 'Kural bulunamadı.', 'RULE_NOT_FOUND')
  return rule
}

function checkRule({ triggerType, onlineChannelGroup }: Rule) {
  // An online order rule without a channel would fit no order that names its channel, so it is
  // refused when saved.
  if (triggerType === Trigger.OnlineOrder && !onlineChannelGroup)
    throw new Refusal(400, 'Sipariş kanalını seçin.', 'ONLINE_CHANNEL_REQUIRED')
}

feature({
  for: ['SalonOwner'],
  routes: [
    put('/loyalty/settings', ({ tenant, body }) => {
      programme(tenant).single.isEnabled = body.flag('isEnabled')
      return settingsOf(tenant)
    }),
    post('/loyalty/rules', ({ tenant, body }) => {
      // The creation moment is set after the request was read and replaces a value sent with it.
      // It matters because events before it earn nothing.
      const rule = { ...loyaltyRules(tenant).draft(body.raw), createdAt: new Date().toISOString() }
      checkRule(rule)
      return viewRule(tenant, loyaltyRules(tenant).add(rule))
    }),
    put('/loyalty/rules/:id', ({ tenant, body }, id) => {
      const rule = findRule(tenant, id)
      // Changes go into a copy. The stored rule is still needed for comparing triggers, and it
      // stays as it was when a check below fails.
      const changed = overlay({ ...rule }, loyaltyRules(tenant).blank, body.raw)
      checkRule(changed)
      // Sending the same trigger again is fine, and other fields can change after awards. Only a
      // different trigger is refused, as earlier movements were earned under the old one.
      if (changed.triggerType !== rule.triggerType && awardsOf(tenant, rule).length > 0)
        throw conflict('Puan kazandırmış kuralın tetikleyicisi değiştirilemez.', 'RULE_TRIGGER_LOCKED')
      return viewRule(tenant, loyaltyRules(tenant).change(id, changed))
    }),
    del('/loyalty/rules/:id', ({ tenant }, id) => loyaltyRules(tenant).remove(findRule(tenant, id).id)),
    post('/customers/:id/loyalty/adjust', (call, id) =>
      changePoints(call, id, Kind.Adjustment, call.body.number('points')),
    ),
  ],
})
