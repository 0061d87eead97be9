import { queryOptions } from '@tanstack/react-query'
import { type PosOrder, posApi } from '@/services/api/pos'
import { quiet } from '@/services/http/calls'
import { finiteOrZero } from '@/utils/numbers'
import type { Summaries } from './finalReceipt'

export const PARTIAL_PAYMENTS_KEY = ['all-partial-payments'] as const

/** Those that can't be had are null: an order that waits for the network has none yet. */
async function fetchPartialPayments(ids: readonly string[], timeout?: number): Promise<Summaries> {
  const load = async (id: string) => {
    if (id.startsWith('temp_')) return [id, null] as const
    const answer = await posApi.getPartialPayments(id, { ...quiet, timeout }).catch(() => null)
    return [id, answer?.data ?? null] as const
  }
  return Object.fromEntries(await Promise.all(ids.map(load)))
}

export const partialPaymentsQuery = (orders: readonly PosOrder[]) => {
  const ids = orders.map(({ id }) => id)
  return queryOptions({
    queryKey: [...PARTIAL_PAYMENTS_KEY, ids.join()],
    queryFn: () => fetchPartialPayments(ids),
    staleTime: 5000,
    enabled: ids.length > 0,
  })
}

/** The last receipt waits so long for what others have paid. */
const RECEIPT_WAIT_MS = 4000

/** Asks only for what isn't known yet. */
export const fetchMissingSummaries = (known: Summaries) => async (ids: string[]) => ({
  ...(await fetchPartialPayments(
    ids.filter(id => !known[id]),
    RECEIPT_WAIT_MS,
  )),
  ...Object.fromEntries(Object.entries(known).filter(([, summary]) => summary)),
})

/** How much of each line is paid, by the line's id. */
export function paidQuantities(summaries: Summaries): ReadonlyMap<string, number> {
  const paid = new Map<string, number>()
  for (const summary of Object.values(summaries))
    for (const { lines = [] } of summary?.payments ?? [])
      for (const { stockDocumentLineId, quantity } of lines)
        paid.set(stockDocumentLineId, (paid.get(stockDocumentLineId) ?? 0) + finiteOrZero(quantity))
  return paid
}
