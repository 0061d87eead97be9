/*
 * Edits the item's price, cost, position and display switches directly in the shared form. It
 * holds no state of its own; the parent decides whether the cost is locked, and the values decide
 * whether the active switch and its warning appear.
 */
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { type ItemFieldsProps, isNew } from './itemForm'

interface PriceAndPlaceProps extends ItemFieldsProps {
  /** True if the server computes the cost from the recipe. */
  isCostLocked: boolean
}

/**
 * Locking only disables the cost input and adds the hint. The value stays in the form and remains
 * visible.
 */
export function PriceAndPlace({ form, isCostLocked }: PriceAndPlaceProps) {
  const { values, handleChange, setValue } = form
  // A cleared cost or position is stored as 0, and emptyWhenZero shows that 0 as an empty field.
  // The price is bound through form.control without such a fallback and is marked as required
  // while isNew holds. The isActive flag has three cases: undefined shows neither checkbox nor
  // warning, true only the checkbox, and false both. The warning therefore tests for false itself;
  // a plain negation would also show it when the flag is undefined.
  return (
    <div className="space-y-3">
      <div className="grid gap-4 cw-xs:grid-cols-3">
        <FormField label="Fiyat (₺)" required={isNew(values)}>
          <MoneyInput placeholder="0,00" {...form.control('price')} />
        </FormField>
        <FormField
          label="Maliyet (₺)"
          hint={isCostLocked ? 'Reçeteli ürünün maliyeti reçeteden hesaplanır' : undefined}
        >
          <MoneyInput
            emptyWhenZero
            placeholder="0,00"
            disabled={isCostLocked}
            value={values.cost}
            onValueChange={cost => setValue('cost', cost ?? 0)}
          />
        </FormField>
        <FormField label="Sıralama">
          <MoneyInput
            emptyWhenZero
            placeholder="0"
            decimals={0}
            value={values.displayOrder}
            onValueChange={displayOrder => setValue('displayOrder', displayOrder ?? 0)}
          />
        </FormField>
      </div>
      <div className="grid gap-2 cw-sm:grid-cols-2">
        <Checkbox checked={values.showPrice} onChange={handleChange('showPrice')}>
          Fiyatı Göster
        </Checkbox>
        {values.isActive !== undefined && (
          <Checkbox checked={values.isActive} onChange={handleChange('isActive')}>
            Aktif <span className="text-faint text-sm">(QR menüde ve POS'ta görünür)</span>
          </Checkbox>
        )}
        <Checkbox checked={values.showExtraIngredients} onChange={handleChange('showExtraIngredients')}>
          Ekstra Malzeme Göster
        </Checkbox>
        <Checkbox checked={values.showRemovableIngredients} onChange={handleChange('showRemovableIngredients')}>
          Çıkarılabilir Malzeme Göster
        </Checkbox>
      </div>
      {values.isActive === false && (
        <Notice tone="amber">
          Bu ürün pasif: QR menüde ve POS'ta görünmez. Fiyatı kontrol edip "Aktif"i işaretleyin.
        </Notice>
      )}
    </div>
  )
}
