import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'

/**
 * A record as it is now, for a form that sends all of it back: what the cache holds may be minutes old and counts for
 * nothing, also when the new answer fails to come. For `RecordOpening`.
 */
export function useFreshRecord<Row, Key extends QueryKey>(query: UseQueryOptions<Row, Error, Row, Key>) {
  const [openedAt] = useState(Date.now)
  const { data, dataUpdatedAt, isError, refetch } = useQuery({ ...query, staleTime: 0 })
  return { data: dataUpdatedAt >= openedAt ? data : undefined, isError, refetch }
}
