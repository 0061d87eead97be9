import { expect, test } from 'vitest'
import type { PosOrder } from '@/services/api/pos'
import { receiptSummaryLines, receiptSums, summarizeReceipts } from './receiptSums'

const line = (lineTotal: number, vatRate = 0) => ({
  id: String(lineTotal),
  quantity: 1,
  unitPrice: 0,
  lineTotal,
  vatRate,
})

test('VAT is worked out of the lines, and a difference counts only if rounding can’t explain it', () => {
  expect(receiptSums({ totalAmount: 118, lines: [line(118, 18)] })).toMatchObject({ vat: 18, netOfVat: 100 })
  const lines = [line(33.33), line(33.33), line(33.32)]
  expect(receiptSums({ totalAmount: 100, lines }).difference).toBe(0)
  expect(receiptSums({ totalAmount: 100.01, lines }).difference).toBe(0.03)
})

test('the day is counted from the receipts at hand where the server tells no figures', () => {
  const receipts: PosOrder[] = [
    { id: '1', orderStatus: 4, totalAmount: 50 },
    { id: '3', orderStatus: 4, totalAmount: 30, reversedAt: '2026-03-01' },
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
