/*
 * Collects the details of a new courier and sends them as one create request. The form starts from
 * NEW_COURIER and keeps a value for each of the three pay kinds, although only the one that fits
 * the chosen employment type is on screen. On submit the values pass through newCourierRequest,
 * which reduces them to that one pay value, and then go to the write hook. RecordDialog receives
 * both the form and the write, so input, saving state and closing meet there.
 */
import { couriersApi, type NewCourier } from '@/services/api/couriers'
import { COURIER_TYPE_LABELS, COURIER_VEHICLE_LABELS, EMPLOYMENT_TYPE_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { type CourierForm, NEW_COURIER, newCourierRequest, PAY_FIELDS } from './newCourier'

/** The e-mail address and password entered here are the courier's login on the phone. */
export function NewCourierDialog({ onClose }: { onClose: () => void }) {
  // The idempotency key travels with the request, so that a repeated send can be recognised as the
  // same creation instead of adding a second courier.
  const create = useWrite({
    send: (data: NewCourier, { idempotencyKey }) => couriersApi.createCourier(data, idempotencyKey),
    changes: ['couriers'],
    failed: 'Kurye eklenirken hata olustu. Lutfen bilgileri kontrol edip tekrar deneyin.',
    onClose,
  })
  // Only these four fields have rules. The remaining ones may stay empty and are sent as they are.
  const form = useForm<CourierForm>({
    initialValues: NEW_COURIER,
    validationRules: {
      email: [validators.required(), validators.email()],
      password: [validators.required(), validators.minLength(8)],
      firstName: [validators.required()],
      lastName: [validators.required()],
    },
    onSubmit: values => create.run(newCourierRequest(values)),
  })
  // The required flag only affects how the label is presented. What makes a name mandatory is its
  // entry in validationRules, so the two have to be changed together.
  const text = (
    name:
      | 'firstName'
      | 'lastName'
      | 'phone'
      | 'vehiclePlate'
      | 'vehicleModel'
      | 'identityNumber'
      | 'licenseNumber'
      | 'bankIBAN',
    label: string,
    required = false,
  ) => (
    <FormField label={label} required={required} error={form.errors[name]}>
      <TextInput {...form.field(name)} />
    </FormField>
  )
  // The select works with strings while the form holds numeric enum values, hence String() on the
  // way in and handleNumberChange on the way out.
  const choice = (
    name: 'courierType' | 'employmentType' | 'vehicleType',
    label: string,
    labels: Record<number, string>,
  ) => (
    <FormField label={label}>
      <SelectInput
        options={toSelectOptions(labels)}
        value={String(form.values[name])}
        onChange={form.handleNumberChange(name)}
      />
    </FormField>
  )
  // Looked up on each render, so choosing another employment type swaps the pay input at once. The
  // key on that field makes React mount a fresh input instead of reusing the one of the previous
  // pay kind.
  const pay = PAY_FIELDS[form.values.employmentType]
  return (
    <RecordDialog
      isFinal
      title="Kurye Ekle"
      size="3xl"
      submitLabel="Kurye Ekle"
      savingLabel="Ekleniyor..."
      cancelLabel="Iptal"
      noValidate
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-6 [&>*]:col-span-2">
        <FormField label="E-posta" required error={form.errors.email} className="col-span-3!">
          <TextInput type="email" autoComplete="off" {...form.field('email')} />
        </FormField>
        <FormField label="Sifre (en az 8 karakter)" required error={form.errors.password} className="col-span-3!">
          <TextInput type="password" autoComplete="new-password" {...form.field('password')} />
        </FormField>
        {text('firstName', 'Ad', true)}
        {text('lastName', 'Soyad', true)}
        {text('phone', 'Telefon')}
        {choice('courierType', 'Kurye Tipi', COURIER_TYPE_LABELS)}
        {choice('employmentType', 'Calisma Tipi', EMPLOYMENT_TYPE_LABELS)}
        {choice('vehicleType', 'Arac Tipi', COURIER_VEHICLE_LABELS)}
        {text('vehiclePlate', 'Plaka')}
        {text('vehicleModel', 'Arac Model')}
        <FormField key={pay.name} label={pay.label}>
          <MoneyInput {...form.control(pay.name)} />
        </FormField>
        {text('identityNumber', 'TC Kimlik No')}
        {text('licenseNumber', 'Ehliyet No')}
        {text('bankIBAN', 'IBAN')}
      </div>
    </RecordDialog>
  )
}
