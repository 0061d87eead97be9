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

/** By check id. Null for a check whose payments couldn't be read. */
export type PaymentSummaries = Partial<Record<string, PartialPaymentSummary | null>>

/** Never throws. The entry of a check is null if the server doesn't know it yet or can't be reached. */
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

/** The key contains the versions: a changed check is fetched again. Its own record tells the paid amount until then. */
export const partialPaymentsQuery = (orders: readonly PosOrder[]) =>
  queryOptions({
    queryKey: ['all-partial-payments', orders.map(({ id, version }) => `${id} ${version}`).join(',')],
    queryFn: () => fetchPartialPayments(orders.map(({ id }) => id)),
    meta: { shows: ['floor'] },
    staleTime: 5000,
  })

/**
 * Sums of the checks. If a check's payments couldn't be read, the paid amount in its own record counts. So it does while
 * a part payment is on its way: the payments that were read may contain the part already.
 */
export function tableSums(orders: readonly OpenCheck[], summaries: PaymentSummaries = {}) {
  // Only the checks themselves contain unsent changes, so their totals come first.
  const total = sumMoney(orders.map(({ id, totalAmount }) => totalAmount ?? summaries[id]?.totalAmount))
  const paid = sumMoney(
    orders.flatMap(({ id, paidAmount, paidHere }) =>
      paidHere === undefined ? (summaries[id]?.paidAmount ?? paidAmount) : [paidAmount, paidHere],
    ),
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

/** In lira. A payment for single dishes may contain only the amount of each dish. */
export const amountOf = ({ amount, lines = [] }: PartialPayment) =>
  roundMoney(amount ?? sumMoney(lines.map(line => line.amount)))

/** The payments so far, the oldest first. */
export const paymentsMade = (summaries: PaymentSummaries = {}) =>
  Object.values(summaries)
    .flatMap(summary => summary?.payments ?? [])
    .toSorted((a, b) => (a.paidAt ?? '').localeCompare(b.paidAt ?? ''))
