/*
 * Shows the support team's view of the ticket named in the route, with the management panel as the
 * conversation's toolbar. The id also serves as the key, so moving to another ticket remounts the
 * frame with fresh state.
 */
import { useParams } from 'react-router'
import { SupportTicketConversation } from './conversation/Conversation'
import { ManageTicket } from './ManageTicket'
import { TicketFrame } from './TicketFrame'

export default function AdminSupportTicketDetailPage() {
  const { id } = useParams()
  return (
    <TicketFrame
      key={id}
      ticketId={id}
      admin
      back={{ path: '/admin/support-tickets', label: 'Destek Taleplerine Dön' }}
      errorText="Destek talebi getirilemedi. Talep silinmiş olabilir."
    >
      {ticket => <SupportTicketConversation ticket={ticket} admin toolbar={<ManageTicket ticket={ticket} />} />}
    </TicketFrame>
  )
}
