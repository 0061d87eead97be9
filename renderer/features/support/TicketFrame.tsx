/*
 * Lays out the page around a single ticket: a link back to its list, a refresh button and the
 * ticket itself. The frame runs the query for the given id and side and hands it to QueryView,
 * which covers loading and failure. What a loaded ticket looks like is left to the caller's
 * `children` function.
 */
import { ArrowLeft, RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import type { SupportTicket } from '@/services/api/supportTickets'
import { Button, buttonClass } from '@/ui/Button'
import { Link } from '@/ui/Link'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { useSupportTicket } from './useSupportTicket'

interface TicketFrameProps {
  /**
   * May be undefined because it comes straight from the route; useSupportTicket receives it as it
   * is.
   */
  ticketId: string | undefined
  admin?: boolean
  /** The list that the ticket belongs to. */
  back: { path: string; label: string }
  errorText: string
  children: (ticket: SupportTicket) => ReactNode
}

/** The page of one ticket, for the business and for the support team. */
export function TicketFrame({ ticketId, admin = false, back, errorText, children }: TicketFrameProps) {
  const ticket = useSupportTicket(ticketId, { admin })
  // The link and the refresh button stand outside QueryView, so they stay usable while the ticket
  // is loading and after it has failed, when a retry matters most.
  return (
    <div className="max-w-5xl">
      <div className="mb-4 flex justify-between gap-3">
        <Link to={back.path} className={buttonClass({ look: 'quiet' })}>
          <ArrowLeft size={16} aria-hidden />
          {back.label}
        </Link>
        <Button look="secondary" icon={RefreshCw} title="Yenile" onClick={() => ticket.refetch()}>
          Yenile
        </Button>
      </div>
      <QueryView
        query={ticket}
        loading={<LoadingState message="Talep yükleniyor..." />}
        errorTitle="Talep bulunamadı"
        errorText={errorText}
      >
        {children}
      </QueryView>
    </div>
  )
}
