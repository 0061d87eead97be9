/*
 * Checks the complete sentence for numbers, numeric text, a date, zero and a missing value,
 * including rounding up and the one-day cap.
 */
import { expect, test } from 'vitest'
import { rateLimitMessage } from './rateLimit'

test.each([
  [45, '45 saniye'],
  ['61', '2 dakika'],
  [3599, '1 saat'],
  [3601, '1 saat 1 dakika'],
  [1e9, '24 saat'],
  ['Wed, 21 Oct 2026 07:28:00 GMT', 'biraz'],
  [0, 'biraz'],
  [undefined, 'biraz'],
])('a retry-after of %j asks the user to wait %s', (retryAfter, wait) => {
  expect(rateLimitMessage(retryAfter)).toBe(`Çok fazla istek gönderdiniz. Lütfen ${wait} bekleyin.`)
})
