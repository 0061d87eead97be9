import { useQuery, useQueryClient } from '@tanstack/react-query'
import { X } from 'lucide-react'
import { resellersApi } from '@/services/api/resellers'
import { toSelectOptions } from '@/services/enums/options'
import { TENANT_LIST_STATUS_LABELS } from '@/services/enums/users'
import { useIsSystemAdmin } from '@/services/session'
import { refreshSubjects } from '@/services/subjects'
import { Button } from '@/ui/Button'
import { RefreshButton } from '@/ui/RefreshButton'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import type { TenantList } from './TenantsPage'

const STATUS_OPTIONS = toSelectOptions(TENANT_LIST_STATUS_LABELS)

/** The platform's own businesses, which no reseller looks after. */
const HEAD_OFFICE = { value: 'merkez', label: 'Merkez' }

/** Only administrators may read the list of resellers. */
function useResellerOptions() {
  const { data: resellers = [] } = useQuery({
    queryKey: ['resellers-filter-options'],
    queryFn: () => resellersApi.getAll({ pageSize: 100 }),
    select: ({ items }) => items.map(({ id, name }) => ({ value: id, label: name })),
    meta: { shows: ['businesses'] },
    staleTime: 5 * 60_000,
    enabled: useIsSystemAdmin(),
  })
  return [HEAD_OFFICE, ...resellers]
}

export function TenantFilters({ list }: { list: TenantList }) {
  const isSystemAdmin = useIsSystemAdmin()
  const resellers = useResellerOptions()
  const queryClient = useQueryClient()
  return (
    <div className="mb-4 flex flex-wrap gap-3">
      <TextInput
        type="search"
        aria-label="İşletme ara"
        className="max-w-120 flex-1 basis-48"
        placeholder="İşletme adi, email, telefon veya adres ara..."
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
      <SelectInput
        aria-label="Durum"
        className="w-38!"
        placeholder="Tum Durumlar"
        options={STATUS_OPTIONS}
        value={list.filters.status}
        onChange={event => list.setFilters({ status: event.target.value })}
      />
      {isSystemAdmin && (
        <SelectInput
          aria-label="Bayi"
          className="w-38!"
          placeholder="Tüm Bayiler"
          options={resellers}
          value={list.filters.reseller}
          onChange={event => list.setFilters({ reseller: event.target.value })}
        />
      )}
      <RefreshButton
        query={{
          isFetching: list.query.isFetching,
          // Also refreshes the counts above the list.
          refetch: () => refreshSubjects(queryClient, ['businesses']),
        }}
      />
    </div>
  )
}

/** The active filters, each with a button to remove it. */
export function ActiveTenantFilters({ list }: { list: TenantList }) {
  const { filters, searchedFor, setFilters } = list
  const resellers = useResellerOptions()
  const nameOf = (options: readonly { value: string; label: string }[], wanted: string, missing: string) =>
    options.find(({ value }) => value === wanted)?.label ?? missing
  return (
    <div className="mb-4 flex flex-wrap items-center gap-2 text-sm">
      <span className="text-muted">Aktif Filtreler:</span>
      {searchedFor && <FilterTag text={`Arama: "${searchedFor}"`} onRemove={list.clearSearch} />}
      {filters.status && (
        <FilterTag
          text={`Durum: ${nameOf(STATUS_OPTIONS, filters.status, 'Durum')}`}
          onRemove={() => setFilters({ status: '' })}
        />
      )}
      {filters.reseller && (
        <FilterTag
          text={`Bayi: ${nameOf(resellers, filters.reseller, 'Bayi')}`}
          onRemove={() => setFilters({ reseller: '' })}
        />
      )}
      <Button look="quiet" size="sm" onClick={list.clear}>
        Temizle
      </Button>
    </div>
  )
}

const FilterTag = ({ text, onRemove }: { text: string; onRemove: () => void }) => (
  <span
    title={text}
    className="inline-flex min-h-8 max-w-72 items-center gap-1 rounded-full bg-accent-soft pl-3 text-accent-ink"
  >
    <span className="truncate">{text}</span>
    <button
      type="button"
      aria-label={`${text} filtresini kaldır`}
      className="flex size-8 shrink-0 items-center justify-center rounded-full hover:bg-surface"
      onClick={onRemove}
    >
      <X size={14} aria-hidden />
    </button>
  </span>
)
