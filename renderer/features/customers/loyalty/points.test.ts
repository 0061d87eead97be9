/*
 * Checks which entries are refused and with what text, mostly at the edges of the limits. The
 * table uses a fixed reason, so only mode, points and balance decide there.
 */
import { expect, test } from 'vitest'
import { type PointsMode, pointsRefusal } from './points'

// On a balance of -40, taking 1 more is refused, but adding 10 passes although -30 is still
// negative.
test.each<[PointsMode, string, number, string | undefined]>([
  ['redeem', '50', 50, undefined],
  ['redeem', '0', 50, "Kullanılacak puan 0'dan büyük olmalıdır."],
  ['redeem', '51', 50, 'Yetersiz puan. Kullanılabilir bakiye: 50 puan.'],
  ['redeem', '1000001', 2_000_000, 'Puan en fazla 1.000.000 olabilir.'],
  ['adjust', '-', 50, 'Düzeltme puanı 0 olamaz (artırmak için pozitif, azaltmak için negatif girin).'],
  ['adjust', '-1', -40, 'Düzeltme sonrası bakiye eksiye düşemez. Mevcut bakiye: -40 puan.'],
  ['adjust', '10', -40, undefined],
  ['adjust', '2', 99_999_999, 'Puan bakiyesi en fazla 100.000.000 olabilir.'],
])('%s %s points with %i on the account', (mode, typed, balance, expected) =>
  expect(pointsRefusal(mode, typed, 'Hediye', balance)).toBe(expected),
)

test('only a correction needs its reason', () => {
  // A single space stands for a blank reason.
  expect(pointsRefusal('redeem', '5', ' ', 50)).toBeUndefined()
  expect(pointsRefusal('adjust', '5', ' ', 50)).toBe('Düzeltme açıklaması zorunludur.')
})
