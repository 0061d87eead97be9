import { expect, test, vi } from 'vitest'
import { reviewPayment } from './takenMoney'
import type { QueuedWrite } from './writeQueue'

interface Taken {
  /** A part or the rest of a table's bill. Undefined for a payment of the whole check. */
  splitMode?: string
  owed?: number
  amount: number
  checks?: string[]
}

/** A payment for the check "a" at table 4. */
const payment = ({ splitMode, checks = ['a'], ...about }: Taken): QueuedWrite => ({
  idempotencyKey: 'key',
  position: 1,
  enqueuedAt: 0,
  method: 'POST',
  url: splitMode ? '/pos/tables/4/split-pay' : '/pos/orders/a/pay',
  body: { splitMode, paymentMethod: 1 },
  headers: {},
  attempts: 0,
  serverFailures: 0,
  about: { ...about, checks },
})

const bill = (remainingAmount: number, ...paidInCash: number[]) => ({
  remainingAmount,
  payments: paidInCash.map(amount => ({ amount, paymentMethod: 1 })),
})
const whole = { owed: 90, amount: 90 }
const part = { splitMode: 'amount', owed: 90, amount: 40 }
const rest = { splitMode: 'amount', owed: 50, amount: 50 }
const CHANGED = /^Adisyon bu arada değişti, şimdi kalan ₺/

test.each<[string, Taken, answer: [status: number, body?: unknown] | 'none', expected: string | RegExp]>([
  ['a check that owes the same is paid', whole, [200, bill(90)], '/pos/orders/a/pay'],
  ['a check that owes more is not paid', whole, [200, bill(180)], /şimdi kalan ₺180,00\.$/],
  ['the key tells whether a payment has arrived', whole, [200, bill(0)], '/pos/orders/a/pay'],
  ['a part is paid while that much is owed', part, [200, bill(180)], '/pos/tables/6/split-pay'],
  ['a part is too much for what is left', part, [200, bill(30)], CHANGED],
  ['a share was meant of another sum', { ...part, splitMode: 'percentage' }, [200, bill(180)], CHANGED],
  ['a part that may have arrived stays the same request', part, [200, bill(50, 40)], '/pos/tables/4/split-pay'],
  ['the rest follows the guests after an equal part', rest, [200, bill(50, 50)], '/pos/tables/6/split-pay'],
  ['the rest has arrived', rest, [200, bill(0, 40, 50)], '/pos/tables/4/split-pay'],
  ['the rest was paid elsewhere', rest, [200, bill(0, 40)], CHANGED],
  ['a part may have arrived before another till took the rest', part, [200, bill(0, 40, 50)], /“Fişler”de/],
  ['an employee who may not read payments may take them', whole, [403, {}], '/pos/orders/a/pay'],
  ['an older server lists no payments', whole, [404], '/pos/orders/a/pay'],
  ['a payment without a stored debt is sent unchecked', { ...whole, owed: undefined }, 'none', '/pos/orders/a/pay'],
  ['without an answer the payment waits', whole, 'none', 'retry'],
])('%s', async (_, taken, answer, expected) => {
  vi.stubGlobal('fetch', async (address: string) => {
    if (answer === 'none') throw new TypeError('fetch failed')
    if (address.includes('/pos/orders?'))
      return Response.json([
        { id: 'a', restoTableId: '6' },
        { id: 'b', restoTableId: '4' },
      ])
    const [status, body] = answer
    return new Response(JSON.stringify(body), { status })
  })
  const review = await reviewPayment(payment(taken), new Map(), 'token', [])
  const outcome = 'kind' in review ? (review.kind === 'conflict' ? review.text : review.kind) : review.url
  expect(outcome).toMatch(expected)
})

test.each([
  ['has yet to be sent', bill(90), '/pos/tables/6/split-pay'],
  ['has yet to be sent, after the answer to the rest got lost', bill(40, 50), '/pos/tables/4/split-pay'],
])('the rest of a bill is booked while the part that a colleague took %s', async (_, answer, expected) => {
  vi.stubGlobal('fetch', async (address: string) =>
    Response.json(address.includes('/pos/orders?') ? [{ id: 'a', restoTableId: '6' }] : answer),
  )
  const ofColleague = { ...payment(part), position: 0 }
  expect(await reviewPayment(payment(rest), new Map(), 'token', [ofColleague])).toMatchObject({ url: expected })
})
