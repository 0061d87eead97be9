import { type CaseTask, caseTasksApi, consultingCasesApi } from '@/services/api/consulting'
import { CaseTaskStatus, ConsultingPriority, PRIORITY_OPTIONS, TASK_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { textOrNull } from '@/utils/text'
import { StaffField } from '../choices'
import { consultingErrorText } from '../errorText'

const STATUSES = toSelectOptions(TASK_STATUS_LABELS)

const valuesOf = (task?: CaseTask) => ({
  title: task?.title ?? '',
  description: task?.description ?? '',
  priority: String(task?.priority ?? ConsultingPriority.Normal),
  status: String(task?.status ?? CaseTaskStatus.Pending),
  assignedStaffId: task?.assignedStaffId ?? '',
  dueDate: task?.dueDate?.slice(0, 10) ?? '',
})

const toInput = (values: ReturnType<typeof valuesOf>) => ({
  title: values.title.trim(),
  description: textOrNull(values.description),
  status: Number(values.status),
  priority: Number(values.priority),
  assignedStaffId: values.assignedStaffId || null,
  dueDate: values.dueDate || null,
})

interface CaseTaskModalProps {
  caseId: string
  /** Undefined for a new record. */
  editing?: CaseTask
  onClose: () => void
}

export function CaseTaskModal({ caseId, editing, onClose }: CaseTaskModalProps) {
  const save = useWrite({
    send: (input: ReturnType<typeof toInput>, { idempotencyKey }) =>
      editing ? caseTasksApi.update(editing.id, input) : consultingCasesApi.createTask(caseId, input, idempotencyKey),
    changes: ['cases'],
    done: editing ? 'Görev güncellendi' : 'Görev eklendi',
    failed: 'Görev kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: valuesOf(editing),
    refuse: ({ title }) => (title.trim() ? undefined : 'Görev başlığı zorunludur'),
    onSubmit: values => save.run(toInput(values)),
  })
  return (
    <RecordDialog title={editing ? 'Görevi Düzenle' : 'Görev Ekle'} form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Başlık" required>
          <TextInput {...form.field('title')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Öncelik">
          <SelectInput options={PRIORITY_OPTIONS} {...form.field('priority')} />
        </FormField>
        {editing && (
          <FormField label="Durum">
            <SelectInput options={STATUSES} {...form.field('status')} />
          </FormField>
        )}
        <StaffField
          label="Sorumlu"
          placeholder="Personel seçin"
          ownName={editing?.assignedStaffName}
          {...form.control('assignedStaffId')}
        />
        <FormField label="Son Tarih">
          <DateInput looks="ahead" {...form.control('dueDate')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
