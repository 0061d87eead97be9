/*
 * Checks that points are given once for an event, taken back once and earned by streaks, and that
 * a rule with awards keeps its trigger. Both tests share one service with the seeded rules, so the
 * expected numbers depend on the loyalty seed.
 */
import { expect, test } from 'vitest'
import { LoyaltyTriggerType as Trigger } from '@/services/enums/loyalty'
import { DEMO_CUSTOMER_IDS } from '../../demo/customers'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { award, breakStreaks, type LoyaltyEvent, loyaltyRules, pointsOf, takeBack } from './loyalty'

const service = createService()
const { restaurant, people } = service.demo
const { blank: customerId } = DEMO_CUSTOMER_IDS

test('points follow the rules in force, once for each event', () => {
  const sell = (sourceId: string, fields: Partial<LoyaltyEvent> = {}) => {
    const source = { sourceId, sourceTypeName: 'Fiş', sourceLabel: sourceId }
    award(restaurant, { customerId, trigger: Trigger.RestaurantOrder, amount: 250, ...source, ...fields })
    return pointsOf(restaurant, customerId)
  }
  // 250 at 5 points for each full 100 gives 10. The repeated s1 adds nothing, and 99 doesn't reach
  // the first step.
  expect([sell('s1'), sell('s1'), sell('s2', { amount: 99 })]).toEqual([10, 10, 10])
  // The moment lies before the rules were created, so no points are added.
  expect(sell('old', { happenedAt: '2020-01-01T00:00:00Z' })).toBe(10)
  takeBack(restaurant, 's1')
  // The second call finds the award already reversed. If it took the points again, the balance
  // would be -10.
  takeBack(restaurant, 's1')
  expect(pointsOf(restaurant, customerId)).toBe(0)

  // The empty service list keeps out rules tied to a service, which leaves the streak rule.
  const visit = (sourceId: string) => sell(sourceId, { trigger: Trigger.AppointmentCompleted, serviceIds: [] })
  visit('a1')
  visit('a2')
  breakStreaks(restaurant, customerId)
  // The break after a2 set the count back to 0, so a3, a4 and a5 make the three in a row. The
  // visit a6 starts a new streak, and the balance stays at 100.
  expect(['a3', 'a4', 'a5', 'a6'].map(visit)).toEqual([0, 0, 100, 100])
})

test('a rule that gave points keeps its trigger', async () => {
  // The first seeded rule gives points for restaurant orders. It has awards from the seed, so this
  // test doesn't need the one above.
  const [rule] = loyaltyRules(restaurant).all
  const owner = clientOf(service, people.owner)
  const answer = await owner.put(`/loyalty/rules/${rule?.id}`, { triggerType: Trigger.ProductSale })
  expect(outcome(answer)).toEqual([409, 'RULE_TRIGGER_LOCKED'])
})
