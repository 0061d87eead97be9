import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'

/**
 * Fetches a record for a form that sends all of it back, for `RecordOpening`. Cached data may be minutes old, and are
 * never used, even if the fetch fails.
 */
export function useFreshRecord<Answer, Row, Key extends QueryKey>(query: UseQueryOptions<Answer, Error, Row, Key>) {
  const [openedAt] = useState(Date.now)
  const { data, dataUpdatedAt, isError, refetch } = useQuery({ ...query, staleTime: 0 })
  return { data: dataUpdatedAt >= openedAt ? data : undefined, isError, refetch }
}

/** Picks a part of an answer that is fetched as a whole. If the part is missing, the fetch counts as failed. */
export const partOf = <Answer, Part, Key extends QueryKey>(
  whole: UseQueryOptions<Answer, Error, Answer, Key>,
  find: (answer: Answer) => Part | undefined,
): UseQueryOptions<Answer, Error, Part, Key> => ({
  ...whole,
  select(answer) {
    const part = find(answer)
    if (!part) throw new Error('The answer lacks the record')
    return part
  },
})

/** The query of a list, reduced to one of its records. */
export const recordIn = <Row extends { id: string }, Key extends QueryKey>(
  list: UseQueryOptions<Row[], Error, Row[], Key>,
  wantedId: string,
) => partOf(list, rows => rows.find(({ id }) => id === wantedId))
