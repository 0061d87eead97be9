/*
 * Dialog that closes a unit for a range of dates, or edits such a closure when one is passed in.
 * The form starts from `closureValues`, its submit goes to `save.run`, and `send` then chooses
 * between an update and a create. Units are queried in both modes, but the select and its load
 * error are rendered only for a new closure.
 */
import { useQuery } from '@tanstack/react-query'
import { type UnitClosure, unitClosuresApi } from '@/services/api/calendarSettings'
import { allUnitsQuery } from '@/services/api/units'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { closedTypeName } from './unitClosure'

/**
 * A stored date keeps just its first ten characters, so an ISO value with a time part becomes
 * plain YYYY-MM-DD for the date field. Without a closure all four values are empty strings.
 */
const closureValues = (closure?: UnitClosure) => ({
  chairId: closure?.chairId ?? '',
  startDate: closure?.startDate.slice(0, 10) ?? '',
  endDate: closure?.endDate.slice(0, 10) ?? '',
  reason: closure?.reason ?? '',
})

interface UnitClosureModalProps {
  /** Undefined for a new record. Only then can the unit be chosen. */
  closure?: UnitClosure
  onClose: () => void
}

export function UnitClosureModal({ closure, onClose }: UnitClosureModalProps) {
  // The empty default lets the select render without options until the units arrive, or if they
  // fail to load.
  const { data: units = [], isError, refetch } = useQuery(allUnitsQuery())
  const save = useWrite({
    // `chairId` is split off because only a create sends it; `dates` is what remains, the start
    // and the end.
    send: ({ chairId, reason, ...dates }: ReturnType<typeof closureValues>, { idempotencyKey }) => {
      const input = { ...dates, reason: reason || undefined }
      // Only a create passes the idempotency key. An update names its record by id.
      return closure
        ? unitClosuresApi.update(closure.id, input)
        : unitClosuresApi.create({ chairId, ...input }, idempotencyKey)
    },
    changes: ['settings'],
    failed: 'İşlem sırasında bir hata oluştu.',
    onClose,
  })
  const form = useForm({
    initialValues: closureValues(closure),
    units: ['startDate', 'endDate'],
    onSubmit: save.run,
  })
  return (
    <RecordDialog title={closure ? 'Kapatma Düzenle' : 'Birim Kapat'} form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        {!closure && isError && (
          <ErrorState variant="inline" message="Birimler yüklenemedi" onRetry={() => refetch()} />
        )}
        {!closure && (
          <FormField label="Birim" required>
            <SelectInput
              placeholder="Birim seçin"
              options={units
                .filter(({ isActive }) => isActive)
                .map(({ id, name, type }) => ({ value: id, label: `${name} (${closedTypeName(type)})` }))}
              {...form.field('chairId')}
            />
          </FormField>
        )}
        <div className="grid grid-cols-2 gap-4">
          <FormField label="Başlangıç Tarihi" required>
            <DateInput looks="ahead" {...form.control('startDate')} />
          </FormField>
          <FormField label="Bitiş Tarihi" required>
            <DateInput looks="ahead" {...form.control('endDate')} />
          </FormField>
        </div>
        <FormField label="Açıklama (Opsiyonel)">
          <TextInput placeholder="Örn: Tadilat, personel izni vb." {...form.field('reason')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
