/*
 * Reports an owner's courier orders by delivery zone and by neighbourhood. The handler reads the
 * orders of the window once, groups them in two ways and runs the same metrics over each group and
 * over the whole, so rows and totals follow one set of rules. Profit, basket and delivery time
 * come from delivered orders; cancelled and pending ones add counts and amounts of their own.
 */
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Call } from '../../call'
import { feature, get } from '../../feature'
import type { Tenant } from '../../people'
import { deliveryZones } from '../courier/deliveryZones'
import { byOutcome, moneyOf, totalMoney } from '../courier/orderMoney'
import type { DemoCourierOrder } from '../courier/orderProgress'
import { ordersWithin, reportWindow } from './windows'

const NEIGHBOURHOOD_LIMIT = 500
/**
 * Group key of orders without a zone or a neighbourhood. The rows replace it with null or a label.
 */
const NOWHERE = '-'

/**
 * An order without a delivery time gives an empty array, which flatMap drops. It therefore stays
 * out of the average and its sample count instead of counting as zero minutes.
 */
const minutesOf = ({ createdAt, actualDeliveryTime }: DemoCourierOrder) =>
  actualDeliveryTime ? (Date.parse(actualDeliveryTime) - Date.parse(createdAt)) / 60_000 : []

/**
 * Also takes a list without deliveries: the basket is then 0 and the delivery time null, and
 * neither divides by zero.
 */
function metrics(tenant: Tenant, orders: DemoCourierOrder[]) {
  const { delivered, cancelled, pending } = byOutcome(orders)
  const money = totalMoney(delivered.map(order => moneyOf(tenant, order)))
  const minutes = delivered.flatMap(minutesOf)
  const amount = (of: DemoCourierOrder[]) => sumMoney(of.map(({ totalAmount }) => totalAmount))
  return {
    orderCount: orders.length,
    deliveredOrderCount: delivered.length,
    cancelledOrderCount: cancelled.length,
    pendingOrderCount: pending.length,
    gross: money.gross,
    discount: money.discount,
    platformCommission: money.commission,
    courierCost: money.courierCost,
    deliveryFeeRevenue: sumMoney(delivered.map(({ deliveryFee }) => deliveryFee)),
    netProfit: money.net,
    averageBasket: delivered.length > 0 ? roundTo(money.gross / delivered.length, 2) : 0,
    averageDeliveryMinutes:
      minutes.length > 0 ? roundTo(minutes.reduce((sum, time) => sum + time, 0) / minutes.length, 1) : null,
    deliveryTimeSampleCount: minutes.length,
    cancelledAmount: amount(cancelled),
    pendingAmount: amount(pending),
  }
}

function zonePerformance({ tenant, query }: Call) {
  const window = reportWindow(query)
  const orders = ordersWithin(tenant, window)
  // The name comes from an order of the group, so a zone that has since been deleted still shows
  // one.
  const zones = Array.from(
    groupBy(orders, ({ zoneId }) => zoneId ?? NOWHERE),
    ([id, own]) => ({
      zoneId: id === NOWHERE ? null : id,
      zoneName: id === NOWHERE ? 'Bölgesiz' : own[0]?.zoneName,
      isUnzoned: id === NOWHERE,
      isDeletedZone: id !== NOWHERE && !deliveryZones(tenant).find(id),
      ...metrics(tenant, own),
    }),
  )
  const neighborhoods = Array.from(
    groupBy(orders, ({ neighbourhood }) => neighbourhood || NOWHERE),
    ([name, own]) => ({
      label: name === NOWHERE ? 'Adressiz' : name,
      isUnknown: name === NOWHERE,
      ...metrics(tenant, own),
    }),
  ).sort((a, b) => b.orderCount - a.orderCount)
  // The totals use all orders, so they still include the neighbourhoods that the limit cuts off.
  // Those are the ones with the fewest orders, because the rows are sorted first.
  return {
    ...window,
    zones,
    neighborhoods: neighborhoods.slice(0, NEIGHBOURHOOD_LIMIT),
    totals: metrics(tenant, orders),
    hasAnyZone: deliveryZones(tenant).all.length > 0,
    neighborhoodRowsTruncated: neighborhoods.length > NEIGHBOURHOOD_LIMIT,
    neighborhoodRowLimit: NEIGHBOURHOOD_LIMIT,
  }
}

feature({ for: ['SalonOwner'], routes: get('/courier/reports/zone-performance', zonePerformance) })
