/*
 * Shows the customers' support tickets as a searchable, filtered and paged column, with the chosen
 * conversation beside it. The page holds only the id of the open ticket; the conversation gets
 * that id and not the row, so it stays open when a refresh moves the row elsewhere. Changing the
 * search, the status or the page clears the id first, which brings back the prompt to select a
 * ticket. The conversation is keyed by the id, so choosing another ticket mounts a new one instead
 * of reusing the state of the last.
 */
import { useQueryClient } from '@tanstack/react-query'
import { MessagesSquare } from 'lucide-react'
import { useState } from 'react'
import { type CustomerTicket, customerTicketsApi } from '@/services/api/customerCare'
import { toSelectOptions } from '@/services/enums/options'
import { CUSTOMER_TICKET_STATUS_LABELS } from '@/services/enums/store'
import { refreshSubjects } from '@/services/subjects'
import { EmptyState } from '@/ui/EmptyState'
import { FilterChips } from '@/ui/FilterChips'
import { PageHeader } from '@/ui/PageHeader'
import { RefreshButton } from '@/ui/RefreshButton'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { joined } from '@/utils/text'
import { CareList } from './CareList'
import { customerNameOrDefault } from './careTexts'
import { TicketConversation } from './TicketConversation'
import { TicketStatusBadge } from './ticketBadges'

/**
 * The empty value stands for no status filter. It is also the initial filter, so the first chip is
 * the chosen one when the page opens.
 */
const STATUSES = [{ value: '', label: 'Tümü' }, ...toSelectOptions(CUSTOMER_TICKET_STATUS_LABELS)]

export default function CustomerSupportTicketsPage() {
  const queryClient = useQueryClient()
  // Only the id: new tickets and colleagues' changes move the rows, but the open conversation must stay.
  const [openId, setOpenId] = useState<string | null>(null)
  // Typing changes the search text at once, while the delay of 400 ms is there so that a request
  // need not follow each key press. Data counts as fresh for 15 seconds.
  const list = usePagedList<CustomerTicket, { status: string }>({
    queryKey: ['customer-support-tickets'],
    shows: ['store'],
    // Turns the empty status of the first chip into undefined, so that the API gets no status
    // instead of an empty one. A chosen status passes through unchanged.
    load: ({ pageNumber: page, pageSize, status, search }) =>
      customerTicketsApi.list({ status: status || undefined, search, page, pageSize }),
    initialFilters: { status: '' },
    searchDelayMs: 400,
    staleTime: 15_000,
  })
  const { status } = list.filters
  // Decides which empty text is shown: no match, or no tickets yet. The search is trimmed, so one
  // made only of spaces does not count as a filter.
  const isFiltered = Boolean(status || list.search.trim())
  return (
    <>
      <PageHeader
        title="Müşteri Destek Talepleri"
        subtitle="Mağazanızdan (Tarvesa) alışveriş yapan müşterilerin açtığı destek talepleri. Talebi seçip yanıtlayın, önceliğini ve durumunu güncelleyin."
      >
        {/* Also refreshes the open conversation: the customer may have written again. */}
        <RefreshButton
          query={{ isFetching: list.query.isFetching, refetch: () => refreshSubjects(queryClient, ['store']) }}
        />
      </PageHeader>
      <div className="grid items-start gap-4 cw-sm:grid-cols-[18rem_1fr] cw-lg:grid-cols-[22rem_1fr]">
        <section className="min-w-0 space-y-3">
          <TextInput
            type="search"
            aria-label="Destek taleplerinde ara"
            placeholder="Talep no, konu, müşteri, telefon..."
            value={list.search}
            onChange={event => {
              // Closes the conversation before the list changes, because the open ticket may not
              // be among the new results, and no row in the column would then be marked as open.
              setOpenId(null)
              list.setSearch(event.target.value)
            }}
          />
          <FilterChips
            label="Durum"
            options={STATUSES}
            value={status}
            onChange={chosen => {
              // Same rule as for the search: a ticket opened under one status may be absent under
              // the next.
              setOpenId(null)
              list.setFilters({ status: chosen })
            }}
          />
          <CareList
            list={{
              ...list,
              pager: {
                ...list.pager,
                // Wraps the pager's own handler. This key must come after the spread of
                // list.pager; placed before it, the original handler would win and the
                // conversation would stay open beside a page that lacks its row.
                onPageChange: page => {
                  setOpenId(null)
                  list.pager.onPageChange(page)
                },
              },
            }}
            errorTitle="Destek talepleri yüklenemedi"
            empty={
              isFiltered
                ? {
                    title: 'Eşleşen talep yok',
                    text: 'Aramayı veya durum filtresini değiştirerek diğer talepleri görüntüleyebilirsiniz.',
                  }
                : {
                    title: 'Henüz destek talebi yok',
                    text: 'Müşterileriniz mağazanızdan destek talebi açtığında burada listelenir.',
                  }
            }
            unit="talep"
            isNarrow
          >
            {ticket => (
              <TicketRow
                key={ticket.id}
                ticket={ticket}
                isOpen={ticket.id === openId}
                onOpen={() => setOpenId(ticket.id)}
              />
            )}
          </CareList>
        </section>
        {openId ? (
          <TicketConversation key={openId} ticketId={openId} />
        ) : (
          <EmptyState
            icon={MessagesSquare}
            title="Bir talep seçin"
            description="Soldaki listeden bir destek talebi seçtiğinizde yazışma burada açılır."
          />
        )}
      </div>
    </>
  )
}

/**
 * The row keeps no state of its own. The page compares ids to set isOpen, so at most one ticket id
 * is marked as open at a time.
 */
interface TicketRowProps {
  ticket: CustomerTicket
  isOpen: boolean
  onOpen: () => void
}

/**
 * The whole card is one button, so it can be reached and opened by keyboard. When the row is not
 * open, aria-current is undefined and React leaves the attribute out.
 */
const TicketRow = ({ ticket, isOpen, onOpen }: TicketRowProps) => {
  // A missing unread count is taken as 0, which hides the red badge; a count of 3 shows it with 3.
  // The time shown is that of the last message, or of the ticket's creation when there is no last
  // message.
  const { unreadForTenant = 0, lastMessagePreview, lastMessageAt, createdAt } = ticket
  return (
    <li>
      <button
        type="button"
        aria-current={isOpen || undefined}
        className={`w-full rounded-lg border p-3 text-left ${isOpen ? 'border-accent bg-accent-soft' : 'border-line bg-surface hover:bg-sunken'}`}
        onClick={onOpen}
      >
        <span className="flex items-center gap-2">
          <span className="font-mono text-sm">{ticket.ticketNo}</span>
          {unreadForTenant > 0 && (
            <ToneBadge tone="red" title={`${unreadForTenant} okunmamış müşteri mesajı`}>
              {unreadForTenant}
            </ToneBadge>
          )}
          <span className="ml-auto">
            <TicketStatusBadge value={ticket.status} label={ticket.statusName} />
          </span>
        </span>
        <span className="block truncate font-medium">{ticket.subject}</span>
        <span className="block truncate text-muted text-sm">
          {joined(' · ', customerNameOrDefault(ticket.customerName), lastMessagePreview)}
        </span>
        <span className="text-faint text-xs tabular-nums">
          {formatTime(lastMessageAt ?? createdAt, 'dd.MM.yyyy HH:mm')}
        </span>
      </button>
    </li>
  )
}
