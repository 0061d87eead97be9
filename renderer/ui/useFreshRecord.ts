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

/** A part of what is read whole anyway. One that is gone counts as a failed read. */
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

/** One record of a list. */
export const recordIn = <Row extends { id: string }, Key extends QueryKey>(
  list: UseQueryOptions<Row[], Error, Row[], Key>,
  wantedId: string,
) => partOf(list, rows => rows.find(({ id }) => id === wantedId))
