/*
 * Checks the path of a bulk request from typed text to names, and from the server's answer to a
 * message. Typed fields go through `validateBulkTableRequest` first, and names are built only from
 * a request that it accepted.
 */
import { expect, test } from 'vitest'
import {
  type BulkTableForm,
  buildBulkTableNames,
  bulkTableResultMessage,
  normalizeBulkTableResult,
  previewBulkTableNames,
  validateBulkTableRequest,
} from './bulkTables'

/**
 * Fills in a valid form for one table, so that each case names only the fields it is about.
 */
const check = (typed: Partial<BulkTableForm>) =>
  validateBulkTableRequest({ zoneId: 'z1', prefix: 'Masa-', count: '1', startNumber: '1', capacity: '', ...typed })

// Four names are written out, five or more are shortened. From 98, five tables end at 98 + 5 - 1 =
// 102, so all numbers get three digits.
test.each<[Partial<BulkTableForm>, string]>([
  [{ count: '4' }, 'Masa-01, Masa-02, Masa-03, Masa-04'],
  [{ count: '25' }, 'Masa-01, Masa-02, Masa-03 … Masa-25'],
  [{ count: '5', startNumber: '98' }, 'Masa-098, Masa-099, Masa-100 … Masa-102'],
  [{ prefix: 'Bahçe', startNumber: '007' }, 'Bahçe07'],
  [{ prefix: '\u0085 VIP - \u3000', startNumber: '' }, 'VIP -01'],
  [{ count: '10', startNumber: '9990' }, 'Masa-9990, Masa-9991, Masa-9992 … Masa-9999'],
])('%o makes %s', (typed, names) => {
  // A refused form yields `false` here, which equals no expected text, so the case fails.
  const result = check(typed)
  expect(result.ok && previewBulkTableNames(result.request)).toBe(names)
})

// The limits are met from just outside: 9991 + 10 - 1 = 10000 exceeds 9999, and 199 letters plus
// two digits make 201 characters.
test.each<[Partial<BulkTableForm>, RegExp]>([
  [{ prefix: ' \t ' }, /öneki girin/],
  [{ prefix: 'Masa\u200B-' }, /görünmeyen/],
  [{ prefix: '\uFEFFMasa' }, /görünmeyen/],
  [{ count: '0' }, /^Adet 1 ile 200/],
  [{ count: '201' }, /^Adet 1 ile 200/],
  [{ startNumber: '0' }, /^Başlangıç/],
  [{ count: '10', startNumber: '9991' }, /9999 değerini aşamaz/],
  [{ prefix: 'M'.repeat(199) }, /200 karakteri aşamaz/],
  [{ capacity: '0' }, /^Kapasite/],
  [{ capacity: '1001' }, /^Kapasite/],
])('%o is refused: %s', (typed, error) =>
  expect(check(typed)).toEqual({ ok: false, error: expect.stringMatching(error) }),
)

test('two hundred tables are all numbered alike', () => {
  const result = check({ count: '200', capacity: '4' })
  const names = result.ok ? buildBulkTableNames(result.request) : []
  expect([names.length, names[0], names.at(-1)]).toEqual([200, 'Masa-001', 'Masa-200'])
})

// Counts may be given as numbers, wrapped in `value`, or as lists whose length is counted.
test.each([
  [{ createdCount: 20, skippedCount: 5 }, '20 masa oluşturuldu, 5 zaten vardı (atlandı)'],
  [{ value: { createdCount: 0, skippedCount: 25 } }, 'Yeni masa oluşturulmadı, 25 zaten vardı (atlandı)'],
  [{ created: [{ id: '1' }, {}, {}], skipped: ['a', 'b'] }, '3 masa oluşturuldu, 2 zaten vardı (atlandı)'],
  [null, 'Yeni masa oluşturulmadı'],
])('%o reads "%s"', (body, message) => expect(bulkTableResultMessage(normalizeBulkTableResult(body))).toBe(message))
