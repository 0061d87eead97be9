import type { QueryKey } from '@tanstack/react-query'
import { type ReactNode, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { isSame } from '@/utils/mergeEdits'
import type { EditedRecordProps } from './EditedRecord'
import { RecordOpening } from './RecordOpening'
import { type ReadOutcome, RecordReading } from './recordReading'
import { SECOND_PRESS_MS } from './useCarefulSend'
import { useFreshRecord } from './useFreshRecord'

const READ_FOR_DECISION = Symbol('read for a decision')

/** A record that `DecisionOn` has just fetched. A dialog that requires this type can't be given a row of a list. */
export type Fresh<Row> = Row & { readonly [READ_FOR_DECISION]: boolean }

const freshly = <Row extends object>(row: Row): Fresh<Row> => ({ ...row, [READ_FOR_DECISION]: true })

interface DecisionOnProps<Answer, Row, Key extends QueryKey>
  extends Omit<EditedRecordProps<Answer, Row, Key>, 'children'> {
  /** The figures on which the decision is based: amounts, quantities, states. */
  restsOn: (record: Row) => unknown
  children: (record: Fresh<Row>) => ReactNode
}

/**
 * Fetches a record before a dialog about money or stock opens, and again when its form is sent. If the figures have
 * changed by then, the dialog shows the new ones and sends nothing. In between the dialog keeps its figures, even if
 * the page around it fetches newer ones.
 */
export function DecisionOn<Answer, Row extends object, Key extends QueryKey>({
  query,
  restsOn,
  children,
  ...opening
}: DecisionOnProps<Answer, Row, Key>) {
  const { data: latest, isError, refetch } = useFreshRecord(query)
  const [shown, setShown] = useState(latest)
  if (!shown && latest) setShown(latest)
  const changedAt = useRef(0)

  const readAgain = async (): Promise<ReadOutcome> => {
    // The second press of a double click comes before the user has seen the new figures.
    if (Date.now() - changedAt.current < SECOND_PRESS_MS) return 'changed'
    const { data: now, error } = await refetch()
    if (error || !now) throw error
    if (shown && isSame(restsOn(shown), restsOn(now))) return 'unchanged'
    flushSync(() => setShown(now))
    changedAt.current = Date.now()
    return 'changed'
  }
  return (
    <RecordReading value={readAgain}>
      <RecordOpening query={{ data: shown, isError, refetch }} {...opening}>
        {record => children(freshly(record))}
      </RecordOpening>
    </RecordReading>
  )
}
