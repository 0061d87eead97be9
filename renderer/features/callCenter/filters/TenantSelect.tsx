/*
 * Lets the user search for one business to filter by. The parent keeps its name beside the id and
 * passes both in, because the current search results needn't contain the chosen business.
 */
import { calledTenantSource, type ListedTenant } from '@/services/api/callCenter'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { withSelectedOption } from '@/utils/lists'

export interface ChosenTenant {
  id: string
  name: string
}

interface TenantSelectProps {
  value: ChosenTenant | null
  onValueChange: (tenant: ChosenTenant | null) => void
}

const toOption = ({ id, name, city }: ListedTenant) => ({ value: id, label: name, subLabel: city || '-' })

export function TenantSelect({ value, onValueChange }: TenantSelectProps) {
  const { options, list, find } = useRecordSearch(calledTenantSource, value?.id ?? '', toOption)
  return (
    <SearchableSelect
      {...list}
      aria-label="İşletme"
      placeholder="İşletme ara (en az 2 harf)"
      clearLabel="İşletme filtresini kaldır"
      emptyMessage="Sonuç yok"
      options={withSelectedOption(options, list.value, value?.name)}
      onChange={id => {
        // If `find` has no record for the id, the choice becomes null, so the parent never gets an
        // id without its name.
        const chosen = find(id)
        onValueChange(chosen ? { id, name: chosen.name } : null)
      }}
    />
  )
}
