import { Pencil, Plus, Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button, IconButton } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'

interface ListPanelProps<Row> {
  title: string
  addLabel: string
  /** Renders the form for a new record, which opens above the list. */
  form: (close: () => void) => ReactNode
  query: { data: Row[] | undefined; isError: boolean; refetch: () => unknown }
  errorText: string
  empty: string
  /** One entry of the list. */
  children: (row: Row) => ReactNode
}

/** A list of the page, with a button that opens the form for a further record. */
export function ListPanel<Row>({ title, addLabel, form, query, errorText, empty, children }: ListPanelProps<Row>) {
  const [isAdding, setAdding] = useState(false)
  return (
    <Panel
      title={title}
      actions={
        <Button look="secondary" size="sm" icon={Plus} onClick={() => setAdding(!isAdding)}>
          {addLabel}
        </Button>
      }
    >
      <div className="space-y-3">
        {isAdding && form(() => setAdding(false))}
        <QueryView query={query} errorText={errorText} empty={empty}>
          {rows => <ul className="space-y-3">{rows.map(children)}</ul>}
        </QueryView>
      </div>
    </Panel>
  )
}

interface EditButtonsProps {
  onEdit: () => void
  /** Asked before the record is removed. */
  question: string
  isRemoving: boolean
  onRemove: () => void
}

export const EditButtons = ({ onEdit, question, isRemoving, onRemove }: EditButtonsProps) => (
  <>
    <IconButton icon={Pencil} label="Duzenle" onClick={onEdit} />
    <IconButton
      icon={Trash2}
      label="Sil"
      disabled={isRemoving}
      onClick={() => window.confirm(question) && onRemove()}
    />
  </>
)
