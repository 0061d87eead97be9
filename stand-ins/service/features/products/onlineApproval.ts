import { OnlineApprovalStatus } from '@/services/enums/approval'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'

const { Pending, Approved, Rejected } = OnlineApprovalStatus

/** Fields of every record that can be sold online. */
export const LISTING = {
  onlineApprovalStatus: Approved,
  onlineApprovalReason: '',
  onlineSubmittedAt: null as string | null,
  onlineReviewedAt: null as string | null,
  /** True until the record is approved for the first time. */
  isNewListing: false,
}

/** Fields of a new or changed product or dish, which the platform's staff must review before it is sold online. */
export const awaitingReview = ({ isOnlineSalesEnabled }: Tenant, { isNew = false } = {}) => ({
  onlineApprovalStatus: isOnlineSalesEnabled ? Pending : Approved,
  onlineApprovalReason: '',
  onlineSubmittedAt: new Date().toISOString(),
  ...(isNew && { isNewListing: true }),
})

/** Fields of a product or dish that the platform's staff has reviewed. */
export const reviewed = (status: OnlineApprovalStatus, reason = '') => ({
  onlineApprovalStatus: status,
  onlineApprovalReason: reason,
  onlineReviewedAt: new Date().toISOString(),
  ...(status === Approved && { isNewListing: false }),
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
