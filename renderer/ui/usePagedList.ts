import { type QueryKey, useQuery } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { keptForSession } from '@/services/keptForSession'
import type { ListPage } from '@/services/lists'
import type { Subject } from '@/services/subjects'
import { choose } from './useCalendarFilters'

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
  /** Given, the list shows again what was asked for last: whoever looked at one record comes back to where they were. */
  keptAs?: string
  queryKey: QueryKey
  shows: readonly Subject[]
  load: (request: PageRequest<Filters>, signal: AbortSignal) => Promise<Page>
  /** In force until others are chosen. A day in them comes from `useToday`, so that the list follows the calendar. */
  initialFilters: Filters
  initialPageSize?: number
  searchDelayMs?: number
  /** Another search or filter shows the loading state instead of the rows before. Another page keeps them. */
  dropsRows?: boolean
  refetchInterval?: number | (() => number)
  /** Where only some kinds of rows change by themselves. */
  polls?: (filters: Filters) => boolean
  /** 0 for what also changes outside this screen. */
  staleTime?: number
  enabled?: boolean
  /** Whether a failed read is tried again by itself. */
  retry?: false | ((failures: number, error: Error) => boolean)
}

/** Equal for the pages of one list. */
const withoutPage = (queryKey: QueryKey) =>
  JSON.stringify(queryKey, (name, value) => (name === 'pageNumber' || name === 'pageSize' ? undefined : value))

/** A list that the server cuts into pages, with a search field and filters. Every new question starts at page 1. */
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
  // Held from the start: what is asked for after the session has ended must not reach the next one.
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
    ...given,
  })

  const { totalPages = 1, totalCount = 0 } = query.data ?? {}
  // Rows went away meanwhile, and the page with them.
  if (query.data && !query.isPlaceholderData && pageNumber > totalPages) setAsked({ ...asked, pageNumber: totalPages })

  const clearSearch = () => {
    clearTimeout(searchPause.current)
    setTypedSearch('')
    setAsked(before => ({ ...before, search: '', pageNumber: 1 }))
  }

  return {
    query,
    /** Under which the cache holds the page in sight. */
    queryKey: shownKey,
    filters,
    setFilters: (change: Partial<Filters>) =>
      setAsked(before => ({ ...before, chosen: choose(before.chosen, change, initialFilters), pageNumber: 1 })),
    /** Back to what the list began with, without a search. */
    clear() {
      clearSearch()
      setAsked(before => ({ ...before, chosen: {} }))
    },
    clearSearch,
    search: typedSearch,
    /** What the rows were searched for: the typing may be ahead of it. */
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
      onPageChange: (page: number) => setAsked(before => ({ ...before, pageNumber: page })),
      onPageSizeChange: (size: number) => setAsked(before => ({ ...before, pageSize: size, pageNumber: 1 })),
    },
  }
}
