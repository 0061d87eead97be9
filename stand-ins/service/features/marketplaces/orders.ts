/*
 * Keeps the orders of the simulated marketplaces and takes them through the service: a purchase,
 * its fetching, its shipment and its end. One table holds both sides, and `isPulled` separates
 * what only the marketplace knows from what the server has fetched. `customerBuys` adds a row,
 * `pullOrders` matches its lines with products and books the sale, `pushToCargo` makes a shipment,
 * and `orderEnds` records the outcome and may reverse the sale. The status isn't stored but
 * derived from the outcome and the linked shipment whenever an order is read.
 */
import { randomUUID } from 'node:crypto'
import { MarketplaceSyncType, MarketplaceOrderStatus as Status } from '@/services/enums/marketplaces'
import { ShipmentStatus } from '@/services/enums/shipping'
import { StockDocumentType } from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { defaultFirm, handOver, shipments } from '../cargo/shipments'
import { products } from '../products/products'
import { bookDocument, reverseDocument, stockDocuments } from '../stock/stockBooking'
import { type Listing, mappingsOf } from './catalogue'
import { type Connection, connections, noteSync, platformName } from './connections'

/**
 * `matchedProductId` is null until the order is pulled, and stays null if no mapping has one of
 * the line's codes. Such lines are shown but don't touch the stock.
 */
interface OrderLine {
  id: string
  productName: string
  platformBarcode: string | null
  platformStockCode: string | null
  quantity: number
  unitPrice: number
  matchedProductId: string | null
}

/** How an order ended, as the marketplace reports it. */
type Outcome = typeof Status.Delivered | typeof Status.Cancelled | typeof Status.Returned

/**
 * The values are the defaults of a new row; `customerBuys` relies on them for `isPulled`,
 * `outcome` and both links.
 */
const marketplaceOrders = table({
  connectionId: '',
  orderNumber: null as string | null,
  marketplaceOrderId: '',
  orderDate: '',
  customerName: '',
  customerPhone: '',
  customerCity: '',
  customerDistrict: '',
  customerAddress: '',
  currency: 'TRY',
  /** Whether the server has fetched the order. Until then, only the marketplace knows it. */
  isPulled: false,
  outcome: null as Outcome | null,
  cargoShipmentId: null as string | null,
  /** The sale that took the matched goods off the stock; null while there is none. */
  stockDocumentId: null as string | null,
  lines: [] as OrderLine[],
})
export type MarketplaceOrder = RowOf<typeof marketplaceOrders>

/** The order's shipment; undefined once it is cancelled, so that the order can be shipped again. */
function shipmentOf(tenant: Tenant, { cargoShipmentId }: MarketplaceOrder) {
  // An order without a shipment looks for an empty id and so ends up with undefined, like one
  // whose shipment was cancelled.
  const shipment = shipments(tenant).find(cargoShipmentId ?? '')
  return shipment?.status === ShipmentStatus.Cancelled ? undefined : shipment
}

/**
 * The outcome comes first: a delivered order stays delivered, whatever becomes of its shipment.
 */
const statusOf = (tenant: Tenant, order: MarketplaceOrder) =>
  order.outcome ?? (shipmentOf(tenant, order) ? Status.HandedOver : Status.New)

/**
 * Replaces the stored `cargoShipmentId` by that of the live shipment, so an order whose shipment
 * was cancelled shows null although the row still has the old id. `isPulled`, `outcome` and
 * `stockDocumentId` stay inside; callers get `status` and `stockApplied` instead.
 */
function view(tenant: Tenant, order: MarketplaceOrder) {
  const { isPulled, outcome, connectionId, stockDocumentId, lines, ...fields } = order
  const shipment = shipmentOf(tenant, order)
  const connection = connections(tenant).find(connectionId)
  return {
    ...fields,
    connectionId,
    marketplaceName: connection ? platformName(connection.platform) : '',
    status: statusOf(tenant, order),
    cargoShipmentId: shipment?.id ?? null,
    totalAmount: sumMoney(lines.map(({ quantity, unitPrice }) => quantity * unitPrice)),
    stockApplied: stockDocumentId !== null,
    lineCount: lines.length,
    lines,
  }
}

/**
 * Drops the lines but keeps `lineCount` and `totalAmount`, which `view` has worked out from them.
 */
const summary = (tenant: Tenant, order: MarketplaceOrder) => {
  const { lines, ...fields } = view(tenant, order)
  return fields
}

interface Purchase {
  listing: Listing
  quantity: number
  unitPrice: number
}

/** Acts as a customer who orders on the marketplace, whose stock falls. */
export function customerBuys(
  tenant: Tenant,
  connection: Connection,
  purchases: readonly Purchase[],
  details: Partial<MarketplaceOrder> = {},
) {
  // Lowers the marketplace's figure at once, and not below 0: a purchase of 5 from a listing of 3
  // leaves 0. Our own stock follows only when the order is pulled.
  for (const { listing, quantity } of purchases) listing.stock = Math.max(0, listing.stock - quantity)
  // Read before the row is added, so the first order gets 10204500 and MP-881000, the second
  // 10204501 and MP-881001. That keeps the numbers distinct as long as no order is removed.
  const count = marketplaceOrders(tenant).all.length
  // `details` comes after the sample customer and can replace it, but before `lines`, which
  // therefore come from the purchases in every case.
  return marketplaceOrders(tenant).add({
    connectionId: connection.id,
    orderNumber: String(10_204_500 + count),
    marketplaceOrderId: `MP-${881_000 + count}`,
    orderDate: new Date().toISOString(),
    customerName: 'Ece Vural',
    customerPhone: '05320004412',
    customerCity: 'İzmir',
    customerDistrict: 'Bornova',
    customerAddress: 'Kazımdirik Mah. 372. Sok. No: 8',
    ...details,
    lines: purchases.map(({ listing, quantity, unitPrice }) => ({
      id: randomUUID(),
      productName: listing.title,
      platformBarcode: listing.barcode || null,
      platformStockCode: listing.stockCode || null,
      quantity,
      unitPrice,
      matchedProductId: null,
    })),
  })
}

/**
 * Books the sale of the matched goods. If the recorded stock is too low, the order is kept without a document: the
 * customer has bought the goods already.
 */
function takeFromStock(tenant: Tenant, order: MarketplaceOrder) {
  // The sale is booked without a currency, so a price in a foreign one would be read as lira. For
  // such orders the product's own sale price is used.
  const inLira = order.currency === 'TRY'
  const lines = order.lines.flatMap(({ matchedProductId: productId, quantity, unitPrice }) =>
    productId
      ? [{ productId, quantity, unitPrice: inLira ? unitPrice : products(tenant).get(productId).salePrice }]
      : [],
  )
  // Nothing was matched: there is no sale to book, and `stockDocumentId` stays null.
  if (lines.length === 0) return
  try {
    const description = `Pazaryeri siparişi ${order.orderNumber ?? order.marketplaceOrderId}`
    // The sale is dated by the order's day in Turkey, not by the day on which it is pulled.
    order.stockDocumentId = bookDocument(tenant, {
      documentType: StockDocumentType.Sale,
      documentDate: turkeyDayOf(order.orderDate),
      description,
      lines,
    }).id
  } catch (error) {
    // Just a `Refusal` is absorbed, and the order then shows `stockApplied: false`. Other errors
    // go on to the caller.
    if (!(error instanceof Refusal)) throw error
  }
}

/** Fetches the orders that customers placed since the last time. */
export function pullOrders(service: Service, tenant: Tenant, connection: Connection) {
  const mine = marketplaceOrders(tenant).all.filter(({ connectionId }) => connectionId === connection.id)
  // Collected before the loop sets the flags; the answer, the log and the message below still need
  // this list.
  const arrived = mine.filter(({ isPulled }) => !isPulled)
  // Leads from both codes of a mapping to its product: barcode 111 and stock code A1 of one
  // mapping give two entries. Empty codes are left out, since lines without a code are looked up
  // with an empty one and would match them. If two mappings share a code, the later one wins.
  const productOf = new Map(
    mappingsOf(tenant, connection.id).flatMap(({ platformBarcode, platformStockCode, productId }) =>
      [platformBarcode, platformStockCode].flatMap(code => (code ? [[code, productId] as const] : [])),
    ),
  )
  for (const order of arrived) {
    // Marked whether or not the stock can be taken, so the next pull neither reports the order nor
    // books it again.
    order.isPulled = true
    // The barcode decides; the stock code is tried only if the barcode leads to no product.
    for (const line of order.lines)
      line.matchedProductId =
        productOf.get(line.platformBarcode ?? '') ?? productOf.get(line.platformStockCode ?? '') ?? null
    takeFromStock(tenant, order)
  }
  // `processed` counts all orders of the connection, those fetched earlier included; `newOrders`
  // has just the ones that arrived now.
  const log = noteSync(tenant, connection, MarketplaceSyncType.Orders, { processed: mine.length })
  // Clients hear of a pull only if it brought something.
  if (arrived.length > 0) service.push('MarketplaceOrderReceived', { count: arrived.length }, tenant)
  return { newOrders: arrived.map(order => summary(tenant, order)), log }
}

/**
 * Reports the end of an order, as the marketplace does. Goods of cancelled and returned orders go back to the stock.
 */
export function orderEnds(tenant: Tenant, order: MarketplaceOrder, outcome: Outcome) {
  order.outcome = outcome
  // Delivered goods stay sold, and an order without a sale has nothing to give back.
  if (outcome === Status.Delivered || !order.stockDocumentId) return
  reverseDocument(tenant, stockDocuments(tenant).get(order.stockDocumentId))
  // Without the link, a second report of the end finds no document and can't return the goods
  // twice.
  order.stockDocumentId = null
}

/**
 * An order can be shipped while it has neither a live shipment nor an outcome. After a cancelled
 * shipment it passes both checks again.
 */
export function pushToCargo(tenant: Tenant, id: string) {
  const order = marketplaceOrders(tenant).get(id)
  if (shipmentOf(tenant, order)) throw conflict('Sipariş zaten kargoya aktarıldı.')
  if (order.outcome) throw conflict('Bu sipariş kargoya aktarılamaz.')
  const shipment = handOver(tenant, defaultFirm(tenant), {
    referenceNo: order.orderNumber ?? order.marketplaceOrderId,
    recipientName: order.customerName,
    recipientPhone: order.customerPhone,
    recipientAddress: order.customerAddress,
    recipientCity: order.customerCity,
    recipientDistrict: order.customerDistrict,
    contentDescription: order.lines.map(({ productName }) => productName).join(', '),
    marketplaceName: view(tenant, order).marketplaceName,
  })
  // Replaces the id of an earlier, cancelled shipment; from here on the order counts as handed
  // over.
  order.cargoShipmentId = shipment.id
  return shipment
}

/** Details are computed only for the rows of the requested page. */
function listOrders({ tenant, query }: Call) {
  // Orders that haven't been pulled are left out. The light rows carry what the list is searched
  // and dated by, and the status, which has to be worked out because it isn't stored.
  const pulled = marketplaceOrders(tenant).all.flatMap(order => {
    const { id, isPulled, connectionId, orderNumber, marketplaceOrderId, customerName, orderDate } = order
    if (!isPulled) return []
    return {
      id,
      connectionId,
      orderNumber,
      marketplaceOrderId,
      customerName,
      orderDate,
      status: statusOf(tenant, order),
    }
  })
  const page = pageOf(
    selectRows(pulled, query, { search: ['orderNumber', 'marketplaceOrderId', 'customerName'], date: 'orderDate' }),
    query,
  )
  return { ...page, items: page.items.map(({ id }) => summary(tenant, marketplaceOrders(tenant).get(id))) }
}

feature({
  module: 'marketplace_integrations',
  routes: [
    get('/marketplace/orders', listOrders),
    get('/marketplace/orders/:id', ({ tenant }, id) => view(tenant, marketplaceOrders(tenant).get(id))),
    post('/marketplace/orders/:id/push-to-cargo', ({ tenant }, id) => void pushToCargo(tenant, id)),
    post('/marketplace/connections/:id/sync-orders', ({ service, tenant }, id) => {
      const connection = connections(tenant).get(id)
      // This check belongs to the route: `pullOrders` itself also fetches for an inactive
      // connection.
      if (!connection.isActive) throw conflict('Bağlantı pasif.')
      return pullOrders(service, tenant, connection)
    }),
  ],
})
