/*
 * Decides which loyalty rules an event satisfies and books the points as movements. Selling and
 * booking code calls award after a paid event, takeBack when it is undone and breakStreaks when an
 * appointment falls through. A balance isn't stored: it is the sum of a customer's signed
 * movements, so corrections are made by adding rows. The same movements also tell whether a rule
 * has already paid for a source or reached its limit.
 */
import {
  LoyaltyOnlineChannelGroup as Channel,
  LoyaltyTransactionType as Kind,
  LoyaltyCalculationMode as Mode,
  LoyaltyTriggerType as Trigger,
} from '@/services/enums/loyalty'
import { turkeyDayOf } from '@/utils/days'
import { daysAgo } from '../../days'
import { DEMO_CUSTOMER_IDS } from '../../demo/customers'
import { feature } from '../../feature'
import type { Tenant } from '../../people'
import { type RowOf, table } from '../../tables'
import { describeCustomers } from '../customers/customers'
import { salonServices } from '../salon/salonServices'

/**
 * A single row for each tenant. While it is off, award does nothing.
 */
export const programme = table({ isEnabled: false })

/**
 * A null in a limiting field, such as serviceId, minAmount or validTo, means that the rule has no
 * such limit. The channel is the exception: a rule for online orders needs one to match an event's
 * channel.
 */
export const loyaltyRules = table({
  name: '',
  description: null as string | null,
  triggerType: Trigger.AppointmentCompleted,
  calculationMode: Mode.FixedPerEvent,
  points: 0,
  amountStep: null as number | null,
  minAmount: null as number | null,
  streakCount: null as number | null,
  serviceId: null as string | null,
  productCategoryId: null as string | null,
  productId: null as string | null,
  maxAwardsPerCustomer: null as number | null,
  validFrom: null as string | null,
  validTo: null as string | null,
  isActive: true,
  onlineChannelGroup: null as Channel | null,
  createdAt: '',
})
export type Rule = RowOf<typeof loyaltyRules>

/**
 * Points are signed: earning adds, redeeming and reversing subtract. An award that was taken back
 * keeps its points and is only marked, while a second row cancels it out.
 */
export const pointMovements = table({
  customerId: '',
  type: Kind.Earn,
  points: 0,
  isReversed: false,
  ruleId: null as string | null,
  description: null as string | null,
  /** The sale, order or appointment that earned the points. */
  sourceId: null as string | null,
  sourceTypeName: null as string | null,
  sourceLabel: null as string | null,
  createdAt: '',
  createdByName: null as string | null,
})
type Movement = RowOf<typeof pointMovements>

export const pointMovementsOf = (tenant: Tenant, customerId: string) =>
  pointMovements(tenant).all.filter(movement => movement.customerId === customerId)

export const sumPoints = (movements: Movement[]) => movements.reduce((total, { points }) => total + points, 0)

export const pointsOf = (tenant: Tenant, customerId: string) => sumPoints(pointMovementsOf(tenant, customerId))

describeCustomers({ figures: (tenant, { id }) => ({ loyaltyPoints: pointsOf(tenant, id) }) })

/**
 * The given fields come after the default moment and replace it. A createdAt key that is present
 * but undefined would replace it too, so callers have to leave the key out.
 */
export const addPointMovement = (tenant: Tenant, movement: Partial<Movement>) =>
  pointMovements(tenant).add({ createdAt: new Date().toISOString(), ...movement })

/** A paid purchase or appointment of a customer, for which rules may give points. */
export interface LoyaltyEvent {
  customerId: string
  /**
   * Streaks have no event of their own. Rules for them listen to completed appointments.
   */
  trigger: Exclude<Trigger, Trigger.AppointmentStreak>
  sourceId: string
  /** Name of the source's kind, such as "Fiş"; `sourceLabel` is its number. */
  sourceTypeName: string
  sourceLabel: string
  amount: number
  /**
   * Counts as 1 when missing, and is ignored when the event has lines.
   */
  quantity?: number
  serviceIds?: string[]
  lines?: { productId: string; productCategoryId: string; quantity: number; amount: number }[]
  channel?: Channel
  /** A moment, by default now. */
  happenedAt?: string
}

const OWN_CHANNELS = [Channel.QrMenu, Channel.Dulmaro]

/** Amount and quantity of the event that count for a rule; undefined when the rule doesn't apply. */
function countedShare(rule: Rule, event: LoyaltyEvent) {
  const { productId, productCategoryId, serviceId, onlineChannelGroup, minAmount } = rule
  // Keeps the lines that fit the rule's product and category. For an event without lines this
  // stays undefined, which differs from an empty list.
  const lines = event.lines?.filter(
    line =>
      (!productId || line.productId === productId) &&
      (!productCategoryId || line.productCategoryId === productCategoryId),
  )
  const total = (field: 'amount' | 'quantity') => lines?.reduce((counted, line) => counted + line[field], 0)
  // With lines, only the fitting ones count: 80 in the rule's category and 40 outside it give 80.
  // The event's own figures are used when it has no lines; an empty list gives 0 instead.
  const [amount, quantity] = [total('amount') ?? event.amount, total('quantity') ?? event.quantity ?? 1]
  // A rule for a product or category needs at least one fitting line. The minimum is compared with
  // the counted amount and not with the whole sale. A rule for OwnChannels also accepts the
  // channels in OWN_CHANNELS.
  const fits =
    (!(productId || productCategoryId) || Boolean(lines?.length)) &&
    (!serviceId || event.serviceIds?.includes(serviceId)) &&
    (event.trigger !== Trigger.OnlineOrder ||
      event.channel === onlineChannelGroup ||
      (onlineChannelGroup === Channel.OwnChannels && OWN_CHANNELS.some(channel => channel === event.channel))) &&
    amount >= (minAmount ?? 0)
  return fits ? { amount, quantity } : undefined
}

function isInForce(
  tenant: Tenant,
  rule: Rule,
  { customerId, sourceId, happenedAt = new Date().toISOString() }: LoyaltyEvent,
) {
  // The validity limits are days, both included, and are compared with the day in Turkey. The
  // rule's creation is compared as a full moment, so earlier events earn nothing.
  const day = turkeyDayOf(happenedAt)
  // Reversed awards are still of type Earn and stay in this list. So a source that was taken back
  // can't earn again by the same rule, and its award still counts towards the customer's maximum.
  const awards = pointMovementsOf(tenant, customerId).filter(
    ({ ruleId, type }) => ruleId === rule.id && type === Kind.Earn,
  )
  return (
    rule.isActive &&
    happenedAt >= rule.createdAt &&
    day >= (rule.validFrom ?? '') &&
    (!rule.validTo || day <= rule.validTo) &&
    awards.length < (rule.maxAwardsPerCustomer ?? Number.POSITIVE_INFINITY) &&
    !awards.some(award => award.sourceId === sourceId)
  )
}

/** Completed appointments in a row, by rule and customer. */
const streaks = table({ count: 0 })
const streakOf = (tenant: Tenant, ruleId: string, customerId: string) => {
  // The combined id gives each pair of rule and customer one counter, created at 0 on first use.
  const id = `${ruleId} ${customerId}`
  return streaks(tenant).find(id) ?? streaks(tenant).add({ id })
}

/** Resets the customer's streaks after a cancelled or missed appointment. */
export function breakStreaks(tenant: Tenant, customerId: string) {
  // Goes through the rules of any trigger. Counters of rules that aren't for streaks are set as
  // well, but earnedPoints doesn't read them.
  for (const { id } of loyaltyRules(tenant).all) streakOf(tenant, id, customerId).count = 0
}

/**
 * Not a pure calculation: for a streak rule it moves the counter, so it must be called once for an
 * event and not to preview points.
 */
function earnedPoints(tenant: Tenant, rule: Rule, event: LoyaltyEvent): number {
  const isStreak = rule.triggerType === Trigger.AppointmentStreak
  if (event.trigger !== (isStreak ? Trigger.AppointmentCompleted : rule.triggerType)) return 0
  // These checks come before the counter moves, so an appointment that doesn't fit the rule, or
  // falls outside its validity, leaves the streak unchanged.
  const counted = countedShare(rule, event)
  if (!counted || !isInForce(tenant, rule, event)) return 0
  if (isStreak) {
    const streak = streakOf(tenant, rule.id, event.customerId)
    streak.count++
    // With a streakCount of 3, the first two visits end here with counts 1 and 2. The third sets
    // the count back to 0 and goes on to the points.
    if (streak.count < (rule.streakCount ?? 0)) return 0
    streak.count = 0
  }
  // Only whole units and whole steps count: 2.5 units at 2 points give 4, and 250 with a step of
  // 100 at 5 points gives 10. Other modes give the rule's points once.
  if (rule.calculationMode === Mode.PerUnit) return Math.floor(counted.quantity) * rule.points
  if (rule.calculationMode === Mode.PerAmount) return Math.floor(counted.amount / (rule.amountStep ?? 1)) * rule.points
  return rule.points
}

/** Gives the points that an event earns by the rules in force. */
export function award(tenant: Tenant, event: LoyaltyEvent) {
  // Leaving here also keeps streaks from advancing while the programme is off.
  if (!programme(tenant).single.isEnabled) return
  // Rules are independent of each other, so one event can earn by several and gets a movement for
  // each.
  for (const rule of loyaltyRules(tenant).all) {
    const points = earnedPoints(tenant, rule, event)
    if (points === 0) continue
    const { customerId, sourceId, sourceTypeName, sourceLabel, happenedAt } = event
    const movement = { customerId, points, ruleId: rule.id, sourceId, sourceTypeName, sourceLabel }
    // Passes createdAt only when the event has a moment, because an undefined value would
    // overwrite the default in addPointMovement.
    addPointMovement(tenant, happenedAt ? { ...movement, createdAt: happenedAt } : movement)
  }
}

/** Takes back the points for a sale, order or appointment that was cancelled or refunded. */
export function takeBack(tenant: Tenant, sourceId: string) {
  // Skipping marked awards makes a repeated call harmless. The filtered list is separate from the
  // table, so the rows added below don't enter the loop.
  const earned = pointMovements(tenant).all.filter(
    movement => movement.sourceId === sourceId && movement.type === Kind.Earn && !movement.isReversed,
  )
  for (const movement of earned) {
    movement.isReversed = true
    // The new row keeps the customer, rule and source but not the id, the moment or the mark,
    // which belong to the original. Carrying createdAt over would date the reversal back to the
    // award.
    const { id, createdAt, isReversed, points, ...source } = movement
    addPointMovement(tenant, { ...source, type: Kind.Reversal, points: -points, description: 'İptal / iade' })
  }
}

feature({ seed: ({ restaurant }) => seedLoyalty(restaurant) })

function seedLoyalty(tenant: Tenant) {
  const { regular, inCredit } = DEMO_CUSTOMER_IDS
  // Has to come before the orders below, since award books nothing while the programme is off.
  programme(tenant).single.isEnabled = true
  // The oldest seeded order is 147 days old. Rules created after it would ignore it, hence the 200
  // days.
  const addRule = (rule: Partial<Rule>) => loyaltyRules(tenant).add({ createdAt: daysAgo(200), ...rule })
  addRule({
    name: "Her 100 TL'ye 5 puan",
    triggerType: Trigger.RestaurantOrder,
    calculationMode: Mode.PerAmount,
    points: 5,
    amountStep: 100,
  })
  addRule({ name: 'Dükkândan alışveriş', triggerType: Trigger.ProductSale, calculationMode: Mode.PerUnit, points: 2 })
  // Uses the default trigger and mode, a fixed number of points for a completed appointment. The
  // salon services must be there already for the rule to be tied to one.
  addRule({ name: 'Tadım randevusu', points: 20, serviceId: salonServices(tenant).all[0]?.id, maxAwardsPerCustomer: 1 })
  addRule({ name: 'Üç davet üst üste', triggerType: Trigger.AppointmentStreak, points: 100, streakCount: 3 })
  addRule({
    name: 'Paket siparişte hoş geldin',
    triggerType: Trigger.OnlineOrder,
    points: 25,
    maxAwardsPerCustomer: 1,
    minAmount: 250,
    onlineChannelGroup: Channel.OwnChannels,
    isActive: false,
  })

  const order = (customerId: string, number: number, days: number, amount: number) => {
    const source = { sourceId: `order-${number}`, sourceTypeName: 'Adisyon', sourceLabel: `A-${number}` }
    award(tenant, { customerId, trigger: Trigger.RestaurantOrder, amount, happenedAt: daysAgo(days), ...source })
  }
  const spend = (customerId: string, points: number, days: number, description: string) =>
    addPointMovement(tenant, {
      customerId,
      type: Kind.Redeem,
      points: -points,
      description,
      createdAt: daysAgo(days),
      createdByName: 'Selin Aydın',
    })
  // Starts with the oldest week, so movements are added in date order. Week 21 spends 600 and
  // earns 30 points, week 1 spends 200 and earns 10.
  for (let week = 21; week > 0; week--) order(regular, 1400 + week, week * 7, 180 + week * 20)
  spend(regular, 50, 40, 'Tatlı ikramı')
  spend(regular, 30, 12, 'Kahve ikramı')
  // Undoes the order of week 2: 220 had earned 10 points.
  takeBack(tenant, 'order-1402')
  order(inCredit, 1301, 60, 820)
  spend(inCredit, 40, 50, 'Tatlı ikramı')
  // The order of 820 earned 40 points, which were then spent. Taking them back brings these
  // movements to 40 - 40 - 40 = -40, an example of a balance below zero.
  takeBack(tenant, 'order-1301')
}
