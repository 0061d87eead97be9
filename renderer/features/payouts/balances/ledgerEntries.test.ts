import { expect, test } from 'vitest'
import type { SellerLedgerEntry } from '@/services/api/marketplaceAdmin'
import { SellerLedgerEntryKind as Kind } from '@/services/enums/payouts'
import { analyzeLedgerEntry, ledgerEntryNote, validateDebtReversal, validateManualDebt } from './ledgerEntries'

const entry = (details: Partial<SellerLedgerEntry>): SellerLedgerEntry => ({
  id: '1234567890',
  kind: Kind.Debt,
  amount: 200,
  remaining: 120,
  reversible: 50,
  ...details,
})

test.each<[Partial<SellerLedgerEntry>, number, string | undefined]>([
  [{}, 5000, undefined],
  [{ remaining: 80, reversible: 120 }, 8000, undefined],
  [{ remaining: 30, reversible: 0 }, 0, 'Mahsupla tahsil edildi ya da açık talimat borcu karşılığı — iptal edilemez'],
  [{ transferAttemptId: 'a' }, 0, expect.stringMatching(/^Talimata bağlı borç/)],
  [{ kind: Kind.RefundedPaymentFee, remaining: undefined }, 0, undefined],
  [
    { kind: Kind.DebtReversal, amount: -50, settlesAdjustmentId: 'abcdefghij' },
    0,
    'İptal edilen borç kaydı: abcdefgh…',
  ],
])('%o', (details, reversibleKurus, note) => {
  expect(analyzeLedgerEntry(entry(details)).reversibleKurus).toBe(reversibleKurus)
  expect(ledgerEntryNote(entry(details), [])).toEqual(note)
})

test.each([
  ['netted by a transfer', [], /^Mahsupla tahsil edildi/],
  ['taken back in part, then netted', [-50], /^Mahsupla tahsil edildi/],
  ['taken back in two steps', [-50, -150], /^Borç kaydı tamamen iptal edildi$/],
])('a debt of which nothing remains: %s', (_, reversals, note) => {
  const debt = entry({ remaining: 0, reversible: 0 })
  const ledger = reversals.map((amount, index) =>
    entry({ id: `r${index}`, kind: Kind.DebtReversal, amount, settlesAdjustmentId: debt.id }),
  )
  expect(ledgerEntryNote(debt, [debt, ...ledger])).toMatch(note)
})

test.each([
  ['150', { tenantId: 't', amount: 150, reason: 'Neden' }],
  ['100.000.000,00', { tenantId: 't', amount: 100_000_000, reason: 'Neden' }],
  ['100.000.000,01', 'Tutar çok büyük.'],
  ['-50', expect.stringMatching(/^Serbest elle kredi/)],
  ['0,00', 'Tutar sıfır olamaz.'],
])('a debt of %s', (amount, expected) => expect(validateManualDebt('t', amount, ' Neden ')).toEqual(expected))

test.each([
  ['50,00', {}, { amount: 50, reason: 'Neden' }],
  ['60', {}, expect.stringContaining('(50,00 ₺) aşamaz')],
  ['10', { transferAttemptId: 'a' }, expect.stringMatching(/^Bu borç kaydı bir talimata/)],
])('taking back %s of %o', (amount, details, expected) =>
  expect(validateDebtReversal(entry(details), amount, 'Neden')).toEqual(expected),
)
