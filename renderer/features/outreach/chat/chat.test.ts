/*
 * Checks the chat rules that need no screen: alerts, fetching and merging messages, the end of
 * links and their form, addresses in texts, error texts and the businesses matched to a visitor's
 * phone. Tables of cases feed one expectation each. Rules that depend on the current time are
 * given NOW, so the results don't change with the clock.
 */
import { expect, test } from 'vitest'
import {
  type OutreachChatMessage,
  type OutreachChatSession,
  outreachChatErrorMessage,
} from '@/services/api/outreachChat'
import { catchUpChatMessages, mergeChatMessages } from '@/services/api/outreachThread'
import { splitMessageLinks } from './addresses'
import { alertsFor } from './alertRules'
import { isChatLinkActive, validateOutreachLinkForm } from './links'
import { matchedTenantSummary, unlistedMatchCount, type VisitorSession, visitorMatchState } from './visitorPhone'

const NOW = Date.parse('2026-03-01T12:00:00Z')

/**
 * Two minutes old, so within the ten minutes in which a session counts as new.
 */
const session = (changes: Partial<OutreachChatSession> = {}): OutreachChatSession => ({
  id: 's',
  status: 'active',
  adminJoined: false,
  createdAt: new Date(NOW - 2 * 60_000).toISOString(),
  unreadCount: 0,
  ...changes,
})

/**
 * Fifteen minutes is past the limit for a new session, so only unread messages can raise an alert.
 */
const old = { createdAt: new Date(NOW - 15 * 60_000).toISOString() }

// Each row has the changes to the session, the changes to the check, the expected alerts and the
// count that the next check will start from. In view, 3 unread messages are kept as 0.
test.each<[string, Partial<OutreachChatSession>, Partial<Parameters<typeof alertsFor>[0]>, string[], number]>([
  ['the first check raises none', { unreadCount: 2 }, { known: undefined }, [], 2],
  ['a visitor who has just come', {}, {}, ['new'], 0],
  ['a visitor whose time comes without a zone', { createdAt: '2026-03-01T11:58:00' }, {}, ['new'], 0],
  ['an administrator has joined already', { adminJoined: true }, {}, [], 0],
  ['an old session with news', { ...old, unreadCount: 2 }, {}, ['message'], 2],
  ['an old session without', old, {}, [], 0],
  ['more unread than before', { unreadCount: 2 }, { known: new Map([['s', 1]]) }, ['message'], 2],
  ['as many unread as before, while the hub is away', { unreadCount: 1 }, { known: new Map([['s', 1]]) }, [], 1],
  [
    'as many unread, but an event announced a message',
    { unreadCount: 1 },
    { known: new Map([['s', 1]]), hints: new Set(['s']) },
    ['message'],
    1,
  ],
  ['in view', { unreadCount: 3 }, { isInView: () => true }, [], 0],
])('alerts: %s', (_, changes, look, kinds, count) => {
  // The empty map stands for an earlier check that didn't see this session. A row's look is spread
  // last, so its undefined known does replace the map.
  const usual = { known: new Map(), hints: new Set<string>(), isInView: () => false, now: NOW }
  const { alerts, known } = alertsFor({ sessions: [session(changes)], ...usual, ...look })
  expect(alerts.map(({ kind }) => kind)).toEqual(kinds)
  expect(known.get('s')).toBe(count)
})

const message = (seq: number): OutreachChatMessage => ({
  id: `m${seq}`,
  seq,
  senderType: 'visitor',
  body: '',
  createdAt: '',
})

// Each row has the newest seq on the server, the seq to start after, the places asked for, and the
// seq and hasMore expected at the end. Of 250 messages the pages hold 100, 100 and 50, and the
// short one ends the run. From 1000 to 1100 the page is full, so an empty one has to follow.
test.each([
  ['in pages, up to a short one', 250, 0, [0, 100, 200], 250, false],
  ['no further than ten pages in one run', 1100, 0, Array.from({ length: 10 }, (_, page) => page * 100), 1000, true],
  ['the rest in the next run', 1100, 1000, [1000, 1100], 1100, false],
  ['nothing new', 250, 250, [250], 250, false],
])('a conversation is fetched %s', async (_, total, after, asked, streamSeq, hasMore) => {
  const places: number[] = []
  const run = await catchUpChatMessages(after, async place => {
    places.push(place)
    // At place 200 of 250 this gives 50 messages, with seq 201 to 250.
    const length = Math.min(100, total - place)
    return { session: session(), messages: Array.from({ length }, (_, index) => message(place + index + 1)) }
  })
  expect(places).toEqual(asked)
  expect(run).toMatchObject({ streamSeq, hasMore })
})

test('only a message that is new changes the conversation', () => {
  const shown = [message(1)]
  // toBe asks for the same array, not an equal one: without news nothing that holds it sees a
  // change.
  expect(mergeChatMessages(shown, [message(1)])).toBe(shown)
  expect(mergeChatMessages(shown, [message(3), message(2), message(1)]).map(({ seq }) => seq)).toEqual([1, 2, 3])
})

test('a chat link ends with its time', () => {
  const isActiveUntil = (expiresAt: string | null) => isChatLinkActive({ isActive: true, expiresAt }, NOW)
  // No end and an unreadable end both leave the link active. The time without a zone counts as
  // UTC; read as local time at UTC+3, it would be 09:00:01Z and already past.
  expect([null, 'bilinmiyor', '2026-03-01T12:00:01Z', '2026-03-01T12:00:01'].map(isActiveUntil)).not.toContain(false)
  expect(isActiveUntil('2026-03-01T11:59:59Z')).toBe(false)
})

// The length is measured after cleaning: 120 letters between two spaces pass, while a space, a tab
// and a zero-width space leave no title.
test.each([
  [{ title: ' \t\u200B' }, 'Başlık girin.'],
  [{ title: 'a'.repeat(121) }, 'Başlık en fazla 120 karakter olabilir.'],
  [{ title: ` ${'a'.repeat(120)} ` }, undefined],
  [{ welcomeMessage: 'a'.repeat(1001) }, 'Karşılama mesajı en fazla 1000 karakter olabilir.'],
  [{ expiresAt: 'yarın' }, 'Geçerli bir bitiş tarihi seçin.'],
  [{ expiresAt: '2026-02-01T10:00' }, 'Bitiş tarihi gelecekte olmalıdır.'],
  [{ expiresAt: '2026-02-01T10:00', isActive: false }, undefined],
])('the link %j', (changes, refusal) =>
  expect(
    validateOutreachLinkForm({ title: 'Ekim', welcomeMessage: '', expiresAt: '', isActive: true, ...changes }, NOW),
  ).toBe(refusal),
)

// Angle brackets mark the pieces that became links. Brackets, quotes and the full stop around an
// address stay text, as does a scheme without a host.
test.each([
  ['Bakın (https://a.test/x?y=1).', ['Bakın (', '<https://a.test/x?y=1>', ').']],
  ['https://a.test ve http://b.test', ['<https://a.test>', ' ve ', '<http://b.test>']],
  ['https://... yok', ['https://... yok']],
  ['"https://a.test"', ['"', '<https://a.test>', '"']],
])('addresses in "%s"', (text, pieces) =>
  expect(splitMessageLinks(text).map(({ text, isLink }) => (isLink ? `<${text}>` : text))).toEqual(pieces),
)

// A known error code goes before the server's own words, those go before the caller's text, and an
// error without a response is told as a lost connection.
test.each([
  [{ response: { status: 409, data: { errorCode: 'SESSION_CLOSED', error: 'Kapalı' } } }, /sonlandırılmış/],
  [{ response: { status: 400, data: { error: 'Sunucunun sözü' } } }, /Sunucunun sözü/],
  [{ response: { status: 500 } }, /gönderilemedi/],
  [new Error('Network Error'), /Sunucuya ulaşılamadı/],
])('a failed request is explained (%#)', (error, text) =>
  expect(outreachChatErrorMessage(error, 'Mesaj gönderilemedi')).toMatch(text),
)

const matches = Array.from({ length: 5 }, (_, index) => ({ tenantId: `t${index}`, name: `İşletme ${index}` }))

// With 5 businesses listed of 9, the summary names one and adds 8, while 4 are unlisted. Entries
// without a usable id or name don't count.
test.each<[VisitorSession, string, string | null, number]>([
  [{ status: 'pending' }, 'pending', null, 0],
  [{ status: 'closed', phoneVerified: false }, 'closedUnverified', null, 0],
  [{ status: 'active', tenantMatchUnavailable: true }, 'unavailable', null, 0],
  [{ status: 'active', matchedTenants: matches, matchedTenantTotal: 9 }, 'matched', 'İşletme 0 +8', 4],
  [{ status: 'active', matchedTenants: [null, { tenantId: '' }, matches[0]] }, 'matched', 'İşletme 0', 0],
])('the visitor of session %# and the businesses that know the phone', (visitor, state, summary, unlisted) =>
  expect([visitorMatchState(visitor), matchedTenantSummary(visitor), unlistedMatchCount(visitor)]).toEqual([
    state,
    summary,
    unlisted,
  ]),
)
