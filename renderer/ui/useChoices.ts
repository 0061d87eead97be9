import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import type { ChoiceList } from './SearchableSelect'

// A constant, so that values memoised from the rows stay the same between renders.
const NONE: never[] = []

/**
 * All options of a short list. A list that grows with the business needs `useRecordSearch`. The options are fetched
 * when the list opens, or at once if there is a chosen one, whose name must be shown. `list` holds props for a
 * `SearchableSelect`, and is a new object only when one of them changes.
 */
export function useChoices<Row, Key extends QueryKey>(query: UseQueryOptions<Row[], Error, Row[], Key>, value: string) {
  const [isReached, setReached] = useState(false)
  const {
    data,
    isFetching: isLoading,
    error,
    isStale,
    refetch,
  } = useQuery({ ...query, enabled: isReached || value !== '', refetchOnWindowFocus: false })
  const onOpen = useCallback(() => {
    setReached(true)
    // Retries after a failure, and refreshes old options: the screen may have been open all day.
    if (isStale) refetch()
  }, [isStale, refetch])
  const loadingError = data ? null : error
  const list = useMemo(
    (): ChoiceList => ({ value, isLoading, loadingError, onOpen }),
    [value, isLoading, loadingError, onOpen],
  )
  return { rows: data ?? NONE, list }
}
