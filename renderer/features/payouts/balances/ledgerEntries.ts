import type { SellerLedger, SellerLedgerEntry } from '@/services/api/marketplaceAdmin'
import { SellerLedgerEntryKind as Kind } from '@/services/enums/payouts'
import { formatIstanbulDateTime } from '@/utils/dates'
import { sumMoney, toKurus } from '@/utils/money'
import { parseKurusAmount } from '@/utils/typedAmounts'
import { MARKETPLACE_ERROR_TEXTS } from '../errorTexts'
import {
  formatAmount,
  formatKurus,
  kurusOrUndefined,
  LEDGER_KIND_LABELS,
  labelOrUnknown,
  MAX_AMOUNT_KURUS,
  refuseReason,
} from '../vocabulary'

const DEBT_KINDS: readonly Kind[] = [Kind.Debt, Kind.Manual, Kind.RefundedPaymentFee]

const shortId = (id: string | null | undefined) => `${id?.trim().slice(0, 8) || '-'}…`

/** The type of an entry, and the amount of it that can still be reversed. */
export function analyzeLedgerEntry(entry: SellerLedgerEntry) {
  const { id, kind, amount, transferAttemptId, settlesAdjustmentId } = entry
  const [remaining, reversible] = [kurusOrUndefined(entry.remaining), kurusOrUndefined(entry.reversible)]
  const addsDebt = DEBT_KINDS.includes(kind) && toKurus(amount) > 0
  const isInstructionDebt = addsDebt && Boolean(transferAttemptId)
  const isDebt =
    addsDebt && !transferAttemptId && !settlesAdjustmentId && remaining !== undefined && reversible !== undefined
  const remainingKurus = isDebt ? remaining : 0
  const reversibleKurus = isDebt ? Math.min(reversible, remaining) : 0
  return { isDebt, isInstructionDebt, remainingKurus, reversibleKurus, shortId: shortId(id) }
}

/**
 * The reason why an entry can't be reversed. Its earlier reversals tell whether it was cancelled or paid by the seller.
 */
export function ledgerEntryNote(entry: SellerLedgerEntry, ledger: readonly SellerLedgerEntry[]): string | undefined {
  const { isDebt, isInstructionDebt, reversibleKurus } = analyzeLedgerEntry(entry)
  if (entry.settlesAdjustmentId) return `İptal edilen borç kaydı: ${shortId(entry.settlesAdjustmentId)}`
  if (isInstructionDebt) return 'Talimata bağlı borç — ödeme detayındaki "Talimat borcunu iptal et" ile iptal edilir'
  if (!isDebt || reversibleKurus > 0) return
  const reversals = ledger.filter(({ settlesAdjustmentId }) => settlesAdjustmentId === entry.id)
  return toKurus(sumMoney([entry.amount, ...reversals.map(({ amount }) => amount)])) <= 0
    ? 'Borç kaydı tamamen iptal edildi'
    : 'Mahsupla tahsil edildi ya da açık talimat borcu karşılığı — iptal edilemez'
}

type Refused = string
const TOO_MUCH = 'Tutar çok büyük.'

/** The request body of a new debt, or the text of the first error. */
export function validateManualDebt(tenantId: string, amountText: string, reason: string) {
  const refused = (text: string): Refused => text
  const typed = parseKurusAmount(amountText, { allowNegative: true })
  if (!tenantId.trim()) return refused('İşletme seçin.')
  if (!typed.ok) return refused(typed.error)
  // A debt can only be reduced by reversing its own entry.
  if (typed.kurus < 0) return refused(MARKETPLACE_ERROR_TEXTS.MANUAL_CREDIT_REMOVED)
  if (typed.kurus === 0) return refused('Tutar sıfır olamaz.')
  if (typed.kurus > MAX_AMOUNT_KURUS) return refused(TOO_MUCH)
  const reasonFault = refuseReason(reason, 'Gerekçe zorunludur.')
  if (reasonFault) return refused(reasonFault)
  return { tenantId: tenantId.trim(), amount: typed.kurus / 100, reason: reason.trim() }
}

export function validateDebtReversal(entry: SellerLedgerEntry, amountText: string, reason: string) {
  const refused = (text: string): Refused => text
  const { isDebt, isInstructionDebt, reversibleKurus } = analyzeLedgerEntry(entry)
  if (isInstructionDebt) return refused(MARKETPLACE_ERROR_TEXTS.DEBT_ENTRY_LINKED)
  if (!isDebt) return refused(MARKETPLACE_ERROR_TEXTS.DEBT_ENTRY_NOT_REVERSIBLE)
  if (reversibleKurus === 0) return refused(MARKETPLACE_ERROR_TEXTS.DEBT_ENTRY_NOT_OPEN)
  const typed = parseKurusAmount(amountText)
  if (!typed.ok) return refused(typed.error)
  if (typed.kurus === 0) return refused('İptal tutarı sıfırdan büyük olmalı.')
  if (typed.kurus > reversibleKurus)
    return refused(`İptal tutarı bu kaydın iptal edilebilir kısmını (${formatKurus(reversibleKurus)}) aşamaz.`)
  if (typed.kurus > MAX_AMOUNT_KURUS) return refused(TOO_MUCH)
  const reasonFault = refuseReason(reason)
  if (reasonFault) return refused(reasonFault)
  return { amount: typed.kurus / 100, reason: reason.trim() }
}

export function ledgerInfoLines({ openInstructionDebt, reversibleDebt }: SellerLedger): string[] {
  const [instructions, reversible] = [kurusOrUndefined(openInstructionDebt), kurusOrUndefined(reversibleDebt)]
  const lines = [
    instructions &&
      `Açık talimat borcu: ${formatKurus(instructions)} — yalnız ödeme detayındaki "Talimat borcunu iptal et" ile azalır (borç kaydı iptali bu tutarın altına inemez).`,
    reversible !== undefined &&
      `Borç kayıtlarından iptal edilebilir toplam: ${formatKurus(reversible)} ("Borç kaydını iptal et").`,
  ]
  return lines.flatMap(line => line || [])
}

export const manualDebtQuestion = (tenantName: string, { amount, reason }: { amount: number; reason: string }) =>
  [
    `${tenantName || 'İşletme'} için borç EKLENECEK: ${formatAmount(amount)}`,
    'Eklenen "Elle düzeltme" kaydı gerekirse "Borç kaydını iptal et" ile iptal edilebilir.',
    `Gerekçe: ${reason}`,
    'Devam edilsin mi?',
  ].join('\n\n')

export const REVERSAL_EXPLANATION =
  'İptal, bu borç kaydına bağlı bir "Borç kaydı iptali" satırı olarak yazılır ve yalnız bu kaydı azaltır; iptallerin toplamı kaydın tutarını aşamaz. Para hareket etmez, satıcı alacağı doğmaz. Mahsupla tahsil edilen (aktarımdan düşülen) ya da açık talimat borcu karşılığı tutulan kısım iptal edilemez.'

export function debtReversalQuestion(
  entry: SellerLedgerEntry,
  { amount, reason }: { amount: number; reason: string },
  tenantName: string,
) {
  const { shortId: short, reversibleKurus, remainingKurus } = analyzeLedgerEntry(entry)
  const about = [
    labelOrUnknown(LEDGER_KIND_LABELS, entry.kind),
    formatAmount(entry.amount),
    entry.createdAt && formatIstanbulDateTime(entry.createdAt),
  ]
  return [
    `${tenantName || 'İşletme'} · Borç kaydı ${short} (${about.filter(Boolean).join(', ')})`,
    `İptal edilecek tutar: ${formatAmount(amount)} (iptal edilebilir: ${formatKurus(reversibleKurus)}; kaydın kalanı: ${formatKurus(remainingKurus)})`,
    REVERSAL_EXPLANATION,
    `Gerekçe: ${reason}`,
    'Devam edilsin mi?',
  ].join('\n\n')
}
