/*
 * Pins down the call center's pure rules with tables of inputs and expected results: call states,
 * the queue, result validation, Turkish time, callback rights, error texts, sync timing and the
 * usage report. No test renders a component or sends a request. Functions that depend on the time
 * get a fixed date as an argument, so the results don't change with the day of the run. Many rows
 * sit right on a limit, and the expected Turkish texts are compared word for word.
 */
import { describe, expect, test } from 'vitest'
import type { QueueTenant } from '@/services/api/callCenter'
import { CallOutcome, CallProvider, CallStatus } from '@/services/enums/calls'
import { TenantStatus } from '@/services/enums/users'
import { istanbulLocalToIso } from '@/utils/dates'
import { istanbulDayBoundary, lastTurkeyDays } from '@/utils/days'
import { type CallResultValues, emptyResult, validateCallResult } from './call/callResult'
import { callPhase, canSyncCall, nextQueueTenant, resolveTelUri, whyNotDialable } from './call/dialRules'
import { callSyncDelay, callSyncResult, isFinalSyncFailure } from './call/syncRules'
import { canClaimCallback, canManageCallback } from './callbacks/callbackRights'
import { defaultCallbackDue, validateCallbackDue } from './callbacks/callbackTime'
import { formatCallDuration, parseCallDuration } from './duration'
import { callCenterErrorText, callFallbackReasonText, markErrorText } from './messages'
import { queueTenantBadges } from './queue/tenantBadges'
import { filterUsage, nextSort, sortUsage, type UsageRow } from './usage/usageReport'

const { Netsantral, TelLink, Manual } = CallProvider

describe('a call', () => {
  // The last column holds only while `canSetOutcome` is true; the third check repeats each row
  // without that right and expects false throughout. TelLink and Manual keep their phase whatever
  // the status, so one row for each is enough.
  test.each([
    [Netsantral, CallStatus.Initiated, 'ringing', true],
    [Netsantral, CallStatus.Ringing, 'ringing', true],
    [Netsantral, CallStatus.Answered, 'recorded', false],
    [Netsantral, CallStatus.Failed, 'failed', false],
    // The exchange doesn't know yet how the call ended.
    [Netsantral, CallStatus.Unknown, 'open', true],
    [TelLink, CallStatus.Initiated, 'tel', false],
    [Manual, CallStatus.Initiated, 'manual', false],
  ])('by way %i in state %i is %s', (method, status, phase, canSync) => {
    expect(callPhase({ method, status })).toBe(phase)
    expect(canSyncCall({ method, status, canSetOutcome: true })).toBe(canSync)
    expect(canSyncCall({ method, status, canSetOutcome: false })).toBe(false)
  })

  // Leaves `normalizedPhone` out on purpose. A missing field doesn't block the call, whereas the
  // null in the last row does.
  const agentsNumber = { doNotCall: false, isSystemAdmin: false, hasPhone: true }
  test.each([
    [agentsNumber, undefined],
    [{ ...agentsNumber, doNotCall: true }, 'İşletme aranmak istemiyor olarak işaretli.'],
    [{ ...agentsNumber, doNotCall: true, isSystemAdmin: true }, undefined],
    [{ ...agentsNumber, hasPhone: false }, 'Kayıtlı telefon numarası yok.'],
    [{ ...agentsNumber, dialable: false }, expect.stringContaining('aranamaz')],
    [{ ...agentsNumber, normalizedPhone: null }, expect.stringContaining('aranamaz')],
  ])('to %o is refused with %s', (number, reason) => expect(whyNotDialable(number)).toEqual(reason))

  // The second link contains a space and fails the pattern, so the address is rebuilt from the
  // digits of the number. In the third row neither the link nor `tel:+12` passes, which gives
  // undefined instead of a doubtful link.
  test.each([
    ['tel:+905320001452', '', 'tel:+905320001452'],
    ['tel:+90 532', '+90 532 000 14 52', 'tel:+905320001452'],
    ['tel:112;ext=1', '12', undefined],
    [null, null, undefined],
  ])('with the link %s and the number %s opens %s', (link, phone, uri) => expect(resolveTelUri(link, phone)).toBe(uri))
})

/**
 * The defaults describe a business that can be called, so a test names only the fields that matter
 * to it.
 */
const queued = (changes: Partial<QueueTenant>): QueueTenant => ({
  tenantId: '1',
  name: 'Lale Butik',
  status: TenantStatus.Active,
  ownerPhone: '0532 000 14 52',
  primaryPhoneDialable: true,
  doNotCall: false,
  callCount: 1,
  hasOverdueCallback: false,
  openComplaintCount: 0,
  openRequestCount: 0,
  ...changes,
})

test('the next business is the first that can be called and that no agent is calling', () => {
  // Each of the first four rows is passed over for a different reason. That is why the same list
  // without its last row yields nothing.
  const rows = [
    queued({ tenantId: 'no phone', ownerPhone: null }),
    queued({ tenantId: 'abroad', primaryPhoneDialable: false }),
    queued({ tenantId: 'busy', inProgressByAgentName: 'Burcu Ateş' }),
    queued({ tenantId: 'marked', doNotCall: true }),
    queued({ tenantId: 'next' }),
  ]
  expect(nextQueueTenant(rows)?.tenantId).toBe('next')
  expect(nextQueueTenant(rows.slice(0, 4))).toBeUndefined()
})

// The clock stands at 00:30 on 11 March in Turkey. A callback at 20:30 UTC that day is at 23:30
// and still counts as today; one hour later it falls on 12 March and is shown with its date. The
// last row also checks the order of the badges and that the agent's name is trimmed.
test.each([
  [{ callCount: 0, openRequestCount: 2 }, ['Hiç aranmadı', '2 açık talep']],
  [{ nextCallbackAt: '2026-03-10T20:30:00Z', hasOverdueCallback: true }, ['Gecikti']],
  // The test's clock shows 10 March in UTC, but in Turkey it is already 11 March.
  [{ nextCallbackAt: '2026-03-11T20:30:00Z' }, ['Bugün']],
  [{ nextCallbackAt: '2026-03-11T21:30:00Z' }, ['Tekrar: 12.03.2026 00:30']],
  [
    { inProgressByAgentName: ' Burcu Ateş ', doNotCall: true, openComplaintCount: 1 },
    ['Burcu Ateş arıyor', 'Aranmasın', '1 açık şikayet'],
  ],
])('%o shows %j', (state, labels) =>
  expect(queueTenantBadges(queued(state), new Date('2026-03-10T21:30:00Z')).map(({ label }) => label)).toEqual(labels),
)

describe("a call's result", () => {
  const now = new Date('2026-03-10T11:10:00Z')
  // A valid outcome to start from, so that each row fails or passes by the one thing it changes.
  // It appears as 1 in the payloads.
  const reached = { ...emptyResult(now), outcome: CallOutcome.Reached }
  // Twelve minutes with empty seconds make 720, but the same input is ignored for Netsantral. A
  // subject without a note disappears from the payload. The requested callback uses the due time
  // proposed by emptyResult: `now` is 14:10 in Turkey, hence 16:30.
  test.each<[Partial<CallResultValues>, CallProvider, object]>([
    [{ outcome: 0 }, TelLink, { error: 'Arama sonucunu seçin.' }],
    [{ noteSubject: 'Fatura' }, Netsantral, { payload: { outcome: 1 } }],
    [
      { note: ' İade istiyor ', noteType: 2 },
      Netsantral,
      { payload: { outcome: 1, note: 'İade istiyor', noteType: 2 } },
    ],
    [{ minutes: '12' }, TelLink, { payload: { outcome: 1, durationSeconds: 720 } }],
    [{ minutes: '12' }, Netsantral, { payload: { outcome: 1 } }],
    [{ minutes: '1', seconds: '60' }, Manual, { error: 'Süre geçersiz (dakika:saniye, en fazla 10 saat).' }],
    [
      { outcome: CallOutcome.CallbackRequested, callbackReason: ' akşam ' },
      Netsantral,
      { payload: { outcome: 4, callbackDueAt: '2026-03-10T16:30:00+03:00', callbackReason: 'akşam' } },
    ],
    [{ schedulesCallback: true, callbackDue: '' }, Netsantral, { error: 'Tekrar arama için tarih ve saat seçin.' }],
  ])('%o by way %i sends %j', (values, method, result) =>
    expect(validateCallResult({ ...reached, ...values }, method, now)).toEqual(result),
  )

  // Empty input gives undefined and bad input null; validateCallResult treats the two differently.
  // 600 minutes are exactly the limit of 10 hours, or 36,000 seconds, and one second more is
  // refused.
  test.each([
    ['', '', undefined],
    ['0', '59', 59],
    ['600', '0', 36_000],
    ['600', '1', null],
    ['1a', '', null],
  ])('%s:%s lasts %s seconds', (minutes, seconds, total) => expect(parseCallDuration(minutes, seconds)).toBe(total))

  // Hours appear only when there are any: 3725 is 3600 + 2 × 60 + 5. A missing or negative
  // duration becomes a dash.
  test.each([
    [65, '1:05'],
    [3725, '1:02:05'],
    [null, '-'],
    [-1, '-'],
  ])('%s seconds read %s', (seconds, text) => expect(formatCallDuration(seconds)).toBe(text))
})

describe('Turkish time', () => {
  // This is 14:00 in Turkey, on the last day of February in a year without a leap day.
  const now = new Date('2027-02-28T11:00:00Z')
  // Five minutes in the past are tolerated, six are not. The upper limit is 366 days to the
  // minute: 28 February 2028 is 365 days away, so 29 February at 14:00 just passes. Days that
  // don't exist and the hour 24 are refused, not carried over into the next day.
  test.each([
    ['2027-02-28T13:55', { dueAt: '2027-02-28T13:55:00+03:00' }],
    ['2027-02-28T13:54', { error: 'Tekrar arama zamanı geçmişte olamaz.' }],
    ['2028-02-29T14:00', { dueAt: '2028-02-29T14:00:00+03:00' }],
    ['2028-02-29T14:01', { error: 'Tekrar arama en fazla 366 gün sonrasına planlanabilir.' }],
    ['2027-02-29T10:00', { error: 'Tekrar arama tarihi geçersiz.' }],
    ['2027-03-01T24:00', { error: 'Tekrar arama tarihi geçersiz.' }],
    [' ', { error: 'Tekrar arama için tarih ve saat seçin.' }],
  ])('a callback at %s: %j', (due, result) => expect(validateCallbackDue(due, now)).toEqual(result))

  // The proposal is two hours ahead, rounded up to a half hour: 14:10 becomes 16:10 and then
  // 16:30. An exact 14:00 stays at 16:00, but seven seconds more push it to 16:30. From 23:40 it
  // passes midnight, so the date must change too.
  test.each([
    ['2026-03-10T11:10:00Z', '2026-03-10T16:30'],
    ['2026-03-10T11:00:00Z', '2026-03-10T16:00'],
    ['2026-03-10T11:00:07Z', '2026-03-10T16:30'],
    ['2026-03-10T20:40:00Z', '2026-03-11T02:00'],
  ])('at %s a callback is proposed for %s', (time, due) => expect(defaultCallbackDue(new Date(time))).toBe(due))

  test('days and times keep their digits on every computer', () => {
    expect(istanbulLocalToIso('2025-03-10T14:30')).toBe('2025-03-10T14:30:00+03:00')
    // April has 30 days; the date must not roll over to 1 May.
    expect(istanbulLocalToIso('2025-04-31T14:30')).toBeUndefined()
    expect(istanbulDayBoundary('2025-12-31')).toBe('2025-12-31T00:00:00+03:00')
    // With `true` the result is the midnight that ends the day, here already in the next year.
    expect(istanbulDayBoundary('2025-12-31', true)).toBe('2026-01-01T00:00:00+03:00')
    expect(istanbulDayBoundary('2025-3-1')).toBeUndefined()
    const range = { startDate: '2026-02-10', endDate: '2026-03-11' }
    // In Turkey it is already 11 March. Both ends count: 19 days from 10 to 28 February and 11 in
    // March make 30.
    expect(lastTurkeyDays(30, new Date('2026-03-10T21:30:00Z'))).toEqual(range)
  })
})

const agent = { userId: 'me', isSystemAdmin: false, isAgent: true }
// The two flags at the end of a row are the rights to manage and to claim. Only an unassigned
// callback can be claimed here. With an unknown viewer both ids are undefined, so a bare
// comparison would take them for equal; the row makes sure that no right follows from that.
test.each([
  ['unassigned', {}, agent, true, true],
  ['assigned to the viewer', { assignedAgentUserId: 'me' }, agent, true, false],
  [
    'assigned to a colleague, requested by the viewer',
    { assignedAgentUserId: 'her', requestedByUserId: 'me' },
    agent,
    true,
    false,
  ],
  ['assigned to a colleague', { assignedAgentUserId: 'her', requestedByUserId: 'her' }, agent, false, false],
  ['unassigned, while the viewer is unknown', {}, { ...agent, userId: undefined }, false, false],
  [
    'assigned to a colleague, for an administrator',
    { assignedAgentUserId: 'her' },
    { ...agent, isSystemAdmin: true, isAgent: false },
    true,
    false,
  ],
])('rights to manage and claim a callback: %s', (_, callback, viewer, mayManage, mayClaim) => {
  expect([canManageCallback(callback, viewer), canClaimCallback(callback, viewer)]).toEqual([mayManage, mayClaim])
})

describe('a refused request', () => {
  // Has the shape of a failed HTTP request with an answer. The plain Error in the table has no
  // `response`, which is how a lost connection is told apart.
  const refusal = (status: number, errorCode?: string, error?: string) => ({
    response: { status, data: { errorCode, error } },
  })
  // The rows fix which text wins. The server's sentence is shown for FORBIDDEN, unless it is
  // blank, and for unknown codes, while DO_NOT_CALL has a text of its own. A 429 without a code is
  // still explained by its status, and the caller's fallback comes last.
  test.each([
    [refusal(403, 'FORBIDDEN', 'Sunucunun sözü'), 'Sunucunun sözü'],
    [refusal(403, 'FORBIDDEN', '  '), 'Bu işlem için yetkiniz yok.'],
    [refusal(409, 'DO_NOT_CALL', 'Sunucunun sözü'), 'Bu işletme aranmak istemiyor olarak işaretli.'],
    [refusal(429, 'CALL_RATE_LIMITED'), 'Çok hızlı arama başlatıyorsunuz. Biraz bekleyin.'],
    [refusal(429), 'Çok fazla istek gönderildi. Biraz bekleyin.'],
    [refusal(400, 'SOMETHING_NEW', 'Sunucunun sözü'), 'Sunucunun sözü'],
    [refusal(500), 'Arama başlatılamadı.'],
    [new Error('Network Error'), 'Sunucuya ulaşılamadı. İnternet bağlantınızı kontrol edin.'],
  ])('%j says "%s"', (error, text) => expect(callCenterErrorText(error, 'Arama başlatılamadı.')).toBe(text))

  // The same refusal shows the server's sentence in callCenterErrorText; for marks the fixed text
  // takes precedence.
  test('agents are told that only an administrator clears a mark', () =>
    expect(markErrorText(refusal(403, 'FORBIDDEN', 'Sunucunun sözü'), '')).toBe(
      'İşareti yalnız yönetici kaldırabilir.',
    ))

  test('an unknown reason is shown by its code', () =>
    expect(callFallbackReasonText('NEW_REASON')).toBe('Santral kullanılamadı (NEW_REASON).'))
})

describe('asking the exchange', () => {
  test('happens 40, 100, 160 and 220 seconds after the call began, and never again', () => {
    expect([0, 1, 2, 3, 4].map(attempt => callSyncDelay(attempt, 0))).toEqual([
      40_000,
      100_000,
      160_000,
      220_000,
      undefined,
    ])
    // Attempt 1 was due at 100 s. At 250 s it is overdue, and the delay stops at 0 instead of
    // turning negative.
    expect(callSyncDelay(1, 250_000)).toBe(0)
  })
  test.each([
    [404, true],
    [429, false],
    [undefined, false],
  ])('after %s is over: %s', (status, isOver) => expect(isFinalSyncFailure(status)).toBe(isOver))
  // `syncSkipped` outweighs the pending status 2. A string such as an HTML page isn't a call, so
  // it reads as a failure.
  test.each([
    [{ id: '1', status: 3 }, 'Arama kaydı güncellendi.'],
    [{ id: '1', status: 2 }, 'NetGSM kaydı henüz oluşmadı; birazdan tekrar denenecek.'],
    [{ id: '1', status: 2, syncSkipped: true }, 'Kısa süre önce senkronize edildi.'],
    ['<html>', 'Senkronizasyon başarısız.'],
  ])('with the answer %j shows "%s"', (answer, text) => expect(callSyncResult(answer).text).toBe(text))
})

describe('the usage report', () => {
  // `customers` gets the same number as `total`, so that the row's figures add up.
  const row = (name: string, total: number, city: string | null = null): UsageRow => ({
    id: name,
    name,
    city,
    status: TenantStatus.Active,
    createdAt: '2026-01-01T00:00:00Z',
    customers: total,
    sms: 0,
    email: 0,
    appointments: 0,
    staff: 0,
    products: 0,
    cashTransactions: 0,
    accountTransactions: 0,
    orders: 0,
    restoOrders: 0,
    total,
  })
  // Three rows share the total 2 and stand in neither alphabetical order nor order of city, so the
  // tests can tell a stable sort from a lucky one.
  const rows = [row('Zeytin', 2, 'İzmir'), row('İsmail Usta', 7), row('Çınar', 2, 'Ankara'), row('Defne', 2, 'Çorum')]
  const names = (sorted: UsageRow[]) => sorted.map(({ name }) => name)

  test('sorts and searches as Turks do', () => {
    // By character codes Ç and İ would come after Z; the Turkish alphabet puts Ç before D and İ
    // before Z.
    expect(names(sortUsage(rows, { by: 'name', isDescending: false }))).toEqual([
      'Çınar',
      'Defne',
      'İsmail Usta',
      'Zeytin',
    ])
    // The row without a city comes first, followed by Ankara, Çorum and İzmir.
    expect(names(sortUsage(rows, { by: 'city', isDescending: false }))).toEqual([
      'İsmail Usta',
      'Çınar',
      'Defne',
      'Zeytin',
    ])
    // Plain lowercasing turns İ into an i with an extra combining dot, which "ismail" wouldn't
    // match.
    expect(names(filterUsage(rows, 'ismail', () => true))).toEqual(['İsmail Usta'])
  })
  // Descending order is therefore not the ascending list reversed: Zeytin, Çınar and Defne follow
  // each other the same way in both.
  test('keeps equal rows in their order, both ways', () => {
    expect(names(sortUsage(rows, { by: 'total', isDescending: true }))).toEqual([
      'İsmail Usta',
      'Zeytin',
      'Çınar',
      'Defne',
    ])
    expect(names(sortUsage(rows, { by: 'total', isDescending: false }))).toEqual([
      'Zeytin',
      'Çınar',
      'Defne',
      'İsmail Usta',
    ])
  })
  test('begins with the greatest figure, or at A', () => {
    const byTotal = { by: 'total', isDescending: true }
    // A newly chosen column starts in its own direction, names ascending and figures descending.
    // Choosing the current column again flips it.
    expect([nextSort(byTotal, 'name'), nextSort(byTotal, 'sms'), nextSort(byTotal, 'total')]).toEqual([
      { by: 'name', isDescending: false },
      { by: 'sms', isDescending: true },
      { by: 'total', isDescending: false },
    ])
  })
})
