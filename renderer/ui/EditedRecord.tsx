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

/** Fetches the record now. `readAgain` is for its form, which fetches the record once more when it saves. */
function useEditedRecord<Answer, Row, Key extends QueryKey>(query: UseQueryOptions<Answer, Error, Row, Key>) {
  const record = useFreshRecord(query)
  const { refetch } = record
  const [, rerender] = useReducer((count: number) => count + 1, 0)
  const readAgain = useCallback(async () => {
    const { isError, error } = await refetch()
    if (isError) throw error
    flushSync(rerender)
    return 'read' as const
  }, [refetch])
  return { record, readAgain }
}

/** Fetches a record before its form opens, and again when the form saves. */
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

/** For a form in the page itself: fetches the record before the form is shown, and again when the form saves. */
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

/** Fetches the record on which a new one is based. Saving doesn't refetch it: newer values would be saved unseen. */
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

/** Opens the same form for a new record and for a stored one, which is fetched first. */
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
