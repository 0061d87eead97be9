/*
 * Shows the dialog that creates a partner or edits the given one. Values pass from `valuesOf` into
 * the form and on submit through `toInput` to `saveRecord`. Whether the partner is active can be
 * changed only on an existing record: the checkbox and the field in the request both depend on
 * `partner`, and the two conditions have to stay in step.
 */
import { type ConsultingPartner, consultingPartnersApi, saveRecord } from '@/services/api/consulting'
import { ConsultingPartnerType, PARTNER_TYPE_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { textOrNull } from '@/utils/text'
import { consultingErrorText } from '../errorText'

/**
 * Built once on load. The select works with text, so `valuesOf` and `toInput` convert the type
 * between number and string.
 */
const TYPE_OPTIONS = toSelectOptions(PARTNER_TYPE_LABELS)

/**
 * A new partner starts with the type `Other`, as active and without a commission rate. That rate
 * is null and not 0, so that "not agreed" and "no commission" stay different.
 */
const valuesOf = (partner?: ConsultingPartner) => ({
  name: partner?.name ?? '',
  partnerType: String(partner?.partnerType ?? ConsultingPartnerType.Other),
  country: partner?.country ?? '',
  city: partner?.city ?? '',
  contactPerson: partner?.contactPerson ?? '',
  phone: partner?.phone ?? '',
  email: partner?.email ?? '',
  website: partner?.website ?? '',
  address: partner?.address ?? '',
  commissionRate: partner?.commissionRate ?? null,
  notes: partner?.notes ?? '',
  isActive: partner?.isActive ?? true,
})

/**
 * Leaves out `isActive`, which the submit handler adds for an existing partner. The commission
 * rate is passed on as it is, so 0 is sent as 0 and an empty field as null.
 */
const toInput = (values: ReturnType<typeof valuesOf>) => ({
  name: values.name.trim(),
  partnerType: Number(values.partnerType),
  country: textOrNull(values.country),
  city: textOrNull(values.city),
  contactPerson: textOrNull(values.contactPerson),
  phone: textOrNull(values.phone),
  email: textOrNull(values.email),
  website: textOrNull(values.website),
  address: textOrNull(values.address),
  commissionRate: values.commissionRate,
  notes: textOrNull(values.notes),
})

interface ConsultingPartnerModalProps {
  /** Undefined for a new record. */
  partner?: ConsultingPartner
  /**
   * Used for dismissing the dialog and also handed to `save`.
   */
  onClose: () => void
}

export function ConsultingPartnerModal({ partner, onClose }: ConsultingPartnerModalProps) {
  const save = useWrite({
    // The id is undefined for a new partner. The input is typed only as `object`, so the compiler
    // doesn't compare its fields with the API here: names in `toInput` have to be right by
    // themselves.
    send: (input: object, { idempotencyKey }) => saveRecord(consultingPartnersApi, partner?.id, input, idempotencyKey),
    changes: ['cases'],
    done: partner ? 'Partner güncellendi' : 'Partner oluşturuldu',
    failed: 'Partner kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  // Two kinds of checks apply. The rule for the commission rate, a percentage with 100 as its
  // maximum, reports through `form.errors`, which the rate's `FormField` shows beside the input.
  // The name is checked by `refuse`.
  const form = useForm({
    initialValues: valuesOf(partner),
    validationRules: { commissionRate: [validators.max(100)] },
    // Checks the trimmed name, the same text that `toInput` sends, so spaces alone don't count as
    // a name.
    refuse: ({ name }) => (name.trim() ? undefined : 'Kurum adı zorunludur'),
    // For a new partner the second spread is of undefined, which adds nothing, so the request has
    // no `isActive` at all. For an existing one it adds the checkbox's value, false included.
    onSubmit: values => save.run({ ...toInput(values), ...(partner && { isActive: values.isActive }) }),
  })
  // The "Aktif" checkbox is left out for a new partner, whose request wouldn't carry its value.
  return (
    <RecordDialog
      title={partner ? 'Partneri Düzenle' : 'Yeni Partner'}
      size="lg"
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Kurum Adı" required className="col-span-full">
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Tür">
          <SelectInput options={TYPE_OPTIONS} {...form.field('partnerType')} />
        </FormField>
        <FormField label="Ülke">
          <TextInput {...form.field('country')} />
        </FormField>
        <FormField label="Şehir">
          <TextInput {...form.field('city')} />
        </FormField>
        <FormField label="Yetkili Kişi">
          <TextInput {...form.field('contactPerson')} />
        </FormField>
        <FormField label="Komisyon Oranı (%)" error={form.errors.commissionRate}>
          <MoneyInput {...form.control('commissionRate')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput type="tel" {...form.field('phone')} />
        </FormField>
        <FormField label="E-posta">
          <TextInput type="email" {...form.field('email')} />
        </FormField>
        <FormField label="Web Sitesi">
          <TextInput type="url" placeholder="https://" {...form.field('website')} />
        </FormField>
        <FormField label="Adres" className="col-span-full">
          <TextArea rows={2} {...form.field('address')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
        {partner && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
