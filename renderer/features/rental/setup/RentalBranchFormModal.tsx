/*
 * Adds or edits a rental branch in a dialog. A stored branch or the defaults become form values
 * without undefined, the fields edit them, and toInput turns emptied optional fields back into
 * undefined for the request. Whether the save creates or updates depends on the id of the given
 * record.
 */
import { type RentalBranch, type RentalBranchInput, rentalBranchesApi } from '@/services/api/rentacar'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { NumberInput } from '../NumberInput'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'

/**
 * Used for both cases: without a branch every field gets its default, and a new one starts as
 * active and as a point for pickup and drop-off. The ?? keeps a stored false, which || would turn
 * back into true.
 */
const firstValues = (branch?: RentalBranch) => ({
  name: branch?.name ?? '',
  address: branch?.address ?? '',
  city: branch?.city ?? '',
  district: branch?.district ?? '',
  phone: branch?.phone ?? '',
  workingHours: branch?.workingHours ?? '',
  latitude: branch?.latitude ?? null,
  longitude: branch?.longitude ?? null,
  isPickupPoint: branch?.isPickupPoint ?? true,
  isDropoffPoint: branch?.isDropoffPoint ?? true,
  isActive: branch?.isActive ?? true,
})

/**
 * The name and the three flags pass through the spread unchanged. Coordinates use ?? instead of
 * ||, because 0 is a valid latitude or longitude and must not be dropped, whereas null means that
 * none was entered.
 */
const toInput = (values: ReturnType<typeof firstValues>): RentalBranchInput => ({
  ...values,
  address: values.address || undefined,
  city: values.city || undefined,
  district: values.district || undefined,
  phone: values.phone || undefined,
  workingHours: values.workingHours || undefined,
  latitude: values.latitude ?? undefined,
  longitude: values.longitude ?? undefined,
})

/**
 * Each pair holds a form field and its label, in the order shown. The const assertion keeps the
 * field names literal, so that form.values[name] is typed as a boolean; with plain strings the
 * checkboxes below would not type-check.
 */
const FLAGS = [
  ['isPickupPoint', 'Teslim Alma Noktası'],
  ['isDropoffPoint', 'Teslim Etme Noktası'],
  ['isActive', 'Aktif'],
] as const

export function RentalBranchFormModal({ record, onClose }: RecordFormProps<RentalBranch>) {
  // The spread supplies create and update. Without a record the id is undefined, so create runs
  // and the toast reads "Lokasyon oluşturuldu"; with one, update runs for that id.
  const save = useRecordSave<RentalBranchInput>({ id: record?.id, ...rentalBranchesApi, name: 'Lokasyon', onClose })
  const form = useForm({
    initialValues: firstValues(record),
    units: ['city', 'latitude'],
    onSubmit: values => save.run(toInput(values)),
  })
  return (
    <RecordDialog
      title={record ? 'Lokasyonu Düzenle' : 'Yeni Lokasyon'}
      size="xl"
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Lokasyon Adı" required className="col-span-full">
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Adres" className="col-span-full">
          <TextArea rows={2} {...form.field('address')} />
        </FormField>
        <FormField label="İl">
          <TextInput {...form.field('city')} />
        </FormField>
        <FormField label="İlçe">
          <TextInput {...form.field('district')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput {...form.field('phone')} />
        </FormField>
        <FormField label="Çalışma Saatleri">
          <TextInput placeholder="08:00 - 20:00" {...form.field('workingHours')} />
        </FormField>
        <FormField label="Enlem">
          <NumberInput step="any" {...form.control('latitude')} />
        </FormField>
        <FormField label="Boylam">
          <NumberInput step="any" {...form.control('longitude')} />
        </FormField>
        <div className="col-span-full flex flex-wrap gap-x-6 gap-y-2">
          {FLAGS.map(([name, label]) => (
            <Checkbox key={name} checked={form.values[name]} onChange={form.handleChange(name)}>
              {label}
            </Checkbox>
          ))}
        </div>
      </div>
    </RecordDialog>
  )
}
