/*
 * Opens a ticket in a modal without leaving the current screen. It loads the ticket by id through
 * the same hook as the ticket's page and shows the same conversation in its compact form. A button
 * in the conversation's header closes the modal and moves on to the full page of the side it was
 * opened for.
 */
import { SquareArrowOutUpRight } from 'lucide-react'
import { useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { SupportTicketConversation } from './conversation/Conversation'
import { useSupportTicket } from './useSupportTicket'

interface QuickViewProps {
  ticketId: string
  admin?: boolean
  onClose: () => void
}

/** A ticket's conversation in a dialog above the list. Only the support team's settings need the ticket's page. */
export function SupportTicketQuickView({ ticketId, admin = false, onClose }: QuickViewProps) {
  const navigate = useNavigate()
  const ticket = useSupportTicket(ticketId, { admin })
  // Closes the dialog before the route changes. The prefix selects the side: ticket 5 opens at
  // `/admin/support-tickets/5` for the team and at `/support-tickets/5` for the business.
  const openPage = () => {
    onClose()
    navigate(`${admin ? '/admin' : ''}/support-tickets/${ticketId}`)
  }
  // Until the ticket has loaded there is no number to show, so the title starts with a general
  // text.
  return (
    <Modal size="4xl" title={ticket.data ? `Talep ${ticket.data.ticketNumber}` : 'Destek Talebi'} onClose={onClose}>
      <QueryView
        query={ticket}
        loading={<LoadingState message="Talep yükleniyor..." />}
        errorTitle="Talep yüklenemedi"
        errorText="Destek talebi getirilemedi. Bağlantınızı kontrol edip tekrar deneyin."
      >
        {data => (
          <SupportTicketConversation
            ticket={data}
            admin={admin}
            compact
            headerActions={
              <Button look="secondary" size="sm" icon={SquareArrowOutUpRight} onClick={openPage}>
                Detay Sayfasında Aç
              </Button>
            }
          />
        )}
      </QueryView>
    </Modal>
  )
}
