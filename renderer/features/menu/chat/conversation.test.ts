import { expect, test } from 'vitest'
import type { MenuChatMessage } from '@/services/api/menuChat'
import {
  formatMenuChatListTime,
  menuChatThreadSubtitle,
  mergeMenuChatMessages,
  validateMenuChatMessage,
} from './conversation'

test('a conversation holds each message once, in the order of its time', () => {
  const message = (id: string, createdAt: string, text = ''): MenuChatMessage => ({
    id,
    createdAt,
    message: text,
    senderType: 0,
  })
  const held = [message('b', '2026-03-01T10:00:00Z'), message('c', '2026-03-01T10:05:00Z', 'eski')]
  expect(mergeMenuChatMessages(held, [])).toBe(held)
  const newer = [message('a', '2026-03-01T10:00:00Z'), message('c', '2026-03-01T10:05:00Z', 'yeni')]
  expect(mergeMenuChatMessages(held, newer).map(({ id, message }) => id + message)).toEqual(['a', 'b', 'cyeni'])
})

test.each([
  ['  ', false, false],
  [` ${'a'.repeat(1000)} `, true, false],
  ['a'.repeat(1001), false, true],
])('message %# can be sent or is too long', (typed, canSend, tooLong) =>
  expect(validateMenuChatMessage(typed)).toMatchObject({ canSend, tooLong }),
)

test('a chat of today shows its hour, an older one its day', () => {
  const now = new Date('2026-03-02T09:00:00+03:00')
  const times = ['2026-03-01T21:30:00Z', '2026-03-01T20:30:00Z', null]
  expect(times.map(time => formatMenuChatListTime(time, now))).toEqual(['00:30', '01.03', ''])
})

test.each([
  [{}, 'QR Menü müşterisi · Genel'],
  [{ customerPhone: ' 0533 000 48 16 ', relatedOrderId: '7', relatedOrderNo: ' ' }, '0533 000 48 16 · Sipariş'],
  [{ relatedOrderId: '7', relatedOrderNo: 'QR-7' }, 'QR Menü müşterisi · QR-7'],
])('the chat %j is about: %s', (details, subtitle) =>
  expect(menuChatThreadSubtitle({ id: '1', status: 0, ...details })).toBe(subtitle),
)
