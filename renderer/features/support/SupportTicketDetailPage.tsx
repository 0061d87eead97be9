/*
 * Shows one ticket to the business, with the id taken from the route. TicketFrame gets that id and
 * passes the loaded ticket to a render function, which builds the conversation and puts
 * CloseTicket into its header. CloseTicket chooses by the ticket's status between a button and a
 * gray badge. The button writes nothing itself: it opens a question, and the question carries the
 * request that closes the ticket.
 */
import { useState } from 'react'
import { useParams } from 'react-router'
import { supportErrorText } from '@/services/api/supportErrors'
import { type SupportTicket, supportTicketsApi } from '@/services/api/supportTickets'
import { SUPPORT_TICKET_CLOSABLE_STATUSES } from '@/services/enums/support'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { isFromTeam } from './conversation/Composer'
import { SupportTicketConversation } from './conversation/Conversation'
import { TicketFrame } from './TicketFrame'
import { supportTicketDetailKey } from './useSupportTicket'

export default function SupportTicketDetailPage() {
  const { id } = useParams()
  // The key remounts the frame when the route moves to another ticket, so an open question in
  // CloseTicket can't carry over to a ticket it wasn't asked about.
  return (
    <TicketFrame
      key={id}
      ticketId={id}
      back={{ path: '/support-tickets', label: 'Taleplerime Dön' }}
      errorText="Destek talebi getirilemedi. Talep silinmiş olabilir ya da erişim yetkiniz olmayabilir."
    >
      {ticket => <SupportTicketConversation ticket={ticket} headerActions={<CloseTicket ticket={ticket} />} />}
    </TicketFrame>
  )
}

function CloseTicket({ ticket }: { ticket: SupportTicket }) {
  const [isAsking, setAsking] = useState(false)
  // The state hook has to stay above this early return, because hooks must run on every render. If
  // a refreshed ticket is no longer closable, an open question goes away together with the button.
  if (!SUPPORT_TICKET_CLOSABLE_STATUSES.includes(ticket.status))
    return <ToneBadge tone="gray">Bu talep kapatıldı</ToneBadge>
  // `seen` picks the id of the last team message from the business's cached ticket, which is why
  // the key is built with `false`. With messages from team, business, team and business, it is the
  // third one's id; without a team message it is undefined.
  return (
    <>
      <Button look="secondary" onClick={() => setAsking(true)}>
        Talebi Kapat
      </Button>
      {isAsking && (
        <ConfirmWrite
          type="warning"
          title="Talebi Kapat"
          message="Bu destek talebini kapatmak istediğinize emin misiniz? Kapatılan talep destek ekibi tarafından yeniden açılabilir."
          confirmText="Evet, Kapat"
          send={() => supportTicketsApi.closeTicket(ticket.id)}
          seen={factsIn(
            { queryKey: supportTicketDetailKey(ticket.id, false) },
            ({ messages }: SupportTicket) => messages?.findLast(isFromTeam)?.id,
          )}
          changes={['messages']}
          done="Talebiniz kapatıldı."
          failed="Talep kapatılamadı."
          errorText={supportErrorText}
          onClose={() => setAsking(false)}
        />
      )}
    </>
  )
}
