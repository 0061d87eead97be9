/*
 * Keeps edits to the rows of a queried list until they are saved together. Edits live in
 * `useWorkingCopy` as whole rows under their key, and `withEdits` lays them over the list both for
 * display and for sending.
 */
import { type FetchQueryOptions, type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import type { Subject } from '@/services/subjects'
import { useWorkingCopy } from '@/ui/useWorkingCopy'

interface ListDraftOptions<Row, Key extends QueryKey> {
  list: UseQueryOptions<Row[], Error, Row[], Key> & FetchQueryOptions<Row[], Error, Row[], Key>
  keyOf: (row: Row) => number
  send: (rows: Row[]) => Promise<unknown>
  changes: readonly Subject[]
}

/** Collects changes to a list that the server stores only as a whole. */
export function useListDraft<Row extends object, Key extends QueryKey>(options: ListDraftOptions<Row, Key>) {
  const { list, keyOf, send, changes } = options
  const query = useQuery(list)
  // Order and length come from `rows`; an edit whose key is no longer among them is ignored.
  const withEdits = (rows: Row[], edited: Record<string, Row>) => rows.map(row => edited[keyOf(row)] ?? row)
  const { values, isEdited, isSaving, save, change } = useWorkingCopy({
    stored: query.data ?? [],
    query: list,
    // Object keys are strings, so a numeric key 2 is stored and found as '2'.
    valuesOf: (rows): Record<string, Row> => Object.fromEntries(rows.map(row => [keyOf(row), row])),
    send: (edited, now) => send(withEdits(now, edited)),
    savedAs: withEdits,
    changes,
    failed: 'İşlem sırasında bir hata oluştu.',
  })
  return {
    /** The query as `QueryView` takes it, with the changes in its rows. */
    query: { ...query, data: query.data && withEdits(query.data, values) },
    isEdited,
    isSaving,
    save,
    // `row` must be the displayed one, with its earlier edits, because the stored row is replaced
    // whole. An outdated row would undo them.
    change: (row: Row, fields: Partial<Row>) => change({ [keyOf(row)]: { ...row, ...fields } }),
  }
}
