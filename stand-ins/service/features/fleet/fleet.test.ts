/*
 * Checks the fee calculation alone, then follows fleet orders through the service as the reseller,
 * the restaurant's owner and the admin see them. The later tests share one service, so its data
 * carries over from test to test: the fee tiers saved in the first still apply in the others. The
 * last test must stay last, because it takes the restaurant away from its reseller.
 */
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '@/services/enums/courier'
import { customerCancels, customerOrders } from '../../demo/courier'
import { tenants, users } from '../../people'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { feeFor } from './fleetFees'

/**
 * Listed from the widest reach to the narrowest, so feeFor passes only if it orders the tiers
 * itself.
 */
const tiers = [
  { upToKm: null, fee: 90 },
  { upToKm: 7.5, fee: 60 },
  { upToKm: 3, fee: 40 },
]
// A limit includes its own distance: 3 km costs 40, while 3.1 km moves on to the 7.5 km tier.
// slice(1) drops the tier without a limit, so 12 km finds no tier and falls back to the base fee
// of 50, as an unknown distance does.
test.each([
  [3, tiers, 40],
  [3.1, tiers, 60],
  [12, tiers, 90],
  [12, tiers.slice(1), 50],
  [null, tiers, 50],
])('%s km', (distance, of, fee) => expect(feeFor({ baseFee: 50, tiers: of }, distance)).toBe(fee))

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const fleet = clientOf(service, people.reseller)
const owner = clientOf(service, people.owner)
const feePath = `/fleet/manage/restaurant-fees/${restaurant.id}`
/**
 * The order starts with the restaurant's fee of 75. The change to SearchingCourier is what hands
 * it to the fleet, which may replace that fee.
 */
const offer = async (details = {}) => {
  const order = customerOrders(service, restaurant, { AYRAN: 1 }, { distanceKm: 2, courierFee: 75, ...details })
  await owner.put(`/courier/orders/${order.id}/status`, { status: CourierOrderStatus.SearchingCourier })
  return { order, path: `/fleet/manage/orders/${restaurant.id}/${order.id}` }
}

test('board, list and both reports agree on what an order costs and who brings it', async () => {
  // Gives the same money from three reports: what couriers are still owed, what they earned, and
  // what this restaurant owes. A restaurant without deliveries has no row, hence the 0.
  const report = async () => {
    const [summary, couriers, restaurants] = await Promise.all(
      ['summary', 'couriers', 'restaurants'].map(async name => (await fleet.get(`/fleet/reports/${name}`)).data),
    )
    const own = (row: { tenantId: string }) => row.tenantId === restaurant.id
    const earned = couriers.reduce((sum: number, { earnings }: { earnings: number }) => sum + earnings, 0)
    return [summary.pendingCourierPayments, earned, restaurants.find(own)?.feesOwedToFleet ?? 0]
  }
  // The demo data may hold deliveries already, so the test compares growth and not totals.
  const before = await report()
  // Must be saved before the offer, because the fee is fixed when the fleet takes the order: 2 km
  // falls in the 3 km tier, so 75 becomes 40.
  await fleet.put(feePath, { baseFee: 50, isActive: true, tiers })
  const { order, path } = await offer()
  expect((await fleet.get(path)).data).toMatchObject({ status: 3, courierFee: 40 })

  const { items } = (await fleet.get('/fleet/couriers?onlineOnly=true')).data
  const [courier] = items
  await fleet.post(`${path}/assign`, { fleetCourierId: courier.id })
  expect((await owner.get(`/courier/orders/${order.id}`)).data.value).toMatchObject({
    status: CourierOrderStatus.CourierAssigned,
    assignedCourierName: courier.fullName,
    courierFee: 40,
  })
  // The courier still carries the order, so the removal is refused.
  expect((await fleet.delete(`/fleet/couriers/${courier.id}`)).status).toBe(409)
  await fleet.post(`${path}/status`, { newStatus: CourierOrderStatus.Delivered })
  expect((await report()).map((amount, index) => amount - before[index])).toEqual([40, 40, 40])

  // Counts just the deliveries that the call itself marks, so a second call finds none left.
  const pay = async () => (await fleet.post(`/fleet/reports/couriers/${courier.id}/mark-paid`, {})).data.affected
  expect(await pay()).toBeGreaterThan(0)
  expect(await pay()).toBe(0)
})

test("a fleet loses an order that the customer cancels or that one of the restaurant's own couriers takes", async () => {
  const cancelled = await offer()
  customerCancels(service, restaurant, cancelled.order)
  // The answer is 409 and not 404: the cancelled order is still among the fleet's jobs but can't
  // move any more.
  expect(outcome(await fleet.post(`${cancelled.path}/status`, { newStatus: 9 }))).toEqual([409, 'ORDER_STATE_CHANGED'])

  const taken = await offer()
  const own = (await owner.get('/courier/couriers?isOnline=true')).data.items
  const free = own.find(({ isAvailable }: { isAvailable: boolean }) => isAvailable)
  await owner.put(`/courier/orders/${taken.order.id}/assign-courier`, { courierId: free.id })
  // Once the restaurant's own courier has the order, it's no longer a job of the fleet, so the
  // lookup itself fails.
  expect((await fleet.get(taken.path)).status).toBe(404)
})

test("no reseller can read or change another one's data", async () => {
  const { path } = await offer()
  const couriers = (await fleet.get('/fleet/couriers')).data.items
  const admin = clientOf(service, people.admin)
  const { items } = (await admin.get('/resellers?search=ege-yazilim')).data
  // The other reseller must be a fleet too. Otherwise ownFleet would answer 403 and the test would
  // never reach the checks on ownership.
  await admin.put(`/resellers/${items[0].id}`, { ...items[0], isCourierFleet: true })
  const account = { firstName: 'Ada', lastName: 'Ege', email: 'ada@egeyazilim.test', password: 'demo1234' }
  const { id } = (await admin.post(`/resellers/${items[0].id}/admins`, account)).data
  const other = clientOf(service, users(service).get(id))
  const refused = await Promise.all([
    other.get(path),
    other.post(`${path}/status`, { newStatus: 11 }),
    other.put(feePath, { baseFee: 0, isActive: true, tiers: [] }),
    other.delete(`/fleet/couriers/${couriers[0].id}`),
    other.get(`/tenants/${restaurant.id}`),
  ])
  expect(refused.map(({ status }) => status)).toEqual([404, 404, 404, 404, 404])
  expect((await other.get('/fleet/reports/couriers')).data).toEqual([])

  // A business must leave its reseller before another one can take it.
  const assign = `/resellers/${items[0].id}/tenants/${restaurant.id}`
  expect(outcome(await admin.put(assign))).toEqual([409, 'TENANT_ALREADY_ASSIGNED'])
  await admin.delete(`/resellers/${tenants(service).get(restaurant.id).resellerId}/tenants/${restaurant.id}`)
  // Current jobs come from the reseller's present restaurants, so the order disappears for the
  // fleet as soon as the restaurant leaves.
  expect((await fleet.get(path)).status).toBe(404)
  expect((await admin.put(assign)).status).toBeLessThan(300)
})
