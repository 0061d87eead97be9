import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ReactNode, useCallback, useReducer, useState } from 'react'
import { flushSync } from 'react-dom'
import { isSame } from '@/utils/mergeEdits'
import { QueryView } from './QueryView'
import { RecordOpening } from './RecordOpening'
import { RecordReading } from './recordReading'
import { useFreshRecord } from './useFreshRecord'

interface EditedRecordProps<Answer, Row, Key extends QueryKey> {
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
    const { isSuccess, data, error } = await refetch()
    if (!isSuccess) throw error
    flushSync(rerender)
    return data
  }, [refetch])
  return { record, readAgain }
}

/**
 * Fetches a record before its form opens, and again when the form saves. For a decision about money, stock or work, `seen`
 * names the figures on which it is based: the dialog keeps its record until a press finds other figures. It then shows
 * these, and sends nothing.
 */
export function EditedRecord<Answer, Row, Key extends QueryKey>({
  query,
  seen,
  children,
  ...opening
}: EditedRecordProps<Answer, Row, Key> & { seen?: (record: Row) => unknown }) {
  const { record, readAgain } = useEditedRecord(query)
  const [kept, keep] = useState(record.data)
  if (kept === undefined && record.data !== undefined) keep(record.data)
  const decisionOn = (shown: Row, figuresOf: (record: Row) => unknown) => {
    let now = shown
    return {
      record: shown,
      // The dialog doesn't follow the cache: it shows the record that it has kept.
      queryKeys: [],
      pick: () => figuresOf(now),
      async refetch() {
        now = await readAgain()
        if (!isSame(figuresOf(shown), figuresOf(now))) keep(now)
      },
    }
  }
  return (
    <RecordOpening query={seen ? { ...record, data: kept } : record} {...opening}>
      {shown => (
        <RecordReading value={seen ? { decision: decisionOn(shown, seen) } : { readAgain }}>
          {children(shown)}
        </RecordReading>
      )}
    </RecordOpening>
  )
}

/** For a form in the page itself: fetches the record before the form is shown, and again when the form saves. */
export function EditedInPlace<Answer, Row, Key extends QueryKey>({
  query,
  ...view
}: Pick<EditedRecordProps<Answer, Row, Key>, 'query' | 'errorText' | 'children'>) {
  const { record, readAgain } = useEditedRecord(query)
  return (
    <RecordReading value={{ readAgain }}>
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
