import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import type { ChoiceList } from './SearchableSelect'

// Always the same: what is worked out from the rows is kept between renders.
const NONE: never[] = []

/**
 * All entries of a short list to choose from; for one that grows with the business there is `useRecordSearch`. They are
 * fetched when somebody reaches for the list, or at once when something is chosen already, whose name must show. `list`
 * goes to the `SearchableSelect`, and stays the same as long as it says the same.
 */
export function useChoices<Row, Key extends QueryKey>(query: UseQueryOptions<Row[], Error, Row[], Key>, value: string) {
  const [isReached, setReached] = useState(false)
  const {
    data: rows = NONE,
    isFetching: isLoading,
    isLoadingError: hasFailed,
    isStale,
    refetch,
  } = useQuery({ ...query, enabled: isReached || value !== '', refetchOnWindowFocus: false })
  const onOpen = useCallback(() => {
    setReached(true)
    // Not only after a failure: the screen may have been open all day.
    if (isStale) refetch()
  }, [isStale, refetch])
  const list = useMemo(
    (): ChoiceList => ({ value, isLoading, hasFailed, onOpen }),
    [value, isLoading, hasFailed, onOpen],
  )
  return { rows, list }
}
