/*
 * Works out a restaurant's dashboard for one day and its report for a range of days. Both rest on
 * two helpers with different calendars: `takingsOf` counts money on the day it moved, `ordersOf`
 * counts orders on the day they were opened. An order opened before midnight and paid after it
 * therefore appears on two days. Further helpers split the sales by product, category, staff
 * member and platform. Each request calculates everything anew from the checks and courier orders.
 */
import { CourierOrderStatus } from '@/services/enums/courier'
import { PaymentMethod } from '@/services/enums/payments'
import { RESTO_TABLE_STATUS as TableStatus } from '@/services/enums/restaurant'
import { formatTime } from '@/utils/dates'
import { turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { roundMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get } from '../../feature'
import { fullName, type Tenant, users } from '../../people'
import { invalid } from '../../refusal'
import { sourceOf } from '../courier/courierOrders'
import { courierOrders, type DemoCourierOrder } from '../courier/orderProgress'
import { dishOf, menuCategories } from '../menu/menu'
import {
  type Check,
  type CheckPayment,
  CheckStatus,
  checks,
  dueOf,
  givenBackOf,
  isOpen,
  paidOf,
  totalOf,
} from './checks'
import { restoTables } from './restoTables'

/** A restaurant's figures, from the same checks and payments as its receipts. */

/** The first and the last Turkish day. */
type Days = readonly [from: string, to: string]

/**
 * Both ends count. Days are texts such as 2024-03-05, which sort in the order of time, so plain
 * comparison works. 22:30 UTC on 4 March is 01:30 on 5 March in Turkey and counts for the 5th. A
 * missing time is never within the range.
 */
const isWithin = ([from, to]: Days, time: string | null) => {
  const day = time && turkeyDayOf(time)
  return Boolean(day && from <= day && day <= to)
}

const METHODS = ['cash', 'card', 'transfer', 'cari'] as const

/**
 * The customer is tested first, so a payment on account is `cari` whatever its method says. What
 * is neither cash nor a bank transfer counts as `card`. Each payment thus falls under exactly one
 * method, and the four amounts add up to the total.
 */
function methodOf({ customerId, paymentMethod }: CheckPayment): (typeof METHODS)[number] {
  if (customerId) return 'cari'
  if (paymentMethod === PaymentMethod.Cash) return 'cash'
  return paymentMethod === PaymentMethod.BankTransfer ? 'transfer' : 'card'
}

const sumOf = (payments: CheckPayment[], isCounted: (payment: CheckPayment) => boolean = () => true) =>
  sumMoney(payments.filter(isCounted).map(({ amount }) => amount))

/**
 * Each method is present in the result, with 0 if nothing was paid. An amount can be negative: 100
 * in cash taken and 150 in cash given back on the same day make -50.
 */
const byMethod = (payments: CheckPayment[], paidBack: CheckPayment[] = []) =>
  Object.fromEntries(
    METHODS.map(method => {
      const isCounted = (payment: CheckPayment) => methodOf(payment) === method
      return [method, sumMoney([sumOf(payments, isCounted), -sumOf(paidBack, isCounted)])]
    }),
  )

/** Payments and refunds, each on the day on which the money moved. */
function takingsOf(tenant: Tenant, days: Days) {
  const all = checks(tenant).all
  const isCounted = ({ paidAt }: CheckPayment) => isWithin(days, paidAt)
  const taken = all.flatMap(({ payments }) => payments).filter(isCounted)
  // Counts checks, not payments: two refunds of one check on the same day are one reversal. Only
  // their amounts are added up separately.
  const reversed = all.filter(check => givenBackOf(check).some(isCounted))
  const paidBack = reversed.flatMap(givenBackOf).filter(isCounted)
  const [grossRevenue, reversalAmount] = [sumOf(taken), sumOf(paidBack)]
  // A refund lowers the day on which it was paid out, not the day of the sale. 500 taken today and
  // 80 given back for yesterday's check make 420 today, and yesterday stays as it was.
  const netRevenue = sumMoney([grossRevenue, -reversalAmount])
  return {
    revenue: { grossRevenue, reversalAmount, netRevenue },
    reversalCount: reversed.length,
    payments: byMethod(taken, paidBack),
    grossPayments: byMethod(taken),
    reversalSummary: {
      count: reversed.length,
      amount: reversalAmount,
      cash: sumOf(paidBack, ({ part }) => Boolean(part?.cashRegisterId)),
      bank: sumOf(paidBack, ({ part }) => Boolean(part?.bankAccountId)),
      onAccount: sumOf(paidBack, ({ customerId }) => customerId !== null),
      unmatched: sumOf(paidBack, ({ part, customerId }) => !part && !customerId),
    },
  }
}

/** Orders count on the day on which they were opened. Platform orders are counted separately. */
function ordersOf(tenant: Tenant, days: Days) {
  const opened = checks(tenant).all.filter(
    ({ documentDate, isExternalOrder }) => !isExternalOrder && isWithin(days, documentDate),
  )
  const completed = opened.filter(({ orderStatus }) => orderStatus === CheckStatus.Paid)
  // Serves the average only; the revenue that the dashboard and the report show comes from
  // `takingsOf`.
  const revenue = sumMoney(completed.map(totalOf))
  const cancelledOrders = opened.filter(({ orderStatus }) => orderStatus === CheckStatus.Cancelled).length
  // Without completed orders the division would give NaN. Otherwise the average is rounded: 250
  // over 3 orders is 83.33.
  const averageOrderValue = completed.length > 0 ? roundMoney(revenue / completed.length) : 0
  return { opened, completed, counts: { cancelledOrders, averageOrderValue } }
}

type Line = Check['lines'][number]

/** Sales by name, the highest revenue first. */
function salesBy(orders: Check[], nameOf: (line: Line) => string) {
  // Lines that belong to a parent line add neither quantity nor revenue of their own.
  const lines = orders.flatMap(order => order.lines.filter(({ parentLineId }) => !parentLineId))
  return [...groupBy(lines, nameOf)]
    .map(([name, sold]) => ({
      name,
      quantity: sold.reduce((sum, { quantity }) => sum + quantity, 0),
      revenue: sumMoney(sold.map(({ lineTotal }) => lineTotal)),
    }))
    .sort((a, b) => b.revenue - a.revenue)
}

/**
 * A line without a product, a product without a dish and a dish without a named category all end
 * up in the same group, so no sale drops out of the breakdown.
 */
function categoryOf(tenant: Tenant, { productId }: Line) {
  const dish = productId && dishOf(tenant, productId)
  return (dish && menuCategories(tenant).find(dish.categoryId)?.name) || 'Diğer'
}

const sumTotals = (orders: DemoCourierOrder[]) => sumMoney(orders.map(({ totalAmount }) => totalAmount))

/** Deliveries count on the day on which they arrived, as their money does. */
function platformsOf(tenant: Tenant, days: Days) {
  const { Delivered, Cancelled } = CourierOrderStatus
  // A cancelled delivery counts on the day on which it was created, unlike one that arrived.
  // Orders still on their way match neither case and are left out.
  const counted = courierOrders(tenant).all.filter(
    ({ status, createdAt, actualDeliveryTime }) =>
      (status === Delivered && isWithin(days, actualDeliveryTime)) ||
      (status === Cancelled && isWithin(days, createdAt)),
  )
  return [...groupBy(counted, sourceOf)].map(([platform, all]) => {
    // The order of the statuses has to match the two names on the left. Both lists always exist,
    // though either may be empty: a platform with cancellations only has an `orderCount` of 0.
    const [kept, cancelled] = [Delivered, Cancelled].map(wanted => all.filter(({ status }) => status === wanted))
    return {
      platform,
      platformName: platform,
      orderCount: kept?.length,
      totalAmount: sumTotals(kept ?? []),
      cancelledOrderCount: cancelled?.length,
      cancelledAmount: sumTotals(cancelled ?? []),
    }
  })
}

/**
 * Takes no range, because it describes the present: the dashboard of a past date still shows what
 * is open now. `carriedOverCount` is the part that was opened before today.
 */
function openOrdersOf(tenant: Tenant, today: string) {
  const open = checks(tenant).all.filter(check => isOpen(check) && !check.isExternalOrder)
  return {
    count: open.length,
    totalAmount: sumMoney(open.map(totalOf)),
    collectedAmount: sumMoney(open.map(paidOf)),
    remainingAmount: sumMoney(open.map(dueOf)),
    carriedOverCount: open.filter(({ documentDate }) => turkeyDayOf(documentDate) < today).length,
  }
}

/**
 * Orders belong to the user who created the check. The dashboard passes completed orders only, so
 * a user with none is missing from the list.
 */
function staffPerformance({ service }: Call, orders: Check[]) {
  return [...groupBy(orders, ({ createdByUserId }) => createdByUserId)].map(([userId, own]) => ({
    name: fullName(users(service).get(userId)),
    orderCount: own.length,
    total: sumMoney(own.map(totalOf)),
  }))
}

function dashboard(call: Call) {
  const { tenant, query } = call
  const today = turkeyDayOf(new Date())
  // An empty `date` counts as missing, which `??` would not do.
  const date = query.get('date') || today
  const { revenue, reversalCount, ...takings } = takingsOf(tenant, [date, date])
  const { opened, completed, counts } = ordersOf(tenant, [date, date])
  // Inactive tables are left out of both counts below. Each status other than empty counts as
  // occupied, including a table that waits for cleaning.
  const tables = restoTables(tenant).all.filter(({ isActive }) => isActive)
  // Only hours in which an order was opened appear. The key is text such as 09, which becomes the
  // number 9 in the answer.
  const hours = groupBy(opened, ({ documentDate }) => formatTime(documentDate, 'HH', { zone: 'turkey' }))
  return {
    summary: {
      ...revenue,
      ...counts,
      reversalCount,
      totalOrders: opened.length,
      completedOrders: completed.length,
      activeOrders: opened.filter(isOpen).length,
    },
    ...takings,
    openOrders: openOrdersOf(tenant, today),
    tables: { total: tables.length, occupied: tables.filter(({ status }) => status !== TableStatus.empty).length },
    topProducts: salesBy(completed, ({ productName }) => productName),
    staffPerformance: staffPerformance(call, completed),
    hourlyOrders: [...hours].map(([hour, orders]) => ({ hour: Number(hour), count: orders.length })),
    platformBreakdown: platformsOf(tenant, [date, date]),
  }
}

const DAY_MS = 24 * 60 * 60_000
/**
 * Two leap years' worth of days, so the limit of two years never cuts off a leap day.
 */
const MOST_DAYS = 732

function daysFrom(from: string, to: string): string[] {
  // Both ends count: from 1 to 3 March is a difference of 2 days, plus 1. Dates without a time are
  // read as UTC, where each day has 24 hours, so no change of clocks shifts a day.
  const count = Math.round((Date.parse(to) - Date.parse(from)) / DAY_MS) + 1
  // Written as a negation because a missing or unreadable date makes `count` NaN. `count <= 0`
  // would be false for it and let it through.
  if (!(count > 0)) throw invalid('Bitiş tarihi başlangıç tarihinden önce olamaz.')
  if (count > MOST_DAYS) throw invalid('En fazla 2 yıllık rapor alınabilir.')
  return Array.from({ length: count }, (_, day) => new Date(Date.parse(from) + day * DAY_MS).toISOString().slice(0, 10))
}

/**
 * Missing dates become empty texts here and are refused by `daysFrom` while the answer is being
 * put together. Unlike on the dashboard, `totalOrders` counts completed orders only.
 */
function report({ tenant, query }: Call) {
  const range = [query.get('startDate') ?? '', query.get('endDate') ?? ''] as const
  const { revenue, reversalCount, ...takings } = takingsOf(tenant, range)
  const { completed, counts } = ordersOf(tenant, range)
  return {
    totals: { ...revenue, ...counts, reversalCount, totalOrders: completed.length },
    ...takings,
    dailyBreakdown: daysFrom(...range).map(date => {
      // Goes through all checks again for each day, with the same helpers as the totals, so the
      // days add up to them. A day without orders still gets its row, with zeros.
      const orders = ordersOf(tenant, [date, date])
      const { cancelledOrders: cancelledCount } = orders.counts
      return { date, orderCount: orders.completed.length, cancelledCount, ...takingsOf(tenant, [date, date]).revenue }
    }),
    categoryBreakdown: salesBy(completed, line => categoryOf(tenant, line)).map(({ name, ...sales }) => ({
      category: name,
      ...sales,
    })),
    platformBreakdown: platformsOf(tenant, range),
  }
}

feature({
  module: 'resto_orders',
  usage: { restoOrders: tenant => checks(tenant).all.length },
  routes: get('/pos/dashboard', dashboard),
})

feature({ for: ['SalonOwner'], routes: get('/pos/report', report) })
