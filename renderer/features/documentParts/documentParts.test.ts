/*
 * Checks the amounts, the lines as they are sent, the reading time of messages and the joint
 * cancelling of an order and its invoice. The first three are pure calculations on literal input.
 * The last uses fake async steps that record what ran, because the order of the calls matters
 * there.
 */
import { expect, test } from 'vitest'
import { documentAmounts } from '@/utils/lineAmounts'
import { toDocumentLines } from './documentLines'
import { cancelOrderWithInvoice, readingTimeMs } from './results'

/**
 * Gross 30, discount 3, so 20% VAT is taken on 27 and gives 5.4.
 */
const line = { productId: 'p', quantity: 3, unitPrice: 10, discountRate: 10, vatRate: 20 }

test('discount comes before VAT', () =>
  expect(documentAmounts([line, { quantity: 2, unitPrice: 5 }])).toEqual({
    gross: 40,
    discount: 3,
    vat: 5.4,
    total: 42.4,
  }))

test.each([
  [
    'its own price at the same rate',
    { unitPrice: 43.36, eurUnitPrice: 1.2345, eurExchangeRate: 35.1234 },
    35.1234,
    1.2345,
  ],
  ['a new price at another rate', { unitPrice: 100, eurUnitPrice: 2.8571, eurExchangeRate: 35 }, 36, 2.7778],
  ['a price it never had', { unitPrice: 100 }, 40, 2.5],
  ['none without a rate', { unitPrice: 100, eurUnitPrice: 2.8571, eurExchangeRate: 35 }, 0, undefined],
])('a line is sent with %s', (_, prices, eur, eurUnitPrice) => {
  // The dollar rate of 0 keeps both dollar fields out of the result.
  const [sent] = toDocumentLines([{ productId: 'p', quantity: 1, ...prices }], { eur, usd: 0 })
  expect(sent).toEqual({
    productId: 'p',
    quantity: 1,
    unitPrice: prices.unitPrice,
    discountRate: 0,
    vatRate: 0,
    ...(eur > 0 && { eurUnitPrice, eurExchangeRate: eur }),
  })
})

// At 60 ms a character, 100 characters would give 6000 and are raised to 10,000, while 400 would
// give 24,000 and are capped at 20,000.
test.each([
  [40, 5000],
  [100, 10_000],
  [300, 18_000],
  [400, 20_000],
])('%i characters stay for %i ms', (length, ms) => expect(readingTimeMs('x'.repeat(length), 'x'.repeat(40))).toBe(ms))

test('an order stays if its invoice can’t be cancelled, and a cancelled invoice is reported if the order stays', async () => {
  const done: string[] = []
  const step =
    (name: string, fails = false) =>
    async () => {
      // A failing step throws before it is recorded, so `done` lists only completed steps.
      if (fails) throw new Error(name)
      done.push(name)
      return { value: { warning: ' E-fatura elle iptal edilmeli. ' } }
    }
  expect(await cancelOrderWithInvoice(step('order'), step('invoice', true))).toMatchObject({ kind: 'invoiceFailed' })
  // Still empty: the order step was never called after the invoice step had failed.
  expect(done).toEqual([])
  expect(await cancelOrderWithInvoice(step('order', true), step('invoice'))).toMatchObject({
    kind: 'orderFailed',
    invoiceCancelled: true,
    invoiceWarning: 'E-fatura elle iptal edilmeli.',
  })
})
