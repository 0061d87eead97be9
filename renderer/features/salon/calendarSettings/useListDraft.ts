import type { UseQueryResult } from '@tanstack/react-query'
import { useState } from 'react'
import type { Subject } from '@/services/subjects'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'

interface Draft<Row> {
  /** The server's list from which it was made. */
  loaded: Row[] | undefined
  rows: Row[]
  isChanged: boolean
}

interface ListDraftOptions<Row> {
  query: UseQueryResult<Row[]>
  send: (rows: Row[]) => Promise<unknown>
  changes: readonly Subject[]
}

/** A list that the server stores whole: changes gather in a copy until they are saved together. */
export function useListDraft<Row>({ query, send, changes }: ListDraftOptions<Row>) {
  const [draft, setDraft] = useState<Draft<Row> | null>(null)
  const isChanged = draft?.isChanged ?? false
  useUnsavedChanges(isChanged)
  const save = useWrite({
    send,
    changes,
    failed: 'İşlem sırasında bir hata oluştu.',
    // What was changed while the save ran is still to be saved.
    onDone: (_answer, sent) =>
      setDraft(current => (current?.rows === sent ? { ...current, isChanged: false } : current)),
  })
  // After a save the draft stays in sight until the server's new list arrives.
  const isCurrent = draft !== null && (draft.isChanged || draft.loaded === query.data)
  const rows = isCurrent ? draft.rows : query.data
  return {
    /** The query as `QueryView` takes it, with the draft's rows. */
    query: { ...query, data: rows },
    isChanged,
    isSaving: save.isPending,
    save: () => rows && save.run(rows),
    change: (row: Row, fields: Partial<Row>) =>
      rows &&
      setDraft({
        loaded: query.data,
        rows: rows.map(other => (other === row ? { ...row, ...fields } : other)),
        isChanged: true,
      }),
  }
}
