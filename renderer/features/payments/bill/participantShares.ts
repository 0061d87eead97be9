import type { PosOrder } from '@/services/api/pos'
import type { TableParticipant } from '@/services/api/restoTables'
import { PaymentMethod } from '@/services/enums/payments'
import { createErrorText } from '@/utils/apiErrors'
import { sumMoney } from '@/utils/money'
import type { PaymentChoice } from '../usePaymentChoice'
import type { PaymentSummaries } from './partialPayments'
import { costOf, lineCosts, type PayableLine, payableCheck } from './splitPayment'

/** A guest who is known by name only, and has no customer account. */
export const isGuest = ({ customerId }: TableParticipant) => !customerId

interface ParticipantLine extends PayableLine {
  /** Unpaid part of the line, in lira. */
  due: number
}

/** The part of one check that one guest has to pay. */
export interface ParticipantShare {
  orderId: string
  lines: readonly ParticipantLine[]
  /** In lira. */
  due: number
}

export const participantShares = (
  orders: readonly PosOrder[],
  participantId: string,
  summaries?: PaymentSummaries,
): ParticipantShare[] =>
  orders.flatMap(order => {
    const own = new Set(order.lines?.flatMap(line => (line.restoTableCustomerId === participantId ? line.id : [])))
    const check = payableCheck(order, summaries)
    const ownQuantity = ({ id, unpaidQuantity }: PayableLine) => (own.has(id) ? unpaidQuantity : 0)
    const dues = lineCosts(check, ownQuantity)
    const lines = check.lines.filter(({ id }) => own.has(id)).map(line => ({ ...line, due: dues.get(line.id) ?? 0 }))
    return lines.length > 0 ? { orderId: order.id, lines, due: costOf(check, ownQuantity) } : []
  })

export function participantSums(shares: readonly ParticipantShare[]) {
  const due = sumMoney(shares.map(share => share.due))
  const paidOf = ({ lines }: ParticipantShare) =>
    lines.reduce((sum, { pricePerPiece, paidQuantity }) => sum + pricePerPiece * paidQuantity, 0)
  const paid = sumMoney(shares.map(paidOf))
  return { due, paid, total: sumMoney([due, paid]) }
}

/** The amount that is paid now, and the amount that goes onto the guest's account. Null while the field is empty. */
export interface CashAndAccount {
  cash: number | null
  onAccount: number | null
}

const OTHER_PART = { cash: 'onAccount', onAccount: 'cash' } as const

/** Typing one part leaves the rest to the other. A guest without an account has no other part. */
export function withTypedPart(
  before: CashAndAccount,
  part: keyof CashAndAccount,
  typed: number | null,
  { due, isGuest }: { due: number; isGuest: boolean },
): CashAndAccount {
  const amount = typed === null ? null : Math.min(typed, due)
  if (isGuest) return { ...before, [part]: amount }
  return { ...before, [part]: amount, [OTHER_PART[part]]: sumMoney([due, -(amount ?? 0)]) }
}

export const sumOfParts = ({ cash, onAccount }: CashAndAccount) => sumMoney([cash, onAccount])

/** Spreads the cash over the checks, starting with the first. The rest goes onto the guest's account. */
export function spreadCash(shares: readonly ParticipantShare[], cash: number) {
  let left = cash
  return shares
    .filter(({ due }) => due > 0)
    .map(share => {
      const cashAmount = Math.min(left, share.due)
      left = sumMoney([left, -cashAmount])
      return { ...share, cashAmount, onAccountAmount: sumMoney([share.due, -cashAmount]) }
    })
}

/** One request for each check, in the order in which they are paid. */
export const participantRequests = (
  { id, customerId }: TableParticipant,
  shares: readonly ParticipantShare[],
  cash: number,
  { method, cashRegisterId, bankAccountId }: PaymentChoice,
) =>
  spreadCash(shares, cash).map(({ orderId, lines, cashAmount, onAccountAmount }) => ({
    orderId,
    request: {
      restoTableCustomerId: id,
      customerId: customerId ?? undefined,
      lines: lines
        .filter(({ unpaidQuantity }) => unpaidQuantity > 0)
        .map(line => ({ stockDocumentLineId: line.id, quantity: line.unpaidQuantity })),
      cashAmount,
      paymentMethod: method,
      cashRegisterId: (method === PaymentMethod.Cash && cashRegisterId) || null,
      bankAccountId: (method !== PaymentMethod.Cash && bankAccountId) || null,
      onAccountAmount,
    },
  }))

export const participantPayErrorText = createErrorText({
  AMOUNT_MISMATCH: 'Nakit + cari tutarı, ödenecek toplam ile eşleşmiyor.',
  CUSTOMER_REQUIRED: 'Cariye yansıtma için gerçek bir müşteri seçilmelidir (misafir olamaz).',
  DEBT_LIMIT_EXCEEDED: 'Müşterinin borç limiti aşılıyor.',
  LINE_OTHER_PARTICIPANT: 'Bir kalem başka bir katılımcıya ait.',
  NOTHING_TO_SETTLE: 'Bu katılımcı için ödenecek kalem yok.',
  PARTICIPANT_NOT_FOUND: 'Katılımcı bulunamadı.',
  GUEST_NO_ACCOUNT: 'Misafir müşterinin cari hesabı yok.',
  CUSTOMER_MISMATCH: 'Seçilen müşteri adisyonla eşleşmiyor.',
  ALREADY_PAID: 'Bu sipariş zaten ödenmiş.',
  INVALID_STATUS: 'Sipariş durumu ödeme için uygun değil.',
  DOCUMENT_NOT_PAYABLE: 'Bu belge kasadan ödenemez.',
})
