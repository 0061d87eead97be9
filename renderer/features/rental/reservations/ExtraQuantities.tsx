/*
 * Shows a number input for each extra on offer and reports the chosen quantities as one object
 * keyed by extra id.
 */
import type { RentalExtra } from '@/services/api/rentacar'
import { FormField } from '@/ui/FormField'
import { NumberInput } from '../NumberInput'
import { extraPriceText } from '../texts'
import type { ReservationValues } from './newReservation'

interface ExtraQuantitiesProps {
  extras: readonly RentalExtra[]
  value: ReservationValues['quantities']
  onValueChange: (quantities: ReservationValues['quantities']) => void
}

/**
 * An extra without an entry shows 0, and a cleared input is stored as 0. The other entries are
 * carried over: setting b to 1 in { a: 2 } gives { a: 2, b: 1 }.
 */
export const ExtraQuantities = ({ extras, value, onValueChange }: ExtraQuantitiesProps) => (
  <fieldset>
    <legend className="mb-2 font-semibold">Ek Hizmetler</legend>
    <div className="grid gap-3 cw-xs:grid-cols-2 cw-md:grid-cols-3">
      {extras.map(extra => (
        <FormField key={extra.id} label={`${extra.name} (${extraPriceText(extra)})`}>
          <NumberInput
            min={0}
            max={extra.maxQuantity}
            value={value[extra.id] ?? 0}
            onValueChange={quantity => onValueChange({ ...value, [extra.id]: quantity ?? 0 })}
          />
        </FormField>
      ))}
    </div>
  </fieldset>
)
