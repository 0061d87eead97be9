import { queryOptions } from '@tanstack/react-query'
import {
  type PartialPayment,
  type PartialPaymentSummary,
  type PosOrder,
  type PosOrderLine,
  posApi,
} from '@/services/api/pos'
import { type CallOptions, quiet } from '@/services/http/calls'
import { isOnline } from '@/services/offline/status'
import { roundMoney, sumMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { isUnsent, type OpenCheck } from '../order'

/** By the ids of the checks; null for one whose payments couldn't be read. */
export type PaymentSummaries = Partial<Record<string, PartialPaymentSummary | null>>

/** Never fails. A check that the server doesn't know yet has no payments there. */
export async function fetchPartialPayments(ids: readonly string[], options: CallOptions = isOnline() ? {} : quiet) {
  const load = async (id: string) => {
    if (isUnsent(id)) return null
    return posApi.getPartialPayments(id, options).catch(() => null)
  }
  const summaries: PaymentSummaries = Object.fromEntries(
    await Promise.all(ids.map(async id => [id, await load(id)] as const)),
  )
  return summaries
}

/** The key holds the versions: a changed check is asked for anew, and until then its own record tells what is paid. */
export const partialPaymentsQuery = (orders: readonly PosOrder[]) =>
  queryOptions({
    queryKey: ['all-partial-payments', orders.map(({ id, version }) => `${id} ${version}`).join(',')],
    queryFn: () => fetchPartialPayments(orders.map(({ id }) => id)),
    meta: { shows: ['floor'] },
    staleTime: 5000,
  })

/** What is paid of the checks, from their own record where their payments couldn't be read. */
export function tableSums(orders: readonly OpenCheck[], summaries: PaymentSummaries = {}) {
  // Changes that wait here are in the checks only.
  const total = sumMoney(orders.map(({ id, totalAmount }) => totalAmount ?? summaries[id]?.totalAmount))
  const paid = sumMoney(
    orders.flatMap(({ id, paidAmount, paidHere }) => [summaries[id]?.paidAmount ?? paidAmount, paidHere]),
  )
  return { total, paid, remaining: Math.max(0, sumMoney([total, -paid])) }
}

export function paidQuantityOf({ id, paidQuantity }: PosOrderLine, summary: PartialPaymentSummary | null | undefined) {
  if (!summary) return finiteOrZero(paidQuantity)
  return summary.payments
    .flatMap(({ lines = [] }) => lines)
    .filter(({ stockDocumentLineId }) => stockDocumentLineId === id)
    .reduce((sum, { quantity }) => sum + quantity, 0)
}

/** In lira. A payment for some of the dishes may only tell what each of them cost. */
export const amountOf = ({ amount, lines = [] }: PartialPayment) =>
  roundMoney(amount ?? sumMoney(lines.map(line => line.amount)))

/** The payments so far, the oldest first. */
export const paymentsMade = (summaries: PaymentSummaries = {}) =>
  Object.values(summaries)
    .flatMap(summary => summary?.payments ?? [])
    .toSorted((a, b) => (a.paidAt ?? '').localeCompare(b.paidAt ?? ''))
