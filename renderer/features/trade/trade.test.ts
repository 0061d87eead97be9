/*
 * Tests the pure rules of trading: which steps an order offers, how it is cancelled, invoice
 * badges, refund notices, quote line prices and the e-invoice form. Most are tables of inputs and
 * expected results, run without rendering or requests. The quote line test is a sequence instead,
 * in which later checks build on the line made by earlier ones.
 */
import { expect, test } from 'vitest'
import { EMPTY_LINE } from '@/features/documentParts/entryPrices'
import { onlinePaymentRefundInfo, refundEffectText } from '@/features/payments/refundNotice'
import type { Invoice } from '@/services/api/invoices'
import type { Product } from '@/services/api/products'
import { EInvoiceStatus, OrderType, OrderStatus as Status } from '@/services/enums/documents'
import { forNewIntegrator, toEInvoiceForm } from './einvoice/settings'
import { eInvoiceBadge } from './invoices/invoiceRules'
import {
  canApproveOrder,
  canCancelOrder,
  cancellationWay,
  canInvoiceOrder,
  canMarkDeliveredAtOnce,
  canReceiveOrder,
  canReturnOrder,
  canShipOrder,
} from './orderRules'
import { addEntry, changeLine, withEntryProduct, withPrice } from './quotes/quoteLines'

const { Draft, Approved, Rejected, Shipped, Delivered, Invoiced, Cancelled } = Status
/**
 * The order of these keys matters: names are joined in this order, so the expected strings below
 * must list them the same way.
 */
const RULES = {
  approve: canApproveOrder,
  ship: canShipOrder,
  receive: canReceiveOrder,
  deliver: canMarkDeliveredAtOnce,
  cancel: canCancelOrder,
  invoice: canInvoiceOrder,
  return: canReturnOrder,
}

// Each row gives the steps for an order of one's own and then for an online one. A shipped sale,
// for example, loses 'deliver' when it is online, and an approved online purchase can be cancelled
// but not received.
test.each([
  ['purchase', Draft, 'approve cancel', 'cancel'],
  ['purchase', Approved, 'receive cancel', 'cancel'],
  ['purchase', Shipped, 'receive cancel', 'receive'],
  ['purchase', Delivered, 'return', 'return'],
  ['sale', Draft, 'approve cancel', 'approve cancel'],
  ['sale', Approved, 'ship cancel', 'ship cancel'],
  ['sale', Shipped, 'deliver cancel invoice', 'cancel invoice'],
  ['sale', Delivered, 'invoice return', 'invoice return'],
  ['sale', Invoiced, 'return', 'return'],
  ['sale', Rejected, '', ''],
  ['sale', Cancelled, '', ''],
])('a %s in state %i offers "%s", online "%s"', (type, status, own, online) => {
  // Asks every rule about the same order and joins the names of those that agree. A rule that
  // declines adds an empty array, which flatMap drops, so no stray spaces appear.
  const offered = (isOnlineOrder: boolean) => {
    const order = { orderType: type === 'sale' ? OrderType.Sale : OrderType.Purchase, status, isOnlineOrder }
    return Object.entries(RULES)
      .flatMap(([name, isOffered]) => (isOffered(order) ? name : []))
      .join(' ')
  }
  // Comparing both results as a pair shows the two sides together when a case fails.
  expect([offered(false), offered(true)]).toEqual([own, online])
})

// Without an invoice the order is cancelled alone, even for a corporate customer. With one, the
// kind of customer decides, and while that is still loading the answer is 'unknown' rather than a
// guess.
test.each([
  [null, 'corporate', 'alone'],
  ['f1', 'loading', 'unknown'],
  ['f1', 'corporate', 'byHand'],
  ['f1', 'individual', 'withInvoice'],
  ['f1', 'none', 'withInvoice'],
] as const)('an order with the invoice %s of a %s customer is cancelled %s', (invoiceId, customer, way) => {
  expect(cancellationWay({ invoiceId }, customer)).toBe(way)
})

// Undefined stands for an invoice without a toned badge, as when it is not sent or still sending.
test.each([
  [{ eInvoiceStatus: EInvoiceStatus.NotSent }, undefined],
  [{ eInvoiceStatus: EInvoiceStatus.SendFailed }, 'red'],
  [{ eInvoiceStatus: EInvoiceStatus.Sending }, undefined],
  [{ eInvoiceStatus: EInvoiceStatus.Accepted, eInvoiceUUID: '5e6b' }, 'green'],
])('the list marks an invoice with %o in %s', (invoice, tone) =>
  expect(eInvoiceBadge(invoice as Invoice)?.tone).toBe(tone),
)

// A notice needs both an online payment status of 1 and an amount worth refunding: 0.004 lira
// gives none, although the status fits.
test.each([
  [{ onlinePaymentStatus: 1, totalAmount: 1234.56 }, /₺1\.234,56 müşteriye PayTR üzerinden OTOMATİK/],
  [{ onlinePaymentStatus: 1, totalAmount: 5, isTestPayment: true }, /TEST modunda/],
  [{ onlinePaymentStatus: 1, totalAmount: 0.004 }, undefined],
  [{ onlinePaymentStatus: 0, totalAmount: 5 }, undefined],
])('the refund notice of %o', (order, expected) => {
  const notice = refundEffectText(onlinePaymentRefundInfo(order), 'cancel')
  // The missing notice needs its own branch, because toMatch works only on strings.
  if (expected) expect(notice).toMatch(expected)
  else expect(notice).toBeUndefined()
})

test("a quote's line keeps its prices in step, by its own rates", () => {
  // The expected prices below follow from these rates, rounded to four decimals.
  const rates = { eur: 35, usd: 32.5 }
  const product = (id: string, salePrice: number): Product => ({
    id,
    name: id,
    unit: 'Adet',
    currentStock: 0,
    salePrice,
  })
  // 100 lira give 100 / 35 = 2.8571 euros and 100 / 32.5 = 3.0769 dollars.
  const first = withEntryProduct({ ...EMPTY_LINE, quantity: 2 }, product('a', 100), 'salePrice', rates)
  expect(first.prices).toMatchObject({ lira: 100, eur: 2.8571, usd: 3.0769 })
  // Choosing another product without rates must reset the euro price to 0; the 2.8571 of the first
  // product may not remain.
  expect(withEntryProduct(first, product('b', 70), 'salePrice', { eur: 0, usd: 0 }).prices).toMatchObject({
    lira: 70,
    eur: 0,
  })

  // The lira price is emptied while a euro price of 3 is typed. The lira price comes back from the
  // product, but the typed 3 wins over the derived 2.8571.
  const emptied = { ...first, prices: { ...first.prices, lira: 0, eur: 3 } }
  expect(withPrice(emptied, product('a', 100), 'salePrice', rates).prices).toMatchObject({ lira: 100, eur: 3 })

  // The second entry has the same product, so it only raises the quantity, 2 + 3 = 5. Its euro
  // rate of 50 is ignored, and the line keeps the 35 it was added with.
  const lines = addEntry(addEntry([], first, 'A', rates), { ...first, quantity: 3 }, 'A', { eur: 50, usd: 0 })
  expect(lines).toMatchObject([{ quantity: 5, unitPrice: 100, eurExchangeRate: 35 }])
  const [line] = lines
  // Tells the compiler that the line exists for the checks that follow.
  if (!line) throw new Error('No line')
  // 2 euros at 35 make 70 lira, and 70 / 32.5 gives 2.1538 dollars. The typed euro price is left
  // as entered, not calculated back.
  expect(changeLine(line, { eurUnitPrice: 2 })).toMatchObject({ unitPrice: 70, eurUnitPrice: 2, usdUnitPrice: 2.1538 })
  // A lira price of 0 counts as a change, so the other currencies drop to 0 as well.
  expect(changeLine(line, { unitPrice: 0 })).toMatchObject({ eurUnitPrice: 0, usdUnitPrice: 0 })
  // Without a euro rate there is nothing to convert with, so a typed euro price is kept and the
  // lira price stays at 100.
  const withoutRate = { ...line, eurExchangeRate: undefined }
  expect(changeLine(withoutRate, { eurUnitPrice: 9 })).toMatchObject({ unitPrice: 100, eurUnitPrice: 9 })
})

test('the form of e-invoices saves the values that it shows', () => {
  // A stored payment means of 0 is replaced by a default, while 0 due days is a real choice and
  // must survive.
  const stored = toEInvoiceForm({
    integrator: 3,
    defaultPaymentMeans: 0,
    invoiceSeriesPrefix: '',
    apiKey: 'gizli',
    city: 'Bursa',
    defaultPaymentDueDays: 0,
  })
  expect(stored).toMatchObject({ defaultPaymentMeans: 97, invoiceSeriesPrefix: 'SLN', defaultPaymentDueDays: 0 })
  // With nothing stored yet, the form still opens, with -1 as the integrator.
  expect(toEInvoiceForm(null).integrator).toBe(-1)
  // Switching the integrator also sets its name, while the city, which doesn't depend on the
  // integrator, is kept.
  expect(forNewIntegrator(9, stored)).toMatchObject({
    integrator: 9,
    integratorName: 'Rahat Sistem',
    apiKey: '',
    city: 'Bursa',
  })
})
