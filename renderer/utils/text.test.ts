import { expect, test } from 'vitest'
import { firstReceiptTitle, receiptTitleForTenant, sanitizeReceiptTitle, tenantReceiptTitle } from './receiptTitles'
import { compareTurkish, normalizeSearchText, sanitizeMultiLine, sanitizeSingleLine } from './text'

test.each([
  ['ibrahim', 'İbrahim Yılmaz'],
  ['IBRAHIM', 'İbrahim Yılmaz'],
  ['İBRAHİM', 'ibrahim'],
  ['ısparta', 'Isparta'],
  ['isparta', 'ISPARTA'],
  ['İbrahim'.toLowerCase(), 'İbrahim'],
  [' yılmaz ', 'İbrahim Yılmaz'],
  ['şişli', 'ŞİŞLİ'],
])('%s finds %s', (typed, name) => expect(normalizeSearchText(name)).toContain(normalizeSearchText(typed)))

test('names are sorted by the Turkish alphabet', () =>
  expect(['Şemdinli', 'İzmir', 'Derecik', 'Iğdır', 'Çukurca', 'Cizre', 'Sincik'].sort(compareTurkish)).toEqual([
    'Cizre',
    'Çukurca',
    'Derecik',
    'Iğdır',
    'İzmir',
    'Sincik',
    'Şemdinli',
  ]))

test('a printed line loses line breaks and characters that turn its direction', () => {
  expect(sanitizeSingleLine('  A\tB\u200B C\r\n')).toBe('A B C')
  expect(sanitizeSingleLine('\u202E')).toBeNull()
  expect(sanitizeSingleLine(5)).toBeNull()
})

test('a receipt title is cut between characters', () => {
  expect(sanitizeReceiptTitle('a'.repeat(70))).toHaveLength(64)
  expect(sanitizeReceiptTitle(`${'a'.repeat(63)}😀b`)).toBe('a'.repeat(63))
  expect(firstReceiptTitle(null, '\n', 'Lezzet Evi')).toBe('Lezzet Evi')
})

test('another business’s title is never printed', () => {
  const remembered = tenantReceiptTitle('Lezzet Evi', ' ABC-1 ')
  expect(receiptTitleForTenant(remembered, 'abc-1')).toBe('Lezzet Evi')
  expect(receiptTitleForTenant(remembered, 'abc-2')).toBeNull()
  expect(tenantReceiptTitle('Lezzet Evi', ' ')).toBeNull()
})

test('a welcome message keeps its lines and joined emoji, and nothing invisible', () => {
  expect(sanitizeMultiLine(' Merhaba\r\n\t👩‍🍳\u202E ')).toBe('Merhaba\n👩‍🍳')
})
