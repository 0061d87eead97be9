import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { allCustomersQuery, type Customer } from '@/services/api/customers'
import { allProductsQuery, type Product } from '@/services/api/products'
import { allSuppliersQuery, type Supplier } from '@/services/api/suppliers'
import { StockDocumentType as Type } from '@/services/enums/stock'
import { Button } from '@/ui/Button'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { useRecordChoice } from '@/ui/RecordChoice'
import { SearchableSelect, type SelectOption } from '@/ui/SearchableSelect'

export const NO_PIVOT_FILTERS = { documentType: '', supplierId: '', customerId: '', productId: '' }
type Filters = typeof NO_PIVOT_FILTERS

const TYPES = (
  [
    [Type.Purchase, 'Satın Alma'],
    [Type.Sale, 'Satış'],
    [Type.CustomerReturn, 'Müşteri İadesi'],
    [Type.SupplierReturn, 'Tedarikçi İadesi'],
    [Type.AdjustmentIn, 'Düzeltme (+)'],
    [Type.AdjustmentOut, 'Düzeltme (-)'],
    [Type.Waste, 'Fire/Zayi'],
    [Type.InternalUse, 'Dahili Kullanım'],
  ] as const
).map(([value, label]) => ({ value: String(value), label }))

interface PivotFiltersProps {
  values: Filters
  onChange: (change: Partial<Filters>) => void
  onClear: () => void
}

export const PivotFilters = ({ values, onChange, onClear }: PivotFiltersProps) => (
  <search className="flex flex-wrap items-end gap-3">
    <FilterSelect
      label="Belge Tipi"
      className="w-44"
      options={TYPES}
      value={values.documentType}
      onChange={documentType => onChange({ documentType })}
    />
    <RecordFilter
      label="Tedarikçi"
      query={allSuppliersQuery()}
      toOption={supplierOption}
      value={values.supplierId}
      onChange={supplierId => onChange({ supplierId })}
    />
    <RecordFilter
      label="Müşteri"
      query={allCustomersQuery()}
      toOption={customerOption}
      value={values.customerId}
      onChange={customerId => onChange({ customerId })}
    />
    <RecordFilter
      label="Ürün"
      query={allProductsQuery({ withPassive: true })}
      toOption={productOption}
      value={values.productId}
      onChange={productId => onChange({ productId })}
    />
    <Button look="secondary" onClick={onClear}>
      Temizle
    </Button>
  </search>
)

const supplierOption = ({ id, name }: Supplier) => ({ value: id, label: name })
const customerOption = ({ id, fullName, firstName, lastName }: Customer) => ({
  value: id,
  label: fullName || `${firstName ?? ''} ${lastName ?? ''}`.trim(),
})
const productOption = ({ id, name }: Product) => ({ value: id, label: name })

interface RecordFilterProps<Row extends { id: string }, Key extends QueryKey> {
  label: string
  query: UseQueryOptions<Row[], Error, Row[], Key>
  toOption: (row: Row) => SelectOption
  value: string
  onChange: (id: string) => void
}

function RecordFilter<Row extends { id: string }, Key extends QueryKey>({
  label,
  query,
  toOption,
  value,
  onChange,
}: RecordFilterProps<Row, Key>) {
  const { options, list } = useRecordChoice(query, value, toOption)
  return (
    <FormField label={label} className="w-52">
      <SearchableSelect {...list} options={options} placeholder="Tümü" onChange={onChange} />
    </FormField>
  )
}
