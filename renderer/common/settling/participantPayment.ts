import type { PosOrder } from '@/services/api/pos'
import type { TableParticipant } from '@/services/api/restoTables'
import { createErrorText } from '@/utils/apiErrors'
import { groupBy } from '@/utils/lists'
import { roundMoney, sumMoney } from '@/utils/money'
import type { BillLine } from './bill'

/** One guest of a table pays for what is theirs, in cash and onto their account. */

/** The guest's lines, also those that are paid. */
export function participantLines(lines: readonly BillLine[], orders: readonly PosOrder[], participantId: string) {
  const own = new Set(
    orders.flatMap(({ lines = [] }) =>
      lines.flatMap(line => (line.restoTableCustomerId === participantId ? line.id : [])),
    ),
  )
  return lines.filter(({ id }) => own.has(id))
}

export interface OrderShare {
  orderId: string
  lines: BillLine[]
  due: number
}

/** What is left to pay, order by order: the server takes the sum of an order's lines, not of rounded ones. */
export const openShares = (lines: readonly BillLine[]): OrderShare[] =>
  [
    ...groupBy(
      lines.filter(({ unpaidQuantity }) => unpaidQuantity > 0),
      ({ orderId }) => orderId,
    ),
  ].map(([orderId, own]) => ({
    orderId,
    lines: own,
    due: roundMoney(own.reduce((sum, { unitPrice, unpaidQuantity }) => sum + unitPrice * unpaidQuantity, 0)),
  }))

export const dueOfShares = (shares: readonly OrderShare[]) => sumMoney(shares.map(({ due }) => due))

/** Cash goes to the first orders, the account takes the rest. */
export function spreadCash(shares: readonly OrderShare[], cash: number) {
  let left = cash
  return shares.map(share => {
    const cashAmount = roundMoney(Math.min(left, share.due))
    left = sumMoney([left, -cashAmount])
    return { ...share, cashAmount, onAccountAmount: sumMoney([share.due, -cashAmount]) }
  })
}

export const isGuest = ({ customerId }: TableParticipant) => !customerId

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
