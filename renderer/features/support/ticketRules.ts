import type { SupportTicket, SupportTicketMessage } from '@/services/api/supportTickets'
import {
  SUPPORT_TICKET_AUTHOR_LABELS,
  SUPPORT_TICKET_STATUS_LABELS,
  SUPPORT_TICKET_STATUS_TRANSITIONS,
  type SupportTicketStatus,
} from '@/services/enums/support'
import type { SessionUser } from '@/services/session'

/** The server's own label wins. It may also send a value that this program doesn't know yet. */
const labelsOf = (labels: Partial<Record<number, string>>) => (value: number, serverLabel?: string | null) =>
  serverLabel?.trim() || labels[value] || `Bilinmiyor (${value})`

export const statusLabel = labelsOf(SUPPORT_TICKET_STATUS_LABELS)
export const authorLabel = labelsOf(SUPPORT_TICKET_AUTHOR_LABELS)

/** The server sends a message's files with it, or among the ticket's. */
export const filesOfMessage = ({ attachments }: Pick<SupportTicket, 'attachments'>, message: SupportTicketMessage) =>
  message.attachments?.length
    ? message.attachments
    : (attachments ?? []).filter(({ messageId }) => messageId === message.id)

export const filesOfTicket = ({ attachments }: Pick<SupportTicket, 'attachments'>) =>
  (attachments ?? []).filter(({ messageId }) => !messageId)

/** The statuses that the support team may set next. The server's list counts, even if it is empty. */
export function nextStatuses({
  status,
  allowedStatusTransitions,
}: Pick<SupportTicket, 'status' | 'allowedStatusTransitions'>): readonly SupportTicketStatus[] {
  const usual: Partial<Record<number, readonly SupportTicketStatus[]>> = SUPPORT_TICKET_STATUS_TRANSITIONS
  return allowedStatusTransitions ?? usual[status] ?? []
}

/** Name of an employee of the support team, for colleagues and businesses. Empty if it isn't known. */
export const teamMemberName = (user: Pick<SessionUser, 'firstName' | 'lastName' | 'email'> | null) =>
  `${user?.firstName ?? ''} ${user?.lastName ?? ''}`.trim() || user?.email || ''
