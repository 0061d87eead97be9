/*
 * Seeds the restaurant's trade: orders, invoices, quotes and purchases from the salon that appear
 * in the books of both. An order is placed and then moved by a list of actions; once it has a
 * stock document, that document can be invoiced or returned. States that the steps used here don't
 * lead to are written straight onto the order or invoice. Seeding orders comes first, since the
 * customer it picks is handed on to the invoices and quotes.
 */
import {
  CancellationStatus,
  EInvoiceStatus,
  InvoiceStatus,
  OrderStatus,
  OrderType,
  QuoteStatus as Quoted,
  QuoteType,
} from '@/services/enums/documents'
import { StockDocumentType as Type } from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { customers } from '../features/customers/customers'
import { products } from '../features/products/products'
import { orderOnline } from '../features/purchasing/onlineOrders'
import { bookDocument, type LineInput, stockDocuments } from '../features/stock/stockBooking'
import { returnGoods } from '../features/stock/stockReturns'
import { DEMO_SUPPLIER_IDS } from '../features/suppliers/suppliers'
import { requestCancellation } from '../features/trade/cancellationRequests'
import { invoiceDocument, withdrawInvoice } from '../features/trade/invoices'
import { act, type NewOrder, type Order, placeOrder } from '../features/trade/orders'
import { convertQuote, makeQuote, quotes } from '../features/trade/quotes'
import type { Tenant } from '../people'
import type { Demo } from './businesses'
// Seeds the goods that are traded here.
import './stock'

/**
 * A negative count gives a day ahead, which the expected delivery and the validity of the quotes
 * use.
 */
const dayBack = (days: number) => turkeyDayOf(daysAgo(days))

/**
 * Taken from the fourth parameter of act, so the step lists below follow whatever actions it
 * accepts.
 */
type Action = Parameters<typeof act>[3]

/**
 * The first product whose name starts with the text is used, and an unknown name throws. Details
 * come last and can replace the price or add a discount and currency fields.
 */
const lineOf = (tenant: Tenant, name: string, quantity: number, details: Partial<LineInput> = {}): LineInput => {
  const product = products(tenant).all.find(known => known.name.startsWith(name))
  if (!product) throw new Error(`No product "${name}"`)
  const { id: productId, salePrice: unitPrice, vatRate } = product
  return { productId, quantity, unitPrice, vatRate, ...details }
}

/**
 * Maps each line's id to its full quantity, which makes a return cover the whole document.
 */
const allLines = ({ lines }: { lines: { id: string; quantity: number }[] }) =>
  new Map(lines.map(({ id, quantity }) => [id, quantity]))

/** An order in every state and of both types, with invoices and a return among them. */
function seedOrders({ service, restaurant }: Demo) {
  // Picks the 37th customer. With fewer customers this is undefined, and the sales, invoices and
  // quotes that use it go without one.
  const [person] = customers(restaurant).all.slice(36)
  const company = customers(restaurant).add({
    companyName: 'Moda Kahve Ltd. Şti.',
    firstName: 'Burak',
    lastName: 'Ersoy',
    phone: '0216 000 72 18',
    isIndividual: false,
    taxNumber: '6230000915',
    taxOffice: 'Kadıköy',
    city: 'İstanbul',
    district: 'Kadıköy',
  })
  const by = 'Selin Aydın'
  const line = (...args: [string, number, Partial<LineInput>?]) => lineOf(restaurant, ...args)
  // Runs the actions in the given order and returns the object that was placed. The helper
  // documentOf reads stockDocumentId from that same object, so what the steps record has to land
  // on it.
  const order = (days: number, details: NewOrder, steps: Action[]): Order => {
    const placed = placeOrder(restaurant, { orderDate: dayBack(days), ...details }, by)
    for (const step of steps) act(service, restaurant, placed.id, step, by)
    return placed
  }
  // Sells to the picked customer unless details name another; a customerId of null there gives an
  // order without a customer. The lines are spread last and can't be replaced by details.
  const sell = (days: number, lines: LineInput[], steps: Action[] = [], details: Partial<NewOrder> = {}) =>
    order(days, { orderType: OrderType.Sale, customerId: person?.id, ...details, lines }, steps)
  const buy = (days: number, lines: LineInput[], steps: Action[] = [], details: Partial<NewOrder> = {}) =>
    order(days, { orderType: OrderType.Purchase, supplierId: DEMO_SUPPLIER_IDS.wholesale, ...details, lines }, steps)
  // Meant for orders that already have a stock document: it is called here on purchases after
  // 'deliver' and on sales after 'ship'.
  const documentOf = ({ stockDocumentId }: Order) => stockDocuments(restaurant).get(stockDocumentId ?? '')
  const cheap = { unitPrice: 42 }

  buy(24, [line('Un 5 kg', 10, cheap)], ['approve', 'deliver'])
  invoiceDocument(restaurant, documentOf(buy(22, [line('Toz Şeker', 30, cheap)], ['approve', 'deliver'])))
  buy(15, [line('Nohut', 8, cheap)], ['approve', 'cancel'])
  // Price and euro price agree at the given rate: 0.84 × 50 = 42. Change them together.
  buy(6, [line('Bulgur', 15, { ...cheap, eurUnitPrice: 0.84, eurExchangeRate: 50 })], ['approve'])
  // Ordered 2 days ago and expected 5 days from now, with no step taken yet.
  buy(2, [line('Makarna', 20, cheap)], [], { expectedDeliveryDate: dayBack(-5) })

  const returned = documentOf(sell(20, [line('Toz Şeker', 2)], ['approve', 'ship', 'deliver']))
  returnGoods(restaurant, returned.id, { quantities: allLines(returned), documentDate: dayBack(17) })
  invoiceDocument(restaurant, documentOf(sell(18, [line('Un 5 kg', 2)], ['approve', 'ship', 'deliver'])))
  sell(12, [line('Un 5 kg', 3)], ['approve', 'ship', 'deliver'])
  // Stops at 'ship', yet its document can be invoiced: a sale doesn't have to be delivered for
  // that.
  const toCompany = sell(9, [line('Toz Şeker', 6)], ['approve', 'ship'], { customerId: company.id })
  invoiceDocument(restaurant, documentOf(toCompany))
  sell(7, [line('Un 5 kg', 1)], ['approve', 'ship'])
  sell(4, [line('Toz Şeker', 12)], ['approve'], { customerId: null })
  sell(1, [line('Kağıt Havlu', 1)])
  // Written onto the order after it was placed, with no action run for it; the rejected order
  // below is made the same way.
  sell(1, [line('Çay Bardağı', 1)]).status = OrderStatus.Pending
  const rejectionReason = 'Adres teslimat bölgemizin dışında'
  Object.assign(sell(5, [line('Silgi', 2)]), { status: OrderStatus.Rejected, rejectionReason })
  // Three online orders from today. The shorter tuples leave isTestPayment undefined, so the last
  // two share a payment status and differ in that flag.
  for (const [onlinePaymentStatus, isTestPayment] of [[0], [1], [1, true]] as const)
    sell(0, [line('Ihlamur', 1)], [], { isOnlineOrder: true, onlinePaymentStatus, isTestPayment })
  return { person, company }
}

/** Invoices in the states that no invoice of an order has. */
function seedInvoices({ restaurant }: Demo, customerId: string | undefined) {
  const book = (documentType: Type, lines: LineInput[], details = {}) =>
    bookDocument(restaurant, { documentType, documentDate: dayBack(16), lines, ...details })
  const line = (...args: [string, number, Partial<LineInput>?]) => lineOf(restaurant, ...args)
  // Books a new document on each call, so each invoice state below sits on a sale of its own.
  const sale = () => book(Type.Sale, [line('Silgi', 3)], { customerId })
  // Adds the euro fields while unitPrice stays the product's sale price.
  const inEuro = { eurUnitPrice: 0.25, eurExchangeRate: 50 }
  Object.assign(invoiceDocument(restaurant, book(Type.Sale, [line('Silgi', 10, inEuro)], { customerId })), {
    eInvoiceStatus: EInvoiceStatus.Accepted,
    eInvoiceNumber: 'EAR2026000000001',
    eInvoiceUUID: '5e6b1c1e-3c0f-4f0e-9d37-1f4a2c7d9b10',
    isEArchive: true,
  })
  Object.assign(invoiceDocument(restaurant, sale()), { eInvoiceStatus: EInvoiceStatus.SendFailed })
  Object.assign(invoiceDocument(restaurant, sale()), { status: InvoiceStatus.Draft })
  withdrawInvoice(restaurant, invoiceDocument(restaurant, sale()))
  // The document is kept in a variable because the invoice and the return both need it. The sale
  // is invoiced before the goods come back, and the return then makes an invoice of its own.
  const returned = sale()
  Object.assign(invoiceDocument(restaurant, returned), { status: InvoiceStatus.Returned })
  returnGoods(restaurant, returned.id, { quantities: allLines(returned), createInvoice: true })
  const bought = book(Type.Purchase, [line('Silgi', 40)], { supplierId: DEMO_SUPPLIER_IDS.wholesale })
  invoiceDocument(restaurant, bought)
  // Sends 4 of the 40 pieces back to the supplier, with an invoice for that part.
  returnGoods(restaurant, bought.id, { quantities: new Map([[bought.lines[0]?.id ?? '', 4]]), createInvoice: true })
}

/** The restaurant buys soap from the salon: each has the order, the goods and the invoice in its own books. */
function seedTwins({ service, restaurant, salon }: Demo) {
  // Reads the barcode of the restaurant's soap and gives it to the salon's product, so the two
  // tenants' goods share it. Each tenant still has a product id of its own.
  const { barcode } = products(restaurant).get(lineOf(restaurant, 'Zeytinyağlı', 1).productId)
  const soap = { name: "Zeytinyağlı Sabun 4'lü", barcode, purchasePrice: 30, salePrice: 54, vatRate: 20 }
  // Has to come before the first trade: lineOf searches the salon's products and throws if the
  // soap isn't there. The category is borrowed from the salon's first product.
  const { id: productId } = products(salon).add({ ...soap, categoryId: products(salon).all[0]?.categoryId ?? '' })
  // Puts 200 pieces into stock, well above the 6 + 12 + 4 × 5 = 38 that the trades below order.
  bookDocument(salon, { documentType: Type.AdjustmentIn, lines: [{ productId, quantity: 200, unitPrice: 30 }] })
  // One online order gives a purchase for the restaurant and a sale for the salon. The seller acts
  // on the sale, except for 'deliver', which the buyer performs on the purchase.
  const trade = (days: number, quantity: number, steps: Action[]) => {
    const parties = { buyer: restaurant, seller: salon }
    const order = orderOnline(parties, [lineOf(salon, 'Zeytinyağlı', quantity)], { orderDate: dayBack(days) })
    for (const step of steps)
      if (step === 'deliver') act(service, restaurant, order.purchase.id, step)
      else act(service, salon, order.sale.id, step)
    return order
  }
  // Needs a trade whose two orders both have a stock document. The invoices are made first and
  // linked afterwards, because each link holds the id of the other one.
  const invoiceBoth = ({ sale, purchase }: ReturnType<typeof trade>) => {
    const bill = (tenant: Tenant, { stockDocumentId }: Order) =>
      invoiceDocument(tenant, stockDocuments(tenant).get(stockDocumentId ?? ''), { isMirrored: true })
    const [own, theirs] = [bill(restaurant, purchase), bill(salon, sale)]
    own.twin = { tenantId: salon.id, invoiceId: theirs.id }
    theirs.twin = { tenantId: restaurant.id, invoiceId: own.id }
    return { own, theirs }
  }
  trade(1, 6, [])
  trade(2, 12, ['approve', 'ship'])
  // Four delivered trades of 5 pieces, from 30, 26, 21 and 14 days ago. Three of them get a
  // cancellation request and the fourth keeps its invoices as they are.
  const [first, second, third, fourth] = [30, 26, 21, 14].map(days =>
    invoiceBoth(trade(days, 5, ['approve', 'ship', 'deliver'])),
  )
  // Four days give four pairs, so the early return is there for the type checker, which may see
  // list entries as possibly undefined.
  if (!first || !second || !third || !fourth) return
  const { Approved, Rejected } = CancellationStatus
  const refusal = 'Ürünler sayılarak teslim edildi ve imzalı irsaliye bizde; bu nedenle iptali kabul edemiyoruz.'
  // One request for each outcome: the restaurant's is rejected with a note, the salon's is given
  // no status, and the third is approved.
  requestCancellation(service, restaurant, first.own.id, { status: Rejected, approverNote: refusal })
  requestCancellation(service, salon, second.theirs.id, { requesterNote: 'Yanlış fiyat listesinden kesildi' })
  requestCancellation(service, restaurant, third.own.id, { status: Approved })
  // Each call withdraws the invoice of one tenant, so an approved cancellation takes two calls to
  // keep both books in step.
  withdrawInvoice(restaurant, third.own)
  withdrawInvoice(salon, third.theirs)
}

function seedQuotes({ restaurant }: Demo, customerId: string | undefined) {
  // A sale quote names a customer and a purchase quote a supplier. Both are dated 8 days ago and
  // valid for 22 more days, a span of 30. The quote is made first and its status changed
  // afterwards by id.
  const offer = (quoteType: QuoteType, status: Quoted, name: string) => {
    const party = quoteType === QuoteType.Sale ? { customerId } : { supplierId: DEMO_SUPPLIER_IDS.farm }
    const lines = [lineOf(restaurant, name, 5, { discountRate: 10 })]
    const dates = { quoteDate: dayBack(8), validUntil: dayBack(-22) }
    const { id } = makeQuote(restaurant, { quoteType, ...party, ...dates, lines })
    return quotes(restaurant).change(id, { status })
  }
  const { Draft, Sent, Accepted, Rejected, Expired, Cancelled } = Quoted
  for (const status of [Draft, Sent, Accepted, Rejected, Expired, Cancelled]) offer(QuoteType.Sale, status, 'Silgi')
  // Converts a second accepted quote, so the accepted one from the loop stays unconverted.
  convertQuote(restaurant, offer(QuoteType.Sale, Accepted, 'Silgi').id)
  offer(QuoteType.Purchase, Sent, 'Nohut')
}

feature({
  seed(demo) {
    const { person } = seedOrders(demo)
    seedInvoices(demo, person?.id)
    seedTwins(demo)
    seedQuotes(demo, person?.id)
  },
})
