import { Pencil } from 'lucide-react'
import { useState } from 'react'
import type { VehicleCatalog } from '@/services/api/rentacar'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { withSelectedOption } from '@/utils/lists'

interface VehicleCatalogFieldProps {
  label: string
  value: string
  onValueChange: (value: string) => void
  /** Suggestions from the catalogue. Any other text is valid too. */
  options: readonly string[]
  placeholder: string
}

/** A make or a model: chosen from the catalogue, or typed by hand. */
export function VehicleCatalogField({ label, value, onValueChange, options, placeholder }: VehicleCatalogFieldProps) {
  // Only the button switches between list and text field: replacing the field while the user types would lose letters.
  const [isTyping, setTyping] = useState(value !== '' && !options.includes(value))
  return (
    <FormField
      label={label}
      required
      action={
        <button
          type="button"
          title="Listede yoksa elle girin"
          className="-my-1 inline-flex min-h-6 items-center gap-1 rounded-md px-1.5 text-accent-ink text-sm hover:bg-accent-soft"
          onClick={() => setTyping(!isTyping)}
        >
          <Pencil size={12} aria-hidden />
          {isTyping ? 'Listeden seç' : 'Elle gir'}
        </button>
      }
    >
      {isTyping ? (
        <TextInput placeholder={placeholder} value={value} onChange={({ target }) => onValueChange(target.value)} />
      ) : (
        <SearchableSelect
          required
          options={withSelectedOption(
            options.map(option => ({ value: option, label: option })),
            value,
            `${value} (özel)`,
          )}
          value={value}
          onChange={onValueChange}
          placeholder={placeholder}
          emptyMessage="Listede yok — 'Elle gir' ile ekleyin"
        />
      )}
    </FormField>
  )
}

interface VehicleName {
  brand: string
  model: string
}

interface VehicleNameFieldsProps {
  catalog: VehicleCatalog | undefined
  value: VehicleName
  onValueChange: (name: VehicleName) => void
}

/** Make and model. Choosing another make clears the model, because each make has its own. */
export function VehicleNameFields({ catalog, value: { brand, model }, onValueChange }: VehicleNameFieldsProps) {
  const brands = catalog?.brands ?? []
  return (
    <>
      <VehicleCatalogField
        label="Marka"
        placeholder="Marka seçin veya yazın"
        options={brands.map(({ name }) => name)}
        value={brand}
        onValueChange={chosen => onValueChange({ brand: chosen, model: '' })}
      />
      <VehicleCatalogField
        label="Model"
        placeholder="Model seçin veya yazın"
        options={brands.find(({ name }) => name === brand)?.models ?? []}
        value={model}
        onValueChange={chosen => onValueChange({ brand, model: chosen })}
      />
    </>
  )
}

/** A list can't be `required` in the browser as a text field can. */
export const refuseUnnamed = ({ brand, model }: VehicleName) =>
  brand.trim() && model.trim() ? undefined : 'Marka ve model zorunludur'
