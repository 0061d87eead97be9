/*
 * Checks the text and recipient rules behind bulk sending: SMS length and alphabet, the opt-out
 * line, the send limit, the recipient filter, links and blocked targets. The tests call plain
 * functions with literal input, without rendering, server or shared state, so their order does not
 * matter. Several expected numbers sit exactly on a limit, and a change to the limits or alphabets
 * in the SMS code has to be worked through here too.
 */
import { expect, test } from 'vitest'
import type { OutreachTenantRecipient } from '@/services/api/bulkOutreach'
import { isWebUrl } from '@/utils/webLinks'
import { splitTargets, suppressionSource } from './blocking'
import { insertAtCaret, linkHtml } from './messageLinks'
import { filterOutreachRecipients, readMaxCount, selectedReachableTenantIds } from './recipients'
import {
  analyzeSmsMessage,
  countSmsSegments,
  SMS_OPT_OUT_LINE,
  SMS_OPT_OUT_SUFFIX,
  smsCounterText,
  unsupportedCharsWarning,
} from './smsText'

/**
 * The letter costs one place in each of the three encodings, so the count is also the number of
 * units.
 */
const a = (count: number) => 'a'.repeat(count)

// In the € row, 152 letters leave one place of the 153 in a part, so € opens the second part with
// its 2 places. 151 letters fill that part, and the last one opens a third, although 306 units
// would fit exactly into two parts.
test.each([
  ['one SMS to its last place', a(160), 'gsm7', 160, 1],
  ['a 161st letter opens a second SMS', a(161), 'gsm7', 161, 2],
  ['Ç, unlike ç, belongs to the basic alphabet', `Ç${a(159)}`, 'gsm7', 160, 1],
  ['ğ takes two places and makes every SMS shorter', `ğö${a(152)}`, 'gsm7-tr', 155, 1],
  ['a text with ğ gets a second SMS after 155 places', `ğö${a(153)}`, 'gsm7-tr', 156, 2],
  ['€ opens the next part when half of it would fit', `${a(152)}€${a(152)}`, 'gsm7', 306, 3],
  ['an emoji takes the whole text to UCS-2', `🎉${a(68)}`, 'ucs2', 70, 1],
])('an SMS: %s', (_, text, encoding, units, parts) =>
  expect(countSmsSegments(text)).toMatchObject({ encoding, units, parts }),
)

test('the opt-out line stands at the end exactly once', () => {
  const typed = analyzeSmsMessage(`Merhaba {isim}\n${SMS_OPT_OUT_LINE}  `)
  expect(typed.finalText).toBe(`Merhaba {isim}\n${SMS_OPT_OUT_LINE}`)
  expect(smsCounterText(typed)).toMatch(/mesajda var, tekrar eklenmez\) · 1 SMS .*\(yer tutucu/)
  expect(analyzeSmsMessage('Merhaba ').finalText).toBe(`Merhaba${SMS_OPT_OUT_SUFFIX}`)
  // A blank text gets the line without a line break before it. It counts 0 parts, because the
  // empty text is measured and not the final one.
  expect(analyzeSmsMessage(' \u00A0\n')).toMatchObject({ parts: 0, canSend: false, finalText: SMS_OPT_OUT_LINE })
})

// The typed length is checked before trimming, so one letter and 2000 spaces fail as 2001. 2000
// letters pass that check, but fail once the opt-out line is added. The last row already ends with
// the line, so nothing is added and it stays at exactly 2000.
test.each([
  ['a'.repeat(2001), /en fazla 2000 karakter olabilir. Şu an: 2001/],
  [`a${' '.repeat(2000)}`, /Şu an: 2001/],
  ['a'.repeat(2000), /çıkış satırıyla birlikte .* Şu an: 20[1-9]\d/],
  [`${'a'.repeat(2000 - SMS_OPT_OUT_LINE.length)}${SMS_OPT_OUT_LINE}`, undefined],
])('a text of 2000 characters (%#)', (text, error) => {
  // A row without an expected error must be sendable and have no error text, which `/^$/` matches
  // as an empty string.
  const { lengthError, canSend } = analyzeSmsMessage(text)
  expect(canSend).toBe(!error)
  expect(lengthError ?? '').toMatch(error ?? /^$/)
})

test('signs outside the alphabet are named once each', () => {
  // The two zero-width characters share one name, so five characters give four names. `â` is the
  // sixth unsupported one and falls off the list, while `ş` is supported.
  const warning = unsupportedCharsWarning(analyzeSmsMessage('a\t\u200B\u200D\u00A0😀şâ'))
  expect(warning).toContain('(sekme, görünmez karakter, özel boşluk, 😀)')
  expect(unsupportedCharsWarning(analyzeSmsMessage('ışığı'))).toBeUndefined()
})

test('a limit is typed in digits, and invalid input never counts as “no limit”', () => {
  expect(['', ' 25 '].map(readMaxCount)).toEqual([{}, { max: 25 }])
  // `Number` would read '1.000' as 1 and '2e3' as 2000, so only the check for bare digits turns
  // them down. '0' passes that check and fails the minimum of 1.
  for (const typed of ['0', '-5', '1.000', '1.000,5', '2e3', 'beş'])
    expect(readMaxCount(typed)).toEqual({ error: expect.any(String) })
})

/**
 * The name doubles as the id, so names within a test must differ. By default a recipient is active
 * and reachable on both channels.
 */
const recipient = (name: string, changes: Partial<OutreachTenantRecipient> = {}): OutreachTenantRecipient => ({
  tenantId: name,
  name,
  status: 1,
  hasValidPhone: true,
  hasValidEmail: true,
  ...changes,
})

test('recipients are found by Turkish rules and reached only where they have the channel', () => {
  const all = [
    recipient('IĞDIR Kebap', { phone: '+90 476 227 10 10' }),
    recipient('İzmir Büfe', { hasValidPhone: false }),
    recipient('Iğdır Pasif', { status: 3 }),
  ]
  // The passive business matches the search as well and is dropped only by `onlyActive`.
  const filter = { search: ' ığdır ', onlyActive: true, onlyWithContact: false, channel: 'sms' } as const
  expect(filterOutreachRecipients(all, filter).map(({ name }) => name)).toEqual(['IĞDIR Kebap'])
  expect(filterOutreachRecipients(all, { ...filter, search: '0476 2271010' })).toHaveLength(1)
  const selected = new Set(['Iğdır Pasif', 'İzmir Büfe'])
  // The status plays no part here: the passive business stays, and the other one goes for lack of
  // a valid phone.
  expect(selectedReachableTenantIds(all, selected, 'sms')).toEqual(['Iğdır Pasif'])
})

// The caret ends up behind the piece and any space added after it. In 'a b' at 1, only a space
// before X is needed, which gives position 3. A caret of -1 is outside the text and means its end.
test.each([
  ['Merhaba', 7, 'Merhaba X', 9],
  ['Merhaba', 0, 'X Merhaba', 2],
  ['Merhaba ', -1, 'Merhaba X', 9],
  ['a b', 1, 'a X b', 3],
])('into "%s" at %i', (text, caret, value, after) =>
  expect(insertAtCaret(text, 'X', caret)).toEqual({ value, caret: after }),
)

test('a link keeps to the web and can not break out of its element', () => {
  const addresses = [' https://korvanta.test/a ', 'ftp://korvanta.test', 'https://', 'https://a b', 'HTTPS://a.test']
  expect(addresses.map(isWebUrl)).toEqual([true, false, false, false, false])
  // The blank text falls back to the address, so the address lands in both the attribute and the
  // content, and must be escaped in each.
  expect(linkHtml('https://a.test/?x="><script>', ' ')).not.toContain('<script>')
})

test('blocked targets are split at line breaks and signs, and tell whether the recipient asked for it', () => {
  // Spaces inside a target stay; pieces that are empty after trimming are dropped.
  expect(splitTargets(' 0532 1, 0533 2;\n  \n')).toEqual(['0532 1', '0533 2'])
  const sources = ['Alıcı talebi (SMS kodu)', ' Telefonda söyledi ', '  ', null].map(suppressionSource)
  expect(sources.map(({ isOwnWish, label, detail }) => [isOwnWish, label, detail])).toEqual([
    [true, 'Alıcı talebi (SMS kodu)', undefined],
    [false, 'Elle eklendi', 'Telefonda söyledi'],
    [false, 'Elle eklendi', undefined],
    [false, 'Elle eklendi', undefined],
  ])
})
