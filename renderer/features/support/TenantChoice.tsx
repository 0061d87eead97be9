import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { tenantsApi } from '@/services/api/tenants'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { withSelectedOption } from '@/utils/lists'

const SHOWN_AT_ONCE = 50

/** One business, or all of them: the empty text. The server searches. */
export function TenantChoice({ value, onChange }: { value: string; onChange: (tenantId: string) => void }) {
  const [search, setSearch] = useState('')
  const [chosenName, setChosenName] = useState('')
  const searchTerm = useDebouncedValue(search, 400).trim() || undefined
  const { data: options = [] } = useQuery({
    queryKey: ['supportTenantOptions', searchTerm],
    queryFn: () => tenantsApi.getAll({ pageSize: SHOWN_AT_ONCE, searchTerm }),
    select: ({ items }) =>
      items.filter(({ id }) => id).map(({ id, name }) => ({ value: id, label: name || 'İsimsiz İşletme' })),
    meta: { shows: ['businesses'] },
    staleTime: 5 * 60_000,
  })
  return (
    <SearchableSelect
      placeholder="Tüm işletmeler"
      emptyMessage="İşletme bulunamadı"
      options={withSelectedOption(options, value, chosenName)}
      value={value}
      onSearch={setSearch}
      onChange={tenantId => {
        setChosenName(options.find(option => option.value === tenantId)?.label ?? chosenName)
        onChange(tenantId)
      }}
    />
  )
}
