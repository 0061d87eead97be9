/*
 * Reports the money from courier orders that came through a platform connection: a list of orders,
 * a settlement per day and a ledger per connection. ofPlatforms first narrows the orders to those
 * with a connection and applies the requested filters. moneyOf then splits an order into gross,
 * discount, commission, courier cost and net, and byOutcome separates delivered orders from
 * cancelled and pending ones. Only delivered orders enter the settlement and the receivable
 * amounts. Nothing is stored; the figures are worked out for each request.
 */
import {
  COURIER_ORDER_STATUS_LABELS,
  EXTERNAL_PLATFORM_LABELS,
  INTEGRATION_PLATFORM_LABELS,
  type IntegrationPlatform,
} from '@/services/enums/courier'
import { turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get } from '../../feature'
import type { Tenant } from '../../people'
import { byOutcome, moneyOf, totalMoney } from '../courier/orderMoney'
import type { DemoCourierOrder } from '../courier/orderProgress'
import { courierConnections } from '../menu/platformMenus'
import { PLATFORMS, platformList } from './platforms'
import { ordersAsked, ordersWithin, reportWindow } from './windows'

/** Taken from the order, because its connection may have been deleted. */
const platformOf = ({ externalPlatform }: DemoCourierOrder): IntegrationPlatform | undefined =>
  platformList().find(({ platform }) => PLATFORMS[platform].source === externalPlatform)?.platform

/**
 * Query values are text, so the platform's enum value is compared as a string. An order whose
 * platform is not in the list matches no platform filter but passes when none is set.
 */
function ofPlatforms(orders: DemoCourierOrder[], query: URLSearchParams) {
  const [platform, connection] = [query.get('platform'), query.get('connectionId')]
  return orders.filter(
    order =>
      order.connectionId &&
      (!platform || String(platformOf(order)) === platform) &&
      (!connection || order.connectionId === connection),
  )
}

/**
 * Uses the label of the order's external platform when no integration platform corresponds to it.
 */
const platformName = (order: DemoCourierOrder) => {
  const platform = platformOf(order)
  return platform ? INTEGRATION_PLATFORM_LABELS[platform] : EXTERNAL_PLATFORM_LABELS[order.externalPlatform]
}

/**
 * Lists orders of every outcome, unlike the settlement, so its amounts need not add up to the
 * settlement's totals. The filter has already made a new array, so sorting does not reorder the
 * source.
 */
const platformOrders = ({ tenant, query }: Call) =>
  ofPlatforms(ordersAsked(tenant, query), query)
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
    .map(order => {
      const { gross, discount, commission, courierCost, net } = moneyOf(tenant, order)
      const { id, orderNo, customerName, status, createdAt } = order
      return {
        id,
        orderNo,
        externalPlatform: platformOf(order),
        platformName: platformName(order),
        customerName,
        totalAmount: gross,
        discountAmount: discount,
        platformCommissionAmount: commission,
        courierFee: courierCost,
        net,
        status,
        statusName: COURIER_ORDER_STATUS_LABELS[status],
        createdAt,
      }
    })

/**
 * Serves both a single day and the overall totals, which keeps their fields and rules the same.
 */
function settle(tenant: Tenant, orders: DemoCourierOrder[]) {
  const money = totalMoney(orders.map(order => moneyOf(tenant, order)))
  const { gross, discount, commission: platformCommission, courierCost: courierFee, net } = money
  return { orderCount: orders.length, gross, discount, platformCommission, courierFee, net }
}

/** The platforms' debts for each day's deliveries. */
function settlement({ tenant, query }: Call) {
  const { delivered } = byOutcome(ofPlatforms(ordersAsked(tenant, query), query))
  // An order belongs to the Turkish day on which it was created, not delivered: one placed at
  // 23:50 and delivered after midnight counts for the earlier day. The newest day comes first.
  const days = [...groupBy(delivered, ({ createdAt }) => turkeyDayOf(createdAt))].sort(([a], [b]) => b.localeCompare(a))
  return {
    items: days.map(([date, orders]) => ({ date, ...settle(tenant, orders) })),
    totals: settle(tenant, delivered),
  }
}

/**
 * Takes the amount from the order itself. It serves cancelled and pending orders, for which no
 * commission is worked out.
 */
const amountOf = (orders: DemoCourierOrder[]) => sumMoney(orders.map(({ totalAmount }) => totalAmount))

function receivable(tenant: Tenant, connectionId: string, orders: DemoCourierOrder[]) {
  // The connection may have been deleted while its orders remain. The platform is then taken from
  // the first order, and a fixed label replaces the name.
  const connection = courierConnections(tenant).find(connectionId)
  const [first] = orders
  const { delivered, cancelled, pending } = byOutcome(orders)
  const money = delivered.map(order => moneyOf(tenant, order))
  const { gross, commission } = totalMoney(money)
  // Counts delivered orders by where their commission came from, so a reader can see how much of
  // the sum rests on a rate or lacks a commission.
  const count = (wanted: string) => money.filter(({ source }) => source === wanted).length
  // The receivable is gross less commission; discount and courier cost are not subtracted. A gross
  // of 1000 with a commission of 150 gives 850. A commission rate of 0 is reported as null, the
  // same as no rate.
  return {
    platform: connection?.platform ?? (first && platformOf(first)),
    connectionId,
    connectionName: connection?.displayName || connection?.platformName || 'Silinmiş bağlantı',
    platformName: first && platformName(first),
    deliveredOrderCount: delivered.length,
    gross,
    commission,
    netReceivable: sumMoney([gross, -commission]),
    cancelledOrderCount: cancelled.length,
    cancelledAmount: amountOf(cancelled),
    pendingOrderCount: pending.length,
    pendingAmount: amountOf(pending),
    commissionFromOrderCount: count('order'),
    commissionFromRateCount: count('rate'),
    commissionMissingCount: count('missing'),
    fallbackCommissionRate: connection?.commissionRate || null,
  }
}

function platformLedger({ tenant, query }: Call) {
  const window = reportWindow(query)
  // Grouped by connection, so two connections to one platform get separate rows, and a connection
  // without orders in the window gets none.
  const connections = groupBy(ofPlatforms(ordersWithin(tenant, window), query), ({ connectionId }) => connectionId)
  const receivables = Array.from(connections, ([id, orders]) => receivable(tenant, id, orders))
  // Adds up the finished rows, so the totals agree with the rows shown.
  const total = (field: 'gross' | 'commission' | 'netReceivable') => sumMoney(receivables.map(row => row[field]))
  const count = (field: 'deliveredOrderCount' | 'cancelledOrderCount' | 'pendingOrderCount') =>
    receivables.reduce((sum, row) => sum + row[field], 0)
  return {
    ...window,
    receivables,
    receivableTotals: {
      deliveredOrderCount: count('deliveredOrderCount'),
      gross: total('gross'),
      commission: total('commission'),
      netReceivable: total('netReceivable'),
      cancelledOrderCount: count('cancelledOrderCount'),
      pendingOrderCount: count('pendingOrderCount'),
    },
    statementsAvailable: false,
  }
}

feature({
  module: 'courier',
  routes: [get('/courier/integrations/orders', platformOrders), get('/courier/integrations/settlement', settlement)],
})

// Registered apart from the two routes above because the ledger is limited to the SalonOwner role,
// while those belong to the courier module.
feature({ for: ['SalonOwner'], routes: get('/courier/platform-ledger', platformLedger) })
