/*
 * Turns orders from the till into sale documents, which either stay open as drafts or are paid at
 * once. A request is first read into an order with its lines, and bookUnpaid then stores that as a
 * draft sale. Open orders also get an MS- number and an order status, by which the list route
 * finds them. Payment goes through completeOrder, which marks the document as paid before it
 * applies it, books the money and hands over any packages.
 */
import { randomUUID } from 'node:crypto'
import { PaymentMethod } from '@/services/enums/customers'
import { StockDocumentStatus as Status, StockDocumentType as Type } from '@/services/enums/stock'
import type { Call } from '../call'
import { feature, get, post } from '../feature'
import { Fields } from '../fields'
import type { Tenant } from '../people'
import { invalid } from '../refusal'
import type { Service } from '../service'
import {
  applyDocument,
  bookDocument,
  type LineInput,
  type NewDocument,
  type StockDocument,
  stockDocuments,
  totalOf,
} from '../stockBooking'
import { ingredients } from './ingredients'
import { menuItems } from './menu'
import { bankAccounts, bookPayment, type PaymentPart, readPart } from './moneyHolders'
import { packages, sellPackage } from './packages'
import { documentSummary } from './stockDocuments'

/** Checks, sales and receipts are one record: a stock document that the till made. */
const TILL = 2
/**
 * The list route compares these numbers with those in its query, so changing one also changes what
 * a given query finds.
 */
const ORDER_STATUS = { inKitchen: 1, atCashDesk: 3, paid: 4 }

/**
 * The type is left out because bookUnpaid sets it after spreading the order. The other fields are
 * optional, and a date or lines given here replace its defaults.
 */
type Order = Partial<Omit<NewDocument, 'documentType'>>

/** Its goods leave with the payment. */
export const bookUnpaid = (tenant: Tenant, order: Order) =>
  bookDocument(tenant, {
    documentDate: new Date().toISOString(),
    lines: [dishLine(tenant, 'ÇAY', 1)],
    ...order,
    documentType: Type.Sale,
    sourceType: TILL,
    status: Status.Draft,
  })

/** A check that stays open until somebody pays it. */
export function addOpenOrder(tenant: Tenant, order: Order) {
  // The next number comes from a count: with no earlier MS- document it is MS-1041, with two it is
  // MS-1043. Paid orders still count, since only the prefix is looked at.
  const earlier = stockDocuments(tenant).all.filter(({ documentNo }) => documentNo.startsWith('MS-'))
  // A status in the order replaces inKitchen, which is how an order goes straight to the cash
  // desk. The number stands after the spread, so a caller can't replace it.
  return bookUnpaid(tenant, {
    orderStatus: ORDER_STATUS.inKitchen,
    ...order,
    documentNo: `MS-${1041 + earlier.length}`,
  })
}

/** An order that somebody has sent to the kitchen. */
export function sendToKitchen(service: Service, tenant: Tenant, order: Order) {
  // Booking comes first because the alert carries the id and number of the stored document.
  const sent = addOpenOrder(tenant, order)
  const { id, documentNo, tableNo, createdByUserId } = sent
  const event = { type: 'resto_order', orderId: id, orderNo: documentNo, tableName: tableNo, createdByUserId }
  service.push('RestoAlert', event, tenant)
  return sent
}

/** Goods, money and sessions change hands. */
export function completeOrder(tenant: Tenant, order: StockDocument, payments: PaymentPart[]) {
  const { id, documentNo, customerId, documentDate: transactionDate, version } = order
  // The order object itself is changed, so a caller that holds it sees the paid status and the
  // raised version.
  Object.assign(order, { isPaidPosReceipt: true, orderStatus: ORDER_STATUS.paid, version: version + 1, payments })
  applyDocument(tenant, order)
  // The payment takes the date of the document, not the moment of paying, and points back to it
  // through sourceId.
  bookPayment(tenant, payments, { description: `${documentNo} numaralı fiş`, transactionDate, sourceId: id })
  // Sells one package per unit: a package line with quantity 2 calls sellPackage twice. Lines
  // without a package, and orders without a customer, sell none.
  for (const { packageId, quantity } of order.lines)
    for (let sold = 0; packageId && customerId && sold < quantity; sold++) {
      // The amount is the package's price on record, not the unit price of the line. No payment
      // details are passed, as bookPayment has already had the payments of the whole order.
      const paidAmount = packages(tenant).get(packageId).price
      sellPackage(tenant, customerId, { packageId, paidAmount, paymentDetails: [], purchaseDate: transactionDate })
    }
}

/** The lines of a request. A combo becomes a line with its price, and one for each of its parts. */
function readLines(tenant: Tenant, item: Fields): LineInput[] {
  // Made here rather than left to the booking, because the parts of a combo need it as their
  // parentLineId.
  const id = randomUUID()
  const packageId = item.text('packageId', '') || undefined
  const quantity = item.number('quantity')
  const line: LineInput = {
    id,
    packageId,
    isPackageLine: packageId !== undefined,
    isComboParent: item.flag('isCombo', false),
    productId: item.text('productId', ''),
    productName: item.text('name'),
    quantity,
    unitPrice: item.number('unitPrice'),
    discountRate: item.number('discountRate', 0),
    vatRate: item.number('vatRate', 0),
    description: item.text('description', ''),
    restoTableCustomerId: item.text('restoTableCustomerId', '') || null,
    ingredients: item.items('ingredients', []).map(choice => {
      const ingredientId = choice.text('ingredientId')
      // The name is taken from the tenant's own ingredient; the request gives only the id, the
      // extra price and the flags.
      const { name } = ingredients(tenant).get(ingredientId)
      const [isExtra, isRemoved] = [choice.flag('isExtra'), choice.flag('isRemoved')]
      return { ingredientId, name, extraPrice: choice.number('extraPrice'), isExtra, isRemoved }
    }),
  }
  // Quantities multiply: a part that occurs twice in a combo ordered three times gets quantity 6.
  // Its price is 0 because the parent line already carries the price of the combo.
  const parts = item.items('comboComponents', []).map(part => ({
    parentLineId: id,
    productId: part.text('productId', ''),
    productName: part.text('componentName'),
    quantity: part.number('quantity') * quantity,
    unitPrice: 0,
  }))
  return [line, ...parts]
}

function readOrder({ tenant, body, user }: Call) {
  const order = {
    customerId: body.text('customerId', '') || null,
    warehouseId: body.text('warehouseId', ''),
    tableNo: body.text('tableNo', ''),
    restoTableId: body.text('restoTableId', '') || null,
    createdByUserId: user.id,
    lines: body.items('items').flatMap(item => readLines(tenant, item)),
  }
  // Without a customer completeOrder would skip the packages without a word, so such an order is
  // refused before anything is booked.
  if (!order.customerId && order.lines.some(({ packageId }) => packageId))
    throw invalid('Paket satışı için müşteri seçimi zorunludur.')
  return order
}

/** Where nobody chose one, money that isn't cash goes to the default account. */
function readPaymentOf({ tenant, body }: Call): PaymentPart {
  const usual = bankAccounts(tenant).all.find(({ isDefault }) => isDefault)
  const method = body.number('paymentMethod', PaymentMethod.Cash)
  const holders = {
    cashRegisterId: body.text('cashRegisterId', ''),
    bankAccountId: body.text('bankAccountId', '') || (usual?.id ?? ''),
  }
  // The amount is 0 for now, since the total is known only once the sale is booked. completeSale
  // then puts in the real one.
  return readPart(tenant, new Fields({ ...holders, amount: 0 }), method)
}

function completeSale(call: Call) {
  const { tenant } = call
  // Payment and order are both read before the sale is stored, so a request refused while reading
  // leaves no draft behind.
  const payment = readPaymentOf(call)
  const sale = bookUnpaid(tenant, readOrder(call))
  const totalAmount = totalOf(sale)
  completeOrder(tenant, sale, [{ ...payment, amount: totalAmount }])
  return { id: sale.id, documentNo: sale.documentNo, totalAmount }
}

const sentOrder = ({ id, documentNo }: StockDocument) => ({ id, stockDocumentId: id, documentNo })

const viewOrder = (tenant: Tenant, order: StockDocument) => ({
  ...documentSummary(tenant, order),
  documentStatus: order.status,
  lines: order.lines,
})

feature({
  module: 'pos',
  routes: [
    get('/pos/orders', ({ tenant, query }) => {
      // Both spellings may occur, and repeatedly: status=1 together with statuses=3 asks for [1,
      // 3].
      const wanted = [...query.getAll('status'), ...query.getAll('statuses')].map(Number)
      // Without wanted statuses every document that has an order status passes. Documents with
      // null are left out in either case.
      const isWanted = (status: number | null) => status !== null && (wanted.length === 0 || wanted.includes(status))
      return stockDocuments(tenant)
        .all.filter(({ orderStatus }) => isWanted(orderStatus))
        .map(order => viewOrder(tenant, order))
    }),
    post('/pos/send-to-kitchen', call => sentOrder(sendToKitchen(call.service, call.tenant, readOrder(call)))),
    post('/pos/send-to-cashier', call =>
      sentOrder(addOpenOrder(call.tenant, { ...readOrder(call), orderStatus: ORDER_STATUS.atCashDesk })),
    ),
    post('/pos/complete-sale', completeSale),
  ],
  // Calls addOpenOrder directly instead of sendToKitchen, so the demo orders raise no kitchen
  // alert.
  seed({ restaurant, people }) {
    const order = (tableNo: string, dishes: Record<string, number>) =>
      addOpenOrder(restaurant, {
        tableNo,
        createdByUserId: people.staff.id,
        lines: Object.entries(dishes).map(([name, quantity]) => dishLine(restaurant, name, quantity)),
      })
    order('Bahçe 3', { 'Izgara Köfte': 2, 'Mercimek Çorbası': 1 })
    order('Salon 7', { 'Adana Kebap': 3, 'Ezogelin Çorbası': 2, AYRAN: 3 })
  },
})

/** A dish of the menu, ordered as it is. */
export function dishLine(tenant: Tenant, name: string, quantity: number): LineInput {
  // An unknown name doesn't fail: the line keeps the name, with no product and a price of 0.
  const dish = menuItems(tenant).all.find(item => item.name === name)
  return { productId: dish?.productId ?? '', productName: name, quantity, unitPrice: dish?.price ?? 0 }
}
