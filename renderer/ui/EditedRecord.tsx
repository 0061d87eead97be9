import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { RecordOpening } from './RecordOpening'
import { useFreshRecord } from './useFreshRecord'

interface EditedRecordProps<Row, Key extends QueryKey> {
  query: UseQueryOptions<Row, Error, Row, Key>
  title: string
  errorText: string
  onClose: () => void
  children: (record: Row) => ReactNode
}

/** Reads a record anew before its form opens. */
export const EditedRecord = <Row, Key extends QueryKey>({ query, ...opening }: EditedRecordProps<Row, Key>) => (
  <RecordOpening query={useFreshRecord(query)} {...opening} />
)
