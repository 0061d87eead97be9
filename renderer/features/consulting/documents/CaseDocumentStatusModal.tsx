/*
 * Shows the dialog that sets the status of a document and asks for a reason when it is rejected.
 * The form keeps the status as text for the select input and turns it back into a number on
 * submission. The write is handed to inTurn instead of being sent directly, so that it waits for
 * its turn among the writes to documents.
 */
import { type ConsultingDocument, consultingDocumentsApi } from '@/services/api/consulting'
import { DOCUMENT_STATUS_LABELS, ConsultingDocumentStatus as Status } from '@/services/enums/consulting'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { consultingErrorText } from '../errorText'
import { inTurn } from './documentFile'

/**
 * Expired can't be chosen, because it follows from the expiry date, as the hint at the field says.
 */
const CHOICES = [Status.Missing, Status.Received, Status.Approved, Status.Rejected].map(status => ({
  value: String(status),
  label: DOCUMENT_STATUS_LABELS[status],
}))

interface CaseDocumentStatusModalProps {
  document: ConsultingDocument
  onClose: () => void
}

export function CaseDocumentStatusModal({ document, onClose }: CaseDocumentStatusModalProps) {
  const save = useWrite({
    send: ({ status, reason }: { status: Status; reason?: string }) =>
      inTurn(() => consultingDocumentsApi.updateStatus(document.id, status, reason)),
    changes: ['cases'],
    done: 'Evrak durumu güncellendi',
    failed: 'Evrak durumu güncellenemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const isRejection = (status: string) => Number(status) === Status.Rejected
  // An expired document starts with an empty status, since no choice matches it. The placeholder
  // then asks for one.
  const form = useForm({
    initialValues: {
      status: document.status === Status.Expired ? '' : String(document.status),
      reason: document.rejectionReason ?? '',
    },
    // A reason made only of spaces counts as missing. Other statuses need none, and their form
    // doesn't show the field.
    refuse: ({ status, reason }) => (isRejection(status) && !reason.trim() ? 'Red sebebi zorunludur' : undefined),
    // A reason typed before switching from rejected to another status stays in the form, so it is
    // left out here.
    onSubmit: ({ status, reason }) =>
      save.run({ status: Number(status), reason: isRejection(status) ? reason.trim() : undefined }),
  })
  return (
    <RecordDialog title="Evrak Durumu" subtitle={document.name} form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Durum" required hint={'"Süresi Doldu" elle atanamaz — son kullanma tarihinden türetilir.'}>
          <SelectInput
            placeholder={form.values.status ? undefined : 'Seçiniz'}
            options={CHOICES}
            {...form.field('status')}
          />
        </FormField>
        {isRejection(form.values.status) && (
          <FormField label="Red Sebebi" required>
            <TextArea rows={2} placeholder="örn: Belge okunaksız, yeniden yükleyin." {...form.field('reason')} />
          </FormField>
        )}
      </div>
    </RecordDialog>
  )
}
