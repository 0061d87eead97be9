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

interface EditedRowProps<Row, Key extends QueryKey> extends Omit<EditedRecordProps<Row[], Key>, 'children'> {
  id: string
  children: (row: Row) => ReactNode
}

/** The same for a record that the server gives only with its whole list. One that was deleted meanwhile has no form. */
export function EditedRow<Row extends { id: string }, Key extends QueryKey>({
  query,
  id,
  ...opening
}: EditedRowProps<Row, Key>) {
  const { data: rows, isError, refetch } = useFreshRecord(query)
  const data = rows?.find(row => row.id === id)
  return <RecordOpening query={{ data, isError: isError || rows !== undefined, refetch }} {...opening} />
}
