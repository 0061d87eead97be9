// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { useAuthStore } from '@/services/session'
import { CourierFeedState } from './feedState'

/**
 * The key of such a receipt is the id, which is looked up before the order number in `print`.
 */
const order = (id: string) => ({ id, autoPrint: true, print: { orderNo: `P-${id}`, total: 250 } })

/** A state that has seen the feed empty. */
function watching() {
  const state = new CourierFeedState()
  // The first answer is never printed, so an empty one is taken to make the next orders count as
  // new.
  state.takeFeed([])
  return state
}

test('only new orders are printed, each once, whether the hub or the feed brings them first', () => {
  const state = new CourierFeedState()
  expect(state.takeFeed([order('1'), order('2')])).toEqual([])
  expect(state.takeFeed([order('2'), order('3')])).toMatchObject([{ key: '3' }])
  // This event names the order by `orderId` and has no alert id. The key is still "4", so the
  // feed's alert with id "4" is refused below.
  expect(state.takeEvent({ ...order('4'), id: undefined, orderId: '4' })).toMatchObject({ key: '4', alertId: '' })
  expect(state.takeFeed([order('3'), order('4')])).toEqual([])
  expect(state.takeEvent(order('3'))).toBeNull()
  state.reset()
  expect(state.takeFeed([order('5')])).toEqual([])

  // Even a new state refuses order 3 after a logout: the claims on paper are kept outside the
  // state and outlive the session.
  useAuthStore.getState().logout()
  expect(watching().takeEvent(order('3'))).toBeNull()
})

test('a receipt that didn’t come out is tried again, 30 times; one that may be on paper never', () => {
  const state = watching()
  let tries = 0
  // More polls than tries. The 30th failure keeps the claim and marks the alert as handled, so the
  // last 10 polls return nothing.
  for (let poll = 0; poll < 40; poll++) {
    for (const receipt of state.takeFeed([order('off')])) {
      tries++
      state.settle(receipt, 'no-printer')
    }
  }
  expect([tries, state.handledIds]).toEqual([30, ['off']])

  // After a timeout the receipt may be on paper, so its claim isn't released and the alert is
  // handled at the first try.
  for (const receipt of state.takeFeed([order('slow')])) state.settle(receipt, 'timeout')
  expect([state.takeFeed([order('slow')]), state.handledIds]).toEqual([[], ['off', 'slow']])
})

test('an order without a number is printed once too', () => {
  const state = watching()
  // With no id or number anywhere, the key is the content itself, {"total":90}, which is the same
  // in both answers.
  const nameless = { id: '', autoPrint: true, print: { total: 90 } }
  expect(state.takeFeed([nameless])).toHaveLength(1)
  expect(state.takeFeed([nameless])).toEqual([])
})

test('the server hears of the newest 20 orders that need nothing more', () => {
  const state = watching()
  const ids = Array.from({ length: 25 }, (_, index) => String(index))
  // Without `autoPrint` there is no receipt to wait for, so each alert is handled at once. Of 25
  // ids the oldest five, "0" to "4", make room.
  expect(state.takeFeed(ids.map(id => ({ ...order(id), autoPrint: false })))).toEqual([])
  expect(state.handledIds).toEqual(ids.slice(5))
})
