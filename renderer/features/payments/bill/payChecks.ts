import type { QueryClient } from '@tanstack/react-query'
import { openChecksQuery, posApi } from '@/services/api/pos'
import type { Sender, WriteSubject } from '@/services/http/requests'
import { realIdOf } from '@/services/offline/idMap'
import { isOnline } from '@/services/offline/status'
import { createErrorText, failureWithText } from '@/utils/apiErrors'
import { sumMoney } from '@/utils/money'
import { amountDue, isUnsent, type OpenCheck, packageName } from '../order'
import { openBillsNow } from '../useWaitingBills'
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
  return { place, amount, checks: checks.map(({ id }) => id), owed }
}

type Outcome = 'paid' | 'queued'

/** Pays the whole of one check. Without a network the payment waits on this computer. */
export async function payCheck(
  order: OpenCheck,
  till: object,
  place = packageName(order) || order.documentNo,
  sender?: Sender,
): Promise<Outcome> {
  try {
    const subject = paymentSubject([order], amountDue(order), place)
    const data = await posApi.completePayment(order.id, { stockDocumentId: order.id, ...till }, subject, sender)
    return data?.queuedOffline ? 'queued' : 'paid'
  } catch (error) {
    throw failureWithText(error, `Fiş ${order.documentNo}: ${payErrorText(error, PAYMENT_FAILED)}`)
  }
}

/** Whether part payments of a table's bill wait on this computer. */
export const hasQueuedPartPayment = ({ orders }: Pick<Bill, 'orders'>) =>
  orders.some(({ paidHere }) => paidHere !== undefined)

/**
 * Pays the rest of a bill that has part payments waiting on this computer. If its checks were paid one by one, the
 * server would book the whole amount of each.
 */
export async function payRest(
  { orders, tableId = '', tableName }: Bill,
  amount: number,
  till: object,
  idempotencyKey: string,
): Promise<Outcome> {
  const request = { splitMode: 'amount', amount, ...till }
  const subject = paymentSubject(orders, amount, tableName)
  const { queuedOffline } = await posApi.splitTablePayment(tableId, request, idempotencyKey, subject)
  return queuedOffline ? 'queued' : 'paid'
}

/**
 * Another device may have changed the bill since the last poll. The server books the amount due, not the amount shown.
 */
export async function hasChangedMeanwhile(queryClient: QueryClient, { orders, tableId }: Bill) {
  if (!isOnline()) return false
  const listed = await queryClient.fetchQuery(openChecksQuery()).catch(() => undefined)
  if (!listed) return false
  const dues = (checks: readonly OpenCheck[]) => new Map(checks.map(check => [realIdOf(check.id), amountDue(check)]))
  const shown = dues(orders)
  const isOfBill = ({ id, restoTableId }: OpenCheck) =>
    shown.has(realIdOf(id)) || Boolean(tableId && restoTableId === tableId)
  const now = dues(openBillsNow(listed).checks.filter(isOfBill))
  return now.size !== shown.size || [...now].some(([id, due]) => due !== shown.get(id))
}
