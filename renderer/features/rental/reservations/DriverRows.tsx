/*
 * Edits the list of drivers inside the new reservation form. The rows belong to the parent: each
 * edit, addition, removal or choice of the main driver builds a new array and hands it to
 * onValueChange, and the inputs then show what comes back.
 */
import { Trash2 } from 'lucide-react'
import { useId } from 'react'
import { AddNewButton } from '@/ui/AddNewButton'
import { IconButton } from '@/ui/Button'
import { IdNumberInput } from '@/ui/IdNumberInput'
import { TextInput } from '@/ui/TextInput'
import { type DriverRow, withDriver } from './newReservation'

/**
 * One entry per text input: key in the row, label, component and length limit. "as const" keeps
 * the keys as literal types, which row[name] needs to type-check.
 */
const FIELDS = [
  ['fullName', 'Ad Soyad', TextInput, undefined],
  ['tckn', 'TCKN', IdNumberInput, 11],
  ['licenseNo', 'Ehliyet No', TextInput, undefined],
] as const

interface DriverRowsProps {
  value: DriverRow[]
  onValueChange: (rows: DriverRow[]) => void
}

/**
 * Rows have no id, so they are keyed by index; this works because the values shown come from
 * props. The remove button is keyed by the row count instead: a removal mounts it anew, and state
 * inside it can't pass to the row that moves up.
 */
export function DriverRows({ value, onValueChange }: DriverRowsProps) {
  // Radio buttons with the same name exclude each other across a form, so each mounted list needs
  // a name of its own.
  const group = useId()
  // Copies only the row at the given index; the others stay the same objects.
  const change = (changed: number, changes: Partial<DriverRow>) =>
    onValueChange(value.map((row, index) => (index === changed ? { ...row, ...changes } : row)))
  return (
    <fieldset>
      <div className="mb-2 flex items-center justify-between gap-3">
        <legend className="font-semibold">Sürücüler</legend>
        <AddNewButton label="Sürücü Ekle" onClick={() => onValueChange(withDriver(value))} />
      </div>
      {value.length === 0 && (
        <p className="text-faint text-sm">Sürücü ekleyebilir veya rezervasyon sonrası ekleyebilirsiniz.</p>
      )}
      <ul className="space-y-3">
        {value.map((row, index) => (
          <li key={index} className="flex flex-wrap items-center gap-3">
            {FIELDS.map(([name, label, Input, maxLength]) => (
              <Input
                key={name}
                aria-label={`${label}, sürücü ${index + 1}`}
                placeholder={label}
                maxLength={maxLength}
                className="min-w-32 flex-1"
                value={row[name]}
                onChange={({ target }) => change(index, { [name]: target.value })}
              />
            ))}
            <label className="flex items-center gap-2">
              <input
                type="radio"
                name={group}
                className="accent-accent"
                checked={row.isPrimary}
                onChange={() => onValueChange(value.map((one, place) => ({ ...one, isPrimary: place === index })))}
              />
              Ana
            </label>
            <IconButton
              key={value.length}
              icon={Trash2}
              label="Kaldır"
              onClick={() => onValueChange(value.filter((_, place) => place !== index))}
            />
          </li>
        ))}
      </ul>
    </fieldset>
  )
}
