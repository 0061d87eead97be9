import { useState } from 'react'
import { type ConsultingCase, consultingCasesApi } from '@/services/api/consulting'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { CASE_FORM_GRID, CaseFormFields } from '../cases/CaseFormFields'
import { type CaseFormValues, caseFormValues, toCaseInput } from '../cases/caseForm'
import { consultingErrorText } from '../errorText'
import { onlyChanged } from './onlyChanged'

export function EditCaseModal({ detail, onClose }: { detail: ConsultingCase; onClose: () => void }) {
  // As the form opened with it: the page may read the case again meanwhile.
  const [shown] = useState(() => caseFormValues(detail))
  const save = useWrite({
    /** All fields go together: those that nobody touched here go as they are by now. */
    async send(values: CaseFormValues) {
      const current = caseFormValues(await consultingCasesApi.getById(detail.id))
      const input = toCaseInput({ ...current, ...onlyChanged(shown, values) })
      await consultingCasesApi.update(detail.id, {
        ...input,
        agreedFee: input.agreedFee ?? 0,
        discountAmount: input.discountAmount ?? 0,
      })
    },
    changes: ['cases'],
    done: 'Dosya güncellendi',
    failed: 'Dosya güncellenemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: shown,
    refuse: ({ title }) => (title.trim() ? undefined : 'Dosya başlığı zorunludur'),
    onSubmit: save.run,
  })
  return (
    <RecordDialog title="Dosyayı Düzenle" size="2xl" form={form} save={save} onClose={onClose}>
      <div className={CASE_FORM_GRID}>
        <CaseFormFields
          form={form}
          titleField={{ label: 'Başlık', required: true }}
          currency={detail.currency}
          names={{ staff: detail.assignedStaffName, partner: detail.partnerName }}
        />
      </div>
    </RecordDialog>
  )
}
