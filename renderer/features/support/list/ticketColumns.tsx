/*
 * Builds the columns of the ticket table for a business or for the support team, and lets them
 * fold away when the content is narrow. `ticketColumns` uses the same `FoldingColumn` definitions
 * twice: as real columns that appear from a given container width, and as small entries that
 * `SubjectCell` renders below the subject and hides from that width on. Both sides read the same
 * `from`, so a value moves between the two places instead of vanishing or showing twice. The
 * support team gets the business and the assignee in addition, and a business gets a column for
 * the creation date.
 */
import { Building2, Clock, Eye, type LucideIcon, MessageSquare, Paperclip, UserCheck } from 'lucide-react'
import type { ReactNode } from 'react'
import type { SupportTicketSummary } from '@/services/api/supportTickets'
import { IconButton } from '@/ui/Button'
import { type ContainerBreakpoint, HIDDEN_FROM } from '@/ui/containerWidth'
import type { Column } from '@/ui/DataTable'
import { toTrDateTimeString } from '@/utils/dates'
import { SupportTicketCategoryBadge, SupportTicketPriorityBadge, SupportTicketStatusBadge } from '../badges'

type Cell = (ticket: SupportTicketSummary) => ReactNode

/** A column that stands under the subject while the content is narrower. */
interface FoldingColumn {
  header: string
  /**
   * The container width from which the column stands on its own. Its copy below the subject is
   * hidden from the same width.
   */
  from: ContainerBreakpoint
  className?: string
  cell: Cell
  /** The cell as it is rendered below the subject. Undefined if it looks the same there. */
  folded?: Cell
}

/**
 * `||` rather than `??`, so that an empty name also falls through to the email address.
 */
const creatorOf = ({ createdByName, createdByEmail }: SupportTicketSummary) => createdByName || createdByEmail || '-'

const tenant: FoldingColumn = {
  header: 'İşletme',
  from: 'lg',
  className: 'min-w-48',
  cell: ticket => (
    <>
      {ticket.tenantName || '-'}
      <span className="block text-faint text-xs">{creatorOf(ticket)}</span>
    </>
  ),
  // On one line with a dot between, since the two-line cell of the real column would break up the
  // row of facts.
  folded: ticket => <Fact icon={Building2}>{`${ticket.tenantName || '-'} · ${creatorOf(ticket)}`}</Fact>,
}
/**
 * A function because the two lists differ in free width: a business's list has fewer columns and
 * shows the category from `lg`, the support team's from `2xl`.
 */
const category = (from: ContainerBreakpoint): FoldingColumn => ({
  header: 'Kategori',
  from,
  cell: ticket => <SupportTicketCategoryBadge value={ticket.category} label={ticket.categoryLabel} />,
})
const priority: FoldingColumn = {
  header: 'Öncelik',
  from: 'md',
  cell: ticket => <SupportTicketPriorityBadge value={ticket.priority} label={ticket.priorityLabel} />,
}
const status: FoldingColumn = {
  header: 'Durum',
  from: 'sm',
  cell: ticket => <SupportTicketStatusBadge value={ticket.status} label={ticket.statusLabel} />,
}
const assignee: FoldingColumn = {
  header: 'Atanan',
  from: 'xl',
  className: 'whitespace-nowrap',
  cell: ({ assignedToName }) => assignedToName || <span className="text-faint">Atanmamış</span>,
  // Needs its own form because a bare name below the subject wouldn't tell whose it is. The icon
  // stands in for the lost heading.
  folded: ({ assignedToName }) => <Fact icon={UserCheck}>{assignedToName || 'Atanmamış'}</Fact>,
}
const lastMessage = (from: ContainerBreakpoint): FoldingColumn => ({
  header: 'Son Mesaj',
  from,
  className: 'whitespace-nowrap',
  cell: ({ lastMessageAt }) => toTrDateTimeString(lastMessageAt),
  folded: ({ lastMessageAt }) => <Fact icon={Clock}>{toTrDateTimeString(lastMessageAt)}</Fact>,
})

export function ticketColumns(admin: boolean, onLook: (id: string) => void): Column<SupportTicketSummary>[] {
  const before = admin ? [tenant] : []
  const after = admin
    ? [category('2xl'), priority, status, assignee, lastMessage('2xl')]
    : [category('lg'), priority, status, lastMessage('xl')]
  // `as const` keeps the type at the literal `false`. Without it the property would widen to
  // `boolean`.
  const inColumn = (column: FoldingColumn) => ({ ...column, hasNote: false as const })
  return [
    {
      header: 'Talep No',
      className: 'whitespace-nowrap',
      cell: ticket => <NumberCell ticket={ticket} admin={admin} />,
    },
    ...before.map(inColumn),
    {
      header: 'Konu',
      className: 'w-full max-w-0',
      // `w-full max-w-0` gives this column the width the others leave over and lets a long subject
      // be cut off instead of stretching the table. The folded entries follow the order of the
      // real columns.
      cell: ticket => <SubjectCell ticket={ticket} folding={[...before, ...after]} />,
    },
    ...after.map(inColumn),
    ...(admin
      ? []
      : [
          {
            header: 'Oluşturulma',
            from: '2xl' as const,
            hasNote: false as const,
            className: 'whitespace-nowrap',
            // Below `2xl` a business sees this date under the ticket number instead. `NumberCell`
            // must hide its copy at the same width.
            cell: ({ createdAt }: SupportTicketSummary) => toTrDateTimeString(createdAt),
          },
        ]),
    {
      header: 'İşlem',
      isActions: true,
      cell: ({ id }) => <IconButton icon={Eye} label="Hızlı Bak" onClick={() => onLook(id)} />,
    },
  ]
}

/**
 * A ticket without `unreadCount` counts as read.
 */
const isUnread = ({ unreadCount = 0 }: SupportTicketSummary) => unreadCount > 0

/**
 * Carries the creation date under the number. It stays there at any width for the support team,
 * which has no column for it, and disappears from `2xl` on for a business, which has one.
 */
const NumberCell = ({ ticket, admin }: { ticket: SupportTicketSummary; admin: boolean }) => (
  <>
    <span className={`flex items-center gap-2 font-mono ${isUnread(ticket) ? 'font-bold' : 'font-normal'}`}>
      {isUnread(ticket) && (
        <span
          title={admin ? 'Okunmamış mesaj var' : 'Okunmamış yanıt var'}
          className="size-2 shrink-0 rounded-full bg-accent"
        />
      )}
      {ticket.ticketNumber}
    </span>
    <span title="Oluşturulma" className={`font-normal text-faint text-xs ${admin ? '' : HIDDEN_FROM['2xl']}`}>
      {toTrDateTimeString(ticket.createdAt)}
    </span>
  </>
)

/**
 * A column without `folded` is rendered here with its ordinary `cell`. `header` serves as the
 * React key, so two folding columns can't share a heading, and as the tooltip that names the
 * value. The message count is shown even at 0, the attachment count from 1.
 */
const SubjectCell = ({ ticket, folding }: { ticket: SupportTicketSummary; folding: readonly FoldingColumn[] }) => (
  <>
    <p className={`truncate ${isUnread(ticket) ? 'font-bold' : ''}`} title={ticket.subject}>
      {ticket.subject}
    </p>
    <div className="mt-1 flex flex-wrap items-center gap-x-3 gap-y-1 text-muted text-xs">
      <Fact icon={MessageSquare}>{ticket.messageCount ?? 0}</Fact>
      {(ticket.attachmentCount ?? 0) > 0 && <Fact icon={Paperclip}>{ticket.attachmentCount}</Fact>}
      {folding.map(({ header, from, cell, folded = cell }) => (
        <span key={header} title={header} className={HIDDEN_FROM[from]}>
          {folded(ticket)}
        </span>
      ))}
    </div>
  </>
)

const Fact = ({ icon: Icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <span className="inline-flex items-center gap-1 tabular-nums">
    <Icon size={12} aria-hidden />
    {children}
  </span>
)
