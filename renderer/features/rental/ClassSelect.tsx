/*
 * Offers the vehicle classes as a form field and finds the name for a class id. Both read the same
 * query, so React Query can serve them from one cached list.
 */
import { useQuery } from '@tanstack/react-query'
import { vehicleClassesQuery } from '@/services/api/rentacar'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'

/** A lookup of the classes' names, for records that the server sends without one. */
export function useClassNames() {
  const { data: classes = [] } = useQuery(vehicleClassesQuery())
  // A name on the record itself wins. Until the classes have loaded, or for an unknown id, the
  // result is a dash.
  return ({ vehicleClassId, vehicleClassName }: { vehicleClassId: string; vehicleClassName?: string | null }) =>
    vehicleClassName || (classes.find(({ id }) => id === vehicleClassId)?.name ?? '-')
}

interface ClassSelectProps {
  value: string
  onValueChange: (classId: string) => void
}

export function ClassSelect({ value, onValueChange }: ClassSelectProps) {
  // `isLoadingError` is set only when the first load fails; a failed refetch keeps the options
  // without a message.
  const { data: classes = [], isLoadingError } = useQuery(vehicleClassesQuery())
  return (
    <FormField label="Araç Sınıfı" required error={isLoadingError ? 'Araç sınıfları yüklenemedi' : undefined}>
      <SelectInput
        placeholder="Seçiniz"
        options={classes.map(({ id, name }) => ({ value: id, label: name }))}
        value={value}
        onChange={({ target }) => onValueChange(target.value)}
      />
    </FormField>
  )
}
