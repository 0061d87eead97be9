/*
 * Checks the rules behind the inbox: how pages, refetches and single patches merge into cached
 * conversations and threads, when the customer window is open, when messages count as read, and
 * how live events are gathered. Test times are minutes relative to one fixed moment, so a higher
 * number means a newer item. Conversation rows run from newest to oldest, thread rows from oldest
 * to newest. Where a test compares objects with `toBe`, it demands that an unchanged row or list
 * keeps its identity through the merge.
 */
import { expect, test, vi } from 'vitest'
import type { WhatsAppConversation, WhatsAppMessage } from '@/services/api/whatsApp'
import {
  hasMore,
  nextPage,
  type Thread,
  withFreshTop,
  withMoreConversations,
  withNewestMessages,
  withOlderMessages,
  withPatch,
} from './conversationCache'
import { isCustomerWindowOpen } from './messageWindow'
import { createBatch } from './useLiveMessages'
import { isReadNow } from './useMarkRead'

/**
 * Date.UTC counts months from zero, so 2 is March. The window test passes this moment in as its
 * clock, which keeps the result independent of the real time.
 */
const NOW = Date.UTC(2026, 2, 5, 12)
const at = (minute: number) => new Date(NOW + minute * 60_000).toISOString()

// Minute 0 is exactly NOW, and an end equal to now already counts as closed. A missing or
// unreadable end closes the window even when the flag is true.
test.each([
  [true, at(1), true],
  [true, at(0), false],
  [false, at(1), false],
  [true, undefined, false],
  [true, 'yarın', false],
])('the server says %s until %s: open %s', (flag, until, isOpen) =>
  expect(isCustomerWindowOpen(flag, until, NOW)).toBe(isOpen),
)

/** A conversation whose last message came at `minute`. */
const chat = (id: string, minute: number, more: object = {}) =>
  ({ id, lastMessageAt: at(minute), unreadCount: 0, ...more }) as WhatsAppConversation
const idsOf = ({ rows }: { rows: readonly { id: string }[] }) => rows.map(({ id }) => id).join(' ')

/**
 * Four rows of six, so two conversations are still to be loaded.
 */
const HELD = { rows: [chat('a', 9), chat('b', 8), chat('c', 7), chat('d', 6)], totalCount: 6 }

// The fresh page speaks only for the span it covers. In the second case it runs from minute 9 to
// 7, so `b` at 8 should be in it and is dropped, while `d` at 6 is older than the page and stays.
// In the third case the total equals the number of items, so nothing older can exist and `b`, `c`
// and `d` all go.
test.each([
  ['a new chat removes no other', [chat('n', 10), chat('a', 9)], 7, 'n a b c d'],
  ['a chat archived between others is removed', [chat('a', 9), chat('c', 7)], 5, 'a c d'],
  ['a short answer is the whole list', [chat('a', 9)], 1, 'a'],
])('the first page after a refetch: %s', (_, items, totalCount, ids) =>
  expect(idsOf(withFreshTop(HELD, { items, totalCount }))).toBe(ids),
)

// The arriving copy of `a` is from minute 5 and the held one from minute 9, so the held row wins
// with its 3 unread messages. `d` is equally old in both, and the held object itself stays.
test('a further page brings each conversation once, and no old news', () => {
  const held = { ...HELD, rows: [chat('a', 9, { unreadCount: 3 }), ...HELD.rows.slice(1)] }
  const merged = withMoreConversations(held, { items: [chat('a', 5), chat('d', 6), chat('e', 4)], totalCount: 6 })
  expect(idsOf(merged)).toBe('a b c d e')
  expect(merged.rows[0]?.unreadCount).toBe(3)
  expect(merged.rows[3]).toBe(held.rows[3])
})

// Minute 11 puts `c` ahead of `a` at 9. A key whose value is undefined isn't written to the row. A
// patch that repeats the present values, or names an unknown id, returns the very same list.
test('a patch changes and moves one row, and nothing without news', () => {
  const patched = withPatch(HELD, 'c', { lastMessageAt: at(11), unreadCount: 1, customerName: undefined })
  expect(idsOf(patched)).toBe('c a b d')
  expect(patched.rows[0]).not.toHaveProperty('customerName')
  expect(patched.rows.slice(1)).toEqual([HELD.rows[0], HELD.rows[1], HELD.rows[3]])
  expect(withPatch(HELD, 'c', { unreadCount: 0 })).toBe(HELD)
  expect(withPatch(HELD, 'x', { unreadCount: 5 })).toBe(HELD)
})

const message = (number: number, more: object = {}) =>
  ({ id: `m${number}`, createdAt: at(number), ...more }) as WhatsAppMessage
/** As the server sends them: the newest first. */
const page = (newest: number, oldest: number, totalCount: number) => ({
  items: Array.from({ length: newest - oldest + 1 }, (_, index) => message(newest - index)),
  totalCount,
})
/**
 * Reversed, because a thread holds its oldest message first. `page` builds a new array on each
 * call, so reversing in place touches nothing else.
 */
const thread = (newest: number, oldest: number, totalCount: number): Thread => ({
  rows: page(newest, oldest, totalCount).items.reverse(),
  totalCount,
})

// Messages 41 to 90 and 61 to 110 overlap, which gives 70 rows from 41 to 110. With 70 rows held,
// page 2 of 50 is next: it brings 60 to 11, of which 41 to 60 are already there, so 100 rows
// result and page 3 follows.
test('new messages are added to the cached ones; after too many of them the thread starts anew', () => {
  const held = thread(90, 41, 90)
  const merged = withNewestMessages(held, page(110, 61, 110))
  expect([merged.rows.length, merged.rows[0]?.id, merged.rows.at(-1)?.id]).toEqual([70, 'm41', 'm110'])
  expect(merged.rows[0]).toBe(held.rows[0])
  // All 110 messages can still be loaded.
  const older = withOlderMessages(merged, page(60, 11, 110))
  expect([nextPage(merged, 50), older.rows.length, hasMore(older), nextPage(older, 50)]).toEqual([2, 100, true, 3])
  // A page from 151 to 200 doesn't reach back to message 90. Joining them would hide a gap, so
  // only the new page is kept.
  expect(withNewestMessages(held, page(200, 151, 200)).rows[0]?.id).toBe('m151')
})

// Message 2 arrives as a new but equal object, and the held one stays. Message 1 isn't in the
// answer and stays too.
test('a message whose state changed is replaced alone', () => {
  const held = thread(3, 1, 3)
  const merged = withNewestMessages(held, { items: [message(3, { status: 2 }), message(2)], totalCount: 3 })
  expect(merged.rows.map((row, index) => row === held.rows[index])).toEqual([true, true, false])
})

/**
 * Every condition for reading holds here, so each later row of the table shows what blocks it.
 * Equal times are enough: the newest message is the one shown.
 */
const SEEN = {
  isInSight: true,
  unreadCount: 1,
  lastMessageAt: at(5),
  lastShownAt: at(5),
  isMarking: false,
  hasJustFailed: false,
}
test.each([
  ['on the screen', {}, true],
  ['in a hidden tab or window', { isInSight: false }, false],
  ['before the thread shows the message', { lastShownAt: at(4) }, false],
  ['before the thread shows anything', { lastShownAt: undefined, lastMessageAt: undefined }, false],
  ['while a mark is under way', { isMarking: true }, false],
  ['right after a failure', { hasJustFailed: true }, false],
  ['already', { unreadCount: 0 }, false],
])('messages are read %s: %o', (_, reading, isRead) => expect(isReadNow({ ...SEEN, ...reading })).toBe(isRead))

// The first id starts the delay and later ones don't extend it: `c` comes after 599 ms and still
// goes out at 600. Ids leave in the order they were first added. `stop` discards `d`, so the count
// stays at 3.
test('events of the same moment are fetched together, each conversation once', () => {
  vi.useFakeTimers()
  const carryOut = vi.fn()
  const batch = createBatch(carryOut)
  for (const id of ['a', 'b', 'a']) batch.add(id)
  vi.advanceTimersByTime(599)
  batch.add('c')
  expect(carryOut).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(carryOut.mock.calls.flat()).toEqual(['a', 'b', 'c'])
  batch.add('d')
  batch.stop()
  vi.advanceTimersByTime(1000)
  expect(carryOut).toHaveBeenCalledTimes(3)
  vi.useRealTimers()
})
