/*
 * Checks the rules behind the settings page as plain functions, without a screen or a server:
 * search, module presets, automation stages, receipt settings, version text and password refusals.
 * Most cases are tables whose rows hold the input and the expected result, so a new edge case is
 * usually one more row.
 */
import { expect, test } from 'vitest'
import type { ModuleSetting } from '@/services/api/modules'
import type { RestoOrderSettings } from '@/services/api/restoOrderSettings'
import { refusePasswords } from '@/shell/auth/NewPassword'
import { formatVersionClipboardText, formatVersionLine } from './account/versionText'
import { activePreset, applyPreset, groupModules, MODULE_PRESETS } from './modules/modulePresets'
import { applyAutomationStage, orderAutomationSummary } from './panels/automationStages'
import { fallbackReceiptTitle, restoPrintSettingsSummary, toRestoPrintSettings } from './panels/restoPrint'
import { matchesSettingsSearch, searchWords, settingsSearchStatusText } from './settingsSearch'

// Case and Turkish letters don't matter, and a word may match inside another, as "üvenli" does in
// "güvenliğinizi". With several words each must be found, so "şifre yazıcı" fails on its second.
// Blank input matches.
test.each([
  ['ŞİFRE', true],
  ['sifre', true],
  ['YAZICI', false],
  ['değiştir  şif', true],
  ['genel', true],
  ['üvenli', true],
  ['parola', true],
  ['şifre yazıcı', false],
  ['  ', true],
])('searching "%s" finds the password card: %s', (search, isFound) => {
  // The words are spread over label, description, keywords and group title, so the rows show that
  // each of these is searched.
  const card = { label: 'Şifre Değiştir', description: 'Hesap güvenliğinizi yönetin', keywords: 'parola' }
  expect(matchesSettingsSearch(searchWords(search), card, 'Genel Ayarlar')).toBe(isFound)
})

test('a search tells how much it found, and is silent without words', () => {
  const words = searchWords('hesap')
  expect([settingsSearchStatusText(words, 2), settingsSearchStatusText(words, 0)]).toEqual([
    '2 ayar bulundu',
    'Sonuç bulunamadı',
  ])
  // The count of 9 must be ignored when the search has no words.
  expect(settingsSearchStatusText(searchWords(' '), 9)).toBe('')
})

// Salon switches customers on, and kitchen and brand_new off. The support_tickets module stays on
// and the admin-controlled whatsapp stays off.
test('a preset leaves alone what the business can’t switch', () => {
  const module = (moduleKey: string, isEnabled: boolean, fixed: Partial<ModuleSetting> = {}) => ({
    moduleKey,
    isEnabled,
    ...fixed,
  })
  const modules = [
    module('customers', false),
    module('kitchen', true),
    module('whatsapp', false, { isAdminControlled: true }),
    module('support_tickets', true),
    module('brand_new', true),
  ]
  // Takes the second preset. If it were missing, the empty list below would make the expectation
  // fail.
  const [, salon] = MODULE_PRESETS
  const changed = salon ? applyPreset(modules, salon) : []
  expect(changed.filter(({ isEnabled }) => isEnabled).map(({ moduleKey }) => moduleKey)).toEqual([
    'customers',
    'support_tickets',
  ])
  // The mixed starting state matches no preset; the result is recognised as Salon despite the
  // modules that it left alone.
  expect([activePreset(modules)?.title, activePreset(changed)?.title]).toEqual([undefined, 'Salon'])
  // Modules without a group of their own, such as an unknown new one, end up in the last group and
  // don't vanish.
  expect(groupModules(modules).at(-1)).toMatchObject({
    title: 'Diger',
    modules: [{ moduleKey: 'whatsapp' }, { moduleKey: 'support_tickets' }, { moduleKey: 'brand_new' }],
  })
})

/**
 * One letter per stage that is on: "as" means approval and shipping without invoicing.
 */
const automation = (stages: string) => ({
  autoApproveOrder: stages.includes('a'),
  autoShipOrder: stages.includes('s'),
  autoInvoiceOrder: stages.includes('i'),
})

// Switching shipping off in "asi" starts at index 1 and clears shipping and invoicing, which
// leaves "a". Switching invoicing on from nothing sets indexes 0 to 2.
test.each([
  ['', 'autoInvoiceOrder', true, 'asi', 'Otomatik: Onay → Kargo/Teslim → Fatura'],
  ['', 'autoShipOrder', true, 'as', 'Otomatik: Onay → Kargo/Teslim'],
  ['asi', 'autoShipOrder', false, 'a', 'Otomatik: Onay'],
  ['asi', 'autoApproveOrder', false, '', 'Kapalı - siparişler elle ilerletilir'],
  // A stored combination without the earlier stages: the switch corrects only the stages that it concerns.
  ['s', 'autoInvoiceOrder', false, 's', 'Otomatik: Kargo/Teslim'],
] as const)('automation "%s" with %s switched to %s is "%s"', (before, field, isOn, after, summary) => {
  const changed = applyAutomationStage(automation(before), field, isOn)
  expect(changed).toEqual(automation(after))
  expect(orderAutomationSummary(changed)).toBe(summary)
})

// Blank, unreadable and negative texts give the defaults, 2 rises to the lower limits, 301 falls
// to the upper ones, and 17.5 is rounded to 18.
test.each([
  ['', 60, 13],
  ['abc', 60, 13],
  ['-5', 60, 13],
  ['2', 5, 8],
  ['17.5', 18, 18],
  ['301', 300, 30],
])('a typed "%s" means %i seconds and %i px', (typed, seconds, px) => {
  // The same text goes into both number fields, so one row tests both ranges. The unknown font
  // becomes monospace and the blank title null.
  const draft = { ringSeconds: typed, fontSizePx: typed, fontFamily: 'Comic', isBold: false, title: ' \t ' }
  expect(toRestoPrintSettings(draft)).toEqual({
    alarmRingSeconds: seconds,
    receiptFontSizePx: px,
    receiptFontFamily: 'monospace',
    receiptFontBold: false,
    receiptHeaderTitle: null,
  })
})

test('the receipt’s card tells its look; without a title of its own the server’s stands there', () => {
  // The font has a stray space and capitals, and the size is absent: the summary must still name
  // the sans font and 13 px.
  const settings: RestoOrderSettings = { alarmRingSeconds: 90, receiptFontFamily: ' SANS', receiptFontBold: true }
  expect(restoPrintSettingsSummary({ ...settings, receiptHeaderTitle: 'Ihlamur  Moda' })).toBe(
    'Zil 90 sn · Düz (Arial) 13 px · Kalın · Başlık: Ihlamur Moda',
  )
  const effective = { ...settings, effectiveReceiptHeaderTitle: 'Ihlamur A.Ş.' }
  expect(fallbackReceiptTitle(effective, 'Ihlamur')).toBe('Ihlamur A.Ş.')
  // With a title of its own stored, the fallback skips the server's effective title and takes the
  // business name.
  expect(fallbackReceiptTitle({ ...effective, receiptHeaderTitle: 'Moda' }, 'Ihlamur')).toBe('Ihlamur')
})

/**
 * In capitals, to show that the hash is printed in lower case.
 */
const COMMIT = '0A1B2C3D4E5F60718293A4B5C6D7E8F901234567'

// Times are shown three hours ahead of UTC, so 23:30 moves to 02:30 of the next day. An empty
// version or an unreadable date is left out, while an unreadable commit is named as unknown.
test.each([
  ['1.4.2', COMMIT, '2026-03-05T11:30:00Z', 'Sürüm 1.4.2 · 0a1b2c3 · 05.03.2026 14:30'],
  ['', COMMIT, '2026-03-05T23:30:00+00:00', '0a1b2c3 · 06.03.2026 02:30'],
  ['1.4.2', 'bilinmiyor', '', 'Sürüm 1.4.2 · commit bilinmiyor'],
  ['', COMMIT, '06/11/2026', '0a1b2c3'],
])('version "%s" of %s, %s', (version, commit, commitDate, line) => {
  const build = { commit, commitDate, buildTime: '' }
  expect(formatVersionLine(version, build)).toBe(line)
  // The clipboard adds the full hash on a second line, but not for a commit that isn't a hash.
  const hash = commit === COMMIT ? [`Commit: ${COMMIT.toLowerCase()}`] : []
  expect(formatVersionClipboardText(version, build)).toBe([line, ...hash].join('\n'))
})

// The order of the checks shows in the first row: the new password is too short and the repetition
// differs, yet the missing current password is what gets reported. A trailing space makes the
// repetition different.
test.each([
  ['', 'kisa', 'x', 'Mevcut şifrenizi giriniz.'],
  ['eski', '1234567', '1234567', 'Yeni şifre en az 8 karakter olmalıdır.'],
  ['eski', '12345678', '12345678 ', 'Yeni şifreler eşleşmiyor.'],
  ['eski', '12345678', '12345678', undefined],
])('password "%s" to "%s" and "%s": %s', (currentPassword, newPassword, repeatedPassword, refusal) => {
  expect(refusePasswords({ currentPassword, newPassword, repeatedPassword })).toBe(refusal)
})
