import { folioQuery } from '@/services/api/hotel'
import { isOnline } from '@/services/offline/status'
import { factsIn, type SeenFacts } from '@/ui/seenFacts'
import { wait } from '@/utils/wait'

/** What the end of a stay rests on, and the deletion of a charge. */
export const accountOf = (stayId: string) =>
  factsIn(folioQuery(stayId), ({ reservation: { status, grandTotal, paidAmount } }) => [status, grandTotal, paidAmount])

/** What a charge rests on: nobody collects it after the guest has left. */
export const statusOf = (stayId: string) => factsIn(folioQuery(stayId), ({ reservation: { status } }) => status)

const LONGEST_READING_MS = 5000

/** For an order that can wait in this computer: it is sent as well if the server doesn't tell the status. */
export function statusIfKnown(stayId: string): SeenFacts<unknown> {
  const status = statusOf(stayId)
  return {
    ...status,
    async readAnew(client) {
      if (isOnline()) await Promise.race([status.readAnew(client).catch(() => {}), wait(LONGEST_READING_MS)])
    },
  }
}
