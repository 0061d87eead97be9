import { type QueryKey, useQuery } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { keptForSession } from '@/services/keptForSession'
import type { ListPage } from '@/services/lists'
import type { Subject } from '@/services/subjects'
import { changeFilters } from './useCalendarFilters'

/** Back from half an hour at one record, the user finds the rows at once, and so the list at its old place. */
const KEPT_MS = 30 * 60_000

type PageRequest<Filters> = Filters & { search?: string; pageNumber: number; pageSize: number }

interface Asked<Filters> {
  chosen: Partial<Filters>
  search: string
  pageNumber: number
  pageSize: number
}

interface Kept {
  asked?: Asked<object>
}

const askedLast = keptForSession((): Kept => ({}))

interface PagedListOptions<Page, Filters> {
  /** If given, the list reopens with its last search, filters and page: a look at one record doesn't lose the place. */
  keptAs?: string
  queryKey: QueryKey
  shows: readonly Subject[]
  load: (request: PageRequest<Filters>, signal: AbortSignal) => Promise<Page>
  /** Apply until the user chooses others. Days must come from `useToday`, so that the list follows the calendar. */
  initialFilters: Filters
  initialPageSize?: number
  searchDelayMs?: number
  /** Another search or filter shows the loading state instead of the previous rows. Another page keeps them. */
  dropsRows?: boolean
  refetchInterval?: number | (() => number)
  /** Whether a list with these filters needs `refetchInterval`: only some kinds of rows change by themselves. */
  polls?: (filters: Filters) => boolean
  /** 0 for records that also change outside this screen. */
  staleTime?: number
  enabled?: boolean
  /** Whether a failed read is tried again by itself. */
  retry?: false | ((failures: number, error: Error) => boolean)
}

/** A query key that is equal for all pages of one list. */
const withoutPage = (queryKey: QueryKey) =>
  JSON.stringify(queryKey, (name, value) => (name === 'pageNumber' || name === 'pageSize' ? undefined : value))

/** A list that the server cuts into pages, with a search field and filters. A new search or filter starts at page 1. */
export function usePagedList<Row, Filters extends object = object, Page extends ListPage<Row> = ListPage<Row>>({
  keptAs,
  queryKey,
  shows,
  load,
  initialFilters,
  initialPageSize = 20,
  searchDelayMs = 300,
  dropsRows = false,
  refetchInterval,
  polls = () => true,
  ...given
}: PagedListOptions<Page, Filters>) {
  // Looked up only once: a list that is still open after the session has ended must not write into the next session.
  const [kept] = useState((): Kept => (keptAs === undefined ? {} : askedLast(keptAs)))
  const [asked, setAsked] = useState(
    (): Asked<Filters> => ({ chosen: {}, search: '', pageNumber: 1, pageSize: initialPageSize, ...kept.asked }),
  )
  useEffect(() => {
    kept.asked = asked
  }, [kept, asked])
  const [typedSearch, setTypedSearch] = useState(asked.search)
  const searchPause = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(searchPause.current), [])

  const { chosen, search, pageNumber, pageSize } = asked
  const filters = { ...initialFilters, ...chosen }
  const request = { ...filters, search: search.trim() || undefined, pageNumber, pageSize }
  const shownKey = [...queryKey, request]
  const query = useQuery({
    queryKey: shownKey,
    queryFn: ({ signal }) => load(request, signal),
    meta: { shows },
    placeholderData: (rows, before) =>
      dropsRows && before && withoutPage(before.queryKey) !== withoutPage(shownKey) ? undefined : rows,
    refetchInterval: polls(filters) && refetchInterval,
    gcTime: KEPT_MS,
    ...given,
  })

  const { totalPages = 1, totalCount = 0 } = query.data ?? {}
  // Records were deleted meanwhile, and the page no longer exists.
  if (query.data && !query.isPlaceholderData && pageNumber > totalPages) setAsked({ ...asked, pageNumber: totalPages })

  const clearSearch = () => {
    clearTimeout(searchPause.current)
    setTypedSearch('')
    setAsked(before => ({ ...before, search: '', pageNumber: 1 }))
  }

  return {
    query,
    /** The cache key of the visible page. */
    queryKey: shownKey,
    filters,
    setFilters: (change: Partial<Filters>) =>
      setAsked(before => ({ ...before, chosen: changeFilters(before.chosen, change, initialFilters), pageNumber: 1 })),
    /** Resets the filters to the initial ones, and clears the search. */
    clear() {
      clearSearch()
      setAsked(before => ({ ...before, chosen: {} }))
    },
    clearSearch,
    search: typedSearch,
    /** The search text that led to the rows. The typed text may be ahead of it. */
    searchedFor: search,
    setSearch: (text: string) => {
      setTypedSearch(text)
      clearTimeout(searchPause.current)
      searchPause.current = setTimeout(
        () => setAsked(before => ({ ...before, search: text, pageNumber: 1 })),
        searchDelayMs,
      )
    },
    /** For `Pagination`. */
    pager: {
      page: pageNumber,
      totalPages,
      totalCount,
      pageSize,
      isPolled: refetchInterval !== undefined && polls(filters),
      onPageChange: (page: number) => setAsked(before => ({ ...before, pageNumber: page })),
      onPageSizeChange: (size: number) => setAsked(before => ({ ...before, pageSize: size, pageNumber: 1 })),
    },
  }
}
