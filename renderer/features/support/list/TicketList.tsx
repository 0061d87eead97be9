/*
 * Shows support tickets page by page, either those of one business or, with `admin`, those of
 * every business. `usePagedList` holds the filters, the search text and the page, and hands them
 * to `load`, which turns them into an API query with `toTicketQuery`. The rows that come back fill
 * the table and also add to the assignee names offered by the support team's filter. A click on a
 * row leaves for the ticket's own page, while the eye button just sets `lookedAtId`, which mounts
 * the quick view.
 */
import { LifeBuoy } from 'lucide-react'
import { useState } from 'react'
import { useNavigate } from 'react-router'
import { type SupportTicketSummary, supportTicketsAdminApi, supportTicketsApi } from '@/services/api/supportTickets'
import { DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { Spinner } from '@/ui/Spinner'
import { usePagedList } from '@/ui/usePagedList'
import { SupportTicketQuickView } from '../TicketQuickView'
import { TicketFilters } from './TicketFilters'
import { ticketColumns } from './ticketColumns'
import { type Assignees, addAssignees, isFiltering, NO_FILTER, type TicketFilter, toTicketQuery } from './ticketFilter'

const USUAL_ROWS = 20
const MOST_ROWS = 100

interface TicketListProps {
  /** The support team's list of every business's tickets. */
  admin?: boolean
  /** Offered to a business while its list is empty. */
  onNewTicket?: () => void
}

export function TicketList({ admin = false, onNewTicket }: TicketListProps) {
  const navigate = useNavigate()
  // Collected from the pages loaded since the list was mounted, so the choice grows as the user
  // turns pages. It lives apart from the query's data because a page holds just its own assignees.
  const [assignees, setAssignees] = useState<Assignees>(new Map())
  const [lookedAtId, setLookedAtId] = useState<string | null>(null)
  // The role is part of `queryKey`, which keeps the answers of the two endpoints apart in the
  // query cache.
  const list = usePagedList<SupportTicketSummary, TicketFilter>({
    keptAs: admin ? 'tickets of all' : 'tickets',
    queryKey: ['supportTickets', admin ? 'admin' : 'tenant'],
    shows: ['messages'],
    load: async request => {
      const page = await (admin ? supportTicketsAdminApi : supportTicketsApi).getTickets(toTicketQuery(request))
      // The updater form lets answers that arrive close together build on one another. When nobody
      // is new, `addAssignees` returns the same map and React has no state change to render.
      setAssignees(known => addAssignees(known, page.items))
      return page
    },
    initialFilters: NO_FILTER,
    initialPageSize: USUAL_ROWS,
    searchDelayMs: 400,
    dropsRows: true,
    staleTime: 0,
  })
  const { query, filters, search } = list
  // Goes further than the filters: a page size the user has raised, up to 100, returns to 20 as
  // well.
  const reset = () => {
    list.clear()
    list.pager.onPageSizeChange(USUAL_ROWS)
  }
  return (
    <>
      <TicketFilters
        filter={filters}
        onChange={list.setFilters}
        search={search}
        onSearch={list.setSearch}
        onReset={reset}
        assignees={admin ? assignees : undefined}
      />
      <QueryView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorTitle="Talepler yüklenemedi"
        errorText="Destek talepleri getirilemedi. Bağlantınızı kontrol edip tekrar deneyin."
        empty={<NoTickets isFiltered={isFiltering(filters, search)} onReset={reset} onNewTicket={onNewTicket} />}
      >
        {({ items }) => (
          <>
            <DataTable
              label="Destek talepleri"
              rows={items}
              columns={ticketColumns(admin, setLookedAtId)}
              rowClass={({ unreadCount = 0 }) => (unreadCount > 0 ? 'bg-accent/8' : '')}
              onRowClick={({ id }) => navigate(`${admin ? '/admin' : ''}/support-tickets/${id}`)}
            />
            <Pagination {...list.pager} maxPageSize={MOST_ROWS} />
          </>
        )}
      </QueryView>
      {query.isFetching && !query.isLoading && (
        <p className="flex items-center gap-2 text-faint text-sm">
          <Spinner size="sm" /> Güncelleniyor...
        </p>
      )}
      {lookedAtId && <SupportTicketQuickView ticketId={lookedAtId} admin={admin} onClose={() => setLookedAtId(null)} />}
    </>
  )
}

interface NoTicketsProps {
  isFiltered: boolean
  onReset: () => void
  onNewTicket?: () => void
}

/**
 * Filters are tested first, because an empty result under filters doesn't tell whether there are
 * tickets at all.
 */
function NoTickets({ isFiltered, onReset, onNewTicket }: NoTicketsProps) {
  const look = { icon: LifeBuoy, title: 'Destek talebi bulunamadı' }
  if (isFiltered)
    return (
      <EmptyState
        {...look}
        description="Seçtiğiniz filtrelere uyan talep yok. Filtreleri temizleyip tekrar deneyin."
        action={{ label: 'Filtreleri Temizle', onClick: onReset }}
      />
    )
  // A missing `onNewTicket` is taken as the support team's list, and the text speaks of all
  // businesses. A business's list therefore has to pass the callback.
  if (!onNewTicket) return <EmptyState {...look} description="Henüz hiçbir işletmeden destek talebi gelmedi." />
  return (
    <EmptyState
      {...look}
      description="Henüz bir destek talebi oluşturmadınız. Bir sorununuz varsa yeni talep açabilirsiniz."
      action={{ label: 'Yeni Destek Talebi', onClick: onNewTicket }}
    />
  )
}
