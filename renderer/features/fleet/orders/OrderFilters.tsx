import { queryOptions } from '@tanstack/react-query'
import { useMemo } from 'react'
import { tenantsApi } from '@/services/api/tenants'
import { COURIER_ORDER_STATUS_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { fetchAll } from '@/services/lists'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { useChoices } from '@/ui/useChoices'
import type { FleetOrderList } from '../FleetOrdersPage'

export const STATUS_OPTIONS = toSelectOptions(COURIER_ORDER_STATUS_LABELS)

const restaurantChoicesQuery = () =>
  queryOptions({
    queryKey: ['fleet-orders-tenant-options'],
    queryFn: () => fetchAll((pageNumber, pageSize) => tenantsApi.getAll({ pageNumber, pageSize })),
    meta: { shows: ['businesses'] },
    staleTime: 5 * 60_000,
  })

export function OrderFilters({ list }: { list: FleetOrderList }) {
  const { filters, setFilters } = list
  const restaurants = useChoices(restaurantChoicesQuery(), filters.tenantId)
  const options = useMemo(
    () => restaurants.rows.map(({ id, name, district }) => ({ value: id, label: name, subLabel: district })),
    [restaurants.rows],
  )
  return (
    <div className="mb-4 grid grid-cols-2 items-end gap-3 cw-sm:grid-cols-4 cw-lg:grid-cols-[2fr_1fr_1fr_1fr_1fr_auto]">
      <FormField label="Arama" className="col-span-2 cw-lg:col-span-1">
        <TextInput
          type="search"
          placeholder="Sipariş no, müşteri, telefon, adres..."
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
      </FormField>
      <FilterSelect
        label="Durum"
        all="Tüm durumlar"
        options={STATUS_OPTIONS}
        value={filters.status}
        onChange={status => setFilters({ status })}
      />
      <FormField label="Restoran">
        <SearchableSelect
          {...restaurants.list}
          options={options}
          placeholder="Tüm restoranlar"
          onChange={tenantId => setFilters({ tenantId })}
        />
      </FormField>
      <PeriodFilter list={list} onClear={list.clear} />
    </div>
  )
}
