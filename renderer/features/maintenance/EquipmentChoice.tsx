import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type Equipment, foundEquipmentQuery } from '@/services/api/maintenance'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { withSelectedOption } from '@/utils/lists'
import { joined, normalizeSearchText } from '@/utils/text'

const toOption = ({ id, name, customerName, location }: Equipment) => ({
  value: id,
  label: name,
  subLabel: joined(' • ', customerName, location),
})

interface EquipmentChoiceProps {
  chosen: Pick<Equipment, 'id' | 'name'> | undefined
  onChoose: (equipment: Equipment) => void
}

export function EquipmentChoice({ chosen, onChoose }: EquipmentChoiceProps) {
  const [typed, setTyped] = useState('')
  const search = useDebouncedValue(typed).trim()
  const { data, isPlaceholderData, isLoading } = useQuery({
    ...foundEquipmentQuery(search),
    placeholderData: keepPreviousData,
  })
  const found = (data?.items ?? []).map(toOption)
  // Until the answer to this search is there, Enter must not take a row that has nothing to do with it.
  const text = normalizeSearchText(typed)
  const isAnswered = typed.trim() === search && !isPlaceholderData
  const offered = isAnswered
    ? found
    : found.filter(row => normalizeSearchText(`${row.label} ${row.subLabel}`).includes(text))
  return (
    <FormField label="Ekipman" required>
      <SearchableSelect
        required
        options={typed ? offered : withSelectedOption(offered, chosen?.id ?? '', chosen?.name)}
        value={chosen?.id ?? ''}
        isLoading={isLoading || !isAnswered}
        placeholder="Ekipman ara ve seç"
        emptyMessage="Ekipman bulunamadı"
        onSearch={setTyped}
        onChange={id => {
          const equipment = data?.items.find(row => row.id === id)
          if (equipment) onChoose(equipment)
        }}
      />
    </FormField>
  )
}
