import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { RecordOpening } from './RecordOpening'
import { useFreshRecord } from './useFreshRecord'

interface EditedRecordProps<Answer, Row, Key extends QueryKey> {
  query: UseQueryOptions<Answer, Error, Row, Key>
  title: string
  errorText: string
  onClose: () => void
  children: (record: Row) => ReactNode
}

/** Reads a record anew before its form opens. */
export const EditedRecord = <Answer, Row, Key extends QueryKey>({
  query,
  ...opening
}: EditedRecordProps<Answer, Row, Key>) => <RecordOpening query={useFreshRecord(query)} {...opening} />
