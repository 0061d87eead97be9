/*
 * Checks how foreign category lists are filtered, how a key becomes a name and which text a
 * refused save gets.
 */
import { expect, test } from 'vitest'
import {
  marketplaceCategoryErrorText,
  marketplaceCategoryName,
  readMarketplaceCategories,
} from './marketplaceCategories'

const moda = { key: 'moda', name: 'Moda' }

// In the first row only `moda` survives, since an empty key and a numeric name are both dropped.
// The other rows leave nothing, so the 17 built-in categories take over.
test.each([
  ['a list', [moda, { key: '', name: 'x' }, { key: 'y', name: 7 }], 1],
  ['nothing usable', [{ name: 'Anahtarsız' }], 17],
  ['an empty list', [], 17],
])('marketplace categories from %s', (_, answer, count) =>
  expect(readMarketplaceCategories(answer)).toHaveLength(count),
)

test('a category that the list lacks is shown by its key', () =>
  expect([marketplaceCategoryName('moda', [moda]), marketplaceCategoryName('yeni', [moda])]).toEqual(['Moda', 'yeni']))

/**
 * Has the shape of an HTTP client's error, with the status and the body under `response`.
 */
const refused = (status: number, data: object) => ({ response: { status, data } })

test.each([
  [refused(403, { errorCode: 'INVALID_MARKETPLACE_CATEGORY' }), /geçersiz/],
  [refused(403, { error: 'Yetki yok' }), /işletme sahibi/],
  [refused(500, { error: 'Bakım var' }), /^Bakım var$/],
  [new Error('Network Error'), /^Kaydedilemedi$/],
])('a refusal with %o reads %s', (error, text) =>
  expect(marketplaceCategoryErrorText(error, 'Kaydedilemedi')).toMatch(text),
)
