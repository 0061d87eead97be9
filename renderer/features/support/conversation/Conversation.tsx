/*
 * Puts a ticket together from top to bottom: header with badges and facts, description with its
 * files, messages, status history and the field for a reply. The ticket comes in loaded, and
 * nothing here fetches it. The `admin` flag is the one switch between the two sides: it selects
 * the API for attachments and is handed down to the parts that differ. The reply field gives way
 * to a notice once the ticket is cancelled.
 */
import { Ticket } from 'lucide-react'
import type { ReactNode } from 'react'
import { type SupportTicket, supportTicketsAdminApi, supportTicketsApi } from '@/services/api/supportTickets'
import { SupportTicketStatus } from '@/services/enums/support'
import { Panel } from '@/ui/Panel'
import { SupportAttachmentList } from '@/ui/SupportAttachmentList'
import { SupportTicketCategoryBadge, SupportTicketPriorityBadge, SupportTicketStatusBadge } from '../badges'
import { filesOfTicket, statusLabel } from '../ticketRules'
import { Composer } from './Composer'
import { MessageList } from './MessageList'
import { StatusHistory } from './StatusHistory'
import { TicketFacts } from './TicketFacts'

interface ConversationProps {
  ticket: SupportTicket
  /** The support team's side. */
  admin?: boolean
  /** For the quick view. */
  compact?: boolean
  /**
   * Filled by the surrounding view, with the closing button on the business's page and the link to
   * the full page in the quick view.
   */
  headerActions?: ReactNode
  /** Below the header. */
  toolbar?: ReactNode
}

/** A ticket's conversation with a field to reply, for the business and for the support team. */
export function SupportTicketConversation({
  ticket,
  admin = false,
  compact = false,
  headerActions,
  toolbar,
}: ConversationProps) {
  // Each side has an API of its own, so a file must be fetched through the one that belongs to the
  // viewer.
  const api = admin ? supportTicketsAdminApi : supportTicketsApi
  // Binds the ticket's id, so the attachment lists below need to know just the file. The
  // description and the messages share this function.
  const fetchContent = (fileId: string, download: boolean) => api.getAttachmentContent(ticket.id, fileId, download)
  // Cancelled is the single status that takes the composer away; in any other, Closed and Resolved
  // included, a reply can still be written. A ticket without a status history is shown with an
  // empty one.
  return (
    <div className="space-y-4">
      <TicketHeader ticket={ticket} admin={admin} actions={headerActions} />
      {toolbar}
      <Panel title="Talep İçeriği">
        <p className="whitespace-pre-wrap wrap-anywhere">{ticket.description}</p>
        <div className="mt-4 empty:hidden">
          <SupportAttachmentList
            attachments={filesOfTicket(ticket)}
            fetchContent={fetchContent}
            title="Talep Ekleri"
            hideWhenEmpty
          />
        </div>
      </Panel>
      <MessageList ticket={ticket} side={{ admin, compact, fetchContent }} />
      <StatusHistory changes={ticket.statusHistory ?? []} />
      {ticket.status === SupportTicketStatus.Cancelled ? (
        <p className="rounded-lg bg-gray-soft p-4 text-gray-ink">
          Bu talep <strong>{statusLabel(ticket.status, ticket.statusLabel)}</strong> durumunda; yeni mesaj gönderilemez.
          Sorun devam ediyorsa yeni bir destek talebi oluşturun.
        </p>
      ) : (
        <Composer ticket={ticket} admin={admin} compact={compact} />
      )}
    </div>
  )
}

interface TicketHeaderProps {
  ticket: SupportTicket
  /**
   * Passed on to TicketFacts, which shows the team more rows; the rest of the header is the same
   * for both sides.
   */
  admin: boolean
  actions?: ReactNode
}

/**
 * The badges get the value as well as the label that came with the ticket. Long subjects wrap
 * inside the `min-w-0` column, which may shrink below its content's width and so leaves room for
 * the actions.
 */
const TicketHeader = ({ ticket, admin, actions }: TicketHeaderProps) => (
  <section className="rounded-lg border border-line bg-surface p-4">
    <div className="mb-4 flex flex-wrap items-start gap-3">
      <div className="min-w-0 flex-1">
        <p className="flex items-center gap-2 font-mono text-muted text-sm">
          <Ticket size={16} aria-hidden />
          {ticket.ticketNumber}
        </p>
        <h2 className="mt-1 font-semibold text-xl wrap-anywhere">{ticket.subject}</h2>
        <div className="mt-2 flex flex-wrap gap-2">
          <SupportTicketStatusBadge value={ticket.status} label={ticket.statusLabel} />
          <SupportTicketPriorityBadge value={ticket.priority} label={ticket.priorityLabel} />
          <SupportTicketCategoryBadge value={ticket.category} label={ticket.categoryLabel} />
        </div>
      </div>
      {actions}
    </div>
    <TicketFacts ticket={ticket} admin={admin} />
  </section>
)
