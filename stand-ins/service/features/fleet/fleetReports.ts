/*
 * Adds up a fleet's deliveries over a period and records which have been paid or settled. The
 * reports and both marking routes start from deliveriesIn, so the same days select the same
 * deliveries in each. The sums come from the orders on every request, and marking changes the
 * fleet record on the order, which is what the next summary reads.
 */
import { turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { allJobs, cashOf, type FleetJob, isDelivered, ownFleet } from './fleet'

interface Period {
  startDate?: string | null
  endDate?: string | null
}

/** Deliveries on these days, by the calendar in Turkey. An empty day leaves that end open. */
function deliveriesIn(call: Call, { startDate, endDate }: Period) {
  return allJobs(call.service, ownFleet(call)).filter(job => {
    // A delivered order without a delivery time counts on the day it was created. Both ends of the
    // period are included.
    const day = turkeyDayOf(job.order.actualDeliveryTime ?? job.order.createdAt)
    return isDelivered(job) && (!startDate || day >= startDate) && (!endDate || day <= endDate)
  })
}

/**
 * Reports take their days from the address and marking takes them from the body. A missing day
 * arrives as null in one and as empty text in the other, and deliveriesIn treats both as open.
 */
const askedPeriod = ({ query }: Call) => ({ startDate: query.get('startDate'), endDate: query.get('endDate') })
const sentPeriod = ({ body }: Call) => ({ startDate: body.text('startDate', ''), endDate: body.text('endDate', '') })

const feesOf = (jobs: FleetJob[]) => sumMoney(jobs.map(({ order }) => order.courierFee))
const cashIn = (jobs: FleetJob[]) => sumMoney(jobs.map(cashOf))
/**
 * Positive when the restaurant owes the fleet. A fee of 40 and 100 collected in cash give -60: the
 * fleet owes the restaurant 60.
 */
const netOf = (jobs: FleetJob[]) => sumMoney([feesOf(jobs), -cashIn(jobs)])

/**
 * An order can be delivered with no fleet courier named. It counts for the restaurant but earns
 * nobody anything.
 */
const withCourier = (jobs: FleetJob[]) => jobs.filter(({ fleet }) => fleet.courier)

/**
 * Picks the unmarked jobs before changing them, so affected counts new marks and repeating the
 * call gives 0. The records belong to the orders themselves, so the marks last.
 */
function mark(jobs: FleetJob[], field: 'isPaidToCourier' | 'isSettled') {
  const open = jobs.filter(({ fleet }) => !fleet[field])
  for (const { fleet } of open) fleet[field] = true
  return { affected: open.length }
}

feature({
  for: ['ResellerAdmin'],
  routes: [
    get('/fleet/reports/summary', call => {
      // The courier sums skip deliveries without a courier, while the cash and settlement sums
      // include them.
      const jobs = deliveriesIn(call, askedPeriod(call))
      return {
        totalDeliveries: jobs.length,
        totalCourierEarnings: feesOf(withCourier(jobs)),
        totalCashCollected: cashIn(jobs),
        pendingCourierPayments: feesOf(withCourier(jobs).filter(({ fleet }) => !fleet.isPaidToCourier)),
        pendingRestaurantSettlements: netOf(jobs.filter(({ fleet }) => !fleet.isSettled)),
      }
    }),
    get('/fleet/reports/couriers', call =>
      [...groupBy(withCourier(deliveriesIn(call, askedPeriod(call))), ({ fleet }) => fleet.courier?.id)].map(
        ([id, own]) => ({
          fleetCourierId: id,
          fullName: own[0]?.fleet.courier?.fullName,
          deliveries: own.length,
          earnings: feesOf(own),
          cashCollected: cashIn(own),
        }),
      ),
    ),
    get('/fleet/reports/restaurants', call =>
      [...groupBy(deliveriesIn(call, askedPeriod(call)), ({ tenant }) => tenant.id)].map(([id, own]) => ({
        tenantId: id,
        tenantName: own[0]?.tenant.name,
        deliveries: own.length,
        feesOwedToFleet: feesOf(own),
        cashCollectedByCouriers: cashIn(own),
        net: netOf(own),
      })),
    ),
    post('/fleet/reports/couriers/:id/mark-paid', (call, id) =>
      mark(
        deliveriesIn(call, sentPeriod(call)).filter(({ fleet }) => fleet.courier?.id === id),
        'isPaidToCourier',
      ),
    ),
    post('/fleet/reports/restaurants/:id/mark-settled', (call, id) =>
      mark(
        deliveriesIn(call, sentPeriod(call)).filter(({ tenant }) => tenant.id === id),
        'isSettled',
      ),
    ),
  ],
})
