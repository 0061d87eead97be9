import { expect, test } from 'vitest'
import { buildOrderAlertDetails, clampOrderAlertText, formatAlertAmount } from './details'
import { type Announcement, EMPTY_QUEUE, orderAlertKey, pushOrderAlert, removeOrderAlert } from './orderQueue'

test.each([
  ['1.234,56 TL', '1.234,56 ₺'],
  ['1,234.56', '1.234,56 ₺'],
  ['1.234.567 ₺', '1.234.567,00 ₺'],
  ['1.234', '1,23 ₺'],
  ['-0.5', '-0,50 ₺'],
  [1234.5, '1.234,50 ₺'],
  ['12,', ''],
  ['1 234', ''],
  ['₺12', ''],
  ['1.23,45', ''],
  [1e15, ''],
  [undefined, ''],
])('an amount written as %s shows as "%s"', (written, shown) => expect(formatAlertAmount(written)).toBe(shown))

test('an order shows only what is known of it', () => {
  const details = { source: ' Lezzet \n Kapında ', orderNo: '', customer: null, amount: '12 adet', itemCount: 2.7 }
  expect(buildOrderAlertDetails(details)).toEqual([
    { label: 'Kaynak', value: 'Lezzet Kapında' },
    { label: 'Ürün', value: '2 kalem' },
  ])
  expect(buildOrderAlertDetails({ itemCount: 0 })).toEqual([])
})

test('a long text is cut between signs, never through an emoji', () => {
  expect(clampOrderAlertText('🍕'.repeat(200))).toBe('🍕'.repeat(200))
  expect(clampOrderAlertText('🍕'.repeat(201))).toBe(`${'🍕'.repeat(199)}…`)
})

const order = (id: string): Announcement => ({ kind: 'order', id, title: '', body: '', route: '/' })

test('the 51st order pushes out the oldest one behind the card in sight, and says so until the queue is empty', () => {
  let queue = EMPTY_QUEUE
  for (let number = 1; number <= 51; number++) {
    queue = pushOrderAlert(queue, orderAlertKey(order(`${number}`)), order(`${number}`), `toast-${number}`)
  }
  expect([queue.entries.length, queue.droppedCount]).toEqual([50, 1])
  expect(queue.entries.slice(0, 2).map(({ key }) => key)).toEqual(['order:1', 'order:3'])
  for (const { toastKey } of queue.entries) {
    expect(queue.droppedCount).toBe(1)
    queue = removeOrderAlert(queue, toastKey)
  }
  expect(queue).toBe(EMPTY_QUEUE)
})

test('orders without a number never count as the same', () => {
  expect(orderAlertKey(order(' A1 '))).toBe(orderAlertKey(order('a1')))
  expect(orderAlertKey(order(''))).not.toBe(orderAlertKey(order('')))
})
