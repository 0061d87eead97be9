import { OnlineApprovalStatus } from '@/services/enums/approval'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'

const { Pending, Approved, Rejected } = OnlineApprovalStatus

/** Of everything that can be sold online. */
export const LISTING = {
  onlineApprovalStatus: Approved,
  onlineApprovalReason: '',
  onlineSubmittedAt: null as string | null,
  onlineReviewedAt: null as string | null,
  /** Nobody has approved it yet in any form. */
  isNewListing: false,
}

/** The fields of a product or dish that is new or has changed: the platform's staff looks at it before it is sold online. */
export const awaitingReview = ({ isOnlineSalesEnabled }: Tenant, { isNew = false } = {}) => ({
  onlineApprovalStatus: isOnlineSalesEnabled ? Pending : Approved,
  onlineApprovalReason: '',
  onlineSubmittedAt: new Date().toISOString(),
  ...(isNew && { isNewListing: true }),
})

/** The same after the platform's staff has looked at it. */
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
