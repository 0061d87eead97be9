/*
 * Shows the dialog that adds a document to a case or, when `document` is given, edits it.
 * `valuesOf` turns the record into form values, `toInput` turns them back on submit, and `save`
 * picks the request. The file itself isn't handled here: a new document is created without one,
 * and an edit carries over the one already stored.
 */
import { type ConsultingDocument, consultingDocumentsApi } from '@/services/api/consulting'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { textOrNull } from '@/utils/text'
import { consultingErrorText } from '../errorText'
import { changeDocument, documentInput } from './documentFile'

/**
 * Text fields need strings, so missing values become ''. The date keeps its first ten characters:
 * "2025-03-09T00:00:00" becomes "2025-03-09".
 */
const valuesOf = (document?: ConsultingDocument) => ({
  name: document?.name ?? '',
  expiryDate: document?.expiryDate?.slice(0, 10) ?? '',
  notes: document?.notes ?? '',
  isRequired: document?.isRequired ?? false,
})

/**
 * Holds just the fields that the form can change, with an empty date as null. The edit relies on
 * this: a file field added here would overwrite the stored one.
 */
const toInput = ({ name, expiryDate, notes, isRequired }: ReturnType<typeof valuesOf>) => ({
  name: name.trim(),
  isRequired,
  expiryDate: expiryDate || null,
  notes: textOrNull(notes),
})

interface DocumentFormModalProps {
  caseId: string
  /** Undefined for a new record. */
  document?: ConsultingDocument
  onClose: () => void
}

export function DocumentFormModal({ caseId, document, onClose }: DocumentFormModalProps) {
  const save = useWrite({
    // An edit spreads the input over the document as it is now, not as it was when the dialog
    // opened. A file uploaded in between therefore keeps its `objectName`, while the four form
    // fields win over a colleague's change to them. Only creating uses the idempotency key.
    send: (input: ReturnType<typeof toInput>, { idempotencyKey }): Promise<unknown> =>
      document
        ? changeDocument(caseId, document, current =>
            consultingDocumentsApi.update(document.id, { ...documentInput(current), ...input }),
          )
        : consultingDocumentsApi.create(caseId, input, idempotencyKey),
    changes: ['cases'],
    done: document ? 'Evrak güncellendi' : 'Evrak eklendi',
    failed: document ? 'Evrak güncellenemedi' : 'Evrak eklenemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: valuesOf(document),
    // Trimmed like in `toInput`, so a name of nothing but spaces is refused instead of being sent
    // as ''.
    refuse: ({ name }) => (name.trim() ? undefined : 'Evrak adı zorunludur'),
    onSubmit: values => save.run(toInput(values)),
  })
  return (
    <RecordDialog title={document ? 'Evrakı Düzenle' : 'Evrak Ekle'} form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Evrak Adı" required>
          <TextInput placeholder="örn: Ek Banka Dökümü" {...form.field('name')} />
        </FormField>
        <FormField label="Son Kullanma Tarihi">
          <DateInput {...form.control('expiryDate')} />
        </FormField>
        <FormField label="Not">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
        <Checkbox checked={form.values.isRequired} onChange={form.handleChange('isRequired')}>
          Zorunlu evrak
        </Checkbox>
        {!document && (
          <p className="text-faint text-sm">
            Dosyayı ekledikten sonra listedeki yükleme butonuyla belgeyi yükleyebilirsiniz.
          </p>
        )}
      </div>
    </RecordDialog>
  )
}
