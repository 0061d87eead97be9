/*
 * Loads the parts of a case type and shows them as sorted rows in a panel with buttons for adding,
 * editing and deleting. The caller supplies the query and the functions that draw a row, word a
 * deletion and build the form. The same query feeds the list and the record lookup of the edit
 * dialog. Generics tie these functions to one part type, so a stage list cannot be given a form
 * for fields.
 */
import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { consultingDeletion, type Deletion } from '../ConfirmDeletion'

interface TypePart {
  id: string
  sortOrder: number
  /**
   * Optional: rows are dimmed for an explicit false alone, so parts without the flag look active.
   */
  isActive?: boolean
}

interface PartListProps<Part extends TypePart, Key extends QueryKey> {
  title: string
  note: string
  addLabel: string
  empty: string
  query: UseQueryOptions<Part[], Error, Part[], Key>
  /** Shown above the list. */
  warning?: (parts: readonly Part[]) => ReactNode
  /** Content of a row, in front of its buttons. */
  row: (part: Part, place: { index: number; parts: readonly Part[] }) => ReactNode
  deletion: (part: Part) => Deletion
  /** Title of the dialog that edits a part. */
  editTitle: string
  /** `sortOrder` of a new part places it last. */
  form: (props: { editing?: Part; sortOrder: number; onClose: () => void }) => ReactNode
}

/** Parts of one case type: its stages, fields or document types. */
export function PartList<Part extends TypePart, Key extends QueryKey>({
  title,
  note,
  addLabel,
  empty,
  query,
  warning,
  row,
  deletion,
  editTitle,
  form,
}: PartListProps<Part, Key>) {
  const parts = useQuery(query)
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(query, id),
    title: editTitle,
    errorText: 'Kayıt yüklenemedi',
    // An existing part keeps its own order, including 0, since ?? skips null and undefined alone.
    // A new part gets the list's length: with parts at 0, 1 and 2 it receives 3. The add button is
    // disabled until the list has loaded, so that this length is known when the dialog opens.
    form: (editing, onClose) => form({ editing, sortOrder: editing?.sortOrder ?? parts.data?.length ?? 0, onClose }),
    deletionOf: part => consultingDeletion(deletion(part)),
  })
  return (
    <>
      <Panel
        title={title}
        note={note}
        actions={
          <Button size="sm" icon={Plus} disabled={!parts.data} onClick={create}>
            {addLabel}
          </Button>
        }
      >
        <QueryView
          query={parts}
          errorText="Liste yüklenemedi"
          empty={<p className="py-6 text-center text-faint">{empty}</p>}
        >
          {unordered => {
            // toSorted returns a copy, which matters because the array belongs to the query cache
            // and sorting in place would alter it for other readers. Parts with equal order keep
            // the sequence they came in. The warning and the row functions get this sorted array,
            // so the index of a row fits the parts passed beside it.
            const rows = unordered.toSorted((a, b) => a.sortOrder - b.sortOrder)
            return (
              <>
                {warning?.(rows)}
                <ul className="divide-y divide-line">
                  {rows.map((part, index) => (
                    <li
                      key={part.id}
                      className={`flex items-center gap-3 py-2 ${part.isActive === false ? 'text-faint' : ''}`}
                    >
                      <div className="flex min-w-0 flex-1 items-center gap-3">{row(part, { index, parts: rows })}</div>
                      {actionsOf(part)}
                    </li>
                  ))}
                </ul>
              </>
            )
          }}
        </QueryView>
      </Panel>
      {dialogs}
    </>
  )
}
