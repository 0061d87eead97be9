/*
 * Pins down the texts and decisions about the online approval of products and menu items: the
 * summary sentence, the reading of the server's counts, the prefilled appeal and the check for
 * changed content.
 */
import { expect, test } from 'vitest'
import {
  approvalSummaryText,
  buildApprovalAppealPrefill,
  hasReviewedContentChanged,
  parseApprovalSummary,
} from './listingApproval'

// The advice on appeals appears only in the second row, where nothing is waiting; the first row
// explains the waiting items instead.
test.each([
  [2, 1, 'product', '2 ürün onay bekliyor — onaylanana kadar online satışta görünmez; 1 ürün reddedildi.'],
  [
    0,
    1,
    'menu_item',
    '1 menü ürünü reddedildi — gerekçeyi ilgili satırda görebilir, itiraz için destek talebi açabilirsiniz.',
  ],
  [0, 0, 'product', null],
] as const)('%i waiting and %i refused of kind %s', (pending, rejected, kind, text) =>
  expect(approvalSummaryText({ pending, rejected }, kind)).toBe(text),
)

// 2.7 is rounded down to 2. A negative count, a missing count or an answer that isn't an object
// makes the whole summary null.
test.each([
  [
    { pending: 2.7, rejected: 0 },
    { pending: 2, rejected: 0 },
  ],
  [{ pending: -1, rejected: 0 }, null],
  [{ pending: 1 }, null],
  ['', null],
])('the summary %o reads as %o', (answer, summary) => expect(parseApprovalSummary(answer)).toEqual(summary))

// The name loses its outer spaces, and the description ends with a line break after its last
// label.
test('an appeal names the item and leaves room for the user at its end', () => {
  expect(buildApprovalAppealPrefill({ name: ' Bal ', reason: 'Görsel bulanık', itemId: '7' })).toEqual({
    subject: 'Ürün onayı itirazı: Bal',
    category: 0,
    description:
      'Online satış onayı reddedilen ürünüm için itirazda bulunmak istiyorum.\n\nÜrün: Bal\nKayıt no: 7\nRet gerekçesi: Görsel bulanık\n\nİtiraz açıklamam:\n',
  })
  expect(buildApprovalAppealPrefill({ kind: 'menu_item' })?.subject).toBe('Menü ürünü onayı itirazı: (adsız)')
})

test.each([
  ['another order of pictures', { images: ['b', 'a'] }, false],
  ['another picture', { images: ['a', 'c'] }, true],
  ['an empty brand for a missing one', { brand: '' }, false],
  ['another name', { name: 'Süzme Bal' }, true],
])('%s: is it reviewed again?', (_, change, isChanged) => {
  // Each row overrides one field of this product, so the result depends on that field alone.
  const before = { name: 'Bal', brand: null, images: ['a', 'b'] }
  expect(hasReviewedContentChanged(before, { ...before, ...change })).toBe(isChanged)
})
