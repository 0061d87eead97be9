import { expect, test } from 'vitest'
import type { PosOrder } from '@/services/api/pos'
import {
  reversalBlockingReason,
  reversalObstacle,
  reverseErrorText,
  reversePreviewLines,
  validateReversalReason,
} from './reversal'

const PAID: PosOrder = { id: '1', orderStatus: 4, documentStatus: 1 }

test.each<[change: Partial<PosOrder>, obstacle: string | undefined]>([
  [{}, undefined],
  [{ reversedAt: '2026-03-01T10:00:00', reversedByName: 'Selin Aydın', reversalReason: 'Yanlış hesap' }, 'Selin Aydın'],
  [{ reversedAt: 'never', orderStatus: 5 }, 'Bu fiş iptal/iade edildi — -'],
  [{ orderStatus: 5 }, 'Fiş iptal edilmiş'],
  [{ orderStatus: 3 }, 'Yalnız ödenmiş fişler'],
  [{ documentStatus: undefined, isInvoiced: true }, 'sunucu güncellemesi gerekli'],
  [{ documentStatus: 2 }, 'Onaylı olmayan fiş'],
  [{ isInvoiced: true, isExternalOrder: true }, 'Fatura kesilmiş fiş'],
  [{ isExternalOrder: true }, 'Online sipariş'],
])('the obstacle to reversing a receipt with %j: %s', (change, obstacle) => {
  const told = reversalObstacle({ ...PAID, ...change }, true)
  if (obstacle) expect(told).toContain(obstacle)
  else expect(told).toBeUndefined()
})

test('only the owner reverses receipts', () =>
  expect(reversalObstacle(PAID, false)).toBe('Fiş iptal/iade yalnız işletme sahibi tarafından yapılabilir'))

test.each([
  ['ab ', 'Neden en az 3 karakter olmalı'],
  ['a'.repeat(200), undefined],
  ['a'.repeat(201), 'Neden en fazla 200 karakter olabilir'],
])('the reason "%s" is answered with %s', (reason, refusal) => expect(validateReversalReason(reason)).toBe(refusal))

test('used sessions of a package stand in the way, whatever the server says', () => {
  const preview = { packages: [{ name: 'Cilt Bakımı', usedSessions: 2 }], unmatchedAmount: 12.5 }
  expect(reversalBlockingReason(preview)).toContain('seansları kullanılmış')
  expect(reversePreviewLines(preview)).toEqual([
    { text: 'Tahsilat kaydı bulunamayan 12,50 ₺: kasa/bankadan düşülmeyecek', tone: 'amber' },
    { text: 'Paket iptal edilir: Cilt Bakımı — 2 seans kullanılmış', tone: 'red' },
  ])
})

test.each([
  ['INVALID_STATUS', 'Kasa kapandı', 'Kasa kapandı'],
  ['INVALID_STATUS', undefined, 'Fiş bu durumda geri alınamaz.'],
  ['ALREADY_REVERSED', 'already reversed', 'Bu fiş zaten iptal/iade edilmiş.'],
  ['toString', undefined, 'Fiş iptal/iade edilemedi'],
])('%s with the words "%s" reads "%s"', (errorCode, error, text) =>
  expect(reverseErrorText({ response: { status: 409, data: { errorCode, error } } }, 'Fiş iptal/iade edilemedi')).toBe(
    text,
  ),
)
