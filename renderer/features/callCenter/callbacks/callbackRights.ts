import type { ScheduledCallback } from '@/services/api/callCenter'
import { parseServerTimestamp } from '@/utils/dates'

export interface CallbackViewer {
  /** Undefined until it is loaded. */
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

const dueTime = ({ dueAt }: ScheduledCallback) => parseServerTimestamp(dueAt)?.getTime() ?? Number.POSITIVE_INFINITY

/** The callback that is due first. */
export const firstCallback = (callbacks: readonly ScheduledCallback[]): ScheduledCallback | undefined =>
  callbacks.toSorted((a, b) => dueTime(a) - dueTime(b))[0]

/** The overdue callback that any call by the viewer to the business answers. Callbacks planned for later stay open. */
export const answeredCallback = (callbacks: readonly ScheduledCallback[], viewer: CallbackViewer) =>
  firstCallback(callbacks.filter(callback => callback.isOverdue && canManageCallback(callback, viewer)))

export const canClaimCallback = ({ assignedAgentUserId }: Holders, { userId, isAgent }: CallbackViewer): boolean =>
  isAgent && Boolean(userId) && !assignedAgentUserId
