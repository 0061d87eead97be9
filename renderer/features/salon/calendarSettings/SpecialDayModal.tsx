/*
 * Edits a special day or creates one in a dialog. The record becomes plain form values when the
 * form is set up, and on submit `toInput` turns the values into the request. Whether `day` is
 * given decides the title, the starting values and which of the two calls is made.
 */
import { type SpecialDay, type SpecialDayInput, specialDaysApi } from '@/services/api/calendarSettings'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatHourMinute } from '@/utils/days'

/**
 * The form's starting values. The date is cut to its first ten characters, "yyyy-MM-dd". A new
 * record begins as closed, so its hour fields are hidden until the box is unticked; `??` keeps a
 * stored `false` as it is.
 */
const specialDayValues = (day?: SpecialDay) => ({
  date: day?.date.slice(0, 10) ?? '',
  isClosed: day?.isClosed ?? true,
  openTime: formatHourMinute(day?.openTime),
  closeTime: formatHourMinute(day?.closeTime),
  description: day?.description ?? '',
})

/** Hours that were typed before the day was marked as closed aren't sent. */
const toInput = ({ date, isClosed, openTime, closeTime, description }: ReturnType<typeof specialDayValues>) => ({
  date,
  isClosed,
  ...(!isClosed && { openTime, closeTime }),
  description: description || undefined,
})

interface SpecialDayModalProps {
  /** Undefined for a new record. */
  day?: SpecialDay
  onClose: () => void
}

export function SpecialDayModal({ day, onClose }: SpecialDayModalProps) {
  // Only creating passes on the idempotency key: a repeated create could add a second record,
  // while an update names its record by id.
  const save = useWrite({
    send: (input: SpecialDayInput, { idempotencyKey }) =>
      day ? specialDaysApi.update(day.id, input) : specialDaysApi.create(input, idempotencyKey),
    changes: ['settings'],
    failed: 'İşlem sırasında bir hata oluştu.',
    onClose,
  })
  const form = useForm({
    initialValues: specialDayValues(day),
    units: ['date', 'openTime'],
    // The box only hides the hour fields. It is `toInput` that leaves the hours out for a closed
    // day, and it also turns an empty description into undefined.
    onSubmit: values => save.run(toInput(values)),
  })
  // Read from the form and not from `day`, so that the hour fields follow the box while it is
  // being changed.
  const { isClosed } = form.values
  return (
    <RecordDialog title={day ? 'Özel Gün Düzenle' : 'Yeni Özel Gün'} form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Tarih" required>
          <DateInput looks="ahead" {...form.control('date')} />
        </FormField>
        <FormField label="Açıklama">
          <TextInput placeholder="Örn: Bayram tatili" {...form.field('description')} />
        </FormField>
        <Checkbox checked={isClosed} onChange={form.handleChange('isClosed')}>
          Bu gün kapalı
        </Checkbox>
        {!isClosed && (
          <div className="grid grid-cols-2 gap-4">
            <FormField label="Açılış">
              <DateInput type="time" {...form.control('openTime')} />
            </FormField>
            <FormField label="Kapanış">
              <DateInput type="time" {...form.control('closeTime')} />
            </FormField>
          </div>
        )}
      </div>
    </RecordDialog>
  )
}
