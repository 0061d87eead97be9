/*
 * Edits a rental campaign or creates a new one, depending on whether `record` is given.
 * `firstValues` fills the form from the record or from defaults, and on submit the form's values
 * are turned into the API's input and passed to `save.run`. RecordDialog gets both the form and
 * the save object, so it can tie the fields to the progress of saving.
 */
import { type RentalCampaign, type RentalCampaignInput, rentalCampaignsApi } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { RENTAL_DISCOUNT_TYPE_LABELS, RentalDiscountType } from '@/services/enums/rentacar'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { NumberInput } from '../NumberInput'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'

/**
 * Length in days proposed for a new campaign; an existing one keeps its own end date.
 */
const USUAL_DAYS = 7

/**
 * Gives each field a defined value, because the inputs are controlled by the form. Stored dates
 * are cut to their first ten characters, the year, month and day that a date field works with. New
 * ones use the local calendar: opened on the 3rd, the form proposes the 3rd to the 10th. Both
 * dates come from the one `now`, so they can't fall on either side of midnight. `??` keeps a
 * stored 0 or `false` instead of replacing it with the default.
 */
const firstValues = (campaign?: RentalCampaign, now = new Date()) => ({
  title: campaign?.title ?? '',
  description: campaign?.description ?? '',
  promoCode: campaign?.promoCode ?? '',
  discountType: campaign?.discountType ?? RentalDiscountType.Percentage,
  discountValue: campaign?.discountValue ?? 0,
  minRentalDays: campaign?.minRentalDays ?? 0,
  startDate: campaign?.startDate.slice(0, 10) ?? toLocalIsoDate(now),
  endDate: campaign?.endDate.slice(0, 10) ?? toLocalIsoDate(addLocalDays(now, USUAL_DAYS)),
  usageLimit: campaign?.usageLimit ?? null,
  isActive: campaign?.isActive ?? true,
})

/**
 * For the discount type, `onChange` must come after the spread of `form.field`, since the later
 * prop wins. It stores a number where a select gives text, and the card compares the type with a
 * numeric enum.
 */
export function RentalCampaignFormModal({ record, onClose }: RecordFormProps<RentalCampaign>) {
  // The id is undefined for a new campaign. Spreading the API object hands its functions to the
  // hook, so their names have to match what the hook expects.
  const save = useRecordSave<RentalCampaignInput>({ id: record?.id, ...rentalCampaignsApi, name: 'Kampanya', onClose })
  const form = useForm({
    initialValues: firstValues(record),
    units: ['discountValue', 'startDate'],
    // Empty optional fields leave the form as `undefined`. The texts use `||` because their empty
    // value is '', while the limit uses `??`: null becomes `undefined`, but a typed 0 is sent as
    // 0. The other values go through unchanged.
    onSubmit: ({ description, promoCode, usageLimit, ...values }) =>
      save.run({
        ...values,
        description: description || undefined,
        promoCode: promoCode || undefined,
        usageLimit: usageLimit ?? undefined,
      }),
  })
  return (
    <RecordDialog
      title={record ? 'Kampanyayı Düzenle' : 'Yeni Kampanya'}
      size="xl"
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Kampanya Adı" required className="col-span-full">
          <TextInput {...form.field('title')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Promosyon Kodu">
          <TextInput {...form.field('promoCode')} />
        </FormField>
        <FormField label="İndirim Tipi">
          <SelectInput
            options={toSelectOptions(RENTAL_DISCOUNT_TYPE_LABELS)}
            {...form.field('discountType')}
            onChange={form.handleNumberChange('discountType')}
          />
        </FormField>
        <FormField label="İndirim Değeri" required>
          <MoneyInput {...numberField(form, 'discountValue')} />
        </FormField>
        <FormField label="Min. Kiralama Günü">
          <NumberInput {...numberField(form, 'minRentalDays')} />
        </FormField>
        <FormField label="Başlangıç" required>
          <DateInput {...form.control('startDate')} />
        </FormField>
        <FormField label="Bitiş" required>
          <DateInput {...form.control('endDate')} />
        </FormField>
        <FormField label="Kullanım Limiti (opsiyonel)">
          <MoneyInput decimals={0} {...form.control('usageLimit')} />
        </FormField>
        <Checkbox className="self-end" checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
