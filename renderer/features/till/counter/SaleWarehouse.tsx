import { useQuery } from '@tanstack/react-query'
import { activeWarehousesQuery } from '@/services/api/warehouses'
import { SearchableSelect } from '@/ui/SearchableSelect'

interface SaleWarehouseProps {
  value: string
  onChange: (warehouseId: string) => void
}

export function SaleWarehouse({ value, onChange }: SaleWarehouseProps) {
  const { data: warehouses = [] } = useQuery(activeWarehousesQuery())
  return (
    <SearchableSelect
      className="min-w-0 flex-1"
      aria-label="Depo"
      placeholder="Depo (varsayılan)"
      emptyMessage="Depo bulunamadı"
      options={warehouses.map(({ id, name, code }) => ({ value: id, label: name, subLabel: code }))}
      value={value}
      onChange={onChange}
    />
  )
}
