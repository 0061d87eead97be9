import { expect, test } from 'vitest'
import type { PosOrder } from '@/services/api/pos'
import { receiptSummaryLines, receiptSums, summarizeReceipts } from './receiptSums'
import { refuseReason, reversalBlock, reversalObstacle, reverseErrorText, reversePreviewLines } from './reversal'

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
])('a receipt with %j can be given back unless "%s"', (change, obstacle) => {
  const told = reversalObstacle({ ...PAID, ...change }, true)
  if (obstacle) expect(told).toContain(obstacle)
  else expect(told).toBeUndefined()
})

test('only the owner gives money back', () =>
  expect(reversalObstacle(PAID, false)).toBe('Fiş iptal/iade yalnız işletme sahibi tarafından yapılabilir'))

test.each([
  ['ab ', 'Neden en az 3 karakter olmalı'],
  ['a'.repeat(200), undefined],
  ['a'.repeat(201), 'Neden en fazla 200 karakter olabilir'],
])('the reason "%s" is answered with %s', (reason, refusal) => expect(refuseReason(reason)).toBe(refusal))

test('used sessions of a package stand in the way, whatever the server says', () => {
  const preview = { packages: [{ name: 'Cilt Bakımı', usedSessions: 2 }], unmatchedAmount: 12.5 }
  expect(reversalBlock(preview)).toContain('seansları kullanılmış')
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

const line = (lineTotal: number, vatRate = 0) => ({
  id: String(lineTotal),
  quantity: 1,
  unitPrice: 0,
  lineTotal,
  vatRate,
})

test('VAT is worked out of the lines, and only what rounding can’t explain counts as a difference', () => {
  expect(receiptSums({ totalAmount: 118, lines: [line(118, 18)] })).toMatchObject({ vat: 18, netOfVat: 100 })
  const lines = [line(33.33), line(33.33), line(33.32)]
  expect(receiptSums({ totalAmount: 100, lines }).difference).toBe(0)
  expect(receiptSums({ totalAmount: 100.01, lines }).difference).toBe(0.03)
})

test('the day is counted from the receipts at hand where the server tells no figures', () => {
  const receipts: PosOrder[] = [
    { ...PAID, totalAmount: 50 },
    { ...PAID, totalAmount: 30, reversedAt: '2026-03-01' },
    { id: '2', orderStatus: 5, totalAmount: 10 },
  ]
  const counted = summarizeReceipts({ items: receipts, summary: { paidCount: '7' } }, receipts)
  expect(counted).toMatchObject({ paid: { count: 1, total: 50 }, isWholeDay: false })
  expect(receiptSummaryLines(counted)).toEqual(['İptal/İade: 1 fiş · 30,00 ₺', 'İptal: 1 fiş · 10,00 ₺'])
  expect(
    summarizeReceipts({ value: { items: [], summary: { paidCount: 0, paidTotal: 'x' } } }, receipts),
  ).toMatchObject({
    paid: { count: 0, total: 0 },
    isWholeDay: true,
  })
})
