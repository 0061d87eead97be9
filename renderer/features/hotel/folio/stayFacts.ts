import { folioQuery } from '@/services/api/hotel'
import { factsIn, ifKnown } from '@/ui/seenFacts'

/**
 * Status and amounts of a guest's account. If they have changed meanwhile, a check-out, a cancellation or the deletion
 * of a charge isn't sent.
 */
export const accountOf = (stayId: string) =>
  factsIn(folioQuery(stayId), ({ reservation: { status, grandTotal, paidAmount } }) => [status, grandTotal, paidAmount])

/** If the status has changed meanwhile, a new charge isn't sent: a guest who has left wouldn't pay it any more. */
export const statusOf = (stayId: string) => factsIn(folioQuery(stayId), ({ reservation: { status } }) => status)

/** For an order, which can also wait offline. */
export const statusIfKnown = (stayId: string) => ifKnown(statusOf(stayId))
