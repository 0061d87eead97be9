import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'

/**
 * A record as it is now, for a form that sends all of it back: what the cache holds may be minutes old and counts for
 * nothing, also when the new answer fails to come. For `RecordOpening`.
 */
export function useFreshRecord<Answer, Row, Key extends QueryKey>(query: UseQueryOptions<Answer, Error, Row, Key>) {
  const [openedAt] = useState(Date.now)
  const { data, dataUpdatedAt, isError, refetch } = useQuery({ ...query, staleTime: 0 })
  return { data: dataUpdatedAt >= openedAt ? data : undefined, isError, refetch }
}

/** One record of a list that is read whole anyway. A record that is gone counts as a failed read. */
export const oneOf = <Row extends { id: string }, Key extends QueryKey>(
  list: UseQueryOptions<Row[], Error, Row[], Key>,
  wantedId: string,
): UseQueryOptions<Row[], Error, Row, Key> => ({
  ...list,
  select(rows) {
    const row = rows.find(({ id }) => id === wantedId)
    if (!row) throw new Error('The list lacks the record')
    return row
  },
})
