/*
 * Checks the plain functions behind the outreach pages: choosing recipients, putting text and
 * links into a message, merging chat messages, and the texts for errors and matched phones. They
 * get small made-up records and run without a screen or a server.
 */
import { expect, test } from 'vitest'
import { isChatLinkActive, mergeChatMessages, outreachChatErrorMessage } from './chat'
import { insertAtCaret, isWebUrl, linkHtml } from './messageLinks'
import { filterOutreachRecipients, type OutreachRecipient, selectedReachableTenantIds } from './recipients'
import { matchedTenantSummary, unlistedMatchCount, type VisitorSession, visitorMatchNotice } from './visitorPhone'

const recipient = (tenantId: string, changes: Partial<OutreachRecipient> = {}): OutreachRecipient => ({
  tenantId,
  name: tenantId,
  status: 1,
  hasValidPhone: true,
  hasValidEmail: true,
  ...changes,
})

test('recipients are found by Turkish rules and reached only where they have the channel', () => {
  const all = [
    recipient('IĞDIR Kebap'),
    recipient('İzmir Büfe', { hasValidPhone: false }),
    recipient('Iğdır Pasif', { status: 3 }),
  ]
  const filter = { search: ' ığdır ', onlyActive: true, onlyWithContact: false, channel: 'sms' } as const
  expect(filterOutreachRecipients(all, filter).map(({ name }) => name)).toEqual(['IĞDIR Kebap'])
  const selected = new Set(['Iğdır Pasif', 'İzmir Büfe'])
  // A selected business stays reachable though it is inactive and the filter would hide it. The
  // other one has no valid phone for SMS.
  expect(selectedReachableTenantIds(all, selected, 'sms')).toEqual(['Iğdır Pasif'])
})

// The last number is the caret afterwards. A space is added only where one is missing: "a b" at 1
// becomes "a X b", with the caret at 3, right behind the X. A caret of -1 means the end of the
// text.
test.each([
  ['Merhaba', 7, 'Merhaba X', 9],
  ['Merhaba', 0, 'X Merhaba', 2],
  ['Merhaba ', -1, 'Merhaba X', 9],
  ['a b', 1, 'a X b', 3],
])('into "%s" at %i', (text, caret, value, after) =>
  expect(insertAtCaret(text, 'X', caret)).toEqual({ value, caret: after }),
)

test('a link keeps to the web and can not break out of its element', () => {
  // Spaces around an address are forgiven, but not another scheme, a missing host or a space
  // inside.
  const addresses = [' https://korvanta.test/a ', 'ftp://korvanta.test', 'https://', 'https://a b']
  expect(addresses.map(isWebUrl)).toEqual([true, false, false, false])
  // The quote and the bracket in the address would otherwise close the attribute and the tag. The
  // blank text covers a link without words of its own.
  expect(linkHtml('https://a.test/?x="><script>', ' ')).not.toContain('<script>')
})

test('only a message that is new changes the conversation', () => {
  const shown = [{ id: 'a', seq: 1, body: 'eski' }]
  // A changed body under a known message isn't news, so the same array comes back.
  expect(mergeChatMessages(shown, [{ id: 'a', seq: 1, body: 'yeni' }])).toBe(shown)
  const fetched = [
    { id: 'c', seq: 3, body: '' },
    { id: 'b', seq: 2, body: '' },
    { id: 'a', seq: 1, body: 'yeni' },
  ]
  // Once something new has come, the fetched body also replaces the one shown, hence "ayeni", and
  // the order follows seq.
  expect(mergeChatMessages(shown, fetched).map(({ id, body }) => id + body)).toEqual(['ayeni', 'b', 'c'])
})

test('a chat link ends with its time', () => {
  const now = Date.parse('2026-03-01T12:00:00Z')
  const ends = [null, 'bilinmiyor', '2026-03-01T12:00:01Z', '2026-03-01T11:59:59Z']
  expect(ends.map(expiresAt => isChatLinkActive({ isActive: true, expiresAt }, now))).toEqual([true, true, true, false])
})

test.each([
  [{ response: { status: 409, data: { errorCode: 'SESSION_CLOSED' } } }, /sonlandırılmış/],
  [{ response: { status: 400, data: { error: 'Sunucunun sözü' } } }, /Sunucunun sözü/],
  [{ response: { status: 500 } }, /gönderilemedi/],
  [new Error('Network Error'), /Sunucuya ulaşılamadı/],
])('a failed request is explained (%#)', (error, text) =>
  expect(outreachChatErrorMessage(error, 'Mesaj gönderilemedi')).toMatch(text),
)

const matches = Array.from({ length: 5 }, (_, index) => ({ tenantId: `t${index}`, name: `İşletme ${index}` }))

// A matched visitor has a summary and no notice; the others have a notice and no summary.
test.each<[VisitorSession, string | null, string | null, number]>([
  [{ status: 'pending' }, 'Telefon henüz doğrulanmadı.', null, 0],
  [{ status: 'closed', phoneVerified: false }, 'Telefon doğrulanmadan görüşme kapatıldı.', null, 0],
  [{ status: 'active', tenantMatchUnavailable: true }, 'İşletme eşleşmesi şu an kontrol edilemedi.', null, 0],
  [{ status: 'active', matchedTenants: matches, matchedTenantTotal: 9 }, null, 'İşletme 0 +8', 4],
  [{ status: 'active', matchedTenants: [null, { tenantId: '' }, matches[0]] }, null, 'İşletme 0', 0],
])('the visitor of session %# and the businesses that know the phone', (session, notice, summary, unlisted) =>
  expect([visitorMatchNotice(session), matchedTenantSummary(session), unlistedMatchCount(session)]).toEqual([
    notice,
    summary,
    unlisted,
  ]),
)
