import { tenantOption, tenantSource } from '@/services/api/tenants'
import { COURIER_ORDER_STATUS_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextInput } from '@/ui/TextInput'
import { useRecordSearch } from '@/ui/useRecordSearch'
import type { FleetOrderList } from '../FleetOrdersPage'

export const STATUS_OPTIONS = toSelectOptions(COURIER_ORDER_STATUS_LABELS)

export function OrderFilters({ list }: { list: FleetOrderList }) {
  const { filters, setFilters } = list
  const restaurants = useRecordSearch(tenantSource, filters.tenantId, tenantOption)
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
          options={restaurants.options}
          placeholder="Tüm restoranlar"
          onChange={tenantId => setFilters({ tenantId })}
        />
      </FormField>
      <PeriodFilter list={list} onClear={list.clear} />
    </div>
  )
}
