import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { tenantChoicesQuery } from '@/services/api/callCenter'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { withSelectedOption } from '@/utils/lists'

export interface ChosenTenant {
  id: string
  name: string
}

interface TenantSelectProps {
  value: ChosenTenant | null
  onValueChange: (tenant: ChosenTenant | null) => void
}

const FEWEST_LETTERS = 2

/** One of thousands of businesses: the server finds them. */
export function TenantSelect({ value, onValueChange }: TenantSelectProps) {
  const [typed, setTyped] = useState('')
  const search = useDebouncedValue(typed.trim())
  const isSearching = search.length >= FEWEST_LETTERS
  const { data, isFetching, isError } = useQuery({ ...tenantChoicesQuery(search), enabled: isSearching })
  const found = (isSearching && data?.items) || []
  const options = found.map(({ tenantId, name, city }) => ({ value: tenantId, label: name, subLabel: city || '-' }))
  return (
    <SearchableSelect
      aria-label="İşletme"
      placeholder="İşletme ara (en az 2 harf)"
      clearLabel="İşletme filtresini kaldır"
      hasFailed={isSearching && isError}
      emptyMessage={isFetching ? 'Aranıyor…' : isSearching ? 'Sonuç yok' : 'İşletme ara (en az 2 harf)'}
      // What was chosen isn't among those that another search finds.
      options={typed ? options : withSelectedOption([], value?.id ?? '', value?.name)}
      value={value?.id ?? ''}
      onChange={id => {
        const chosen = options.find(option => option.value === id)
        onValueChange(chosen ? { id, name: chosen.label } : null)
      }}
      onSearch={setTyped}
    />
  )
}
