import { OnlineApprovalStatus } from '@/services/enums/approval'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'

const { Pending, Approved, Rejected } = OnlineApprovalStatus

/** The fields of a product or dish that is new or has changed: the platform's staff looks at it before it is sold online. */
export const awaitingReview = ({ isOnlineSalesEnabled }: Tenant) => ({
  onlineApprovalStatus: isOnlineSalesEnabled ? Pending : Approved,
  onlineApprovalReason: '',
})

export function approvalSummary(
  { isOnlineSalesEnabled }: Tenant,
  listings: { onlineApprovalStatus: OnlineApprovalStatus }[],
) {
  if (!isOnlineSalesEnabled) throw new Refusal(404, 'Online satış kapalı.')
  const countOf = (status: OnlineApprovalStatus) =>
    listings.filter(({ onlineApprovalStatus }) => onlineApprovalStatus === status).length
  return { pending: countOf(Pending), rejected: countOf(Rejected) }
}
