import { afterEach, expect, test, vi } from 'vitest'
import { resolveSupportTicketPrefill, stashSupportTicketPrefill } from './ticketPrefill'

afterEach(() => vi.useRealTimers())

const appeal = { subject: 'İtiraz', description: 'Ürün: Çay\n\nİtiraz açıklamam:\n', category: 0 }
const open = (token: string) => resolveSupportTicketPrefill(`?newTicket=1&prefill=${token}`, null)

test('a prefill is taken once, by its own token, within ten minutes', () => {
  vi.useFakeTimers()
  const replaced = stashSupportTicketPrefill({ ...appeal, subject: 'Eski' })
  const token = stashSupportTicketPrefill(appeal)
  expect(open(replaced)).toBeNull()
  expect(open(token)).toEqual(appeal)
  expect(open(token)).toBeNull()

  const late = stashSupportTicketPrefill(appeal)
  vi.advanceTimersByTime(10 * 60_000 + 1)
  expect(open(late)).toBeNull()
})

test.each([
  ['?newTicket=1&subject=Yaz%C4%B1c%C4%B1+sorunu&subject=x&category=3', null, ['Yazıcı sorunu', '', 3]],
  ['newTicket=1&subject=%E0%A4%A&description=Metin&category=8', null, ['', 'Metin', 0]],
  ['?newTicket=0&subject=x', null, undefined],
  ['?newTicket=1&description=%20', null, undefined],
  ['', { supportTicketPrefill: { subject: ' Konu ', category: '2.5' } }, ['Konu', '', 0]],
])('a ticket opened by "%s" with the state %o', (query, state, expected) => {
  const prefill = resolveSupportTicketPrefill(query, state)
  expect(prefill ? [prefill.subject, prefill.description, prefill.category] : undefined).toEqual(expected)
})
