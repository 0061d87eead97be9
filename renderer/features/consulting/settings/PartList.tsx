import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '@/ui/Button'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { NewOrEditedRecord } from '@/ui/EditedRecord'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { oneOf } from '@/ui/useFreshRecord'
import { ConfirmDeletion, type Deletion } from '../ConfirmDeletion'

interface TypePart {
  id: string
  sortOrder: number
  isActive?: boolean
}

interface PartListProps<Part extends TypePart, Key extends QueryKey> {
  title: string
  note: string
  addLabel: string
  empty: string
  query: UseQueryOptions<Part[], Error, Part[], Key>
  /** Above the list. */
  warning?: (parts: readonly Part[]) => ReactNode
  /** Before the buttons of a row. */
  row: (part: Part, place: { index: number; parts: readonly Part[] }) => ReactNode
  deletion: (part: Part) => Deletion
  /** Of the form for a known one. */
  editTitle: string
  /** `sortOrder` is the place of a new one: the last. */
  form: (props: { editing?: Part; sortOrder: number; onClose: () => void }) => ReactNode
}

type Open<Part> = { what: 'form'; part: Part | 'new' } | { what: 'delete'; part: Part }

/** What belongs to one type of case: its stages, fields or papers. */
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
  const [open, setOpen] = useState<Open<Part>>()
  const close = () => setOpen(undefined)
  return (
    <>
      <Panel
        title={title}
        note={note}
        actions={
          <Button size="sm" icon={Plus} disabled={!parts.data} onClick={() => setOpen({ what: 'form', part: 'new' })}>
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
                      <EditAndDelete
                        onEdit={() => setOpen({ what: 'form', part })}
                        onDelete={() => setOpen({ what: 'delete', part })}
                      />
                    </li>
                  ))}
                </ul>
              </>
            )
          }}
        </QueryView>
      </Panel>
      {open?.what === 'form' && (
        <NewOrEditedRecord
          record={open.part}
          queryOf={id => oneOf(query, id)}
          title={editTitle}
          errorText="Kayıt yüklenemedi"
          onClose={close}
        >
          {part => form({ editing: part, sortOrder: part?.sortOrder ?? parts.data?.length ?? 0, onClose: close })}
        </NewOrEditedRecord>
      )}
      {open?.what === 'delete' && <ConfirmDeletion onClose={close} {...deletion(open.part)} />}
    </>
  )
}
