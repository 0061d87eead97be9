import type { UseQueryResult } from '@tanstack/react-query'
import { Pencil, Plus, Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { consultingErrorText } from '../errorText'

interface TypePart {
  id: string
  sortOrder: number
  isActive?: boolean
}

interface PartListProps<Part extends TypePart> {
  title: string
  note: string
  addLabel: string
  empty: string
  parts: UseQueryResult<Part[]>
  /** Above the list. */
  warning?: (parts: readonly Part[]) => ReactNode
  row: (part: Part, place: { index: number; parts: readonly Part[] }) => ReactNode
  /** Before the buttons of a row. */
  deletion: (part: Part) => {
    title: string
    message: string
    done: string
    failed: string
    send: () => Promise<unknown>
  }
  /** `sortOrder` is the place of a new one: the last. */
  form: (props: { editing?: Part; sortOrder: number; onClose: () => void }) => ReactNode
}

type Open<Part> = { what: 'form'; part?: Part; sortOrder: number } | { what: 'delete'; part: Part }

/** What belongs to one type of case: its stages, fields or papers. */
export function PartList<Part extends TypePart>({
  title,
  note,
  addLabel,
  empty,
  parts,
  warning,
  row,
  deletion,
  form,
}: PartListProps<Part>) {
  const [open, setOpen] = useState<Open<Part>>()
  const close = () => setOpen(undefined)
  return (
    <>
      <Panel
        title={title}
        note={note}
        actions={
          <Button
            size="sm"
            icon={Plus}
            disabled={!parts.data}
            onClick={() => setOpen({ what: 'form', sortOrder: parts.data?.length ?? 0 })}
          >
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
                      <IconButton
                        icon={Pencil}
                        label="Düzenle"
                        onClick={() => setOpen({ what: 'form', part, sortOrder: part.sortOrder })}
                      />
                      <IconButton icon={Trash2} label="Sil" onClick={() => setOpen({ what: 'delete', part })} />
                    </li>
                  ))}
                </ul>
              </>
            )
          }}
        </QueryView>
      </Panel>
      {open?.what === 'form' && form({ editing: open.part, sortOrder: open.sortOrder, onClose: close })}
      {open?.what === 'delete' && (
        <ConfirmWrite
          confirmText="Evet, Sil"
          changes={['cases']}
          errorText={consultingErrorText}
          onClose={close}
          {...deletion(open.part)}
        />
      )}
    </>
  )
}
