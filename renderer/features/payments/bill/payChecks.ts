import type { QueryClient } from '@tanstack/react-query'
import { posApi } from '@/services/api/pos'
import { keyAt } from '@/services/http/calls'
import { isSentByCurrentUser } from '@/services/http/errors'
import type { Sender, WriteSubject } from '@/services/http/requests'
import { realIdOf } from '@/services/offline/idMap'
import { isOnline } from '@/services/offline/status'
import { areChecksCurrent } from '@/services/offline/unlistedWrites'
import type { QueuedWrite } from '@/services/offline/writeQueue'
import { createErrorText, failureWithText } from '@/utils/apiErrors'
import { sumMoney } from '@/utils/money'
import { amountDue, isUnsent, type OpenCheck, packageName } from '../order'
import { readOpenBills } from '../useWaitingBills'
import type { Bill } from './useSettlement'

export const PAYMENT_FAILED = 'Ödeme işlemi başarısız'
const payErrorText = createErrorText({
  DOCUMENT_NOT_PAYABLE: 'Bu belge kasadan ödenemez; az önce başka bir kasada ödenmiş olabilir.',
})

/**
 * Describes a payment in case it has to wait: it is later booked only if its checks still owe the same amount. That
 * amount is undefined if an older server doesn't list what is already paid.
 */
export function paymentSubject(checks: readonly OpenCheck[], amount: number, place: string | undefined): WriteSubject {
  const isKnown = checks.every(({ id, paidAmount }) => isUnsent(id) || paidAmount !== undefined)
  const owed = isKnown ? sumMoney(checks.map(amountDue)) : undefined
  return { place, amount, checks: checks.map(({ id }) => realIdOf(id)), owed }
}

type Outcome = 'paid' | 'queued'

/** Pays the whole of one check. Without a network the payment waits on this computer. */
export async function payCheck(
  order: OpenCheck,
  till: object,
  { tableName = packageName(order) || order.documentNo, isUnread }: Pick<Bill, 'tableName' | 'isUnread'>,
  idempotencyKey: string,
  sender?: Sender,
): Promise<Outcome> {
  try {
    const subject = { ...paymentSubject([order], amountDue(order), tableName), isUnread }
    const request = { stockDocumentId: order.id, ...till }
    const data = await posApi.completePayment(order.id, request, idempotencyKey, subject, sender)
    return data?.queuedOffline ? 'queued' : 'paid'
  } catch (error) {
    throw failureWithText(error, `Fiş ${order.documentNo}: ${payErrorText(error, PAYMENT_FAILED)}`)
  }
}

/**
 * Whether a payment of the table's former guests still waits on this computer. Their check is open on the server then,
 * and would get any amount that is paid for the table.
 */
export function hasUnsentFormerBill({ orders, tableName }: Bill, waiting: readonly QueuedWrite[]) {
  const ids = orders.map(({ id }) => realIdOf(id))
  return waiting.some(
    ({ about }) => about?.place === tableName && about?.checks?.every(id => !ids.includes(realIdOf(id))),
  )
}

/** Pays an amount of a table's bill. */
export async function payAmount(
  { orders, tableId = '', tableName }: Bill,
  amount: number,
  till: object,
  idempotencyKey: string,
  sender?: Sender,
): Promise<Outcome> {
  const request = { splitMode: 'amount', amount, ...till }
  const subject = paymentSubject(orders, amount, tableName)
  const { queuedOffline } = await posApi.splitTablePayment(tableId, request, idempotencyKey, subject, sender)
  return queuedOffline ? 'queued' : 'paid'
}

/**
 * The payments of a whole bill, in their order: one for each check. Only checks with a part payment that waits on this
 * computer are paid together, by amount: a payment of the check would book its whole amount. The server books amounts on
 * the table's oldest checks, so the other checks must be closed before.
 */
export function wholePayments(bill: Bill, till: object, idempotencyKey: string, sender?: Sender) {
  const partPaid = bill.orders.filter(({ paidHere }) => paidHere !== undefined)
  const rest = sumMoney(partPaid.map(amountDue))
  const payments = bill.orders
    .filter(order => !partPaid.includes(order))
    .map((order, index) => ({
      paid: [order],
      pay: () => payCheck(order, till, bill, keyAt(index, idempotencyKey), sender),
    }))
  if (partPaid.length === 0) return payments
  const keyOfRest = keyAt(payments.length, idempotencyKey)
  const payRest = () => payAmount({ ...bill, orders: partPaid }, rest, till, keyOfRest, sender)
  return [...payments, { paid: partPaid, pay: payRest }]
}

/**
 * The bill's open checks, which another device may have changed since the last poll. Undefined without a server, and
 * once `sender` has left: nobody could be asked about a change.
 */
export async function checksNow(queryClient: QueryClient, { orders, tableId }: Bill, sender?: Sender) {
  // Where only its health check fails, the server still lists the checks and books payments.
  const isReachable = isOnline() || areChecksCurrent()
  if (!isReachable || (sender && !isSentByCurrentUser(sender.token))) return
  const open = await readOpenBills(queryClient)
  const shown = orders.map(({ id }) => realIdOf(id))
  const isOfBill = ({ id, restoTableId }: OpenCheck) =>
    shown.includes(realIdOf(id)) || Boolean(tableId && restoTableId === tableId)
  return open?.filter(isOfBill)
}

/**
 * Whether the server would book another amount than the one on the screen: it books all that is due by now. Undefined
 * if the open checks can't be read.
 */
export async function hasChangedMeanwhile(queryClient: QueryClient, bill: Bill, sender?: Sender) {
  const now = await checksNow(queryClient, bill, sender)
  const shown = new Map(bill.orders.map(check => [realIdOf(check.id), amountDue(check)]))
  return now && (now.length !== shown.size || now.some(check => amountDue(check) !== shown.get(realIdOf(check.id))))
}
