/*
 * Renders the price, VAT, unit and stock fields of the product form. The values live in the `form`
 * passed in, and these fields read and write them through its helpers. The component itself adds
 * the list of units and the price including VAT as a hint.
 */
import { useQuery } from '@tanstack/react-query'
import { globalUnitsQuery } from '@/services/api/globalCatalog'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { SelectInput } from '@/ui/SelectInput'
import { lineAmounts } from '@/utils/lineAmounts'
import { withSelectedOption } from '@/utils/lists'
import { formatMoney } from '@/utils/money'
import { VatRateSelect } from '../VatRateSelect'
import type { ProductFieldsProps } from './ProductDetails'

/** Offered until the server's units are loaded. */
const USUAL_UNITS = [
  { value: 'Adet', label: 'Adet' },
  { value: 'Kutu', label: 'Kutu' },
  { value: 'Kg', label: 'Kilogram' },
  { value: 'Lt', label: 'Litre' },
  { value: 'Mt', label: 'Metre' },
]

/**
 * The usual units stand in both while the query is loading and when it returns an empty list. A
 * product's current unit is handed to `withSelectedOption`, so that a unit missing from the list
 * can still be shown as selected.
 */
function useUnitOptions(current: string) {
  const { data: units = [] } = useQuery(globalUnitsQuery())
  // The form stores the short code; the full name appears in the label alone.
  const listed = units.map(({ name, shortCode }) => ({ value: shortCode, label: `${name} (${shortCode})` }))
  return withSelectedOption(listed.length > 0 ? listed : USUAL_UNITS, current)
}

/**
 * `useUnitOptions` is called inside the JSX below but is still a hook, so its field must not
 * become conditional. The active switch is left out for a new product.
 */
export function PriceAndStock({ form, isNew }: ProductFieldsProps & { isNew: boolean }) {
  const { salePrice, vatRate } = form.values
  // The total of a single piece, used for the hint under the sale price: 100 at 20 % reads as 120
  // with VAT. The hint is hidden when price or rate is 0, where it would add nothing.
  const { total } = lineAmounts({ quantity: 1, unitPrice: salePrice, vatRate })
  // `required` is false, because a price of 0 is allowed and shows an empty field, which the browser would refuse.
  return (
    <div className="grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-4">
      <FormField label="Alış Fiyatı" required>
        <MoneyInput required={false} emptyWhenZero placeholder="0,00" {...numberField(form, 'purchasePrice')} />
      </FormField>
      <FormField label="Satış Fiyatı" required hint={salePrice > 0 && vatRate > 0 && `KDV dahil ${formatMoney(total)}`}>
        <MoneyInput required={false} emptyWhenZero placeholder="0,00" {...numberField(form, 'salePrice')} />
      </FormField>
      <FormField label="KDV %">
        <VatRateSelect {...form.control('vatRate')} />
      </FormField>
      <FormField label="Birim">
        <SelectInput options={useUnitOptions(form.values.unit)} {...form.field('unit')} />
      </FormField>
      <FormField label="Min. Stok Seviyesi">
        <MoneyInput decimals={3} {...numberField(form, 'minStockLevel')} />
      </FormField>
      <div className="flex flex-wrap items-end gap-x-6 gap-y-2 pb-2 cw-md:col-span-3">
        <Checkbox checked={form.values.trackStock} onChange={form.handleChange('trackStock')}>
          Stok Takibi
        </Checkbox>
        {!isNew && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </div>
  )
}
