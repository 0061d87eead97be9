import { useState } from 'react'
import { EXPENSE_RECEIPT_TYPES } from '@/services/enums/finance'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'

export const EXPENSE_TYPE_OPTIONS = EXPENSE_RECEIPT_TYPES.map(type => ({ value: type, label: type }))

const FREE = 'free'
const OPTIONS = [...EXPENSE_TYPE_OPTIONS, { value: FREE, label: 'Diğer (Serbest Giriş)' }]

interface ExpenseTypeFieldProps {
  value: string
  onValueChange: (type: string) => void
}

/**
 * One of the usual types, or free text. Free text may equal a usual type while it is typed ("Ofis" on the way to "Ofis
 * malzemesi"), so its field stays open until it loses the focus.
 */
export function ExpenseTypeField({ value, onValueChange }: ExpenseTypeFieldProps) {
  const [isTyping, setTyping] = useState(false)
  const isFree = isTyping || !EXPENSE_RECEIPT_TYPES.some(type => type === value)
  return (
    <div className="space-y-2">
      <FormField label="Gider Türü" required>
        <SelectInput
          placeholder="Seçin"
          options={OPTIONS}
          value={isFree ? FREE : value}
          onChange={({ target }) => onValueChange(target.value === FREE ? '' : target.value)}
        />
      </FormField>
      {isFree && (
        <TextInput
          required
          aria-label="Gider türünü yazın"
          placeholder="Gider türünü yazın"
          value={value}
          onFocus={() => setTyping(true)}
          onBlur={() => setTyping(false)}
          onChange={event => onValueChange(event.target.value)}
        />
      )}
    </div>
  )
}
