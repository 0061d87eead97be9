import type { MarketplacePaymentDetail, RefundRequest } from '@/services/api/marketplaceAdmin'
import { PayoutPaymentStatus as Status } from '@/services/enums/store'
import { sumMoney, toKurus } from '@/utils/money'
import { parseKurusAmount } from '@/utils/typedAmounts'
import { formatAmount, formatKurus, refuseReason } from '../vocabulary'
import { ACTION_HELP, ACTION_LABELS, type PaymentAction, REFUNDED_PAYMENT_FEE_NOTE } from './actionTexts'
import {
  beginsWith,
  canResolveRefund,
  hasPaymentAlert,
  hasRefundInProgress,
  instructionDebts,
  isTestPayment,
  payableCreditKurus,
  refundableKurus,
} from './paymentState'

/** All other actions move money or can't be undone: their confirmation is red. */
const SAFE = new Set<PaymentAction>(['hold', 'release', 'requeue', 'set-fee'])
export const isHighRiskPaymentAction = (action: PaymentAction) => !SAFE.has(action)

const HOLDABLE = [Status.Held, Status.ReadyForTransfer, Status.TransferFailed]
const FEE_CAN_BE_SET = [Status.OnHold, Status.ReadyForTransfer, Status.RefundRequired, Status.Refunded]
const NON_REFUNDABLE = [
  Status.AwaitingPayment,
  Status.Failed,
  Status.Refunded,
  Status.TransferRequested,
  Status.TransferUnknown,
  Status.TransferReturned,
]

/** The actions that an administrator can take on a payment now, in the order of the buttons. */
export function availablePaymentActions({ payment: row }: Pick<MarketplacePaymentDetail, 'payment'>, now: Date) {
  const { status, fee, net, paidAt } = row.payment
  const { holdReason, lastError } = row
  const hasAlert = hasPaymentAlert(row)
  const canHold = HOLDABLE.includes(status)
  const canRefund = Boolean(paidAt) && !NON_REFUNDABLE.includes(status) && refundableKurus(row.payment) > 0
  const isOnHold = status === Status.OnHold
  const actions: [PaymentAction, boolean][] = [
    ['acknowledge-alert', hasAlert],
    ['cancel-instruction-debt', toKurus(row.openInstructionDebt) > 0],
  ]
  if (hasRefundInProgress(row)) {
    actions.push(['resolve-refund', canResolveRefund(row, now)], ['hold', canHold])
  } else if (isTestPayment(row)) {
    // A test payment that came in live mode can't be voided before its order's payment deadline has passed.
    const isExpected = beginsWith(holdReason, 'TEST_PAYMENT_IN_LIVE') && !lastError?.trim()
    actions.push(['refund', canRefund], ['void-test', isOnHold && !isExpected])
  } else {
    const hasNoFee = fee == null
    const isFeeInDoubt = hasAlert && isOnHold && beginsWith(holdReason, 'FEE_NOT_FOUND')
    const isRefundOnly = beginsWith(holdReason, 'DUPLICATE_PAYMENT') || beginsWith(holdReason, 'AMOUNT_MISMATCH')
    actions.push(
      ['resolve-unknown', status === Status.TransferUnknown],
      ['resend-returned', status === Status.TransferReturned && toKurus(net) > 0 && !hasAlert],
      ['requeue', status === Status.TransferFailed],
      ['transfer-now', status === Status.ReadyForTransfer && !hasNoFee && !hasAlert],
      ['set-fee', hasNoFee && FEE_CAN_BE_SET.includes(status) && !isFeeInDoubt],
      ['release', isOnHold && !hasAlert && Boolean(paidAt) && !isRefundOnly],
      ['hold', canHold],
      ['refund', canRefund],
      ['pay-returned-credit', payableCreditKurus(row) > 0 && !hasAlert],
    )
  }
  return actions.flatMap(([action, isOffered]) => (isOffered ? [action] : []))
}

export interface ActionForm {
  reason: string
  amountText: string
  outcome: string
  reference: string
  immediate: boolean
  attemptId: string
  panelConfirmed: boolean
}

export const EMPTY_ACTION: ActionForm = {
  reason: '',
  amountText: '',
  outcome: '',
  reference: '',
  immediate: false,
  attemptId: '',
  panelConfirmed: false,
}

export interface ActionBody {
  reason: string
  /** In lira. */
  amount?: number
  outcome?: string
  reference?: string
  immediate?: boolean
  attemptId?: string
  panelConfirmed?: true
}

export const REFERENCE_MAX = 100

/**
 * The results that the payment service's panel can show for a transfer. Money sent from the account ("MPC") has left
 * it for certain: it arrives or comes back.
 */
export const resolveUnknownOutcomes = ({ payment }: MarketplacePaymentDetail) =>
  beginsWith(payment.transferTransId, 'MPC')
    ? (['transferred', 'returned'] as const)
    : (['transferred', 'not_transferred'] as const)

type Part = Omit<ActionBody, 'reason'>

function amountPart(text: string, mostKurus: number, tooMuch: string, zero?: string): Part | string {
  const typed = parseKurusAmount(text)
  if (!typed.ok) return typed.error
  if (typed.kurus === 0 && zero) return zero
  return typed.kurus > mostKurus ? tooMuch : { amount: typed.kurus / 100 }
}

const PARTS: Partial<Record<PaymentAction, (form: ActionForm, detail: MarketplacePaymentDetail) => Part | string>> = {
  refund({ amountText }, { payment }) {
    const most = refundableKurus(payment.payment)
    const tooMuch = `İade tutarı iade edilebilir bakiyeyi (${formatKurus(most)}) aşıyor.`
    return amountPart(amountText, most, tooMuch, 'İade tutarı sıfırdan büyük olmalı.')
  },
  'set-fee'({ amountText }, { payment }) {
    const most = toKurus(payment.payment.amount)
    return amountPart(amountText, most, `Ücret ödeme tutarını (${formatKurus(most)}) aşamaz.`)
  },
  'resolve-unknown'(form, detail) {
    const outcome = resolveUnknownOutcomes(detail).find(known => known === form.outcome)
    const reference = form.reference.trim()
    if (!outcome) return 'PayTR panelinden teyit ettiğiniz sonucu seçin.'
    if (reference.length > REFERENCE_MAX) return `Referans en fazla ${REFERENCE_MAX} karakter olabilir.`
    return { outcome, ...(outcome === 'transferred' && reference && { reference }) }
  },
  'resolve-refund'({ outcome }) {
    const isKnown = outcome === 'refunded' || outcome === 'not_refunded'
    return isKnown ? { outcome } : 'PayTR panelinden teyit ettiğiniz iade sonucunu seçin.'
  },
  release: ({ immediate }) => ({ immediate }),
  'pay-returned-credit'(_, { payment }) {
    const payable = payableCreditKurus(payment)
    return payable > 0 ? { amount: payable / 100 } : 'Gönderilebilir geri dönen tutar yok — ekranı yenileyin.'
  },
  'cancel-instruction-debt'({ attemptId, panelConfirmed }, detail) {
    const debts = instructionDebts(detail)
    const chosen = attemptId || debts.length !== 1 ? debts.find(({ id }) => id === attemptId) : debts[0]
    if (!chosen) return 'Borcu iptal edilecek talimatı seçin (açık talimat borcu olan talimatlar listelenir).'
    if (!panelConfirmed) return 'PayTR panelinden talimatın geri döndüğünü teyit ettiğinizi işaretleyin.'
    return { attemptId: chosen.id, panelConfirmed }
  },
}

/** The request body of an action, or the text of the first error. */
export function buildPaymentActionBody(
  action: PaymentAction,
  form: ActionForm,
  detail: MarketplacePaymentDetail,
): ActionBody | string {
  const refusal = refuseReason(form.reason)
  if (refusal) return refusal
  const part = PARTS[action]?.(form, detail) ?? {}
  return typeof part === 'string' ? part : { reason: form.reason.trim(), ...part }
}

const OUTCOMES: Partial<Record<string, string>> = {
  transferred: 'AKTARILDI',
  returned: 'GERİ DÖNDÜ → geri dönenler listesine alınır',
  not_transferred: 'AKTARILMADI → yeniden sıraya girer',
  refunded: 'İADE EDİLDİ → deftere yazılır',
  not_refunded: 'İADE EDİLMEDİ → iade işareti kaldırılır',
}

function consequence(action: PaymentAction, body: ActionBody, detail: MarketplacePaymentDetail): string[] {
  const { status, refunded } = detail.payment.payment
  const amount = formatAmount(body.amount)
  if (action === 'refund')
    return [`İade tutarı: ${amount}`, ...(refunded ? [`Daha önce iade edilen: ${formatAmount(refunded)}`] : [])]
  if (action === 'pay-returned-credit') return [`Gönderilecek tutar (satıcı alacağı): ${amount}`]
  if (action === 'release') return [body.immediate ? 'Hemen aktarıma hazır olacak.' : 'Normal bekleme süresine döner.']
  if (action === 'resolve-unknown' || action === 'resolve-refund')
    return [`Seçilen sonuç: ${OUTCOMES[body.outcome ?? '']}`]
  if (action === 'set-fee') {
    const becomesDebt = status === Status.RefundRequired || status === Status.Refunded
    return [`Girilen PayTR ücreti: ${amount}`, ...(becomesDebt ? [REFUNDED_PAYMENT_FEE_NOTE] : [])]
  }
  if (action !== 'cancel-instruction-debt') return []
  const debt = instructionDebts(detail).find(({ id }) => id === body.attemptId)
  return [
    debt ? `İptal edilecek talimat borcu: ${debt.label}` : `İptal edilecek talimat: ${body.attemptId ?? '-'}`,
    `PayTR panel teyidi: ${body.panelConfirmed ? 'VAR' : 'YOK'}`,
  ]
}

/** Warns that a manual refund is added to the automatic ones that are still open. */
export function openRefundsText(requests: readonly RefundRequest[] = []) {
  const amount = formatAmount(sumMoney(requests.map(request => request.amount)))
  return requests.length > 0 && `Bu ödemenin ${amount} tutarında açık iade talebi var. Elle iade buna eklenir.`
}

export function paymentActionQuestion(
  action: PaymentAction,
  body: ActionBody,
  detail: MarketplacePaymentDetail,
  warning: string | false = false,
) {
  const { tenantName, payment } = detail.payment
  return [
    `${tenantName || 'İşletme'} · Sipariş ${payment.orderNo || '-'} · ${formatAmount(payment.amount)}`,
    ACTION_HELP[action],
    ...(warning ? [warning] : []),
    ...consequence(action, body, detail),
    `Gerekçe: ${body.reason}`,
    'Devam edilsin mi?',
  ].join('\n\n')
}

const UNSETTLED: Partial<Record<PaymentAction, readonly [beginning: string, text: string]>> = {
  'pay-returned-credit': [
    'Satıcı alacağı gönderimi sonucu bilinmiyor',
    'sonuç bilinmiyor — PayTR sonucu (bildirim ya da geri dönen ödemeler listesi) bekleniyor; YENİDEN GÖNDERMEYİN.',
  ],
  'resend-returned': [
    'Hesaptan gönder sonucu bilinmiyor',
    'sonuç bilinmiyor — PayTR bildirimi bekleniyor; YENİDEN GÖNDERMEYİN.',
  ],
}

/** The text after an action that the server accepted, and whether its result is in doubt. */
export function paymentActionResult(action: PaymentAction, lastError: string | null | undefined) {
  const [beginning, text] = UNSETTLED[action] ?? []
  const isInDoubt = beginning !== undefined && (lastError?.trim().startsWith(beginning) ?? false)
  return { isInDoubt, text: `${ACTION_LABELS[action]}: ${isInDoubt ? text : 'işlem tamamlandı'}` }
}
