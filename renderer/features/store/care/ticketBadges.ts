/*
 * Builds the two badges of a support ticket, one for its status and one for its priority, by
 * giving statusPill a tone and a label for each enum value.
 */
import {
  CUSTOMER_TICKET_PRIORITY_LABELS,
  CUSTOMER_TICKET_STATUS_LABELS,
  CustomerTicketPriority as Priority,
  CustomerTicketStatus as Status,
} from '@/services/enums/store'
import { statusPill } from '@/ui/ToneBadge'

const unknownLabel = () => 'Bilinmiyor'

export const TicketStatusBadge = statusPill(
  {
    [Status.Open]: ['indigo', CUSTOMER_TICKET_STATUS_LABELS[Status.Open]],
    [Status.Answered]: ['green', CUSTOMER_TICKET_STATUS_LABELS[Status.Answered]],
    [Status.InProgress]: ['amber', CUSTOMER_TICKET_STATUS_LABELS[Status.InProgress]],
    [Status.Closed]: ['gray', CUSTOMER_TICKET_STATUS_LABELS[Status.Closed]],
  },
  { unknownLabel },
)

/**
 * The prefix tells this badge apart from the status badge, so the unknown label below repeats it.
 */
const priority = (value: Priority) => `Öncelik: ${CUSTOMER_TICKET_PRIORITY_LABELS[value]}`

export const TicketPriorityBadge = statusPill(
  {
    [Priority.Low]: ['gray', priority(Priority.Low)],
    [Priority.Normal]: ['sky', priority(Priority.Normal)],
    [Priority.High]: ['red', priority(Priority.High)],
  },
  { unknownLabel: () => 'Öncelik: Bilinmiyor' },
)
