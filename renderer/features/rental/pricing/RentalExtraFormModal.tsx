/*
 * Creates or edits an extra that can be rented along with a vehicle, in a dialog. Values start
 * from the record or from defaults, are held by the form, and go to save.run on submit. Only the
 * stock needs converting on the way, because its field exists just while the stock is limited.
 */
import { type RentalExtra, type RentalExtraInput, rentalExtrasApi } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { EXTRA_PRICING_MODEL_LABELS, ExtraPricingModel } from '@/services/enums/rentacar'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { NumberInput } from '../NumberInput'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'

export function RentalExtraFormModal({ record, onClose }: RecordFormProps<RentalExtra>) {
  // The spread passes the whole API object, including the delete that the list uses. Name and
  // onClose stand after it, so nothing in that object can replace them.
  const save = useRecordSave<RentalExtraInput>({ id: record?.id, ...rentalExtrasApi, name: 'Ek hizmet', onClose })
  const form = useForm({
    initialValues: {
      name: record?.name ?? '',
      pricingModel: record?.pricingModel ?? ExtraPricingModel.PerDay,
      price: record?.price ?? 0,
      maxQuantity: record?.maxQuantity ?? 1,
      isStockLimited: record?.isStockLimited ?? false,
      availableStock: record?.availableStock ?? null,
      isActive: record?.isActive ?? true,
    },
    units: ['pricingModel'],
    // The tick box decides what becomes of the stock. With a limit, an empty field is sent as 0.
    // Without one, undefined is sent even if a number was typed: enter 5, clear the box, and the 5
    // isn't saved.
    onSubmit: values =>
      save.run({ ...values, availableStock: values.isStockLimited ? (values.availableStock ?? 0) : undefined }),
  })
  // Clearing the stock box only takes the field off the screen and doesn't reset its value, which
  // is why the submit handler has to drop it. The price and the quantity are plain numbers and use
  // numberField; the stock may be null and uses form.control.
  return (
    <RecordDialog
      title={record ? 'Ek Hizmeti Düzenle' : 'Yeni Ek Hizmet'}
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Ad" required className="col-span-full">
          <TextInput placeholder="örn: Bebek Koltuğu" {...form.field('name')} />
        </FormField>
        <FormField label="Fiyatlandırma">
          <SelectInput
            options={toSelectOptions(EXTRA_PRICING_MODEL_LABELS)}
            {...form.field('pricingModel')}
            onChange={form.handleNumberChange('pricingModel')}
          />
        </FormField>
        <FormField label="Fiyat / Oran" required>
          <MoneyInput {...numberField(form, 'price')} />
        </FormField>
        <FormField label="Maksimum Adet">
          <NumberInput min={1} {...numberField(form, 'maxQuantity')} />
        </FormField>
        {form.values.isStockLimited && (
          <FormField label="Mevcut Stok">
            <MoneyInput decimals={0} {...form.control('availableStock')} />
          </FormField>
        )}
        <div className="col-span-full flex flex-wrap gap-x-6 gap-y-2">
          <Checkbox checked={form.values.isStockLimited} onChange={form.handleChange('isStockLimited')}>
            Stok Sınırlı
          </Checkbox>
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        </div>
      </div>
    </RecordDialog>
  )
}
