import type { ScheduledCallback } from '@/services/api/callCenter'

export interface CallbackViewer {
  /** Unknown until the server has told it. */
  userId?: string
  isSystemAdmin: boolean
  isAgent: boolean
}

type Holders = Pick<ScheduledCallback, 'assignedAgentUserId' | 'requestedByUserId'>

export function canManageCallback(
  { assignedAgentUserId, requestedByUserId }: Holders,
  { userId, isSystemAdmin }: CallbackViewer,
): boolean {
  if (isSystemAdmin) return true
  return Boolean(userId) && (!assignedAgentUserId || [assignedAgentUserId, requestedByUserId].includes(userId))
}

export const canClaimCallback = ({ assignedAgentUserId }: Holders, { userId, isAgent }: CallbackViewer): boolean =>
  isAgent && Boolean(userId) && !assignedAgentUserId
