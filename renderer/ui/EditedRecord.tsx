import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { QueryView } from './QueryView'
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

/** The same for a form that stands in the page itself. */
export const EditedInPlace = <Answer, Row, Key extends QueryKey>({
  query,
  ...view
}: Pick<EditedRecordProps<Answer, Row, Key>, 'query' | 'errorText' | 'children'>) => (
  <QueryView query={useFreshRecord(query)} {...view} />
)

interface RecordFormProps<Answer, Row extends { id: string }, Key extends QueryKey>
  extends Omit<EditedRecordProps<Answer, Row, Key>, 'query' | 'children'> {
  record: Row | 'new'
  queryOf: (id: string) => UseQueryOptions<Answer, Error, Row, Key>
  children: (record: Row | null) => ReactNode
}

/** One form for both: a new record, and a known one, which is read anew. */
export const NewOrEditedRecord = <Answer, Row extends { id: string }, Key extends QueryKey>({
  record,
  queryOf,
  children,
  ...opening
}: RecordFormProps<Answer, Row, Key>) =>
  record === 'new' ? (
    children(null)
  ) : (
    <EditedRecord query={queryOf(record.id)} {...opening}>
      {children}
    </EditedRecord>
  )
