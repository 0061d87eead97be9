/*
 * Keeps the orders that guests send from their tables and brings them to the kitchen, at once or
 * after an approval. `orderFromTable` stores an order and, in `auto_kitchen` mode, opens its check
 * straight away; otherwise it stays pending until it is approved, rejected, or cancelled because
 * the table is freed. An approval takes over today's prices, sends the lines to the kitchen and
 * links the resulting check through `orderId`. The same link lets a repeated approval find a check
 * that exists already, so that the kitchen doesn't get the order twice.
 */
import { QR_ORDER_APPROVAL_RUNS, RESTO_TABLE_STATUS as TableStatus } from '@/services/enums/restaurant'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { minutesAgo } from '../../days'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { conflict, notFound } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { dishNamed, menuItems } from '../menu/menu'
import { type Check, CheckStatus, checks, openCheck, sendToKitchen } from './checks'
import { restoOrderSettings } from './restoOrderSettings'
import { describeFloor, restoTables, restoZones } from './restoTables'

/**
 * `unitPrice` is the price at the time of ordering until an approval replaces it. A line without
 * `menuItemId` keeps its price, as there is no dish to compare it with.
 */
interface GuestLine {
  name: string
  quantity: number
  unitPrice: number
  note?: string
  menuItemId?: string
  productGroupId?: string | null
}

/** Orders that guests sent through the QR code on their table. */
export const qrOrders = table({
  restoTableId: '',
  tableName: '',
  zoneName: '',
  status: 'pending' as 'pending' | 'approved' | 'rejected' | 'cancelled',
  statusCode: 1,
  /** Whether an approval stopped half-way. If `orderId` is set, the kitchen has the order already. */
  isStale: false,
  createdAt: '',
  displayName: '',
  lines: [] as GuestLine[],
  customerNote: '',
  rejectReason: null as string | null,
  /** The order in the kitchen; null until the approval. */
  orderId: null as string | null,
})
type QrOrder = RowOf<typeof qrOrders>

const sumOf = (lines: readonly GuestLine[]) => sumMoney(lines.map(({ quantity, unitPrice }) => quantity * unitPrice))
export const subTotal = ({ lines }: QrOrder) => sumOf(lines)

/**
 * The guest's `note` becomes the `description` of the check's line. The trim matters if the zone
 * has no name: the table's name would otherwise start with a space.
 */
const toCheck = (tenant: Tenant, { restoTableId, zoneName, tableName, lines }: QrOrder) => ({
  restoTableId,
  tableNo: `${zoneName} ${tableName}`.trim(),
  items: lines.map(({ note, ...line }) => {
    const productId = menuItems(tenant).find(line.menuItemId ?? '')?.productId
    return new Fields({ ...line, productId, description: note })
  }),
})

function notifyOfDecision(service: Service, tenant: Tenant, { id }: QrOrder) {
  service.push('RestoAlert', { type: 'table_qr_order_status', qrOrderId: id }, tenant)
}

/**
 * Adds a guest's order. The restaurant's settings decide whether it waits for approval or goes straight to the kitchen.
 */
export function orderFromTable(service: Service, tenant: Tenant, details: Partial<QrOrder>) {
  // An unknown table adds no names, as spreading undefined adds nothing. `details` comes last, so
  // names given by the caller win over those of the floor.
  const seat = restoTables(tenant).find(details.restoTableId ?? '')
  const place = seat && { tableName: seat.name, zoneName: restoZones(tenant).get(seat.zoneId).name }
  const order = qrOrders(tenant).add({ createdAt: new Date().toISOString(), ...place, ...details })
  const mode = restoOrderSettings(tenant).single.tableQrOrderProcessing
  if (mode === 'auto_kitchen') {
    const sent = openCheck(tenant, { orderStatus: CheckStatus.InKitchen, ...toCheck(tenant, order) })
    Object.assign(order, { status: 'approved', orderId: sent.id })
  }
  // Built after the branch above, so that `orderId` is already set for an order that went straight
  // to the kitchen, and null for one that waits.
  const event = {
    type: 'table_qr_order',
    mode,
    qrOrderId: order.id,
    orderId: order.orderId,
    tableId: order.restoTableId,
  }
  service.push('RestoAlert', event, tenant)
  return order
}

/**
 * The gate for both decisions. An order whose approval is running elsewhere is refused, but a
 * stale one passes, so that an approval which stopped half-way can be taken up again.
 */
function undecided(tenant: Tenant, id: string) {
  const order = qrOrders(tenant).find(id)
  if (!order) throw notFound('Sipariş talebi bulunamadı.')
  if (order.status !== 'pending') throw conflict('Bu talep zaten sonuçlandırılmış.', 'ALREADY_DECIDED')
  if (order.statusCode === QR_ORDER_APPROVAL_RUNS && !order.isStale)
    throw conflict('Talep başka bir cihazda işleniyor.', 'APPROVAL_IN_PROGRESS')
  return order
}

/** The line at the current price: the menu may have changed since the guest read it. */
function atTodaysPrices(tenant: Tenant, line: GuestLine): GuestLine {
  if (!line.menuItemId) return line
  const dish = menuItems(tenant).find(line.menuItemId)
  // One missing dish stops the whole approval. The order keeps its old lines then, because
  // `approve` assigns the new ones only after each line has been priced.
  if (!dish?.isActive || dish.price === null)
    throw conflict('Talepteki bir ürün artık menüde yok.', 'MENU_ITEM_UNAVAILABLE')
  return { ...line, unitPrice: dish.price, productGroupId: dish.productGroupId }
}

function approve({ service, tenant, user }: Call, id: string) {
  // Approving twice gets a friendly answer instead of an error. This has to come before
  // `undecided`, which would refuse the order as already decided.
  if (qrOrders(tenant).find(id)?.status === 'approved') return { alreadyDecided: true }
  const order = undecided(tenant, id)
  // A check found here comes from an approval that got as far as the kitchen. It needs no active
  // table, its lines keep the prices they were sent with, and it isn't sent again.
  const known = order.orderId ? checks(tenant).find(order.orderId) : undefined
  const status = restoTables(tenant).find(order.restoTableId)?.status
  if (!known && status !== TableStatus.occupied && status !== TableStatus.billRequested)
    throw conflict('Masa aktif değil. Önce masayı aktif edin ya da talebi reddedin.', 'TABLE_CLOSED')
  // Has to be taken before the next line replaces the prices. If a guest ordered 2 at 40 and the
  // dish now costs 45, this is 80, `newSubTotal` is 90 and `priceChanged` is true.
  const previousSubTotal = subTotal(order)
  if (!known) order.lines = order.lines.map(line => atTodaysPrices(tenant, line))
  const check: Check = known ?? sendToKitchen(service, tenant, { ...toCheck(tenant, order), createdByUserId: user.id })
  // Clearing `isStale` and setting `orderId` together completes an interrupted approval as well as
  // a new one.
  Object.assign(order, { status: 'approved', isStale: false, orderId: check.id })
  notifyOfDecision(service, tenant, order)
  const newSubTotal = subTotal(order)
  return {
    linkedExisting: known !== undefined,
    stockDocumentId: check.id,
    documentNo: check.documentNo,
    lines: order.lines,
    priceChanged: newSubTotal !== previousSubTotal,
    previousSubTotal,
    newSubTotal,
  }
}

function reject({ service, tenant, body }: Call, id: string) {
  const order = undecided(tenant, id)
  // The reason is optional: without one, null is stored.
  Object.assign(order, { status: 'rejected', rejectReason: body.textOrNull('reason') })
  notifyOfDecision(service, tenant, order)
}

// Runs when staff set a table to empty. Orders still pending there are cancelled, so that the next
// guests don't inherit them; decided ones keep their status. No alert is pushed for this.
describeFloor({
  whenFreed(tenant, { id }) {
    for (const order of qrOrders(tenant).all)
      if (order.restoTableId === id && order.status === 'pending') order.status = 'cancelled'
  },
})

feature({
  module: 'resto_orders',
  routes: [
    get('/resto-qr-orders', ({ tenant, query }) => {
      const tableId = query.get('tableId')
      // Two yes-or-no answers are compared: `status=pending` lists the waiting orders, while
      // another value or none lists the approved, rejected and cancelled ones. Without `tableId`,
      // orders of all tables match.
      const isWanted = ({ status, restoTableId }: QrOrder) =>
        (status === 'pending') === (query.get('status') === 'pending') && (!tableId || restoTableId === tableId)
      return qrOrders(tenant)
        .all.filter(isWanted)
        .map(order => ({ ...order, itemCount: order.lines.length, subTotal: subTotal(order) }))
    }),
    post('/resto-qr-orders/:id/approve', approve),
    post('/resto-qr-orders/:id/reject', reject),
  ],
  seed({ restaurant }) {
    const wait = (
      tableName: string,
      minutes: number,
      dishes: Record<string, number>,
      details: Partial<QrOrder> = {},
    ) => {
      const seat = restoTables(restaurant).all.find(({ name }) => name === tableName)
      // A dish that the menu doesn't have is left out, since `flatMap` drops the empty list.
      const lines = Object.entries(dishes).flatMap(([name, quantity]) => {
        const dish = dishNamed(restaurant, name)
        return dish ? { name, quantity, unitPrice: dish.price ?? 0, menuItemId: dish.id } : []
      })
      qrOrders(restaurant).add({
        restoTableId: seat?.id,
        tableName,
        zoneName: restoZones(restaurant).find(seat?.zoneId ?? '')?.name,
        createdAt: minutesAgo(minutes),
        lines,
        ...details,
      })
    }
    wait('Salon 1', 3, { 'TÜRK KAHVESİ': 2 }, { displayName: 'Ayşe', customerNote: 'Biri sade olsun' })
    // This order and the next show both sides of `undecided`: this one is refused as being
    // processed elsewhere, the stale one can be decided.
    wait('Salon 2', 6, { AYRAN: 2 }, { statusCode: QR_ORDER_APPROVAL_RUNS })
    wait('Bahçe 1', 11, { ŞALGAM: 1 }, { displayName: 'Mert', statusCode: QR_ORDER_APPROVAL_RUNS, isStale: true })
    wait('Salon 7', 1, { ÇAY: 2 })
  },
})
