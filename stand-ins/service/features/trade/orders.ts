/*
 * Keeps purchase and sale orders and takes them from creation to delivery or cancellation.
 * placeOrder stores an order; act then checks each step against the allowed states, books or
 * reverses goods, sets the new status and passes it on to the linked business's order. Invoices
 * and returns change the status from outside, through setOrderInvoice and recordReturn. Status
 * changes go through moveTo, which also writes them into the order's history.
 */
import { randomUUID } from 'node:crypto'
import type { OrderTimelineEvent } from '@/services/api/orders'
import { ORDER_STATUS_LABELS, OrderType, OrderStatus as Status } from '@/services/enums/documents'
import { OnlinePaymentStatus } from '@/services/enums/payments'
import { StockDocumentSourceType, StockDocumentStatus, StockDocumentType } from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { formatMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { pdfDocument, withFileName } from '../../officeFiles'
import { fullName, type Tenant, tenants, type User } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { products } from '../products/products'
import {
  bookDocument,
  type DocumentLine,
  type LineInput,
  reverseDocument,
  stockDocuments,
  toLine,
  totalsOf,
  worthOf,
} from '../stock/stockBooking'
import { partyNames, readLine } from '../stock/stockDocuments'
import { warehouseFor, warehouses } from '../stock/warehouses'
import { suppliers } from '../suppliers/suppliers'
import { advance } from './orderAutomation'

/**
 * An order starts as Draft unless placeOrder is given another status, as for a converted quote.
 * stockDocumentId stays null until the goods are booked.
 */
export const orders = table({
  orderNo: '',
  orderType: OrderType.Purchase,
  status: Status.Draft,
  orderDate: '',
  expectedDeliveryDate: null as string | null,
  shippedDate: null as string | null,
  deliveredDate: null as string | null,
  supplierId: null as string | null,
  customerId: null as string | null,
  warehouseId: '',
  description: '',
  rejectionReason: null as string | null,
  stockDocumentId: null as string | null,
  invoiceId: null as string | null,
  isOnlineOrder: false,
  onlinePaymentStatus: null as OnlinePaymentStatus | null,
  isTestPayment: false,
  /** Delivery fee of a shopper's order; null for other orders. */
  shippingAmount: null as number | null,
  /** Taken off the total by a shopper's discount code, in lira. */
  codeDiscount: 0,
  /** The same order in the books of the linked business. */
  twin: null as { tenantId: string; orderId: string } | null,
  lines: [] as DocumentLine[],
  events: [] as OrderTimelineEvent[],
})
export type Order = RowOf<typeof orders>

/** Stands in the order's history for steps without a signed-in user. */
const SYSTEM = 'Sistem'

/**
 * `details` is spread last, so it could replace the id or the date. The time is stored in UTC,
 * unlike the order's day fields, which follow the Turkish calendar day.
 */
export function addEvent(
  order: Order,
  eventType: string,
  description: string,
  details: Partial<OrderTimelineEvent> = {},
) {
  order.events.push({ id: randomUUID(), eventType, description, eventDate: new Date().toISOString(), ...details })
}

/**
 * Doesn't check whether the change is allowed; that is up to the caller, as act does with STEPS.
 */
function moveTo(order: Order, status: Status, by: string) {
  order.status = status
  const toStatusName = ORDER_STATUS_LABELS[status]
  addEvent(order, 'StatusChange', `Sipariş durumu: ${toStatusName}`, {
    toStatus: status,
    toStatusName,
    performedByUserName: by,
  })
}

/**
 * Lines come in as plain input, since toLine turns them into document lines when the order is
 * placed.
 */
export type NewOrder = Partial<Omit<Order, 'lines'>> & { orderType: OrderType; lines: LineInput[] }

/**
 * Refuses bad input before anything is stored. Only a purchase must name its other party; a sale
 * may have no customer.
 */
export function placeOrder(tenant: Tenant, { lines, ...details }: NewOrder, by = SYSTEM): Order {
  const isPurchase = details.orderType === OrderType.Purchase
  if (isPurchase && !details.supplierId) throw new Refusal(400, 'Tedarikçi seçin.', 'SUPPLIER_REQUIRED')
  if (lines.length === 0) throw invalid('En az bir ürün ekleyin.')
  // A missing discount counts as 0, and both 0 and 100 are allowed.
  if (lines.some(({ discountRate = 0 }) => discountRate < 0 || discountRate > 100))
    throw invalid('İskonto %0 ile %100 arasında olmalıdır.')
  // An empty date also falls back to today, which is why this is `||` and not `??`.
  const orderDate = details.orderDate || turkeyDayOf(new Date())
  // One count serves purchases and sales and runs on over the years. With 7 orders stored, a
  // purchase dated in 2025 becomes ALS-2025-00008.
  const number = String(orders(tenant).all.length + 1).padStart(5, '0')
  // `details` comes after orderNo and may replace it, but the date, warehouse and lines after it
  // are always the ones worked out here.
  const order = orders(tenant).add({
    orderNo: `${isPurchase ? 'ALS' : 'SAT'}-${orderDate.slice(0, 4)}-${number}`,
    ...details,
    orderDate,
    warehouseId: warehouseFor(tenant, details.warehouseId).id,
    lines: lines.map((line, index) => toLine(tenant, line, index)),
  })
  addEvent(order, 'OrderCreated', 'Sipariş oluşturuldu', { performedByUserName: by })
  return order
}

const { Draft, Pending, Approved, Shipped, Delivered, Invoiced, Cancelled } = Status

/** The states in which each action is possible. An online purchase is approved and sent by its supplier. */
const STEPS = {
  // An empty list means that the action is refused in every state.
  approve: ({ isOnlineOrder, orderType }: Order) =>
    isOnlineOrder && orderType === OrderType.Purchase ? [] : [Draft, Pending],
  ship: ({ orderType }: Order) => (orderType === OrderType.Sale ? [Approved] : []),
  // A business's own purchase can be delivered straight from Approved, since nobody marks it as
  // shipped. Sales and online purchases must be Shipped first.
  deliver: ({ isOnlineOrder, orderType }: Order) =>
    orderType === OrderType.Purchase && !isOnlineOrder ? [Approved, Shipped] : [Shipped],
  // The buyer of an online purchase can cancel only until it is shipped; other orders can be
  // cancelled after that too.
  cancel: ({ isOnlineOrder, orderType }: Order) =>
    isOnlineOrder && orderType === OrderType.Purchase
      ? [Draft, Pending, Approved]
      : [Draft, Pending, Approved, Shipped],
}
type Action = keyof typeof STEPS

/**
 * Invoiced and Returned are missing because no action leads there: setOrderInvoice and
 * recordReturn set them.
 */
const AFTER: Record<Action, Status> = { approve: Approved, ship: Shipped, deliver: Delivered, cancel: Cancelled }

/** Includes the delivery fee, less the discount by a code. */
export const orderTotal = ({ lines, shippingAmount, codeDiscount }: Order) =>
  sumMoney([worthOf(lines), shippingAmount, -codeDiscount])

/** Books the goods of a sale when it is sent, and those of a purchase when it arrives. */
function bookGoods(tenant: Tenant, order: Order) {
  const { orderType, supplierId, customerId, warehouseId, orderNo } = order
  // The total is passed along because the delivery fee and code discount are not part of the
  // lines. Lines worth 200 with a fee of 30 and a code discount of 20 give 210.
  const document = bookDocument(tenant, {
    documentType: orderType === OrderType.Sale ? StockDocumentType.Sale : StockDocumentType.Purchase,
    sourceType: StockDocumentSourceType.Order,
    orderId: order.id,
    supplierId,
    customerId,
    warehouseId,
    referenceNo: orderNo,
    totalAmount: orderTotal(order),
    shippingAmount: order.shippingAmount,
    codeDiscount: order.codeDiscount,
    isPaidOnline: order.onlinePaymentStatus === OnlinePaymentStatus.Paid,
    lines: order.lines.map(({ id: _, goods: _goods, ...line }) => line),
  })
  // Links the order to its goods: a later cancellation reverses this document, and automatic
  // invoicing starts from it.
  order.stockDocumentId = document.id
  addEvent(order, 'StockDocumentCreated', 'Stok fişi oluşturuldu', { referenceNo: document.documentNo })
}

type CancelListener = (service: object, tenant: Tenant, order: Order, by: string) => void
/**
 * Shared by the whole module, so a listener hears of cancellations of every tenant. Listeners run
 * in the order in which they were added.
 */
const cancelListeners: CancelListener[] = []
/** Calls `listener` after each cancellation, for example to refund the shopper. */
export const whenCancelled = (listener: CancelListener) => void cancelListeners.push(listener)

/**
 * Carries out one step of an order. The checks all come before the first change, so a refusal by
 * them leaves the order and stock as they were.
 */
export function act(service: object, tenant: Tenant, id: string, action: Action, by = SYSTEM) {
  const order = orders(tenant).get(id)
  // Catches a step that was already taken: approving an order that is now Shipped is refused.
  if (!STEPS[action](order).includes(order.status))
    throw conflict('Sipariş başka bir işlemle değişti.', 'ORDER_STATE_CHANGED')
  // While the card payment is awaited, cancelling is the only step left.
  if (order.onlinePaymentStatus === OnlinePaymentStatus.Awaited && action !== 'cancel')
    throw conflict('Siparişin kart ödemesi bekleniyor.', 'PAYMENT_PENDING')
  // Withdrawing the invoice sets invoiceId back to null through setOrderInvoice, after which the
  // order can be cancelled.
  if (action === 'cancel' && order.invoiceId)
    throw conflict('Siparişin iptal edilmemiş bir faturası var. Önce faturayı iptal edin.', 'ORDER_HAS_ACTIVE_INVOICE')
  const document = stockDocuments(tenant).find(order.stockDocumentId ?? '')
  // A cancellation would move all goods back, including those that were already returned.
  if (action === 'cancel' && document && document.status !== StockDocumentStatus.Confirmed)
    throw conflict('Bu siparişten iade alındı. Önce iade fişini iptal edin.')

  const isSale = order.orderType === OrderType.Sale
  // Books stock once per order. Delivering a sale changes only its date and status, because its
  // goods were booked when it was shipped.
  if (action === (isSale ? 'ship' : 'deliver')) bookGoods(tenant, order)
  if (action === 'ship') order.shippedDate = turkeyDayOf(new Date())
  if (action === 'deliver') order.deliveredDate = turkeyDayOf(new Date())
  // An order has a document only once its goods were booked, so cancelling a draft moves no stock.
  if (action === 'cancel' && document) reverseDocument(tenant, document)
  moveTo(order, AFTER[action], by)
  // Runs after moveTo, so listeners find the order already Cancelled.
  if (action === 'cancel') for (const listener of cancelListeners) listener(service, tenant, order, by)
  // The other business sees this tenant's name, not that of the user, as the one who took the
  // step.
  if (order.twin) followTwin(service, order.twin, action, tenant.name)
}

/**
 * Gives the linked business's order the same status. Each business's own step books its goods; only a cancellation
 * reverses them here.
 */
function followTwin(
  service: object,
  { tenantId, orderId }: { tenantId: string; orderId: string },
  action: Action,
  by: string,
) {
  // Changes the twin directly instead of through act. The step is therefore not checked against
  // the twin's state, not sent back to the first order, and not reported to the cancel listeners.
  const tenant = tenants(service).get(tenantId)
  const twin = orders(tenant).get(orderId)
  // A twin whose goods were never booked has nothing to reverse.
  if (action === 'cancel' && twin.stockDocumentId)
    reverseDocument(tenant, stockDocuments(tenant).get(twin.stockDocumentId))
  moveTo(twin, AFTER[action], by)
}

/**
 * Stores the invoice in its order, or removes it. A delivered order is finished with its invoice; a sent one must still
 * arrive.
 */
export function setOrderInvoice(
  tenant: Tenant,
  orderId: string | null,
  invoice: { id: string; invoiceNo: string } | null,
) {
  const order = orderId ? orders(tenant).find(orderId) : undefined
  // A stock document need not come from an order, so a missing one is passed over in silence.
  if (!order) return
  order.invoiceId = invoice?.id ?? null
  if (invoice) addEvent(order, 'InvoiceCreated', 'Fatura oluşturuldu', { referenceNo: invoice.invoiceNo })
  // An order that is still Shipped keeps its status, because deliver isn't possible from Invoiced.
  if (invoice && order.status === Delivered) moveTo(order, Invoiced, SYSTEM)
  // The counterpart of the line above: losing its invoice makes a finished order Delivered again.
  if (!invoice && order.status === Invoiced) moveTo(order, Delivered, SYSTEM)
}

/**
 * What the order's history needs to know about a return; isComplete decides whether the order's
 * status changes.
 */
interface GoodsReturn {
  documentNo: string
  invoiceNo?: string
  isComplete: boolean
}

export function recordReturn(
  tenant: Tenant,
  orderId: string | null,
  { documentNo, invoiceNo, isComplete }: GoodsReturn,
) {
  const order = orderId ? orders(tenant).find(orderId) : undefined
  if (!order) return
  addEvent(order, 'ReturnCreated', 'İade oluşturuldu', { referenceNo: documentNo })
  if (invoiceNo) addEvent(order, 'ReturnInvoiceCreated', 'İade faturası oluşturuldu', { referenceNo: invoiceNo })
  // A partial return only adds to the history and leaves the status as it was.
  if (isComplete) moveTo(order, Status.Returned, SYSTEM)
}

function view(tenant: Tenant, order: Order) {
  // codeDiscount is left out of the fields that are returned, but still goes into the totals.
  // Lines are added by withLines, and events have their own route.
  const { lines, events: _, twin: _twin, codeDiscount, ...fields } = order
  return {
    ...fields,
    ...totalsOf(lines, { ...fields, codeDiscount, totalAmount: orderTotal(order) }),
    ...partyNames(tenant, order),
    orderTypeName: order.orderType === OrderType.Sale ? 'Satış Siparişi' : 'Alış Siparişi',
    statusName: ORDER_STATUS_LABELS[order.status],
    warehouseName: warehouses(tenant).find(order.warehouseId)?.name,
  }
}

/**
 * The SKU is looked up at each reading, so it follows the product and is undefined once the
 * product is gone.
 */
const withLines = (tenant: Tenant, order: Order) => ({
  ...view(tenant, order),
  lines: order.lines.map(({ goods: _, ...line }) => ({
    ...line,
    productSku: products(tenant).find(line.productId)?.sku,
  })),
})

function create({ service, tenant, user, body }: Call) {
  const [supplierId, customerId] = [body.textOrNull('supplierId'), body.textOrNull('customerId')]
  // The rows aren't used; these calls are there to check that the given ids exist.
  if (supplierId) suppliers(tenant).get(supplierId)
  if (customerId) customers(tenant).get(customerId)
  const order = placeOrder(
    tenant,
    {
      orderType: body.number('orderType'),
      orderDate: body.text('orderDate'),
      expectedDeliveryDate: body.textOrNull('expectedDeliveryDate'),
      supplierId,
      customerId,
      warehouseId: body.text('warehouseId', ''),
      description: body.text('description', ''),
      lines: body.items('lines').map(readLine),
    },
    nameOf(user),
  )
  // Runs before the answer is built, so the caller sees the status that the automated steps have
  // reached.
  advance(service, tenant, order)
  return { value: withLines(tenant, order) }
}

const nameOf = (user: User) => fullName(user)

/** A document on paper: its head, its lines and its total. */
export const documentPdf = (
  title: string,
  { no, date, party, total }: { no: string; date: string; party?: string | null; total?: number },
  lines: readonly DocumentLine[],
) =>
  withFileName(
    pdfDocument([
      `${title}: ${no}`,
      `Tarih: ${date}   ${party ?? ''}`,
      '',
      ...lines.map(({ lineNo, productName, quantity, lineTotal }) =>
        [`${lineNo}.`, productName, quantity, formatMoney(lineTotal, { unit: 'TL' })].join('   '),
      ),
      '',
      `Genel Toplam: ${formatMoney(total ?? worthOf(lines), { unit: 'TL' })}`,
    ]),
    `${title} ${no}.pdf`,
  )

// The usage figure counts every stored order, cancelled ones included.
feature({
  module: ['orders', 'online_orders'],
  usage: { orders: tenant => orders(tenant).all.length },
  routes: [
    get('/orders', ({ tenant, query }) => {
      const rows = orders(tenant)
        .all.toReversed()
        .map(order => view(tenant, order))
      return { value: pageOf(selectRows(rows, query, { date: 'orderDate' }), query) }
    }),
    get('/orders/:id', ({ tenant }, id) => ({ value: withLines(tenant, orders(tenant).get(id)) })),
    get('/orders/:id/timeline', ({ tenant }, id) => ({ value: { events: orders(tenant).get(id).events } })),
    get('/orders/:id/pdf', ({ tenant }, id) => {
      const order = orders(tenant).get(id)
      const { supplierName, customerName } = partyNames(tenant, order)
      // Passes the total, because the sum of the lines alone would miss the delivery fee and the
      // code discount.
      const head = {
        no: order.orderNo,
        date: order.orderDate,
        party: supplierName ?? customerName,
        total: orderTotal(order),
      }
      return documentPdf('Sipariş', head, order.lines)
    }),
    post('/orders', create),
    ...(['approve', 'ship', 'deliver', 'cancel'] as const).map(action =>
      post(`/orders/:id/${action}`, ({ service, tenant, user }, id) => act(service, tenant, id, action, nameOf(user))),
    ),
  ],
})
