/*
 * Writes the restaurant's sales: a month of paid table checks, counter sales, the tables as they
 * stand this evening, and a receipt of each kind for today. Dishes are given by name and turned
 * into order lines with the menu's prices, so the menu has to be seeded first. A check is opened,
 * then paid, and only afterwards invoiced, returned or reversed, since those steps build on the
 * finished sale. Running numbers and remainders choose the table, meal, waiter and payment method,
 * which gives the same mix on each run. The two exported order helpers also let other code order
 * by dish name.
 */
import { PaymentMethod } from '@/services/enums/payments'
import { RESTO_TABLE_STATUS as TableStatus } from '@/services/enums/restaurant'
import { dayIn, minutesAgo, minutesAgoToday } from '../days'
import { customers } from '../features/customers/customers'
import { dishNamed } from '../features/menu/menu'
import { packages } from '../features/packages/packages'
import { products } from '../features/products/products'
import {
  type Check,
  CheckStatus,
  dueOf,
  endCheck,
  type NewCheck,
  openCheck,
  sendToKitchen,
} from '../features/restaurant/checks'
import { kitchenPrints } from '../features/restaurant/kitchenPrints'
import { qrOrders } from '../features/restaurant/qrOrders'
import { changeTable, restoTables, restoZones, tableCustomers } from '../features/restaurant/restoTables'
import type { Demo } from './businesses'
import { DEMO_CUSTOMER_IDS } from './customers'
// Seeds the goods that are sold here.
import './stock'
import { collect, reverse, sharesFor, unpaidShares } from '../features/payments/tillPayments'
import { stockDocuments } from '../features/stock/stockBooking'
import { returnGoods } from '../features/stock/stockReturns'
import { invoiceDocument } from '../features/trade/invoices'
import { Fields } from '../fields'
import type { Tenant } from '../people'
import type { Service } from '../service'
import type { RowOf } from '../tables'

/** Dishes of the menu by their names, with how many of each. */
export type Dishes = Record<string, number>

/**
 * Turns dish names into order lines. `more` is spread last over every line, so it can replace the
 * menu price as well as add wishes. As the input is an object, a dish appears on one line at most.
 */
function dishes(tenant: Tenant, ordered: Dishes, more: object = {}) {
  return Object.entries(ordered).map(([name, quantity]) => {
    const item = dishNamed(tenant, name)
    // Fail here, because a misspelt or renamed dish would otherwise give a line without a product.
    if (!item) throw new Error(`The menu has no "${name}"`)
    const { productId, productGroupId, isCombo, components } = item
    // Parts of a set menu are looked up by name too, but one that the menu lacks is kept with
    // undefined ids instead of raising an error.
    const parts = components.map(part => {
      const dish = dishNamed(tenant, part.componentName)
      return { ...part, productId: dish?.productId, productGroupId: dish?.productGroupId }
    })
    const priced = { name: item.name, quantity, unitPrice: item.price ?? 0 }
    return new Fields({ ...priced, productId, productGroupId, isCombo, comboComponents: parts, ...more })
  })
}

/**
 * Items are left out because takeOrder builds them from the dish names and sets them after the
 * details.
 */
type Details = Partial<Omit<NewCheck, 'items'>>

/** Opens a check as a waiter would, but without notifying other screens. */
export const takeOrder = (tenant: Tenant, tableNo: string, ordered: Dishes = { AYRAN: 1 }, details: Details = {}) =>
  openCheck(tenant, { orderStatus: CheckStatus.InKitchen, tableNo, ...details, items: dishes(tenant, ordered) })

/** Sends an order to the kitchen as a waiter would, and notifies other screens. */
export const waiterOrders = (service: Service, tenant: Tenant, tableNo: string, ordered: Dishes = { AYRAN: 1 }) =>
  sendToKitchen(service, tenant, { tableNo, items: dishes(tenant, ordered) })

const { Cash, CreditCard, DebitCard, BankTransfer } = PaymentMethod

/**
 * Pays all that is still open on the check with one method, and returns the check so that a caller
 * can go on to reverse it.
 */
function pay(tenant: Tenant, check: Check, paymentMethod: number, paidAt: string) {
  const till = new Fields({ paymentMethod })
  collect(tenant, check, { till, amount: dueOf(check), lines: unpaidShares(check), paidAt })
  return check
}

export function seedOrders({ restaurant, people }: Demo) {
  seedMonth(restaurant, [people.staff.id, people.owner.id])
  seedCounter(restaurant)
  seedEvening(restaurant, people.staff.id)
  seedTodaysReceipts(restaurant, people.staff.id)
}

const MEALS: Dishes[] = [
  { 'Mercimek Çorbası': 2, 'Izgara Köfte': 2, AYRAN: 2 },
  { 'Adana Kebap': 1, ŞALGAM: 1 },
  { 'Kuru Fasulye': 3, Pilav: 3, AYRAN: 3 },
  { 'Tavuk Şiş': 2, LİMONATA: 2, 'TÜRK KAHVESİ': 2 },
  { 'Öğle Menüsü': 1 },
  { Menemen: 2, ÇAY: 4 },
]

/** Four tables a day, paid by all methods in turn; every tenth receipt is reversed. */
function seedMonth(tenant: Tenant, waiterIds: string[]) {
  // Methods and meals are both lists of six chosen by the same number, so a meal is always paid
  // the same way, for instance the first in cash and the last by bank transfer. Change the length
  // of one list to mix them.
  const methods = [Cash, CreditCard, Cash, DebitCard, CreditCard, BankTransfer]
  for (let day = 30; day > 0; day--)
    for (let turn = 0; turn < 4; turn++) {
      // Runs from 4 to 123, for 120 checks. Number 10 is turn 2 of the day before yesterday: 16:20
      // at Salon 3, the set menu, paid by credit card and then reversed.
      const number = day * 4 + turn
      const date = dayIn(-day)
      // A time without a zone is read as local time, and toISOString then converts it to UTC. The
      // four checks of a day stand at 12:20, 14:20, 16:20 and 18:20 local time.
      const at = new Date(`${date}T${12 + turn * 2}:20:00`).toISOString()
      const details = { documentDate: at, createdByUserId: waiterIds[number % waiterIds.length] }
      const check = takeOrder(tenant, `Salon ${(turn % 7) + 1}`, MEALS[number % MEALS.length], details)
      pay(tenant, check, methods[number % methods.length] ?? Cash, at)
      if (number % 10 === 0)
        reverse(tenant, check, { reason: 'Yanlış hesap', reversedByName: 'Selin Aydın', reversedAt: at })
    }
}

/** Sales at the counter, enough for three pages: some to known customers, invoiced, or partly returned. */
function seedCounter(tenant: Tenant) {
  const shelf = products(tenant).all.filter(({ isActive, categoryId }) => isActive && categoryId !== 'food')
  const buyers = customers(tenant).all.slice(10)
  // Counts down so that the oldest sale is written first. Sales lie three hours apart: number 41
  // was 123 hours ago, number 1 three hours ago.
  for (let number = 41; number > 0; number--) {
    const product = shelf[number % shelf.length]
    // With an empty shelf the index is NaN and finds nothing, so no counter sales are made.
    if (!product) return
    const at = minutesAgo(number * 180)
    const { id: productId, name, salePrice: unitPrice, vatRate } = product
    const sale = openCheck(tenant, {
      orderStatus: CheckStatus.New,
      documentDate: at,
      customerId: number % 5 === 1 ? (buyers[number]?.id ?? null) : null,
      items: [new Fields({ productId, name, quantity: 2, unitPrice, vatRate })],
    })
    pay(tenant, sale, number % 4 ? Cash : CreditCard, at)
    // The stock document has the same id as the check it came from, so the sale's id finds it.
    const document = stockDocuments(tenant).get(sale.id)
    // Numbers 3, 10, 17, 24, 31 and 38 are invoiced.
    if (number % 7 === 3) invoiceDocument(tenant, document)
    const quantities = new Map([[document.lines[0]?.id ?? '', 1]])
    // Numbers 8, 18, 28 and 38 give back one of the two pieces sold. Number 38 is therefore both
    // invoiced and partly returned, in that order.
    if (number % 10 === 8) returnGoods(tenant, sale.id, { quantities, documentDate: at, description: 'Yanlış ürün' })
  }
}

/**
 * The price already includes the extra: the soup costs 95 and the added ingredient 35, which makes
 * 130. Change them together, as nothing here adds them up.
 */
const AS_WISHED = {
  unitPrice: 130,
  description: 'Çok sıcak olsun',
  ingredients: [
    { ingredientId: 'limon', isRemoved: true },
    { ingredientId: 'kasar', isExtra: true, extraPrice: 35 },
  ],
}

/** The tables as they stand now. */
function seedEvening(tenant: Tenant, createdByUserId: string) {
  const order = (tableNo: string, minutes: number, ordered: Dishes, details: Details = {}) =>
    takeOrder(tenant, tableNo, ordered, { documentDate: minutesAgo(minutes), createdByUserId, ...details })
  loseTicket(tenant, order('Salon 1', 2, { 'Mercimek Çorbası': 2, ÇAY: 2 }), 'failed')
  loseTicket(tenant, order('Salon 2', 7, { 'Öğle Menüsü': 2 }), 'not_printed')
  loseTicket(tenant, order('Bahçe 1', 14, { 'Adana Kebap': 2, 'Izgara Köfte': 1, ŞALGAM: 3 }), 'uncertain')
  // A second check at Salon 1, whose ticket is lost before the check is cancelled. So there is
  // also a failed print for an order that is no longer open.
  const cancelled = order('Salon 1', 4, { ÇAY: 1 })
  loseTicket(tenant, cancelled, 'failed')
  endCheck(tenant, cancelled, CheckStatus.Cancelled)
  order('Salon 3', 25, { 'Tavuk Şiş': 1, AYRAN: 1 }, { orderStatus: CheckStatus.Ready })
  order('Salon 4', 50, { Menemen: 2, ÇAY: 4 }, { orderStatus: CheckStatus.AtCashier })
  // Opened 22 hours ago, so this table looks forgotten since yesterday.
  order('Bahçe 4', 60 * 22, { 'TÜRK KAHVESİ': 2 }, { orderStatus: CheckStatus.Ready })
  order('', 9, { 'Kuru Fasulye': 1, Pilav: 1 })
  // Opened directly, since takeOrder has no way to pass wishes for the lines.
  openCheck(tenant, {
    orderStatus: CheckStatus.InKitchen,
    documentDate: minutesAgo(6),
    isExternalOrder: true,
    courierCustomerName: 'Burcu Aksoy',
    items: dishes(tenant, { 'Mercimek Çorbası': 1 }, AS_WISHED),
  })

  // Two checks, and half of the first one is paid.
  const first = order('Salon 5', 70, { 'Kuzu Pirzola': 2, LİMONATA: 2 }, { orderStatus: CheckStatus.Ready })
  order('Salon 5', 12, { 'TÜRK KAHVESİ': 2 })
  // Worked out before the payment, which lowers what is due. At menu prices the check comes to 2 ×
  // 585 + 2 × 90 = 1350, so 675 is paid and 675 stays open.
  const half = dueOf(first) / 2
  collect(tenant, first, {
    till: new Fields({ paymentMethod: Cash }),
    amount: half,
    lines: sharesFor(first, half),
    payerName: 'Burcu',
  })

  seedParty(tenant, order('Salon 6', 35, { 'Izgara Köfte': 1, 'Adana Kebap': 1, 'Tavuk Şiş': 1, AYRAN: 3 }))

  const tableNamed = (name: string) => restoTables(tenant).getBy({ name }).id
  // Salon 4 matches its check, which is at the cashier. Bahçe 2 and Bahçe 3 get no check in this
  // function, so their state has to be set by hand.
  changeTable(tenant, tableNamed('Salon 4'), { status: TableStatus.billRequested })
  changeTable(tenant, tableNamed('Bahçe 2'), { status: TableStatus.dirty })
  changeTable(tenant, tableNamed('Bahçe 3'), { status: TableStatus.reserved })
}

/** Makes the check a guest's order whose kitchen ticket is missing: shown while guests order without approval. */
function loseTicket(tenant: Tenant, check: Check, reason: RowOf<typeof kitchenPrints>['reason']) {
  const { id: orderId, restoTableId, tableNo: tableName, documentDate: createdAt } = check
  // The check must belong to a table, because the guest's order records both the table and its
  // zone.
  const table = restoTables(tenant).get(restoTableId ?? '')
  const { id } = qrOrders(tenant).add({
    restoTableId: table.id,
    tableName,
    zoneName: restoZones(tenant).get(table.zoneId).name,
    createdAt,
    status: 'approved',
    orderId,
    lines: check.lines.map(({ productName: name, quantity, unitPrice, productGroupId }) => ({
      name,
      quantity,
      unitPrice,
      productGroupId,
    })),
  })
  // The print row takes over the id of the guest's order, which ties the two together. The state
  // is failed for all reasons; only the reason differs.
  kitchenPrints(tenant).add({ id, state: 'failed', reason, decidedAt: createdAt })
}

/** Each guest pays separately: two customers and a guest without a customer record. */
function seedParty(tenant: Tenant, { restoTableId, lines }: Check) {
  const { regular, companyOverLimit } = DEMO_CUSTOMER_IDS
  const guests = [
    { name: 'Nermin Öztürk', customerId: regular },
    { name: 'Kemal Yılmaz', customerId: companyOverLimit },
    { name: 'Kemal Bey’in misafiri' },
  ].map(guest => tableCustomers(tenant).add({ ...guest, restoTableId: restoTableId ?? '' }))
  // Lines and guests are paired by position. The party has four lines and three guests, so each
  // guest gets one main dish, and the fourth line, the drinks, falls back to null and belongs to
  // nobody.
  for (const [index, line] of lines.entries()) line.restoTableCustomerId = guests[index]?.id ?? null
}

/** A receipt of each kind. */
function seedTodaysReceipts(tenant: Tenant, createdByUserId: string) {
  const at = minutesAgoToday(20)
  const { regular: customerId } = DEMO_CUSTOMER_IDS
  // Opens a fresh check for every call, because each receipt below needs one that is still unpaid.
  const eaten = (details: Details = {}) =>
    takeOrder(tenant, '', { 'Mercimek Çorbası': 1 }, { documentDate: at, createdByUserId, ...details })
  for (const method of [Cash, CreditCard, DebitCard, BankTransfer]) pay(tenant, eaten(), method, at)
  const onAccount = eaten({ customerId })
  // Nothing goes through the till: the amount is 0 and no payment method is given, while the whole
  // sum due is put on the customer's account. The shares still cover all lines, so the check
  // counts as settled in full.
  collect(tenant, onAccount, {
    till: new Fields({}),
    amount: 0,
    onAccount: { customerId, amount: dueOf(onAccount) },
    lines: unpaidShares(onAccount),
    paidAt: at,
  })
  reverse(tenant, pay(tenant, eaten(), Cash, at), { reason: 'Mükerrer fiş', reversedByName: 'Selin Aydın' })
  // This one is cancelled without having been paid, unlike the reversed receipt above.
  endCheck(tenant, eaten(), CheckStatus.Cancelled)
  const definition = packages(tenant).all.find(({ price, isActive }) => isActive && price > 0)
  // Without an active package that has a price, only this last receipt is left out. Add further
  // kinds of receipt above this point.
  if (!definition) return
  const { id: packageId, name, price: unitPrice } = definition
  const items = [new Fields({ packageId, name, quantity: 1, unitPrice })]
  pay(tenant, openCheck(tenant, { orderStatus: CheckStatus.New, customerId, items }), CreditCard, at)
}
