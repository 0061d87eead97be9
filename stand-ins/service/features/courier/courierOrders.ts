/*
 * Serves the courier orders of a restaurant: lists, counts, the dashboard, and the requests that
 * create, move, assign, cancel and price an order. Orders come in by three ways: from outside
 * through receiveCourierOrder, by hand through create, and from the kitchen when a table in a
 * courier zone orders. All three store the order with addOrder. Later changes of status go through
 * moveOrder, which answers with the steps it took. Answers to clients pass through view or a
 * smaller selection of fields, so the stored row isn't handed out whole.
 */
import {
  COURIER_ORDER_STATUS_LABELS,
  EXTERNAL_PLATFORM_LABELS,
  ExternalPlatform,
  CourierOrderStatus as Status,
} from '@/services/enums/courier'
import { turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import { selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import type { Service } from '../../service'
import { courierConnections } from '../menu/platformMenus'
import { watchKitchen } from '../restaurant/checks'
import { restoTables, restoZones } from '../restaurant/restoTables'
import { couriers } from './couriers'
import { customerSummary } from './orderCustomers'
import { estimatedCommission } from './orderMoney'
import {
  addOrder,
  announce,
  assignCourier,
  courierOrders,
  type DemoCourierOrder,
  enterKitchen,
  hasEnded,
  moveOrder,
  notifyWatchers,
} from './orderProgress'

/** Adds an order that arrives from outside, and rings the order alarm. */
export function receiveCourierOrder(service: Service, tenant: Tenant, details: Partial<DemoCourierOrder>) {
  // The order is stored before the alarm is pushed, so a client that reacts at once can already
  // load it by its id.
  const order = addOrder(tenant, details)
  service.push('RestoAlert', { type: 'courier_order', ...alertOf(order) }, tenant)
  return order
}

/**
 * Shape shared by the pushed alarm and the alert feed, so a client can treat both alike.
 * `autoPrint` is true exactly when the order carries something to print.
 */
const alertOf = ({ id, orderNo, customerName, totalAmount, print, ...order }: DemoCourierOrder) => ({
  id,
  orderId: id,
  orderNo,
  customerName,
  totalAmount,
  platformLabel: sourceOf(order),
  autoPrint: print !== null,
  print,
})

/**
 * An order's own label wins. `||` instead of `??` makes an empty label fall back to the platform's
 * general name as well.
 */
export const sourceOf = ({
  platformLabel,
  externalPlatform,
}: Pick<DemoCourierOrder, 'platformLabel' | 'externalPlatform'>) =>
  platformLabel || EXTERNAL_PLATFORM_LABELS[externalPlatform]

/**
 * Only offered to the client as a proposal. The profit in view uses the order's real courierFee,
 * so an order without a fee isn't charged 45.
 */
const SUGGESTED_COURIER_FEE = 45

/**
 * Gives null both for an order without a courier and for an id that no longer has a row, so lists
 * don't fail on a missing courier.
 */
const courierName = (tenant: Tenant, id: string | null) => {
  const courier = id ? couriers(tenant).find(id) : undefined
  return courier ? fullName(courier) : null
}

/**
 * Turns a stored order into the client's form and computes its profit. With a total of 450, a
 * discount of 50, a commission of 45, a courier fee of 45 and goods that cost 100, netProfit is
 * 210. A courier of an outside fleet is named before one of the restaurant's own.
 */
function view(tenant: Tenant, order: DemoCourierOrder) {
  // The rest pattern removes these four fields from the answer. Events have their own route, the
  // timeline; of the fleet only the courier's name is shown.
  const { events: _, print: _print, earned: _earned, fleet, ...shown } = order
  const { totalAmount, discountAmount, platformCommissionAmount, courierFee } = order
  // An item without a known cost or quantity adds 0, so the total cost can be too low but never
  // becomes NaN.
  const totalCost = sumMoney(order.items.map(({ cost, quantity }) => (cost ?? 0) * (quantity ?? 0)))
  return {
    ...shown,
    statusName: COURIER_ORDER_STATUS_LABELS[order.status],
    assignedCourierName: fleet?.courier?.fullName ?? courierName(tenant, order.assignedCourierId),
    totalCost,
    netProfit: sumMoney([totalAmount, -discountAmount, -platformCommissionAmount, -courierFee, -totalCost]),
    suggestedCourierFee: SUGGESTED_COURIER_FEE,
    suggestedCommission: estimatedCommission(tenant, order),
  }
}

/**
 * Conditions by name of the query parameter. Query values are text, which is why the numeric
 * platform is turned into a string before comparing.
 */
const FILTERS = {
  platform: ({ externalPlatform }: DemoCourierOrder, wanted: string) => String(externalPlatform) === wanted,
  manualOnly: ({ isManual }: DemoCourierOrder) => isManual,
  connectionId: ({ connectionId }: DemoCourierOrder, wanted: string) => connectionId === wanted,
  courierId: ({ assignedCourierId }: DemoCourierOrder, wanted: string) => assignedCourierId === wanted,
  // `limit` is no condition on a row, so it lets every order through; list cuts the result itself.
  limit: () => true,
}

const MOST_ORDERS = 200

/**
 * `rows` lets the route for active orders use the same search and filters on a smaller set.
 */
function find({ tenant, query }: Call, rows = courierOrders(tenant).all) {
  const search = ['orderNo', 'customerName', 'customerPhone', 'customerAddress'] as const
  return selectRows(rows, query, { search, date: 'createdAt', filters: FILTERS })
}

function list(call: Call) {
  const found = find(call)
  // A missing, zero or unreadable limit becomes 200, and 500 is cut to 200 as well.
  const most = Math.min(Number(call.query.get('limit')) || MOST_ORDERS, MOST_ORDERS)
  // `hasMore` looks at the matches before the cut: 120 matches with a limit of 50 give 50 items
  // and true.
  return { items: found.slice(0, most).map(order => view(call.tenant, order)), hasMore: found.length > most }
}

const activeOrders = (tenant: Tenant) => courierOrders(tenant).all.filter(order => !hasEnded(order))

/**
 * Counts the orders that haven't ended, for each source. `dulmaro` and `qrMenu` split the orders
 * of the public channel, so together they make up `qrMenuCount`. Orders entered by hand are left
 * out of those three, but still count for a connection if they carry its id.
 */
function activeCounts({ tenant }: Call) {
  const active = activeOrders(tenant)
  const count = (counts: (order: DemoCourierOrder) => boolean) => active.filter(counts).length
  const isPublic = ({ externalPlatform, isManual }: DemoCourierOrder) =>
    externalPlatform === ExternalPlatform.PublicChannel && !isManual
  const isDulmaro = ({ publicChannel }: DemoCourierOrder) => publicChannel === 'dulmaro'
  return {
    total: active.length,
    manualCount: count(({ isManual }) => isManual),
    qrMenuCount: count(isPublic),
    dulmaro: count(order => isPublic(order) && isDulmaro(order)),
    qrMenu: count(order => isPublic(order) && !isDulmaro(order)),
    connections: courierConnections(tenant).all.map(({ id, platform, platformName, displayName, isActive }) => ({
      connectionId: id,
      platform,
      platformName,
      displayName,
      isActive,
      activeCount: count(({ connectionId }) => connectionId === id),
    })),
  }
}

function create({ service, tenant, user, body }: Call) {
  // A missing amount counts as 0. A negative one throws while the order's details are still being
  // gathered, so nothing has been stored by then.
  const amount = (name: string) => {
    const value = body.number(name, 0)
    if (value < 0) throw invalid('Tutarlar negatif olamaz.')
    return value
  }
  const order = addOrder(tenant, {
    isManual: true,
    externalPlatform: body.number('externalPlatform'),
    customerName: body.text('customerName'),
    customerPhone: body.text('customerPhone', '').replace(/\D/g, ''),
    customerAddress: body.text('customerAddress', ''),
    packageDescription: body.text('packageDescription', ''),
    packageCount: body.number('packageCount', 1),
    subTotal: amount('subTotal'),
    deliveryFee: amount('deliveryFee'),
    courierFee: amount('courierFee'),
    totalAmount: amount('totalAmount'),
    priority: body.number('priority', 0),
    paymentMethod: body.number('paymentMethod', 0),
    note: body.text('note', ''),
  })
  // The new order already has a first event, but addOrder isn't told who is asking. The name of
  // the user is added here, so that the timeline shows who entered the order.
  order.events[0] = { ...order.events[0], performedByUserName: fullName(user) } as (typeof order.events)[number]
  // The list of steps is empty because entering an order by hand neither sends it to the kitchen
  // nor books money.
  announce(service, tenant, order, [])
  return { value: view(tenant, order) }
}

/**
 * Figures for today by the Turkish calendar. New orders count by the day they were created,
 * deliveries and revenue by the day they arrived. An order from 23:50 that is delivered at 00:20
 * therefore adds nothing to totalOrdersToday, but counts in completedToday and in the revenue,
 * with 30 minutes for the average.
 */
function dashboard({ tenant }: Call) {
  const today = turkeyDayOf(new Date())
  const all = courierOrders(tenant).all
  const isToday = (time: string | null) => time !== null && turkeyDayOf(time) === today
  const todays = all.filter(({ createdAt }) => isToday(createdAt))
  // Checking the status too keeps out an order that was delivered today and came back afterwards,
  // even if its delivery time is still set.
  const delivered = all.filter(
    ({ status, actualDeliveryTime }) => status === Status.Delivered && isToday(actualDeliveryTime),
  )
  const minutes = delivered.map(
    ({ createdAt, actualDeliveryTime }) => (Date.parse(actualDeliveryTime ?? '') - Date.parse(createdAt)) / 60_000,
  )
  const known = couriers(tenant).all
  return {
    value: {
      totalOrdersToday: todays.length,
      activeDeliveries: all.filter(({ status }) => status >= Status.CourierAssigned && status < Status.Delivered)
        .length,
      onlineCouriers: known.filter(({ isOnline }) => isOnline).length,
      totalCouriers: known.length,
      totalRevenueToday: sumMoney(delivered.map(({ totalAmount }) => totalAmount)),
      pendingOrders: all.filter(({ status }) => status === Status.Pending).length,
      completedToday: delivered.length,
      cancelledToday: todays.filter(({ status }) => status === Status.Cancelled).length,
      averageDeliveryTime: minutes.length > 0 ? minutes.reduce((sum, time) => sum + time, 0) / minutes.length : 0,
      recentOrders: all
        .toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))
        .slice(0, 10)
        .map(({ id, orderNo, customerName, customerAddress, status, createdAt, assignedCourierId }) => ({
          id,
          orderNo,
          customerName,
          customerAddress,
          status,
          createdAt,
          courierName: courierName(tenant, assignedCourierId),
        })),
    },
  }
}

// An order from a table in a courier zone is a delivery, too.
watchKitchen((service, tenant, check) => {
  const place = check.restoTableId ? restoTables(tenant).find(check.restoTableId) : undefined
  // Checks without a table, and tables outside courier zones, are ordinary sales and get no
  // courier order.
  if (!place || !restoZones(tenant).find(place.zoneId)?.isCourierZone) return
  // A line with a parent is an extra of another dish, so it becomes an option one level below the
  // products.
  const items = check.lines.map(({ productName: name, quantity, unitPrice: price, cost, parentLineId }) => ({
    name,
    quantity,
    price,
    cost,
    type: parentLineId ? 'option' : 'product',
    level: parentLineId ? 1 : 0,
  }))
  // The check is in the kitchen already. Storing its id and starting at Preparing makes
  // send-to-kitchen refuse this order, which would otherwise be cooked twice.
  const order = addOrder(tenant, {
    isManual: true,
    externalPlatform: ExternalPlatform.WalkIn,
    customerName: place.name,
    items,
    status: Status.Preparing,
    kitchenDocumentId: check.id,
  })
  announce(service, tenant, order, [])
})

feature({
  module: 'courier',
  routes: [
    get('/courier/orders', list),
    get('/courier/orders/active', call => find(call, activeOrders(call.tenant)).map(order => view(call.tenant, order))),
    get('/courier/orders/active-counts', activeCounts),
    get('/courier/orders/alert-feed', ({ tenant, query }) => {
      // The client names the orders it already knows and gets only the other pending ones. Orders
      // entered by hand are left out, as they need no alarm.
      const known = new Set(query.getAll('knownOrderIds'))
      return courierOrders(tenant)
        .all.filter(({ id, status, isManual }) => status === Status.Pending && !isManual && !known.has(id))
        .map(alertOf)
    }),
    get('/courier/orders/:id', ({ tenant }, id) => ({ value: view(tenant, courierOrders(tenant).get(id)) })),
    get('/courier/orders/:id/timeline', ({ tenant }, id) => ({
      value: { events: courierOrders(tenant).get(id).events },
    })),
    get('/courier/orders/:id/customer-summary', ({ tenant, user }, id) =>
      customerSummary(tenant, id, user.role === 'SalonOwner'),
    ),
    post('/courier/orders', create),
    put('/courier/orders/:id/status', ({ service, tenant, user, body }, id) =>
      moveOrder(service, tenant, courierOrders(tenant).get(id), body.number('status'), { user }),
    ),
    put('/courier/orders/:id/assign-courier', ({ service, tenant, user, body }, id) =>
      assignCourier(service, tenant, courierOrders(tenant).get(id), body.text('courierId'), user),
    ),
    post('/courier/orders/:id/cancel', ({ service, tenant, user, body }, id) => {
      const reason = body.text('reason', '')
      // Cancelling is an ordinary change of status with a reason, so it follows the same path as
      // the status route.
      return moveOrder(service, tenant, courierOrders(tenant).get(id), Status.Cancelled, { user, reason })
    }),
    post('/courier/orders/:id/send-to-kitchen', ({ service, tenant, user }, id) => {
      const order = courierOrders(tenant).get(id)
      // Tested first, so that an ended order is refused with this code even if it has a check.
      if (hasEnded(order)) throw conflict('Sipariş başka bir işlemle değişti.', 'ORDER_STATE_CHANGED')
      if (order.kitchenDocumentId) throw conflict('Sipariş zaten mutfakta.')
      // A pending order must also change its status, so it goes through moveOrder, and the slip
      // comes from the first step of that move. An order further on keeps its status: it is only
      // entered in the kitchen and announced here.
      if (order.status === Status.Pending) {
        const { steps = [] } = moveOrder(service, tenant, order, Status.Preparing, { user })
        return { steps, print: steps[0]?.print }
      }
      const step = enterKitchen(service, tenant, order, user)
      announce(service, tenant, order, [step])
      return { steps: [step], print: step.print }
    }),
    put('/courier/orders/:id/cost', ({ tenant, body }, id) => {
      const cost = {
        courierFee: body.number('courierFee'),
        discountAmount: body.number('discountAmount'),
        platformCommissionAmount: body.number('platformCommissionAmount'),
      }
      if (Object.values(cost).some(amount => amount < 0)) throw invalid('Tutarlar negatif olamaz.')
      const { fleet, courierFee } = courierOrders(tenant).get(id)
      // Only a different fee is refused. Sending the same fee again is fine, so the discount and
      // the commission of a fleet's order can still be recorded.
      if (fleet?.hasFixedFee && cost.courierFee !== courierFee) throw conflict('Kurye ücretini kurye filonuz belirler.')
      // The time marks the costs as recorded, and from then on moneyOf uses the order's own
      // commission, even 0. For a total of 200 at a rate of 10 percent, a recorded 0 stays 0
      // instead of becoming an estimated 20.
      notifyWatchers(tenant, courierOrders(tenant).change(id, { ...cost, costRecordedAt: new Date().toISOString() }))
    }),
    get('/courier/dashboard', dashboard),
  ],
})
