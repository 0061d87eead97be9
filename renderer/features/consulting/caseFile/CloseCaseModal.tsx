import { type ConsultingCase, consultingCasesApi } from '@/services/api/consulting'
import {
  CASE_OUTCOME_LABELS,
  CASE_STATUS_LABELS,
  CaseOutcome,
  ConsultingCaseStatus as Status,
} from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { consultingErrorText } from '../errorText'

const ENDS = [Status.Completed, Status.Cancelled].map(status => ({
  value: String(status),
  label: CASE_STATUS_LABELS[status],
}))
const OUTCOMES = toSelectOptions(CASE_OUTCOME_LABELS)

export function CloseCaseModal({ detail: { id }, onClose }: { detail: ConsultingCase; onClose: () => void }) {
  const close = useWrite({
    send: (result: Parameters<typeof consultingCasesApi.close>[1]) => consultingCasesApi.close(id, result),
    changes: ['cases'],
    done: 'Dosya kapatıldı',
    failed: 'Dosya kapatılamadı',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: { status: String(Status.Completed), outcome: String(CaseOutcome.Approved), outcomeNote: '' },
    onSubmit: ({ status, outcome, outcomeNote }) =>
      close.run({ status: Number(status), outcome: Number(outcome), outcomeNote: outcomeNote.trim() || undefined }),
  })
  return (
    <RecordDialog title="Dosyayı Kapat" form={form} save={close} submitLabel="Kapat" onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Kapanış Durumu" required>
          <SelectInput options={ENDS} {...form.field('status')} />
        </FormField>
        <FormField label="Sonuç" required>
          <SelectInput options={OUTCOMES} {...form.field('outcome')} />
        </FormField>
        <FormField label="Sonuç Notu">
          <TextArea rows={3} placeholder="örn: Vize 2 yıllık çoklu giriş onaylandı." {...form.field('outcomeNote')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
