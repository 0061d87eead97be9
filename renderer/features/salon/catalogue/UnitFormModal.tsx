/*
 * Form dialog for a bookable unit, used both to add one and to edit one; whether unit is given
 * decides the request, the texts and the fields. Values live in useForm as the inputs need them,
 * and onSubmit converts them to the API's shape before handing them to the write.
 */
import { type BookableUnit, type BookableUnitInput, chairsApi } from '@/services/api/units'
import { toNumericOptions } from '@/services/enums/options'
import { UNIT_TYPE_LABELS, UnitType } from '@/services/enums/salon'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ActiveSwitch } from './ActiveSwitch'
import { unitTypeLabel } from './unitTypes'

interface UnitFormModalProps {
  /** Undefined for a new record. */
  unit?: BookableUnit
  onClose: () => void
}

export function UnitFormModal({ unit, onClose }: UnitFormModalProps) {
  const save = useWrite({
    // Only creating passes the idempotency key: repeating an update writes the same values to the
    // same id, but repeating a creation could add a second unit.
    send: (data: BookableUnitInput, { idempotencyKey }) =>
      unit ? chairsApi.update(unit.id, data) : chairsApi.create(data, idempotencyKey),
    changes: ['settings', 'calendar'],
    done: unit ? 'Birim başarıyla güncellendi' : 'Birim başarıyla eklendi',
    failed: unit ? 'Birim güncellenirken hata oluştu' : 'Birim eklenirken hata oluştu',
    onClose,
  })
  // The ?? operators matter for stored values that are falsy: an inactive unit keeps false, where
  // || would turn it into true. The number is text here because an input edits text, and a missing
  // or zero number starts as 1.
  const form = useForm({
    initialValues: {
      type: unit?.type ?? UnitType.Chair,
      name: unit?.name ?? '',
      number: String(unit?.number || 1),
      description: unit?.description ?? '',
      isActive: unit?.isActive ?? true,
    },
    // The number goes back from text, so "12" is sent as 12. A description of spaces alone becomes
    // undefined, while " a " is sent untrimmed. A new unit sends no status, as its switch isn't
    // shown.
    onSubmit: ({ type, name, number, description, isActive }) =>
      save.run({
        type,
        name,
        number: Number(number),
        description: description.trim() ? description : undefined,
        isActive: unit ? isActive : undefined,
      }),
  })
  const { type } = form.values
  return (
    <RecordDialog
      title={unit ? 'Birimi Düzenle' : 'Yeni Birim Ekle'}
      submitLabel={unit ? 'Güncelle' : 'Ekle'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <ChoiceButtons
          label="Birim Tipi"
          options={toNumericOptions(UNIT_TYPE_LABELS)}
          value={type}
          onChange={chosen => form.setValue('type', chosen)}
        />
        <FormField label="Birim Adı" required>
          <TextInput data-first-field placeholder={`örn: ${unitTypeLabel(type)} 1`} {...form.field('name')} />
        </FormField>
        <FormField label="Numara" required>
          <TextInput type="number" min={1} step={1} {...form.field('number')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={3} placeholder="İsteğe bağlı açıklama" {...form.field('description')} />
        </FormField>
        {unit && (
          <ActiveSwitch
            captions={{ on: 'Birim kullanılabilir', off: 'Birim devre dışı' }}
            {...form.control('isActive')}
          />
        )}
      </div>
    </RecordDialog>
  )
}
