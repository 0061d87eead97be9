import { folioQuery } from '@/services/api/hotel'
import { isOnline } from '@/services/offline/status'
import { factsIn, type SeenFacts } from '@/ui/seenFacts'
import { wait } from '@/utils/wait'

/**
 * Status and amounts of a guest's account. If they have changed meanwhile, a check-out, a cancellation or the deletion
 * of a charge isn't sent.
 */
export const accountOf = (stayId: string) =>
  factsIn(folioQuery(stayId), ({ reservation: { status, grandTotal, paidAmount } }) => [status, grandTotal, paidAmount])

/** If the status has changed meanwhile, a new charge isn't sent: a guest who has left wouldn't pay it any more. */
export const statusOf = (stayId: string) => factsIn(folioQuery(stayId), ({ reservation: { status } }) => status)

const LONGEST_READING_MS = 5000

/** For an order, which can also wait offline: it is sent even if the server doesn't tell the status. */
export function statusIfKnown(stayId: string): SeenFacts<unknown> {
  const status = statusOf(stayId)
  return {
    ...status,
    async refetch(client) {
      if (isOnline()) await Promise.race([status.refetch(client).catch(() => {}), wait(LONGEST_READING_MS)])
    },
  }
}
