/*
 * Computes the figures of the support report from ticket rows that were already selected, and lays
 * them out as a workbook. `reportOf` does the counting and `exportReport` only arranges its
 * result, so both outputs show the same numbers. Nothing here reads the ticket table. The query
 * serves only to fix the range of days.
 */
import type { SupportTicketReport } from '@/services/api/supportTickets'
import { toNumericOptions } from '@/services/enums/options'
import {
  SupportTicketStatus as Status,
  SUPPORT_TICKET_CATEGORY_LABELS,
  SUPPORT_TICKET_PRIORITY_LABELS,
  SUPPORT_TICKET_STATUS_LABELS,
} from '@/services/enums/support'
import { groupBy } from '@/utils/lists'
import { workbook } from '../../officeFiles'
import type { summaryFor } from './supportTickets'

type Row = ReturnType<typeof summaryFor>

const DAY_MS = 24 * 60 * 60_000
/**
 * The UTC date, such as 2024-05-01. Strings of this form sort in the order of time, which the loop
 * in `daily` relies on.
 */
const dayOf = (moment: string | number) => new Date(moment).toISOString().slice(0, 10)

/** Average minutes from the opening to the time in `field`, over the tickets that have it. */
function averageMinutes(tickets: readonly Row[], field: 'firstResponseAt' | 'resolvedAt') {
  // Tickets without the time are left out and don't count as zero: with 30 minutes, 90 minutes and
  // one unanswered ticket, the average is 60.
  const times = tickets.flatMap(ticket => {
    const end = ticket[field]
    return end ? [Date.parse(end) - Date.parse(ticket.createdAt)] : []
  })
  // Null when no ticket has the time, as dividing by zero would give NaN.
  return times.length > 0 ? times.reduce((sum, time) => sum + time, 0) / times.length / 60_000 : null
}

/**
 * Goes through the labels and not the tickets, so the rows keep the order of the options. Codes
 * without tickets are dropped.
 */
const countBy = (tickets: readonly Row[], codeOf: (ticket: Row) => number, labels: Partial<Record<number, string>>) =>
  toNumericOptions(labels)
    .map(option => ({ ...option, count: tickets.filter(ticket => codeOf(ticket) === option.value).length }))
    .filter(({ count }) => count > 0)

function byTenant(tickets: readonly Row[]) {
  return [...groupBy(tickets, ({ tenantId }) => tenantId)]
    .map(([tenantId, own]) => ({
      tenantId,
      tenantName: own[0]?.tenantName,
      count: own.length,
      openCount: own.filter(({ status }) => status === Status.Open).length,
    }))
    .sort((a, b) => b.count - a.count)
}

/** Every day of the range, in UTC, whether anything happened on it or not. */
function daily(tickets: readonly Row[], query: URLSearchParams) {
  const times = tickets.map(({ createdAt }) => Date.parse(createdAt))
  // A missing or unreadable date parses to NaN, and the earliest ticket takes its place. Without
  // tickets there would be no finite time to fall back on, so `reportOf` calls this only when
  // there are some.
  const first = Date.parse(query.get('dateFrom') ?? '') || Math.min(...times)
  const last = Date.parse(query.get('dateTo') ?? '') || Math.max(...times)
  const days = new Map<string, { created: number; resolved: number }>()
  // Compares days and not times. From 1 May 22:00 to 3 May 08:00 the steps fall at 22:00, and a
  // comparison of times would lose 3 May.
  for (let time = first; dayOf(time) <= dayOf(last); time += DAY_MS) days.set(dayOf(time), { created: 0, resolved: 0 })
  for (const { createdAt, resolvedAt } of tickets) {
    // A ticket can be resolved after the range has ended. Its day is then not in the map, and the
    // resolution isn't counted.
    const [opened, resolved] = [days.get(dayOf(createdAt)), resolvedAt && days.get(dayOf(resolvedAt))]
    if (opened) opened.created++
    if (resolved) resolved.resolved++
  }
  return Array.from(days, ([date, counts]) => ({ date, ...counts }))
}

export function reportOf(tickets: readonly Row[], query: URLSearchParams): SupportTicketReport {
  const countOf = (status: Status) => tickets.filter(ticket => ticket.status === status).length
  return {
    totalTickets: tickets.length,
    openTickets: countOf(Status.Open),
    inProgressTickets: countOf(Status.InProgress),
    waitingCustomerTickets: countOf(Status.WaitingCustomer),
    resolvedTickets: countOf(Status.Resolved),
    closedTickets: countOf(Status.Closed),
    cancelledTickets: countOf(Status.Cancelled),
    avgFirstResponseMinutes: averageMinutes(tickets, 'firstResponseAt'),
    avgResolutionMinutes: averageMinutes(tickets, 'resolvedAt'),
    byStatus: countBy(tickets, ticket => ticket.status, SUPPORT_TICKET_STATUS_LABELS).map(
      ({ value: status, ...row }) => ({ status, ...row }),
    ),
    byCategory: countBy(tickets, ticket => ticket.category, SUPPORT_TICKET_CATEGORY_LABELS).map(
      ({ value: category, ...row }) => ({ category, ...row }),
    ),
    byPriority: countBy(tickets, ticket => ticket.priority, SUPPORT_TICKET_PRIORITY_LABELS).map(
      ({ value: priority, ...row }) => ({ priority, ...row }),
    ),
    byTenant: byTenant(tickets),
    daily: tickets.length > 0 ? daily(tickets, query) : [],
  }
}

/**
 * The empty rows separate the totals, the businesses and the days on the sheet.
 */
export const exportReport = ({ totalTickets = 0, byStatus = [], byTenant = [], daily = [] }: SupportTicketReport) =>
  workbook([
    ['Toplam Talep', totalTickets],
    ...byStatus.map(({ label, count }) => [label ?? '', count]),
    [],
    ['İşletme', 'Toplam', 'Açık'],
    ...byTenant.map(({ tenantName, count, openCount = 0 }) => [tenantName ?? '', count, openCount]),
    [],
    ['Gün (UTC)', 'Açılan', 'Çözülen'],
    ...daily.map(({ date, created = 0, resolved = 0 }) => [date, created, resolved]),
  ])
