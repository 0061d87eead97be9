import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ReactNode, useCallback, useReducer } from 'react'
import { flushSync } from 'react-dom'
import { QueryView } from './QueryView'
import { RecordOpening } from './RecordOpening'
import { RecordReading } from './recordReading'
import { useFreshRecord } from './useFreshRecord'

export interface EditedRecordProps<Answer, Row, Key extends QueryKey> {
  query: UseQueryOptions<Answer, Error, Row, Key>
  title: string
  errorText: string
  onClose: () => void
  children: (record: Row) => ReactNode
}

/** The record as it is now, and the way for its form to read it once more when it saves. */
function useEditedRecord<Answer, Row, Key extends QueryKey>(query: UseQueryOptions<Answer, Error, Row, Key>) {
  const record = useFreshRecord(query)
  const { refetch } = record
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  const readAgain = useCallback(async () => {
    const { isError, error } = await refetch()
    if (isError) throw error
    flushSync(redraw)
    return 'read' as const
  }, [refetch])
  return { record, readAgain }
}

/** Reads a record anew before its form opens, and again when the form saves. */
export function EditedRecord<Answer, Row, Key extends QueryKey>({
  query,
  ...opening
}: EditedRecordProps<Answer, Row, Key>) {
  const { record, readAgain } = useEditedRecord(query)
  return (
    <RecordReading value={readAgain}>
      <RecordOpening query={record} {...opening} />
    </RecordReading>
  )
}

/** The same for a form that stands in the page itself. */
export function EditedInPlace<Answer, Row, Key extends QueryKey>({
  query,
  ...view
}: Pick<EditedRecordProps<Answer, Row, Key>, 'query' | 'errorText' | 'children'>) {
  const { record, readAgain } = useEditedRecord(query)
  return (
    <RecordReading value={readAgain}>
      <QueryView query={record} {...view} />
    </RecordReading>
  )
}

/** Reads anew what something new starts from. Its form keeps these first values: others would be saved unseen. */
export const NewFromRecord = <Answer, Row, Key extends QueryKey>({
  query,
  ...opening
}: EditedRecordProps<Answer, Row, Key>) => <RecordOpening query={useFreshRecord(query)} {...opening} />

interface RecordFormProps<Answer, Row extends { id: string }, Key extends QueryKey>
  extends Omit<EditedRecordProps<Answer, Row, Key>, 'query' | 'children'> {
  record: Row | 'new'
  queryOf: (id: string) => UseQueryOptions<Answer, Error, Row, Key>
  /** Gets undefined for a new record. */
  children: (record?: Row) => ReactNode
}

/** One form for both: a new record, and a known one, which is read anew. */
export const NewOrEditedRecord = <Answer, Row extends { id: string }, Key extends QueryKey>({
  record,
  queryOf,
  children,
  ...opening
}: RecordFormProps<Answer, Row, Key>) =>
  record === 'new' ? (
    children()
  ) : (
    <EditedRecord query={queryOf(record.id)} {...opening}>
      {children}
    </EditedRecord>
  )
