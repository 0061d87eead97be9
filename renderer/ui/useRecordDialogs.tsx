import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ComponentProps, type ReactNode, useState } from 'react'
import { ConfirmWrite } from './ConfirmWrite'
import { EditAndDelete } from './EditAndDelete'
import { NewOrEditedRecord } from './EditedRecord'
import { rowFacts } from './seenFacts'

interface RecordDialogs<Answer, Row extends { id: string }, Key extends QueryKey> {
  queryOf: (id: string) => UseQueryOptions<Answer, Error, Row, Key>
  /** Key of the list's query, unless `queryOf` reads the list. A record whose row there has changed isn't deleted. */
  listKey?: QueryKey
  /** The dialog's title while the record is fetched for its form, and if that fails. */
  title: string
  errorText: string
  /** Gets undefined for a new record. */
  form: (record: Row | undefined, onClose: () => void) => ReactNode
  /** May have a `seen` of its own, which replaces the comparison of the record's row. */
  deletionOf: (record: Row) => Omit<ComponentProps<typeof ConfirmWrite>, 'onClose'>
}

type Open<Row> = { kind: 'form'; record: Row | 'new' } | { kind: 'deletion'; record: Row }

/**
 * The dialogs of a list whose records are added, edited and deleted in the same page. A record is fetched before its
 * form opens: a colleague may have changed the price since, or handed the vehicle over.
 */
export function useRecordDialogs<Answer, Row extends { id: string }, Key extends QueryKey>({
  listKey,
  form,
  deletionOf,
  ...opening
}: RecordDialogs<Answer, Row, Key>) {
  const [open, setOpen] = useState<Open<Row> | null>(null)
  const close = () => setOpen(null)
  const edit = (record: Row) => setOpen({ kind: 'form', record })
  const rowNow = (record: Row) => rowFacts(listKey ?? opening.queryOf(record.id).queryKey, record, now => now)
  const askToDelete = (record: Row) => setOpen({ kind: 'deletion', record })
  return {
    create: () => setOpen({ kind: 'form', record: 'new' }),
    edit,
    askToDelete,
    /** The buttons of a record's card or row. */
    actionsOf: (record: Row) => <EditAndDelete onEdit={() => edit(record)} onDelete={() => askToDelete(record)} />,
    dialogs: (
      <>
        {open?.kind === 'form' && (
          <NewOrEditedRecord record={open.record} onClose={close} {...opening}>
            {record => form(record, close)}
          </NewOrEditedRecord>
        )}
        {open?.kind === 'deletion' && (
          <ConfirmWrite onClose={close} seen={rowNow(open.record)} {...deletionOf(open.record)} />
        )}
      </>
    ),
  }
}
