import { Plus } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { TicketList } from './list/TicketList'
import { NewTicketDialog } from './NewTicketDialog'
import { resolveSupportTicketPrefill, type SupportTicketPrefill } from './ticketPrefill'

export default function SupportTicketsPage() {
  const navigate = useNavigate()
  const { draft, start, end } = useNewTicket()
  return (
    <>
      <PageHeader
        title="Destek Taleplerim"
        subtitle="Sorunlarınızı iletin, destek ekibiyle yazışın ve talebinizi takip edin"
      >
        <Button icon={Plus} onClick={() => start()}>
          Yeni Destek Talebi
        </Button>
      </PageHeader>
      <TicketList onNewTicket={() => start()} />
      {draft && (
        <NewTicketDialog
          key={draft.number}
          initial={draft.prefill}
          onClose={end}
          onCreated={id => {
            end()
            if (id) navigate(`/support-tickets/${id}`)
          }}
        />
      )}
    </>
  )
}

interface Draft {
  /** The dialog's key: each draft gets a form of its own. */
  number: number
  prefill?: SupportTicketPrefill
}

/** The ticket that is being written, begun here or by another screen that sent its texts along. */
function useNewTicket() {
  const navigate = useNavigate()
  const { pathname, search, state } = useLocation()
  const [draft, setDraft] = useState<Draft | null>(null)
  const start = (prefill?: SupportTicketPrefill) => setDraft(before => ({ number: (before?.number ?? 0) + 1, prefill }))
  useEffect(() => {
    if (!search && !state) return
    const prefill = resolveSupportTicketPrefill(search, state)
    if (prefill) setDraft(before => ({ number: (before?.number ?? 0) + 1, prefill }))
    // Otherwise a step back, or this tab restored tomorrow, would open the dialog again.
    if (prefill || new URLSearchParams(search).get('newTicket') === '1') navigate(pathname, { replace: true })
  }, [pathname, search, state, navigate])
  return { draft, start, end: () => setDraft(null) }
}
