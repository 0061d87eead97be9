/*
 * Reads one record with the given query and leaves the rest to RecordOpening, which receives the
 * title, the error text, the close handler and the form function unchanged.
 */
import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { RecordOpening } from '@/ui/RecordOpening'

interface EditedRecordProps<Row, Key extends QueryKey> {
  query: UseQueryOptions<Row, Error, Row, Key>
  title: string
  errorText: string
  onClose: () => void
  children: (record: Row) => ReactNode
}

/** Reads a record anew before its form opens. */
export const EditedRecord = <Row, Key extends QueryKey>({ query, ...opening }: EditedRecordProps<Row, Key>) => (
  <RecordOpening query={useQuery(query)} {...opening} />
)
