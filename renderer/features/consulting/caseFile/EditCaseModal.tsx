/*
 * Dialog for editing an existing case. The exported component takes just the id from the case it
 * is given and passes that case's query to `EditedRecord`, and the form starts from the record
 * handed back to its child function. Values enter the form through `caseFormValues`, leave it
 * through `toCaseInput`, and are sent by the `save` write, which the dialog also receives.
 */
import { type ConsultingCase, consultingCaseQuery, consultingCasesApi } from '@/services/api/consulting'
import { EditedRecord } from '@/ui/EditedRecord'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { CASE_FORM_GRID, CaseFormFields } from '../cases/CaseFormFields'
import { type CaseFormValues, caseFormValues, toCaseInput } from '../cases/caseForm'
import { consultingErrorText } from '../errorText'

const TITLE = 'Dosyayı Düzenle'

interface EditCaseModalProps {
  detail: ConsultingCase
  onClose: () => void
}

export const EditCaseModal = ({ detail: { id }, onClose }: EditCaseModalProps) => (
  <EditedRecord query={consultingCaseQuery(id)} title={TITLE} errorText="Dosya yüklenemedi" onClose={onClose}>
    {detail => <EditForm detail={detail} onClose={onClose} />}
  </EditedRecord>
)

function EditForm({ detail, onClose }: EditCaseModalProps) {
  const save = useWrite({
    send(values: CaseFormValues) {
      const input = toCaseInput(values)
      // An amount that is null in the form goes out as 0, so an update never carries a null
      // amount. `NewCaseModal` sends the null as it is.
      return consultingCasesApi.update(detail.id, {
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
    initialValues: caseFormValues(detail),
    // A title of spaces alone counts as missing, because `toCaseInput` trims it and would send an
    // empty text.
    refuse: ({ title }) => (title.trim() ? undefined : 'Dosya başlığı zorunludur'),
    onSubmit: save.run,
  })
  return (
    <RecordDialog title={TITLE} size="2xl" form={form} save={save} onClose={onClose}>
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
