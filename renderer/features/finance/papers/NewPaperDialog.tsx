/*
 * Enters a new cheque or note, received from a customer or given to a supplier. `kind` supplies
 * the texts, the name fields and the request, and `direction` picks the title and the party. Three
 * hooks depend on each other in a fixed order: the attachments need to know whether `save` has
 * failed, and the form's submit needs both `save` and the attachments. On submit, the typed values
 * and the names of the attached files are joined for `save.run`, then separated again for
 * `kind.create`.
 */
import { PaperDirection } from '@/services/enums/finance'
import { AttachmentPicker } from '@/ui/AttachmentPicker'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useAttachments } from '@/ui/useAttachments'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { CustomerField, SupplierField } from './PartyChoice'
import type { NewPaperValues, PaperKind } from './paperKind'

interface NewPaperDialogProps {
  kind: PaperKind
  /**
   * Fixed by the caller and sent with the values; the form offers no way to change it.
   */
  direction: PaperDirection
  onClose: () => void
}

/** Enters a cheque or note that a customer has given, or that a supplier gets. */
export function NewPaperDialog({ kind, direction, onClose }: NewPaperDialogProps) {
  const isReceived = direction === PaperDirection.Received
  const save = useWrite({
    // The file names travel with the values because `run` takes a single argument. They are
    // renamed to `names` here, as `files` is the attachments object in this component.
    send: ({ files: names, ...values }: NewPaperValues & { files?: string[] }, { idempotencyKey }) =>
      kind.create(direction, values, names, idempotencyKey),
    changes: ['money'],
    failed: 'Bir hata oluştu',
    onClose,
  })
  // After a failed save the dialog stays in use for another try, so the attachments are told to
  // keep the files that the next attempt will send again.
  const files = useAttachments({ ...kind.files, keepsFiles: save.failure !== undefined })
  // The issue date starts as today in local time, while the due date starts empty and has to be
  // entered. Name fields that this kind doesn't list in `nameFields` are still sent, as empty
  // texts.
  const initialValues: NewPaperValues = {
    number: '',
    amount: null,
    bankName: '',
    branchName: '',
    drawerName: '',
    beneficiaryName: '',
    issueDate: toLocalIsoDate(new Date()),
    dueDate: '',
    partyId: '',
    notes: '',
  }
  const form = useForm({ initialValues, onSubmit: values => save.run({ ...values, files: files.objectNames }) })
  // Both choices write to `partyId`, so the id means a customer or a supplier depending on the
  // direction, which `kind.create` receives along with it.
  const PartyField = isReceived ? CustomerField : SupplierField
  return (
    <RecordDialog
      isFinal
      title={isReceived ? kind.texts.take : kind.texts.give}
      size="2xl"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label={kind.texts.number} required>
          <TextInput {...form.field('number')} />
        </FormField>
        <FormField label="Tutar" required>
          <MoneyInput placeholder="0,00" {...form.control('amount')} />
        </FormField>
        {kind.nameFields.map(({ name, label }) => (
          <FormField key={name} label={label}>
            <TextInput {...form.field(name)} />
          </FormField>
        ))}
        <FormField label="Düzenleme Tarihi" required>
          <DateInput {...form.control('issueDate')} />
        </FormField>
        <FormField label="Vade Tarihi" required>
          <DateInput looks="ahead" {...form.control('dueDate')} />
        </FormField>
        <PartyField {...form.control('partyId')} />
        <FormField label="Notlar" className="cw-sm:col-span-2">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
        <div className="cw-sm:col-span-2">
          <AttachmentPicker {...files} />
        </div>
      </div>
    </RecordDialog>
  )
}
