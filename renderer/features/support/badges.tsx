/*
 * Pairs each status, priority and category of a ticket with a color tone and a label, and derives
 * two things from every table. The style functions serve code that needs the bare tone, such as
 * the dots in the status history and the filter chips. The badge components draw the finished
 * pill. Both come from the same table, so a color changed there changes everywhere.
 */
import {
  SUPPORT_TICKET_CATEGORY_LABELS,
  SUPPORT_TICKET_PRIORITY_LABELS,
  SUPPORT_TICKET_STATUS_LABELS,
  SupportTicketCategory,
  SupportTicketPriority,
  SupportTicketStatus,
} from '@/services/enums/support'
import { statusPill, styleIn } from '@/ui/ToneBadge'

/**
 * Taken out of the enum so that the members can serve as short computed keys in the table below.
 */
const { Open, InProgress, WaitingCustomer, Resolved, Closed, Cancelled } = SupportTicketStatus
/**
 * Each entry is a tone followed by a label, in this order. `as const` keeps them as fixed pairs
 * with literal tone names instead of widening them to arrays of strings.
 */
const STATUSES = {
  [Open]: ['blue', SUPPORT_TICKET_STATUS_LABELS[Open]],
  [InProgress]: ['amber', SUPPORT_TICKET_STATUS_LABELS[InProgress]],
  [WaitingCustomer]: ['purple', SUPPORT_TICKET_STATUS_LABELS[WaitingCustomer]],
  [Resolved]: ['green', SUPPORT_TICKET_STATUS_LABELS[Resolved]],
  [Closed]: ['gray', SUPPORT_TICKET_STATUS_LABELS[Closed]],
  [Cancelled]: ['red', SUPPORT_TICKET_STATUS_LABELS[Cancelled]],
} as const

const { Low, Normal, High, Urgent } = SupportTicketPriority
const PRIORITIES = {
  [Low]: ['gray', SUPPORT_TICKET_PRIORITY_LABELS[Low]],
  [Normal]: ['sky', SUPPORT_TICKET_PRIORITY_LABELS[Normal]],
  [High]: ['orange', SUPPORT_TICKET_PRIORITY_LABELS[High]],
  [Urgent]: ['red', SUPPORT_TICKET_PRIORITY_LABELS[Urgent]],
} as const

const { General, Technical, Billing, FeatureRequest, Bug, Integration, Training, Account, Other } =
  SupportTicketCategory
/**
 * Tones repeat here, gray for both General and Other, so the label has to tell categories apart.
 */
const CATEGORIES = {
  [General]: ['gray', SUPPORT_TICKET_CATEGORY_LABELS[General]],
  [Technical]: ['indigo', SUPPORT_TICKET_CATEGORY_LABELS[Technical]],
  [Billing]: ['green', SUPPORT_TICKET_CATEGORY_LABELS[Billing]],
  [FeatureRequest]: ['purple', SUPPORT_TICKET_CATEGORY_LABELS[FeatureRequest]],
  [Bug]: ['pink', SUPPORT_TICKET_CATEGORY_LABELS[Bug]],
  [Integration]: ['sky', SUPPORT_TICKET_CATEGORY_LABELS[Integration]],
  [Training]: ['teal', SUPPORT_TICKET_CATEGORY_LABELS[Training]],
  [Account]: ['amber', SUPPORT_TICKET_CATEGORY_LABELS[Account]],
  [Other]: ['gray', SUPPORT_TICKET_CATEGORY_LABELS[Other]],
} as const

/**
 * For example, the style of InProgress has the tone `amber`, the first item of its pair.
 */
export const supportTicketStatusStyle = styleIn(STATUSES)
export const supportTicketPriorityStyle = styleIn(PRIORITIES)
export const supportTicketCategoryStyle = styleIn(CATEGORIES)

export const SupportTicketStatusBadge = statusPill(STATUSES, { hasDot: true })
export const SupportTicketPriorityBadge = statusPill(PRIORITIES, { hasDot: true })
export const SupportTicketCategoryBadge = statusPill(CATEGORIES)
