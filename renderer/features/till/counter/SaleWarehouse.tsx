/*
 * Lets the cashier choose one of the active warehouses by name, with the code in small print; the
 * chosen id is kept by the caller, and without one the placeholder speaks of the default
 * warehouse.
 */
import { activeWarehousesQuery } from '@/services/api/warehouses'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'

interface SaleWarehouseProps {
  value: string
  onChange: (warehouseId: string) => void
}

export function SaleWarehouse({ value, onChange }: SaleWarehouseProps) {
  const { rows, list } = useChoices(activeWarehousesQuery(), value)
  return (
    <SearchableSelect
      {...list}
      className="min-w-0 flex-1"
      aria-label="Depo"
      placeholder="Depo (varsayılan)"
      emptyMessage="Depo bulunamadı"
      options={rows.map(({ id, name, code }) => ({ value: id, label: name, subLabel: code }))}
      onChange={onChange}
    />
  )
}
