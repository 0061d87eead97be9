/*
 * Adds or edits a vehicle class in a dialog. The form starts from the stored record or from
 * defaults, and submitting passes its values to the shared record save, which picks create or
 * update by the record's id. Unlike the branch form it needs no separate conversion functions, as
 * just two of its fields are optional texts.
 */
import { type VehicleClass, type VehicleClassInput, vehicleClassesApi } from '@/services/api/rentacar'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { NumberInput } from '../NumberInput'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'

export function VehicleClassFormModal({ record, onClose }: RecordFormProps<VehicleClass>) {
  const save = useRecordSave<VehicleClassInput>({ id: record?.id, ...vehicleClassesApi, name: 'Araç sınıfı', onClose })
  // A new class starts active with sort order 0. Because of the ??, a stored false or 0 survives
  // editing, and missing texts become empty strings for the inputs.
  const form = useForm({
    initialValues: {
      name: record?.name ?? '',
      code: record?.code ?? '',
      description: record?.description ?? '',
      iconUrl: record?.iconUrl ?? '',
      sortOrder: record?.sortOrder ?? 0,
      isActive: record?.isActive ?? true,
    },
    // The two optional texts are taken out so that an emptied one is sent as undefined and not as
    // "". Name, code, sort order and the active flag go out as they are.
    onSubmit: ({ description, iconUrl, ...values }) =>
      save.run({ ...values, description: description || undefined, iconUrl: iconUrl || undefined }),
  })
  return (
    <RecordDialog
      title={record ? 'Sınıfı Düzenle' : 'Yeni Araç Sınıfı'}
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Sınıf Adı" required>
          <TextInput placeholder="örn: SUV" {...form.field('name')} />
        </FormField>
        <FormField label="Kod" required>
          <TextInput placeholder="örn: SUV" {...form.field('code')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={3} {...form.field('description')} />
        </FormField>
        <FormField label="İkon URL">
          <TextInput {...form.field('iconUrl')} />
        </FormField>
        <FormField label="Sıralama">
          <NumberInput {...numberField(form, 'sortOrder')} />
        </FormField>
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
