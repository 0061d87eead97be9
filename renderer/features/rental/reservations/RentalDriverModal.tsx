/*
 * Adds one driver to an existing reservation. The form holds plain strings and a flag; on submit
 * toDriver turns them into the request, and useWrite sends it, reports the outcome and is given
 * onClose for closing the dialog.
 */
import { type RentalDriver, rentalReservationsApi } from '@/services/api/rentacar'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { IdNumberInput } from '@/ui/IdNumberInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/**
 * Blank start values, and also the source of the form's type: toDriver takes typeof NEW_DRIVER, so
 * a new field has to be added in both places. Text fields start as '' because controlled inputs
 * need a string.
 */
const NEW_DRIVER = {
  fullName: '',
  tckn: '',
  phone: '',
  licenseNo: '',
  licenseClass: '',
  licenseExpiry: '',
  isPrimary: false,
}

/**
 * Optional fields left blank become undefined, which JSON leaves out, so the server doesn't
 * receive an empty string as a licence number or expiry date. A tckn of '' is dropped, for
 * example. The name is passed on as it is, because the form marks it as required.
 */
const toDriver = (values: typeof NEW_DRIVER): RentalDriver => ({
  fullName: values.fullName,
  tckn: values.tckn || undefined,
  phone: values.phone || undefined,
  licenseNo: values.licenseNo || undefined,
  licenseClass: values.licenseClass || undefined,
  licenseExpiry: values.licenseExpiry || undefined,
  isPrimary: values.isPrimary,
})

interface RentalDriverModalProps {
  reservationId: string
  onClose: () => void
}

export function RentalDriverModal({ reservationId, onClose }: RentalDriverModalProps) {
  // The idempotency key comes from useWrite and must be passed on with the driver. It lets a
  // repeated request be recognised as the same one, so that a retry doesn't add the driver twice.
  const save = useWrite({
    send: (driver: RentalDriver, { idempotencyKey }) =>
      rentalReservationsApi.addDriver(reservationId, driver, idempotencyKey),
    changes: ['vehicles'],
    done: 'Sürücü eklendi',
    failed: 'Sürücü eklenirken hata oluştu',
    onClose,
  })
  // The dialog gets both objects: form for the values and submitting, save for the state of the
  // write.
  const form = useForm({ initialValues: NEW_DRIVER, onSubmit: values => save.run(toDriver(values)) })
  return (
    <RecordDialog
      isFinal
      title="Sürücü Ekle"
      size="lg"
      showCloseButton={false}
      submitLabel="Ekle"
      savingLabel="..."
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Ad Soyad" required className="col-span-full">
          <TextInput {...form.field('fullName')} />
        </FormField>
        <FormField label="TCKN">
          <IdNumberInput maxLength={11} {...form.field('tckn')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput {...form.field('phone')} />
        </FormField>
        <FormField label="Ehliyet No">
          <TextInput {...form.field('licenseNo')} />
        </FormField>
        <FormField label="Ehliyet Sınıfı">
          <TextInput {...form.field('licenseClass')} />
        </FormField>
        <FormField label="Ehliyet Bitiş">
          <DateInput {...form.control('licenseExpiry')} />
        </FormField>
        <Checkbox className="self-end" checked={form.values.isPrimary} onChange={form.handleChange('isPrimary')}>
          Ana Sürücü
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
