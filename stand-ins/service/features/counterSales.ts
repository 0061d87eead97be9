/*
 * Fills the demo restaurant with 41 finished counter sales. Each sale is booked unpaid, then
 * completed with one payment for its whole total; some are afterwards invoiced or partly returned.
 * The loop index alone decides basket, payment method, buyer and follow-up, and the customers must
 * already exist when the seed runs.
 */
import { PaymentMethod } from '@/services/enums/customers'
import { DEMO_CUSTOMER_IDS } from '../demoCustomers'
import { feature } from '../feature'
import { Fields } from '../fields'
import type { Tenant } from '../people'
import { totalOf } from '../stockBooking'
import { customers } from './customers'
import { bankAccounts, readPart } from './moneyHolders'
import { bookUnpaid, completeOrder, dishLine } from './openOrders'
import { invoiceDocument, returnGoods } from './stockDocuments'

const BASKETS = [
  { ÇAY: 4, Menemen: 2 },
  { 'Izgara Köfte': 1, AYRAN: 1 },
  { 'Mercimek Çorbası': 2, 'Adana Kebap': 2, AYRAN: 2 },
  { ÇAY: 2 },
  { 'Kuru Fasulye': 1, 'Etli Nohut': 1 },
]
const METHODS = [PaymentMethod.Cash, PaymentMethod.CreditCard, PaymentMethod.Cash, PaymentMethod.DebitCard]

/** Enough for three pages. */
const SALE_COUNT = 41
const PAUSE_MS = 3 * 60 * 60_000

function sell(tenant: Tenant, index: number, customerId: string | null) {
  const basket = Object.entries(BASKETS[index % BASKETS.length] ?? {})
  // Sale 0 lies 41 × 3 = 123 hours back and sale 40 lies 3 hours back, so dates rise with the
  // index and none is in the future.
  const sale = bookUnpaid(tenant, {
    customerId,
    documentDate: new Date(Date.now() - (SALE_COUNT - index) * PAUSE_MS).toISOString(),
    lines: basket.map(([dish, quantity]) => dishLine(tenant, dish, quantity)),
  })
  const [account] = bankAccounts(tenant).all
  const payment = new Fields({ amount: totalOf(sale), bankAccountId: account?.id })
  completeOrder(tenant, sale, [readPart(tenant, payment, METHODS[index % METHODS.length])])
  return sale
}

feature({
  seed({ restaurant }) {
    const others = customers(restaurant).all.slice(10)
    for (let index = 0; index < SALE_COUNT; index++) {
      const customerId =
        index % 6 === 2 ? DEMO_CUSTOMER_IDS.regular : index % 5 === 1 ? (others[index]?.id ?? null) : null
      const sale = sell(restaurant, index, customerId)
      const [first] = sale.lines
      if (index % 7 === 3) invoiceDocument(restaurant, sale)
      // Sales 5, 15, 25 and 35 get one piece of their first line returned. Invoices go to 3, 10,
      // 17, 24, 31 and 38, so no sale gets both.
      if (index % 10 === 5)
        returnGoods(restaurant, sale.id, { quantities: new Map([[first?.id ?? '', 1]]), description: 'Yanlış sipariş' })
    }
  },
})
