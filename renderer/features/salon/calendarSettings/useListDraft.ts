import { type QueryKey, type UseQueryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { Subject } from '@/services/subjects'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { isSame } from '@/utils/mergeEdits'

/** The changed fields of each row, by the row's key. */
type Edits<Row> = Partial<Record<number, Partial<Row>>>

interface ListDraftOptions<Row, Key extends QueryKey> {
  list: UseQueryOptions<Row[], Error, Row[], Key>
  load: () => Promise<Row[]>
  keyOf: (row: Row) => number
  send: (rows: Row[]) => Promise<unknown>
  changes: readonly Subject[]
}

/**
 * Collects changes to a list that the server stores only as a whole. Saving loads the list again and changes only the
 * edited fields, so that it doesn't undo a colleague's changes to other rows.
 */
export function useListDraft<Row, Key extends QueryKey>(options: ListDraftOptions<Row, Key>) {
  const { list, load, keyOf, send, changes } = options
  const queryClient = useQueryClient()
  const query = useQuery(list)
  const [edits, setEdits] = useState<Edits<Row>>({})
  const withEdits = (rows: Row[], edited: Edits<Row>) => rows.map(row => ({ ...row, ...edited[keyOf(row)] }))
  const edited = query.data && withEdits(query.data, edits)
  const isChanged = !isSame(edited, query.data)
  useUnsavedChanges(isChanged)
  const save = useWrite({
    async send(edited: Edits<Row>) {
      const rows = withEdits(await load(), edited)
      await send(rows)
      queryClient.setQueryData<Row[]>(list.queryKey, rows)
    },
    changes,
    failed: 'İşlem sırasında bir hata oluştu.',
    // Changes that were made while the save ran are still unsaved.
    onDone: (_answer, sent) => setEdits(current => (current === sent ? {} : current)),
  })
  return {
    /** The query as `QueryView` takes it, with the changes in its rows. */
    query: { ...query, data: edited },
    isChanged,
    isSaving: save.isPending,
    save: () => save.run(edits),
    change: (row: Row, fields: Partial<Row>) =>
      setEdits(current => ({ ...current, [keyOf(row)]: { ...current[keyOf(row)], ...fields } })),
  }
}
