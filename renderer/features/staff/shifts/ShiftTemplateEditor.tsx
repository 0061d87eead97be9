/*
 * Creates or edits a shift template: its name, its hours and the weekdays that are off. One form
 * serves both cases, and the presence of an `id` decides the title, the request and whether the
 * active flag is offered. Closing is left to the caller through `onClose`, which is used for
 * cancelling and handed to the write.
 */
import { type ShiftTemplateInput, staffShiftsApi } from '@/services/api/staffShifts'
import { SHIFT_DAY_OFF_KEYS } from '@/services/enums/staff'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { WEEKDAY_SHORT_NAMES } from './shifts'

interface ShiftTemplateEditorProps {
  /** Its `id` is undefined for a new record. */
  template: ShiftTemplateInput
  onClose: () => void
}

/**
 * The day flags mean "off", so the buttons invert them: a flag of false shows as pressed and
 * coloured, a working day, and a click sets it to true. Labels are matched to flags by index, so
 * `SHIFT_DAY_OFF_KEYS` and `WEEKDAY_SHORT_NAMES` must list the weekdays in the same order.
 */
export function ShiftTemplateEditor({ template, onClose }: ShiftTemplateEditorProps) {
  // The idempotency key accompanies creation alone, where a repeated request could add a second
  // template. An update names its record by id.
  const save = useWrite({
    send: (data: ShiftTemplateInput, { idempotencyKey }) =>
      data.id ? staffShiftsApi.updateTemplate(data.id, data) : staffShiftsApi.createTemplate(data, idempotencyKey),
    changes: ['staff'],
    done: 'Sablon kaydedildi',
    failed: 'Sablon kaydedilirken hata olustu',
    onClose,
  })
  const form = useForm({ initialValues: template, units: ['startTime', 'endTime'], onSubmit: save.run })
  const { values } = form
  // A name of spaces does not enable saving, because it is trimmed for the check, and both times
  // must be filled in. A new template shows no active check box and keeps the `isActive` it came
  // with.
  return (
    <InlineForm
      title={values.id ? 'Sablonu Duzenle' : 'Yeni Sablon'}
      form={form}
      save={save}
      canSubmit={Boolean(values.name.trim() && values.startTime && values.endTime)}
      cancelLabel="Iptal"
      onCancel={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-[2fr_1fr_1fr]">
        <FormField label="Sablon Adi">
          <TextInput placeholder="Ornegin: 08:00 - 17:00 Calisma Grubu" {...form.field('name')} />
        </FormField>
        <FormField label="Baslangic Saati">
          <DateInput type="time" {...form.control('startTime')} />
        </FormField>
        <FormField label="Bitis Saati">
          <DateInput type="time" {...form.control('endTime')} />
        </FormField>
      </div>
      <fieldset>
        <legend className="mb-1 font-medium text-sm">Calisma Gunleri (tiklayarak tatil gunu yapin)</legend>
        <div className="flex flex-wrap gap-2">
          {SHIFT_DAY_OFF_KEYS.map((key, index) => (
            <button
              key={key}
              type="button"
              aria-pressed={!values[key]}
              className={`min-h-10 rounded-md px-4 ${values[key] ? 'bg-gray-soft text-gray-ink line-through' : 'bg-accent text-on-accent'}`}
              onClick={() => form.setValue(key, !values[key])}
            >
              {WEEKDAY_SHORT_NAMES[index]}
            </button>
          ))}
        </div>
        <p className="mt-1 text-faint text-xs">Renkli = calisma gunu, gri/ustu cizili = tatil</p>
      </fieldset>
      {values.id && (
        <Checkbox
          checked={values.isActive}
          onChange={form.handleChange('isActive')}
          hint="(pasif sablonlar yeni atamalarda secilemez)"
        >
          Aktif
        </Checkbox>
      )}
    </InlineForm>
  )
}
