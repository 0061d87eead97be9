/*
 * Offers the rental vehicles as a searchable, optional choice within a reservation. The full list
 * is loaded once for all classes and narrowed here, and each remaining vehicle becomes an option
 * with its status below the label. A chosen id is looked up in the unfiltered rows, so the parent
 * gets the whole vehicle, or undefined when no row has that id.
 */
import { useMemo } from 'react'
import { allRentalVehiclesQuery, type RentalVehicle } from '@/services/api/rentacar'
import { RENTAL_VEHICLE_STATUS_LABELS } from '@/services/enums/rentacar'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'

const toOption = ({ id, plate, brand, model, status }: RentalVehicle) => ({
  value: id,
  label: `${plate} - ${brand} ${model}`,
  subLabel: RENTAL_VEHICLE_STATUS_LABELS[status],
})

interface VehicleChoiceProps {
  classId: string
  value: string
  /** Gets undefined if the choice was removed. */
  onValueChange: (vehicle?: RentalVehicle) => void
}

/** Chooses a particular vehicle. Rented ones are offered too: they may be back when the reservation begins. */
export function VehicleChoice({ classId, value, onValueChange }: VehicleChoiceProps) {
  const { rows, list } = useChoices(allRentalVehiclesQuery(), value)
  // An empty classId keeps every vehicle. With a class set, only vehicles whose vehicleClassId
  // equals it stay.
  const options = useMemo(
    () => rows.filter(({ vehicleClassId }) => !classId || vehicleClassId === classId).map(toOption),
    [rows, classId],
  )
  return (
    <FormField label="Araç (opsiyonel)">
      <SearchableSelect
        {...list}
        options={options}
        onChange={chosenId => onValueChange(rows.find(({ id }) => id === chosenId))}
        placeholder="Sınıftan otomatik"
        emptyMessage="Araç bulunamadı"
      />
    </FormField>
  )
}
