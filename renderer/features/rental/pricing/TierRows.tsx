/*
 * Edits the tiers of a rate plan as a list of rows. It holds no state: the rows come in as value,
 * and every change goes out through onValueChange as a whole new array, which the form passes back
 * in on the next render.
 */
import { Trash2 } from 'lucide-react'
import { AddNewButton } from '@/ui/AddNewButton'
import { IconButton } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { NumberInput } from '../NumberInput'
import { NEW_TIER, type TypedTier } from './tiers'

interface TierRowsProps {
  value: TypedTier[]
  onValueChange: (tiers: TypedTier[]) => void
}

/** Prices per day that depend on the length of the rental. */
export function TierRows({ value, onValueChange }: TierRowsProps) {
  // Copies the changed row and leaves the others as they are. The copy matters: each added row is
  // the shared NEW_TIER object, and writing to it would alter the starting values of all later
  // rows.
  const change = (index: number, changes: Partial<TypedTier>) =>
    onValueChange(value.map((tier, place) => (place === index ? { ...tier, ...changes } : tier)))
  // An emptied price becomes 0, but an emptied day stays null, so that refuseTiers can name the
  // row. Rows are keyed by place, as tiers have no id; after a removal, the next tier takes over
  // the elements of the removed one. The key on the remove button is the number of rows, so React
  // rebuilds these buttons whenever a row comes or goes, and no focus carries over to the button
  // of another tier.
  return (
    <fieldset className="my-6">
      <div className="mb-3 flex items-center justify-between gap-3">
        <legend className="font-semibold">Süre Bazlı İndirim Kademeleri</legend>
        <AddNewButton label="Kademe Ekle" onClick={() => onValueChange([...value, NEW_TIER])} />
      </div>
      <ul className="space-y-3">
        {value.map(({ minDays, maxDays, dailyRate }, index) => (
          <li key={index} aria-label={`${index + 1}. kademe`} className="flex items-end gap-3">
            <FormField label="Min Gün" className="min-w-0 flex-1">
              <NumberInput value={minDays} onValueChange={days => change(index, { minDays: days })} />
            </FormField>
            <FormField label="Maks Gün" className="min-w-0 flex-1">
              <NumberInput value={maxDays} onValueChange={days => change(index, { maxDays: days })} />
            </FormField>
            <FormField label="Günlük (TL)" className="min-w-0 flex-1">
              <MoneyInput value={dailyRate} onValueChange={rate => change(index, { dailyRate: rate ?? 0 })} />
            </FormField>
            <IconButton
              key={value.length}
              icon={Trash2}
              label="Kaldır"
              className="mb-1"
              onClick={() => onValueChange(value.filter((_, place) => place !== index))}
            />
          </li>
        ))}
      </ul>
    </fieldset>
  )
}
