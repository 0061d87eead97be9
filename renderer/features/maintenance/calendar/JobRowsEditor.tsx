/*
 * Renders the lines of work as a controlled list: no row is kept here, and an edit, removal or
 * addition passes a whole new array to onChange, which the parent must hand back as rows. Rows
 * have no id, so they are addressed and keyed by position.
 */
import { Trash2 } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { MoneyInput } from '@/ui/MoneyInput'
import { TextInput } from '@/ui/TextInput'
import { JobPicker } from '../JobPicker'
import { EMPTY_ROW, type JobRow } from './jobRows'

interface JobRowsEditorProps {
  rows: readonly JobRow[]
  onChange: (rows: JobRow[]) => void
}

/** Edits the list of work that was done at the customer's. */
export function JobRowsEditor({ rows, onChange }: JobRowsEditorProps) {
  // Replaces one row and reuses the others. A changed description also passes jobDefinitionId as
  // undefined, which overwrites the old id in the spread; a changed price keeps it.
  const change = (index: number, changed: Partial<JobRow>) =>
    onChange(rows.map((row, place) => (place === index ? { ...row, ...changed } : row)))
  // The remove button is keyed by the row count. With index keys alone, the same button would go
  // on to serve the row that moves up.
  return (
    <div className="space-y-2">
      {rows.map((row, index) => (
        <div key={index} className="flex items-center gap-2">
          <TextInput
            aria-label={`İş açıklaması, satır ${index + 1}`}
            placeholder="İş açıklaması"
            value={row.description}
            onChange={event => change(index, { description: event.target.value, jobDefinitionId: undefined })}
          />
          <MoneyInput
            aria-label={`Fiyat, satır ${index + 1}`}
            placeholder="Fiyat"
            className="w-28! shrink-0 text-right"
            value={row.price}
            onValueChange={price => change(index, { price })}
          />
          <IconButton
            key={rows.length}
            icon={Trash2}
            label="Satırı kaldır"
            onClick={() => onChange(rows.filter((_, place) => place !== index))}
          />
        </div>
      ))}
      <JobPicker
        onPick={({ id, name, defaultPrice }) =>
          onChange([...rows, { jobDefinitionId: id, description: name, price: defaultPrice ?? null }])
        }
        onAddFreeRow={() => onChange([...rows, EMPTY_ROW])}
      />
    </div>
  )
}
