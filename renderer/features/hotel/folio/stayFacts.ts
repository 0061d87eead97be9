import { folioQuery } from '@/services/api/hotel'
import { isOnline } from '@/services/offline/status'
import { factsIn, type SeenFacts } from '@/ui/seenFacts'
import { wait } from '@/utils/wait'

/** The facts that a check-out and the deletion of a charge rest on. */
export const accountOf = (stayId: string) =>
  factsIn(folioQuery(stayId), ({ reservation: { status, grandTotal, paidAmount } }) => [status, grandTotal, paidAmount])

/** The status that a new charge rests on: once the guest has left, it couldn't be collected any more. */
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
