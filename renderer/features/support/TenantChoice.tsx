/*
 * Connects the tenant source to a searchable select: the current id goes into useRecordSearch,
 * which supplies the options and the list's props, and a choice goes back through onChange to the
 * caller, who owns the value.
 */
import { tenantOption, tenantSource } from '@/services/api/tenants'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'

/** Chooses one business. An empty text stands for all. */
export function TenantChoice({ value, onChange }: { value: string; onChange: (tenantId: string) => void }) {
  // `list` is spread first in the select, so the props written after it win over its own of the
  // same name.
  const { options, list } = useRecordSearch(tenantSource, value, tenantOption)
  return (
    <SearchableSelect
      {...list}
      placeholder="Tüm işletmeler"
      emptyMessage="İşletme bulunamadı"
      options={options}
      onChange={onChange}
    />
  )
}
