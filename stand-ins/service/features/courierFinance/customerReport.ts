/*
 * Answers three report requests about courier customers: totals for a period, a searchable page of
 * customers, and the profile behind one order. Customers are derived from orders: identityOf gives
 * an order a key, and peopleBehind gathers the orders under such keys. The summary and the list
 * both go through analyse, which takes the valid orders of the period and attaches each customer's
 * whole history, so period figures and lifetime figures can differ. The profile starts from an
 * order id and ignores the requested period. A person's orders are read as oldest first
 * throughout, with the last element as the latest order.
 */
import type { CustomerSegment } from '@/services/api/courierReports'
import { ExternalPlatform } from '@/services/enums/courier'
import { turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import { normalizePhone } from '@/utils/phones'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { feature, get } from '../../feature'
import { pageOf, searchable } from '../../lists'
import type { Tenant } from '../../people'
import { notFound, Refusal } from '../../refusal'
import {
  identityOf,
  isMasked,
  isSharedNumber,
  isValid,
  namesOf,
  type Person,
  peopleBehind,
} from '../courier/orderCustomers'
import { courierOrders, type DemoCourierOrder } from '../courier/orderProgress'
import { customers } from '../customers/customers'
import { ordersBetween, reportWindow } from './windows'

/**
 * A platform without an entry here is reported as 'manual' by channelOf, so a new platform needs
 * one to appear as its own channel.
 */
const CHANNELS: Partial<Record<ExternalPlatform, string>> = {
  [ExternalPlatform.Trendyol]: 'trendyol',
  [ExternalPlatform.Getir]: 'getir',
  [ExternalPlatform.Yemeksepeti]: 'yemeksepeti',
  [ExternalPlatform.MigrosYemek]: 'migros',
  [ExternalPlatform.PublicChannel]: 'qrmenu',
}

/**
 * The checks run in order of priority: a manual order stays 'manual' whatever platform it carries,
 * and the one public channel named here wins over the table.
 */
function channelOf({ isManual, externalPlatform, publicChannel }: DemoCourierOrder) {
  if (isManual) return 'manual'
  return publicChannel === 'dulmaro' ? publicChannel : (CHANNELS[externalPlatform] ?? 'manual')
}

/**
 * Limits for the dates a client may ask for. They are compared as text, which orders dates
 * correctly while they are written as year-month-day.
 */
const [EARLIEST, LATEST] = ['2000-01-01', '2100-12-31']

/**
 * Checks the requested dates before reportWindow turns them into the applied window. Either date
 * may be absent; it then becomes an empty string, which passes the comparisons below.
 */
function windowOf(query: URLSearchParams) {
  const [start = '', end = ''] = [query.get('startDate') ?? undefined, query.get('endDate') ?? undefined]
  if ((start && start < EARLIEST) || end > LATEST || (start && end && start > end))
    throw new Refusal(400, 'Tarih aralığı geçersiz.', 'INVALID_DATE_RANGE')
  // Works on a copy, because the caller still reads page, search and sort from the original query.
  const days = new URLSearchParams(query)
  // An end in the future is cut back to today instead of being refused.
  if (end > dayIn(0)) days.set('endDate', dayIn(0))
  return reportWindow(days)
}

/**
 * Reads the branch once and returns a filter for orders. Without a branchId, every order passes.
 */
const isOfBranch = (query: URLSearchParams) => {
  const branch = query.get('branchId')
  return ({ branchId }: DemoCourierOrder) => !branch || branchId === branch
}

/**
 * All groups that fit a customer. Loyal customers also count as returning. The customer is labelled with the last
 * group.
 */
function groupsOf({ orders }: Person, { appliedStartDate }: ReturnType<typeof reportWindow>): CustomerSegment[] {
  // A person with cancelled orders only has no entry in orders and therefore fits no group.
  const [first, last] = [orders[0], orders.at(-1)]
  if (!first || !last) return []
  // The tests are independent, so one customer can fit them all. In a 90-day window, someone with
  // six orders, the first 80 days ago and the last 40 days ago, is new, returning, loyal and
  // atRisk, and is labelled atRisk.
  const fits: Record<CustomerSegment, boolean> = {
    new: turkeyDayOf(first.createdAt) >= appliedStartDate,
    returning: orders.length >= 2,
    loyal: orders.length >= 5,
    atRisk: orders.length >= 2 && turkeyDayOf(last.createdAt) < dayIn(-30),
  }
  // The order of this list decides the label, since callers take the last group that fits. Moving
  // an entry changes which segment customers are shown under.
  return (['new', 'returning', 'loyal', 'atRisk'] as const).filter(group => fits[group])
}

const spent = (orders: DemoCourierOrder[]) => sumMoney(orders.map(({ totalAmount }) => totalAmount))
/**
 * Gives 0 for an empty set, where the division would give NaN.
 */
const average = (total: number, count: number) => (count > 0 ? roundTo(total / count, 2) : 0)

/** The orders of the period, and their customers with all orders that they ever made. */
function analyse({ tenant, query }: Call) {
  const window = windowOf(query)
  const channel = query.get('channel')
  const isOwn = isOfBranch(query)
  // Branch, channel and validity narrow the period's orders here. The applied dates of the window
  // are used, not the raw ones from the query.
  const counted = ordersBetween(tenant, window.appliedStartDate, window.appliedEndDate).filter(
    order => isValid(order) && isOwn(order) && (!channel || channelOf(order) === channel),
  )
  // Built from all orders of the branch, without the period or channel filter. Segments and
  // lifetime figures need the full history, so a customer found through one channel keeps the
  // orders made through others.
  const people = peopleBehind(courierOrders(tenant).all.filter(isOwn))
  const found = Array.from(
    groupBy(counted, order => identityOf(order)?.key),
    ([key, inPeriod]) => {
      // Orders without an identity share the undefined key. When no person is found, the empty
      // array disappears in flat(), while the orders stay in counted and show up as unidentified
      // in the summary.
      const person = people.get(key)
      return person ? { person, inPeriod, groups: groupsOf(person, window) } : []
    },
  ).flat()
  return { window, counted, found }
}

function summary(call: Call) {
  const { window, counted, found } = analyse(call)
  // Counts a customer in each group they fit, so the group counts can add up to more than
  // customerCount.
  const count = (group: CustomerSegment) => found.filter(({ groups }) => groups.includes(group)).length
  const identified = counted.filter(identityOf)
  // Identities are counted per channel. Someone who orders through two channels counts as a
  // customer of both, so these customer counts need not add up to the total.
  const channels = Array.from(groupBy(counted, channelOf), ([channel, orders]) => {
    const sources = orders.map(order => identityOf(order))
    return {
      channel,
      orderCount: orders.length,
      identifiedOrderCount: sources.filter(Boolean).length,
      phoneIdentifiedCount: sources.filter(identity => identity?.source === 'phone').length,
      platformIdIdentifiedCount: sources.filter(identity => identity?.source === 'platform').length,
      customerCount: new Set(sources.flatMap(identity => identity?.key ?? [])).size,
    }
  })
  // repeatRate is a percentage and is not rounded: 3 returning customers out of 8 give 37.5.
  // avgBasket and avgOrdersPerCustomer leave out unidentified orders.
  return {
    ...window,
    summary: {
      customerCount: found.length,
      identifiedOrderCount: identified.length,
      newCustomerCount: count('new'),
      returningCustomerCount: count('returning'),
      loyalCustomerCount: count('loyal'),
      atRiskCustomerCount: count('atRisk'),
      repeatRate: found.length > 0 ? (count('returning') / found.length) * 100 : 0,
      avgBasket: average(spent(identified), identified.length),
      avgOrdersPerCustomer: average(identified.length, found.length),
      unidentifiedOrderCount: counted.length - identified.length,
    },
    channels: channels.sort((a, b) => b.orderCount - a.orderCount),
  }
}

/**
 * Maps a normalised number to a customer card id. If two cards share a number, the later one in
 * the table wins.
 */
const cardsByPhone = (tenant: Tenant) =>
  new Map(customers(tenant).all.map(({ id, phone }) => [normalizePhone(phone), id] as const))

/** Shows a customer under the name and number of their latest order. */
function personView(person: Person, cards: ReturnType<typeof cardsByPhone>) {
  // Falls back to the latest cancelled order for a person who has no other orders.
  const last = person.orders.at(-1) ?? person.cancelled.at(-1)
  const phone = last?.customerPhone ?? ''
  // A card is looked up only for a person identified by phone. For someone identified by the
  // platform, crmCustomerId stays null even if the shown number belongs to a card.
  return {
    displayName: last?.customerName ?? '',
    phone,
    phoneMasked: isMasked(phone),
    possiblySharedNumber: isSharedNumber(person),
    crmCustomerId: (person.source === 'phone' && cards.get(normalizePhone(phone))) || null,
  }
}

function list(call: Call) {
  const { tenant, query } = call
  const page = Number(query.get('page') ?? 1)
  // Written as a negated range so that NaN is refused too: for page=abc both comparisons are
  // false.
  if (!(page >= 1 && page <= 10_000)) throw new Refusal(400, 'Sayfa bulunamadı.', 'INVALID_PAGE')
  const { window, found } = analyse(call)
  const cards = cardsByPhone(tenant)
  const wanted = searchable(query.get('search') ?? '')
  // Lets a number be found however it is spaced. A search without digits leaves this empty, and
  // the filter below then skips the phone test, because every phone includes an empty string.
  const digits = wanted.replace(/\D/g, '')
  const group = query.get('segment')
  // The segment filter looks at all groups, not just the label: a loyal customer labelled atRisk
  // is still listed under loyal. The search runs after the mapping because it needs the displayed
  // name and phone.
  const rows = found
    .filter(({ groups }) => !group || groups.some(own => own === group))
    .map(({ person, inPeriod, groups }) => {
      const total = spent(inPeriod)
      // profileOrderId is what the profile route takes, since a customer can be addressed there
      // only through an order.
      return {
        ...personView(person, cards),
        profileOrderId: inPeriod.at(-1)?.id,
        segment: groups.at(-1),
        channels: [...new Set(inPeriod.map(channelOf))],
        periodOrderCount: inPeriod.length,
        lifetimeOrderCount: person.orders.length,
        periodTotalSpent: total,
        lifetimeTotalSpent: spent(person.orders),
        avgBasket: average(total, inPeriod.length),
        lastOrderAt: person.orders.at(-1)?.createdAt ?? '',
      }
    })
    .filter(
      ({ displayName, phone }) =>
        !wanted || searchable(displayName).includes(wanted) || (digits && phone.replace(/\D/g, '').includes(digits)),
    )
  const sort = query.get('sort')
  // Sorts before pageOf cuts the page. An unknown or absent sort falls through to the latest order
  // first.
  rows.sort((a, b) => {
    if (sort === 'orderCount') return b.periodOrderCount - a.periodOrderCount
    if (sort === 'totalSpent') return b.periodTotalSpent - a.periodTotalSpent
    return b.lastOrderAt.localeCompare(a.lastOrderAt)
  })
  return { ...window, ...pageOf(rows, query) }
}

const DAY_MS = 24 * 60 * 60_000

/**
 * The average gap divides the time from first to last order by the number of gaps: 4 orders over
 * 30 days give 30 / 3 = 10 days. With fewer than two orders there is no gap, and the result is
 * null.
 */
function stats({ orders, cancelled }: Person) {
  const [first, last] = [orders[0]?.createdAt ?? null, orders.at(-1)?.createdAt ?? null]
  const total = spent(orders)
  return {
    orderCount: orders.length,
    cancelledOrderCount: cancelled.length,
    totalSpent: total,
    avgBasket: average(total, orders.length),
    firstOrderAt: first,
    lastOrderAt: last,
    avgDaysBetweenOrders:
      first && last && orders.length > 1 ? (Date.parse(last) - Date.parse(first)) / DAY_MS / (orders.length - 1) : null,
  }
}

/**
 * Keeps lines whose level is zero or absent. The item text and the favourites both count only
 * these.
 */
const productsOf = ({ items }: DemoCourierOrder) => items.filter(({ level }) => !level)

/**
 * Gives text such as "2× Ayran, 1× Pide". An order without such lines shows its package
 * description instead.
 */
const itemsSummary = (order: DemoCourierOrder) =>
  productsOf(order)
    .map(({ name, quantity }) => `${quantity}× ${name}`)
    .join(', ') || order.packageDescription

/**
 * Groups lines by their exact name and keeps the five with the largest quantity. A line without a
 * quantity adds 0.
 */
function favourites(orders: DemoCourierOrder[]) {
  const lines = orders.flatMap(productsOf)
  return Array.from(
    groupBy(lines, ({ name }) => name),
    ([name, own]) => ({
      name,
      quantity: own.reduce((sum, { quantity }) => sum + (quantity ?? 0), 0),
      orderCount: own.length,
    }),
  )
    .sort((a, b) => b.quantity - a.quantity)
    .slice(0, 5)
}

function profile({ tenant, query }: Call) {
  const isOwn = isOfBranch(query)
  const order = courierOrders(tenant).find(query.get('orderId') ?? '')
  // An order of another branch gets the same answer as an unknown id.
  if (!order || !isOwn(order)) throw notFound()
  const identity = identityOf(order)
  const person = identity && peopleBehind(courierOrders(tenant).all.filter(isOwn)).get(identity.key)
  // An order without an identity makes a history of just itself. The spread creates a new array,
  // so the sort below leaves person.orders oldest first, as stats and personView need it.
  const all = person ? [...person.orders, ...person.cancelled] : [order]
  const orders = all
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
    .map(own => ({
      id: own.id,
      orderNo: own.orderNo,
      createdAt: own.createdAt,
      totalAmount: own.totalAmount,
      isCancelled: !isValid(own),
      channel: channelOf(own),
      status: own.status,
      itemsSummary: itemsSummary(own),
    }))
  // Without a person there is nothing to derive statistics from, so only the order itself is
  // returned.
  if (!person) return { identified: false, orders: pageOf(orders, query) }
  // The address text is the key, so two spellings of one address are listed separately.
  const used = groupBy(person.orders, ({ customerAddress }) => customerAddress)
  // The segment uses the default window of an empty query, so dates sent with the request do not
  // affect whether the customer counts as new.
  return {
    identified: true,
    ...personView(person, cardsByPhone(tenant)),
    identitySource: person.source,
    knownNames: namesOf(person),
    segment: groupsOf(person, windowOf(new URLSearchParams())).at(-1) ?? null,
    stats: stats(person),
    favoriteItems: favourites(person.orders),
    channels: Array.from(groupBy(person.orders, channelOf), ([channel, own]) => ({ channel, orderCount: own.length })),
    addresses: Array.from(used, ([address, own]) => ({
      address,
      orderCount: own.length,
      lastUsedAt: own.at(-1)?.createdAt,
    })).reverse(),
    orders: pageOf(orders, query),
  }
}

feature({
  for: ['SalonOwner'],
  routes: [
    get('/courier/reports/customers/summary', summary),
    get('/courier/reports/customers', list),
    get('/courier/reports/customers/profile', profile),
  ],
})
