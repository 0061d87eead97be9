import type {
  MarketplacePayment,
  MarketplacePaymentDetail,
  MarketplacePaymentRow,
} from '@/services/api/marketplaceAdmin'
import { formatIstanbulDateTime, parseServerTimestamp } from '@/utils/dates'
import { toKurus } from '@/utils/money'
import { formatKurus } from '../vocabulary'

export const REFUND_IN_PROGRESS_TEXT = 'İade sürüyor / sonucu bekleniyor'

/** Texts of the server often begin with a code. */
export const beginsWith = (text: string | null | undefined, code: string) =>
  text?.trim().toUpperCase().startsWith(code) ?? false

const ALERT_BEGINNINGS = ['DOUBLE_PAY_ALERT', 'ÇİFT TRANSFER ALARMI', 'REFUND_RECONCILIATION']

/** Older servers report an alarm only in the text of the last error. */
export const hasPaymentAlert = ({ hasPaymentAlert: told, lastError }: MarketplacePaymentRow) =>
  told ?? ALERT_BEGINNINGS.some(beginning => lastError?.trim().startsWith(beginning))

export const isTestPayment = ({ isTestPayment: told, payment }: MarketplacePaymentRow) =>
  told === true || payment.isTestPayment === true

export const hasRefundInProgress = ({ refundInProgressAmount }: MarketplacePaymentRow) => refundInProgressAmount != null

const RESOLVE_DELAY_MS = 10 * 60_000

/** While a refund may still be running, the administrator can't enter its result. */
export function canResolveRefund(row: MarketplacePaymentRow, now: Date): boolean {
  if (!hasRefundInProgress(row)) return false
  if (typeof row.canResolveRefund === 'boolean') return row.canResolveRefund
  if (beginsWith(row.lastError, 'REFUND_RESULT_UNKNOWN')) return true
  const startedAt = parseServerTimestamp(row.refundInProgressAt)
  return startedAt !== null && now.getTime() - startedAt.getTime() >= RESOLVE_DELAY_MS
}

export function refundInProgressHint(row: MarketplacePaymentRow, now: Date): string | undefined {
  if (!hasRefundInProgress(row) || canResolveRefund(row, now)) return
  const startedAt = parseServerTimestamp(row.refundInProgressAt)
  const from =
    parseServerTimestamp(row.refundResolvableAt) ?? (startedAt && new Date(startedAt.getTime() + RESOLVE_DELAY_MS))
  const hint = "İade PayTR'de sürüyor — sonuç bekleniyor"
  return from
    ? `${hint} (${formatIstanbulDateTime(from.toISOString())} sonrasında sonuç elle çözülebilir).`
    : `${hint}.`
}

export const refundableKurus = ({ amount, refunded }: MarketplacePayment) =>
  Math.max(0, toKurus(amount) - toKurus(refunded))

export const payableCreditKurus = ({ returnedCreditPayable }: MarketplacePaymentRow) =>
  Math.max(0, toKurus(returnedCreditPayable))

/** The transfers whose money the seller owes the platform. */
export const instructionDebts = ({ attempts }: Pick<MarketplacePaymentDetail, 'attempts'>) =>
  attempts
    .map(({ id, transId, openInstructionDebt }) => ({ id, transId, debt: toKurus(openInstructionDebt) }))
    .filter(({ debt }) => debt > 0)
    .map(({ id, transId, debt }) => ({ id, label: `${transId ?? '-'} — açık talimat borcu ${formatKurus(debt)}` }))
