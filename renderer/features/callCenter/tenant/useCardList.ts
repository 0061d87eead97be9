import { keepPreviousData, type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import type { ListPage } from '@/services/lists'

interface CardListOptions<Row, Key extends QueryKey> {
  /** Loaded with the card. Undefined while a filter asks for other rows than the card has. */
  firstPage: ListPage<Row> | undefined
  laterPage: (page: number) => UseQueryOptions<ListPage<Row>, Error, ListPage<Row>, Key>
  /** Hidden lists load nothing. */
  isShown: boolean
}

/** A list on a business's card. Its first page is loaded with the card, all others when the user opens them. */
export function useCardList<Row, Key extends QueryKey>({ firstPage, laterPage, isShown }: CardListOptions<Row, Key>) {
  const [page, setPage] = useState(1)
  const first = page === 1 ? firstPage : undefined
  const later = useQuery({ ...laterPage(page), enabled: isShown && !first, placeholderData: keepPreviousData })
  const data = first ?? later.data
  const isPlaceholderData = !first && later.isPlaceholderData
  const { totalPages = 1, totalCount = 0, hasNextPage = false } = data ?? firstPage ?? {}
  // The current page no longer exists, because its only row is gone.
  if (data && !isPlaceholderData && page > Math.max(1, totalPages)) setPage(Math.max(1, totalPages))
  return {
    query: { data, isError: !first && later.isError, isPlaceholderData, refetch: later.refetch },
    setPage,
    /** Stays after a failure too, so that the other pages remain within reach. */
    pager: {
      page,
      totalPages,
      totalCount,
      hasNextPage,
      disabled: later.isLoading || isPlaceholderData,
      onPageChange: setPage,
    },
  }
}
export type CardList<Row> = Pick<ReturnType<typeof useCardList<Row, QueryKey>>, 'query' | 'pager'>
