/*
 * Creates or edits one document type of a case type. The initial values come from the record being
 * edited or from defaults, and the submit step trims the texts, converts the order to a number and
 * passes the result to one write. That write chooses between update and create by the same editing
 * record that sets the title, the messages and the visibility of the active checkbox.
 */
import {
  type ConsultingDocumentType,
  type ConsultingDocumentTypeInput,
  consultingDocumentTypesApi,
} from '@/services/api/consultingSetup'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { textOrNull } from '@/utils/text'
import { consultingErrorText } from '../errorText'
import { numberOrNull, numberText } from '../numberTexts'

interface ConsultingDocumentTypeModalProps {
  /**
   * Tells a create where the new document type belongs. Updates go by the record's id and leave
   * this unused.
   */
  caseTypeId: string
  /** Undefined for a new record. */
  editing?: ConsultingDocumentType
  /**
   * Suggested position, shown in an editable box; the list passes the record's own order when
   * editing.
   */
  sortOrder: number
  onClose: () => void
}

export function ConsultingDocumentTypeModal({
  caseTypeId,
  editing,
  sortOrder,
  onClose,
}: ConsultingDocumentTypeModalProps) {
  // editing decides both the call and its messages, so a caller must leave it undefined for a new
  // record. The create call gets the idempotency key so that a resent request can be recognised as
  // the same one.
  const save = useWrite({
    send: (input: ConsultingDocumentTypeInput, { idempotencyKey }) =>
      editing
        ? consultingDocumentTypesApi.update(editing.id, input)
        : consultingDocumentTypesApi.create(caseTypeId, input, idempotencyKey),
    changes: ['cases'],
    done: editing ? 'Evrak tipi güncellendi' : 'Evrak tipi eklendi',
    failed: 'Evrak tipi kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  // Each fallback uses ??, so a stored false survives: an inactive type opens with its box
  // unticked, though the default for a new type is active.
  const form = useForm({
    initialValues: {
      name: editing?.name ?? '',
      description: editing?.description ?? '',
      sortOrder: numberText(sortOrder),
      isRequired: editing?.isRequired ?? false,
      hasExpiry: editing?.hasExpiry ?? false,
      isActive: editing?.isActive ?? true,
    },
    // Returning undefined accepts the form. The description may stay empty and is not checked.
    refuse: ({ name }) => (name.trim() ? undefined : 'Evrak adı zorunludur'),
    // An unreadable or cleared order is sent as 0, while an order typed as 5 is sent as the number
    // 5. isActive is split off because a new type has no checkbox for it; sending it with a create
    // would pass a value the user never saw.
    onSubmit: ({ isActive, ...values }) =>
      save.run({
        name: values.name.trim(),
        description: textOrNull(values.description),
        isRequired: values.isRequired,
        hasExpiry: values.hasExpiry,
        sortOrder: numberOrNull(values.sortOrder) ?? 0,
        ...(editing && { isActive }),
      }),
  })
  return (
    <RecordDialog
      title={editing ? 'Evrak Tipini Düzenle' : 'Yeni Evrak Tipi'}
      size="lg"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Evrak Adı" required>
          <TextInput placeholder="örn: Pasaport" {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Sıra">
          <TextInput type="number" min={0} step={1} {...form.field('sortOrder')} />
        </FormField>
        <Checkbox checked={form.values.isRequired} onChange={form.handleChange('isRequired')}>
          Zorunlu evrak
        </Checkbox>
        <Checkbox
          hint="(pasaport, sağlık raporu — son kullanma takibi)"
          checked={form.values.hasExpiry}
          onChange={form.handleChange('hasExpiry')}
        >
          Süreli evrak
        </Checkbox>
        {editing && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
