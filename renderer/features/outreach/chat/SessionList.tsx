/*
 * Shows one page of sessions with a status filter, a search box and a pager. useSessionList holds
 * the filter, search text, page and query in one object: the controls write to it, the rows come
 * from its query, and Footer turns pages and refreshes. The selection lives with the caller: a row
 * reports its id through onSelect, and the caller passes selectedId back to mark that row.
 */
import { Building2, RefreshCw } from 'lucide-react'
import {
  OUTREACH_SESSIONS_KEY,
  OUTREACH_SESSIONS_PAGE_SIZE,
  type OutreachChatSession,
  outreachChatApi,
} from '@/services/api/outreachChat'
import { Button, IconButton } from '@/ui/Button'
import { FilterChips } from '@/ui/FilterChips'
import { QueryView } from '@/ui/QueryView'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { formatChatTime } from './chatTime'
import { isWaiting } from './SessionBadge'
import { matchedTenantSummary, visitorName } from './visitorPhone'

/**
 * `as const` keeps each value a literal type, so the chosen chip fits the status filter; as plain
 * strings the values would not.
 */
const STATUSES = [
  { value: 'active', label: 'Aktif' },
  { value: 'closed', label: 'Kapalı' },
  { value: 'pending', label: 'Doğrulanmamış' },
] as const

/**
 * The annotation matters because `typeof FILTERS` is the list's filter type. Without it, status
 * would be inferred as string and no longer match the session statuses.
 */
const FILTERS: { status: OutreachChatSession['status'] } = { status: 'active' }
/**
 * 15 seconds, the base that jitteredPollIntervalFn gets for the refetch interval.
 */
const POLL_MS = 15_000

/**
 * Footer takes its prop type from this hook's return type, so a change in what usePagedList
 * returns shows up there as a type error.
 */
const useSessionList = () =>
  usePagedList<OutreachChatSession, typeof FILTERS>({
    queryKey: OUTREACH_SESSIONS_KEY,
    shows: ['messages'],
    load: outreachChatApi.getSessions,
    initialFilters: FILTERS,
    initialPageSize: OUTREACH_SESSIONS_PAGE_SIZE,
    refetchInterval: jitteredPollIntervalFn(POLL_MS),
    // Polling runs under the active filter alone. For closed and pending sessions the user has the
    // refresh button in Footer, and a staleTime of 0 lets a held page count as stale at once.
    polls: ({ status }) => status === 'active',
    staleTime: 0,
  })

interface SessionListProps {
  /**
   * Null while nothing is chosen; then no row is marked.
   */
  selectedId: string | null
  onSelect: (id: string) => void
}

export function SessionList({ selectedId, onSelect }: SessionListProps) {
  // The search box is bound to list.search, but the text for an empty result reads
  // list.searchedFor. A search made of spaces trims to '' and so gets the plain "no sessions in
  // this status" text.
  const list = useSessionList()
  return (
    <div className="flex min-h-0 flex-col border-line border-r">
      <div className="space-y-2 border-line border-b p-2">
        <FilterChips
          label="Görüşme durumu"
          options={STATUSES}
          value={list.filters.status}
          onChange={status => list.setFilters({ status })}
        />
        <TextInput
          type="search"
          aria-label="Görüşme ara"
          placeholder="Ad, e-posta, telefon veya işletme adı"
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
      </div>
      <div className="min-h-0 flex-1 overflow-y-auto">
        <QueryView
          query={list.query}
          loading={<Spinner className="mx-auto my-8" />}
          errorText="Görüşmeler yüklenemedi."
          empty={
            <p className="p-6 text-center text-faint">
              {list.searchedFor.trim() ? 'Aramayla eşleşen görüşme yok.' : 'Bu durumda görüşme yok.'}
            </p>
          }
        >
          {({ items }) =>
            items.map(session => (
              <SessionRow
                key={session.id}
                session={session}
                isSelected={session.id === selectedId}
                onSelect={() => onSelect(session.id)}
              />
            ))
          }
        </QueryView>
      </div>
      <Footer list={list} />
    </div>
  )
}

interface SessionRowProps {
  session: OutreachChatSession
  isSelected: boolean
  onSelect: () => void
}

function SessionRow({ session, isSelected, onSelect }: SessionRowProps) {
  // A session without a message shows its creation time instead. The preview is tested for
  // truthiness, so both a missing and an empty one give the italic "Henüz mesaj yok". An unread
  // count above 0 makes the name bold and adds the red counter.
  const { unreadCount, lastMessageAt, createdAt, linkTitle, lastMessagePreview } = session
  // When this is falsy, the row leaves out the line for the registered business.
  const business = matchedTenantSummary(session)
  return (
    <button
      type="button"
      aria-current={isSelected}
      className="block w-full space-y-0.5 border-line border-b border-l-4 border-l-transparent py-2 pr-3 pl-2 text-left text-sm hover:bg-sunken aria-[current=true]:border-l-accent aria-[current=true]:bg-sunken"
      onClick={onSelect}
    >
      <span className="flex items-baseline gap-2">
        <span className={`flex-1 truncate text-base ${unreadCount > 0 ? 'font-bold' : ''}`}>
          {visitorName(session)}
        </span>
        <span className="text-faint text-xs">{formatChatTime(lastMessageAt ?? createdAt)}</span>
      </span>
      {business && (
        <span title={`Kayıtlı işletme: ${business}`} className="flex items-center gap-1 text-green-ink">
          <Building2 size={12} aria-hidden className="shrink-0" />
          <span className="truncate">{business}</span>
        </span>
      )}
      <span className="block truncate text-faint text-xs">{linkTitle}</span>
      <span className="flex items-center gap-2">
        <span className={`flex-1 truncate text-muted ${lastMessagePreview ? '' : 'italic'}`}>
          {lastMessagePreview || 'Henüz mesaj yok'}
        </span>
        {isWaiting(session) && <ToneBadge tone="amber">Bekliyor</ToneBadge>}
        {unreadCount > 0 && (
          <span className="rounded-full bg-red px-1.5 font-semibold text-on-tone text-xs tabular-nums">
            {unreadCount}
          </span>
        )}
      </span>
    </button>
  )
}

function Footer({ list: { query, pager } }: { list: ReturnType<typeof useSessionList> }) {
  // Pages count from 1. With 3 pages, page 1 disables the back button and page 3 the forward
  // button; with one page or none the pager is not shown. The spinner takes the refresh button's
  // place only when data is already held, because the first load has its own spinner in the list.
  const { page, totalPages, totalCount, onPageChange } = pager
  return (
    <div className="flex min-h-11 flex-wrap items-center gap-2 border-line border-t px-3 py-1 text-muted text-sm">
      <span className="mr-auto flex items-center gap-1 tabular-nums">
        {totalCount} görüşme
        {query.isFetching && query.data ? (
          <Spinner size="sm" className="m-2" />
        ) : (
          <IconButton icon={RefreshCw} label="Listeyi yenile" onClick={() => query.refetch()} />
        )}
      </span>
      {totalPages > 1 && (
        <>
          <Button size="sm" look="secondary" disabled={page <= 1} onClick={() => onPageChange(page - 1)}>
            Önceki
          </Button>
          <span className="tabular-nums">
            {page} / {totalPages}
          </span>
          <Button size="sm" look="secondary" disabled={page >= totalPages} onClick={() => onPageChange(page + 1)}>
            Sonraki
          </Button>
        </>
      )}
    </div>
  )
}
