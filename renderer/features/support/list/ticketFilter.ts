/*
 * Defines the filter of the ticket lists and what is derived from it: the API query, whether
 * anything is being filtered, and the choice of assignees. `toTicketQuery` drops what is empty and
 * splits the sort order, while `isFiltering` judges the same fields for the empty state of the
 * list. The assignee names come from loaded rows: `addAssignees` collects them and
 * `assigneeOptions` turns them into options.
 */
import type { SupportTicketQuery, SupportTicketSummary } from '@/services/api/supportTickets'
import type { SupportTicketStatus } from '@/services/enums/support'
import type { SessionUser } from '@/services/session'
import { localDayEndIso, localDayStartIso } from '@/utils/days'
import { joinListParam } from '@/utils/lists'
import { teamMemberName } from '../ticketRules'

/** Empty texts and `false` stand for no filter. */
export interface TicketFilter {
  /**
   * `isFiltering` looks at its length, because even an empty array is truthy and would count as a
   * filter.
   */
  statuses: readonly SupportTicketStatus[]
  /**
   * Text even where it holds a number: '0' is truthy and reaches the query, whereas the number 0
   * would be dropped by `|| undefined`.
   */
  priority: string
  category: string
  searchInDescription: boolean
  /** "yyyy-MM-dd", in local time. */
  startDate: string
  /**
   * Inclusive: the query reaches to the end of this day.
   */
  endDate: string
  unreadOnly: boolean
  /**
   * Field and direction joined by a colon, as in `TICKET_SORTS`.
   */
  sort: string
  /** `tenantId`, `assignedToUserId` and `unassignedOnly` are only for the support team. */
  tenantId: string
  assignedToUserId: string
  unassignedOnly: boolean
}

/**
 * `toTicketQuery` splits each `value` at the colon, so a new entry has to keep the form
 * "field:direction".
 */
export const TICKET_SORTS = [
  { value: 'lastMessageAt:desc', label: 'Son mesaj (yeni → eski)' },
  { value: 'lastMessageAt:asc', label: 'Son mesaj (eski → yeni)' },
  { value: 'createdAt:desc', label: 'Oluşturma (yeni → eski)' },
  { value: 'createdAt:asc', label: 'Oluşturma (eski → yeni)' },
  { value: 'priority:desc', label: 'Öncelik (yüksek → düşük)' },
  { value: 'priority:asc', label: 'Öncelik (düşük → yüksek)' },
  { value: 'status:asc', label: 'Durum (açıktan kapalıya)' },
  { value: 'status:desc', label: 'Durum (kapalıdan açığa)' },
]

/**
 * Both the initial state of the list and the measure of "not filtering". A new field should start
 * out falsy, or `isFiltering` would report a filter on an untouched list.
 */
export const NO_FILTER: TicketFilter = {
  statuses: [],
  priority: '',
  category: '',
  searchInDescription: false,
  startDate: '',
  endDate: '',
  unreadOnly: false,
  sort: 'lastMessageAt:desc',
  tenantId: '',
  assignedToUserId: '',
  unassignedOnly: false,
}

type PageRequest = TicketFilter & { search?: string; pageNumber: number; pageSize: number }

/** Empty filters are left out of the request. */
export function toTicketQuery({
  statuses,
  startDate,
  endDate,
  sort,
  searchInDescription,
  unreadOnly,
  unassignedOnly,
  pageNumber: page,
  ...rest
}: PageRequest): SupportTicketQuery {
  // 'status:asc' becomes `sortBy` 'status' and `sortDir` 'asc'.
  const [sortBy, sortDir] = sort.split(':')
  return {
    priority: rest.priority || undefined,
    category: rest.category || undefined,
    tenantId: rest.tenantId || undefined,
    assignedToUserId: rest.assignedToUserId || undefined,
    search: rest.search,
    pageSize: rest.pageSize,
    status: joinListParam(statuses),
    searchInDescription: searchInDescription || undefined,
    unreadOnly: unreadOnly || undefined,
    unassignedOnly: unassignedOnly || undefined,
    dateFrom: localDayStartIso(startDate),
    dateTo: localDayEndIso(endDate),
    sortBy,
    sortDir,
    page,
  }
}

/** The sort order doesn't count as a filter. */
export const isFiltering = ({ statuses, sort: _, ...filter }: TicketFilter, search: string) =>
  statuses.length > 0 || search.trim() !== '' || Object.values(filter).some(Boolean)

/** Names of the tickets' assignees by id, as far as the loaded lists contain them. */
export type Assignees = ReadonlyMap<string, string>

type Assigned = Pick<SupportTicketSummary, 'assignedToUserId' | 'assignedToName'>

/** Returns the same map if the rows contain no new assignee. */
export function addAssignees(known: Assignees, rows: readonly Assigned[]): Assignees {
  // Works on a copy, because `known` is React state in the list and a changed original would go
  // unnoticed.
  const met = new Map(known)
  // The first name seen for an id stays, so a label doesn't change while the user pages. Rows
  // without an id or a name are skipped.
  for (const { assignedToUserId: id, assignedToName: name } of rows) if (id && name && !met.has(id)) met.set(id, name)
  // Entries are added but never removed, so a larger size is proof enough of a new assignee.
  return met.size > known.size ? met : known
}

/** The signed-in user comes first. */
export function assigneeOptions(
  known: Assignees,
  user: Pick<SessionUser, 'id' | 'firstName' | 'lastName' | 'email'> | null,
) {
  // The user is taken out here, since the entry added below would otherwise offer the same id
  // twice.
  const others = Array.from(known, ([value, label]) => ({ value, label })).filter(({ value }) => value !== user?.id)
  if (!user?.id) return others
  // The user is offered even if no loaded ticket is assigned to them.
  const name = teamMemberName(user)
  return [{ value: user.id, label: name ? `Bana Atanan (${name})` : 'Bana Atanan' }, ...others]
}
