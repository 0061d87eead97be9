/*
 * Creates or edits one stage of a case type. The form turns empty values into null on submit and
 * passes the three marks and the sort order through as they are. One write then updates the given
 * stage or creates a new one under the case type. The marks are drawn from a table whose first
 * column names the form value each checkbox reads and changes.
 */
import { type CaseStage, type CaseStageInput, caseStagesApi } from '@/services/api/consultingSetup'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { textOrNull } from '@/utils/text'
import { consultingErrorText } from '../errorText'
import { numberOrNull, numberText } from '../numberTexts'
import { ColorField } from './ColorField'

/**
 * The names must match keys of the form's initial values. The const assertion keeps them as
 * literal types, so form.values[name] and form.handleChange(name) can be checked by the compiler;
 * as plain strings they could not index the form.
 */
const MARKS = [
  ['isInitial', 'Başlangıç aşaması', '(dosya açılışında atanır — tipte tek olmalı)'],
  ['isFinal', 'Final aşaması', '(dosya otomatik kapanmaz)'],
  ['isSuccessStage', 'Başarı aşaması', '(pipeline raporunda başarı sayılır)'],
] as const

interface CaseStageModalProps {
  /**
   * Used when a stage is created; an update needs just the stage's own id.
   */
  caseTypeId: string
  /** Undefined for a new record. */
  editing?: CaseStage
  /**
   * Has no input in this dialog. The value goes through the form unchanged, so saving an edit
   * sends back the position the caller passed in, and moving a stage is left to the arrows in the
   * list.
   */
  sortOrder: number
  onClose: () => void
}

export function CaseStageModal({ caseTypeId, editing, sortOrder, onClose }: CaseStageModalProps) {
  const save = useWrite({
    send: (input: CaseStageInput, { idempotencyKey }) =>
      editing ? caseStagesApi.update(editing.id, input) : caseStagesApi.create(caseTypeId, input, idempotencyKey),
    changes: ['cases'],
    done: editing ? 'Aşama güncellendi' : 'Aşama eklendi',
    failed: 'Aşama kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  // slaDays is held as text for its number input and converted back on submit, while sortOrder
  // stays a number since nobody types it.
  const form = useForm({
    initialValues: {
      name: editing?.name ?? '',
      sortOrder,
      slaDays: numberText(editing?.slaDays),
      color: editing?.color ?? '',
      isInitial: editing?.isInitial ?? false,
      isFinal: editing?.isFinal ?? false,
      isSuccessStage: editing?.isSuccessStage ?? false,
    },
    // A name made of spaces is refused too, because it would be empty once trimmed for sending.
    refuse: ({ name }) => (name.trim() ? undefined : 'Aşama adı zorunludur'),
    // The rest object carries sortOrder and the three marks. A value added to initialValues is
    // therefore sent as well, unless it is taken out here first.
    onSubmit: ({ name, slaDays, color, ...others }) =>
      save.run({
        name: name.trim(),
        color: textOrNull(color),
        ...others,
        slaDays: numberOrNull(slaDays),
      }),
  })
  return (
    <RecordDialog
      title={editing ? 'Aşamayı Düzenle' : 'Yeni Aşama'}
      size="lg"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Aşama Adı" required>
          <TextInput placeholder="örn: Evrak Toplama" {...form.field('name')} />
        </FormField>
        <div className="grid gap-4 cw-xs:grid-cols-2">
          <FormField label="SLA (gün)" hint={'Bu sürede kalınamazsa dosya "gecikmiş" sayılır.'}>
            <TextInput type="number" min={0} step={1} placeholder="Boş = sınırsız" {...form.field('slaDays')} />
          </FormField>
          <ColorField {...form.control('color')} />
        </div>
        {MARKS.map(([name, label, hint]) => (
          <Checkbox key={name} hint={hint} checked={form.values[name]} onChange={form.handleChange(name)}>
            {label}
          </Checkbox>
        ))}
      </div>
    </RecordDialog>
  )
}
