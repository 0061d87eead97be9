/*
 * Checks the plain rules behind the consulting screens without rendering anything: how form values
 * become request input, how stored text becomes ticked choices, how labels become keys, and which
 * actions, stage marks and badges follow from the state of a case. Tests hand literal values to
 * the functions and compare the results, so none relies on another. Rules that depend on the
 * current date get it as an argument, which keeps the expected values fixed.
 */
import { expect, test } from 'vitest'
import { withoutNulls } from '@/services/api/consultingSetup'
import { ConsultingPriority, ConsultingCaseStatus as Status } from '@/services/enums/consulting'
import { caseActions, stagePlaces } from './caseFile/caseActions'
import { readChoices, toggleOption } from './caseFile/fieldValues'
import { caseFormValues, toCaseInput } from './cases/caseForm'
import { expiresSoon, expiryMark } from './documents/documentRules'
import { toRequest } from './filters'
import { deadlineBadge } from './priority'
import { defaultReportPeriod } from './reports/period'
import { readOptions, toFieldKey } from './settings/fieldKey'

test('an emptied field is left out of a new case and cleared in a stored one, and 0 is a value', () => {
  const input = toCaseInput({ ...caseFormValues(), title: ' Vize ', description: '  ', discountAmount: 0 })
  // The description of two spaces counts as emptied and is dropped here, while 0 stays because it
  // is not null. The untouched input keeps its nulls, which clear the fields of a stored case.
  expect(withoutNulls(input)).toEqual({ title: 'Vize', discountAmount: 0, priority: ConsultingPriority.Normal })
  expect(input).toMatchObject({ description: null, agreedFee: null, deadlineDate: null })
})

const LANGUAGES = ['Türkçe', 'İngilizce', 'İngilizce, ileri düzey']
test.each([
  ['', []],
  ['İngilizce, Türkçe', ['İngilizce', 'Türkçe']],
  ['İngilizce, ileri düzey, Türkçe', ['İngilizce, ileri düzey', 'Türkçe']],
  ['a, , Türkçe,', ['a', 'Türkçe']],
  ['İngilizce, ileri', ['İngilizce', 'ileri']],
])('the stored text "%s" contains the choices %j', (value, choices) => {
  // Cutting at every comma would be wrong, as one of the options contains a comma itself. Parts
  // that match no option, such as "ileri", are kept as choices, and blank parts disappear.
  expect(readChoices(value, LANGUAGES)).toEqual(choices)
})

test('ticking an option adds it at the end, even with a comma in it, and unticking removes it', () => {
  const ticked = toggleOption('Türkçe', LANGUAGES, 'İngilizce, ileri düzey')
  expect(ticked).toBe('Türkçe, İngilizce, ileri düzey')
  expect(toggleOption(ticked, LANGUAGES, 'İngilizce, ileri düzey')).toBe('Türkçe')
})

test.each([
  ['Öğrenim Dönemi', 'ogrenim_donemi'],
  ['İkamet İzni (Tür)', 'ikamet_izni_tur'],
  [' PASAPORT No (ÇİFT) ', 'pasaport_no_cift'],
  ['---', ''],
  ['x'.repeat(100), 'x'.repeat(80)],
])('the label "%s" proposes the key "%s"', (label, key) => {
  // A label without letters or digits gives an empty key, and a long one is cut to 80 characters.
  expect(toFieldKey(label)).toBe(key)
})

test('options keep their order and repetitions', () => {
  expect(readOptions([' A ', '', 'B', 'A'])).toEqual(['A', 'B', 'A'])
})

test.each([
  [Status.Active, false, { move: true, close: true, reopen: false, invoice: true }, { move: true }],
  [Status.OnHold, false, { move: false, close: false, reopen: false, invoice: true }, { move: false }],
  [Status.Completed, true, { move: false, close: false, reopen: true, invoice: false }, { move: false }],
  [Status.Cancelled, false, { move: false, close: false, reopen: true, invoice: true }, { move: false }],
])('a case in status %i, invoiced %s, offers the owner %j and staff %j', (status, isInvoiced, owner, staff) => {
  // Removing is open to the owner in each status, whereas staff get at most the move.
  expect(caseActions({ status, isInvoiced }, true)).toEqual({ ...owner, remove: true })
  const nothing = { close: false, reopen: false, invoice: false, remove: false }
  expect(caseActions({ status, isInvoiced }, false)).toEqual({ ...nothing, ...staff })
})

test('stages before the current one are passed, and none is when it is unknown', () => {
  const stages = ['a', 'b', 'c'].map((id, sortOrder) => ({ id, name: id, sortOrder }))
  expect(stagePlaces({ stages, currentStageId: 'b' })).toEqual(['passed', 'current', 'ahead'])
  expect(stagePlaces({ stages, currentStageId: 'gone' })).toEqual(['ahead', 'ahead', 'ahead'])
})

test.each([
  [-2, 'red', '2 gün gecikti'],
  [0, 'amber', 'Bugün'],
  [3, 'amber', '3 gün kaldı'],
  [4, 'orange', '4 gün kaldı'],
])('%i days before an important deadline, its badge is %s: "%s"', (days, tone, text) => {
  expect(deadlineBadge(days, ConsultingPriority.High)).toEqual({ tone, text })
})

test('a document that expires within 30 days is marked, and an expired one is marked as such', () => {
  // Counted from 1 March, 31 March is exactly 30 days away and still included; 1 April is day 31.
  // A date in the past counts as soon too.
  const now = Date.parse('2026-03-01')
  const soon = (expiryDate: string) => expiresSoon({ expiryDate }, now)
  expect(['2026-03-31', '2026-04-01', '2026-02-01'].map(soon)).toEqual([true, false, true])
  expect([{ isExpired: true }, { daysToExpiry: 30 }, { daysToExpiry: 31 }, {}].map(expiryMark)).toEqual([
    'expired',
    'soon',
    undefined,
    undefined,
  ])
})

test('the period of reports starts three months ago, and on 31 May it starts on 3 March', () => {
  // Months count from 0, so 4 is May. Three months earlier would be 31 February, and as February
  // 2026 has 28 days, the date rolls over to 3 March.
  expect(defaultReportPeriod(new Date(2026, 4, 31)).startDate).toBe('2026-03-03')
  expect(defaultReportPeriod(new Date(2026, 0, 15))).toEqual({ startDate: '2025-10-15', endDate: '2026-01-15' })
})

test('a paged list sends only the filters that are set, and its page number as `page`', () => {
  // The text '0' is a real filter value and must survive, unlike the empty text, false and
  // undefined.
  const request = { status: '', partnerType: '0', overdueOnly: false, search: undefined, pageNumber: 2, pageSize: 20 }
  expect(toRequest(request)).toEqual({ partnerType: '0', page: 2, pageSize: 20 })
})
