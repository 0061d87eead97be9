import { withCode } from '@/features/products/useProductChoice'
import { useSupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import { customerOption, customerSource } from '@/services/api/customers'
import { anyProductSource } from '@/services/api/products'
import { StockDocumentType as Type } from '@/services/enums/stock'
import { Button } from '@/ui/Button'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { type ChoiceList, SearchableSelect, type SelectOption } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'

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
      choice={useSupplierChoice(values.supplierId)}
      onChange={supplierId => onChange({ supplierId })}
    />
    <RecordFilter
      label="Müşteri"
      choice={useRecordSearch(customerSource, values.customerId, customerOption)}
      onChange={customerId => onChange({ customerId })}
    />
    <RecordFilter
      label="Ürün"
      choice={useRecordSearch(anyProductSource, values.productId, withCode)}
      onChange={productId => onChange({ productId })}
    />
    <Button look="secondary" onClick={onClear}>
      Temizle
    </Button>
  </search>
)

interface RecordFilterProps {
  label: string
  choice: { options: readonly SelectOption[]; list: ChoiceList }
  onChange: (id: string) => void
}

const RecordFilter = ({ label, choice: { options, list }, onChange }: RecordFilterProps) => (
  <FormField label={label} className="w-52">
    <SearchableSelect {...list} options={options} placeholder="Tümü" onChange={onChange} />
  </FormField>
)
