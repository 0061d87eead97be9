import { type QueryKey, type UseQueryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { Subject } from '@/services/subjects'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { isSame } from '@/utils/mergeEdits'

/** What was changed of each row, by the row's key. */
type Edits<Row> = Partial<Record<number, Partial<Row>>>

interface ListDraftOptions<Row, Key extends QueryKey> {
  list: UseQueryOptions<Row[], Error, Row[], Key>
  load: () => Promise<Row[]>
  keyOf: (row: Row) => number
  send: (rows: Row[]) => Promise<unknown>
  changes: readonly Subject[]
}

/**
 * A list that the server stores whole: changes gather until they are saved together. They go into the list as it is by
 * then, so that saving one day's hours undoes nothing that a colleague changed on another.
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
    // What was changed while the save ran is still to be saved.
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
