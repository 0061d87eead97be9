/*
 * Creates or edits one custom field of a case type. Input moves from the form through a check of
 * the required values to a conversion into the API's shape, and then to the write, which updates
 * or creates depending on whether a record was passed in. For a new field the key follows the
 * label until the user types in the key box. The field type decides whether options are shown,
 * required and sent.
 */
import { useState } from 'react'
import {
  type CaseFieldDefinition,
  type CaseFieldDefinitionInput,
  caseFieldDefinitionsApi,
} from '@/services/api/consultingSetup'
import { CASE_FIELD_TYPE_LABELS, CaseFieldType } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { textOrNull } from '@/utils/text'
import { consultingErrorText } from '../errorText'
import { numberOrNull, numberText } from '../numberTexts'
import { readOptions, toFieldKey } from './fieldKey'

const TYPES = toSelectOptions(CASE_FIELD_TYPE_LABELS)
/**
 * The form holds the type as text because select values are strings, while the enum is numeric.
 * includes compares without conversion, so the text has to become a number first.
 */
const hasOptions = (type: string) => [CaseFieldType.Select, CaseFieldType.MultiSelect].includes(Number(type))

interface CaseFieldDefinitionModalProps {
  /**
   * Needed for creation alone; an update addresses the field by its own id.
   */
  caseTypeId: string
  /** Undefined for a new record. */
  editing?: CaseFieldDefinition
  /**
   * Starting value of the order box, which the user may change before saving.
   */
  sortOrder: number
  onClose: () => void
}

export function CaseFieldDefinitionModal({ caseTypeId, editing, sortOrder, onClose }: CaseFieldDefinitionModalProps) {
  /** True until the user types a key: until then, the key is derived from the label. */
  const [followsLabel, setFollowsLabel] = useState(!editing)
  // A create passes the idempotency key on, since the same create sent twice could add two fields.
  // An update names its record, so repeating it writes the same values again.
  const save = useWrite({
    send: (input: CaseFieldDefinitionInput, { idempotencyKey }) =>
      editing
        ? caseFieldDefinitionsApi.update(editing.id, input)
        : caseFieldDefinitionsApi.create(caseTypeId, input, idempotencyKey),
    changes: ['cases'],
    done: editing ? 'Alan güncellendi' : 'Alan eklendi',
    failed: 'Alan kaydedilemedi',
    errorText: consultingErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: {
      label: editing?.label ?? '',
      fieldKey: editing?.fieldKey ?? '',
      fieldType: String(editing?.fieldType ?? CaseFieldType.Text),
      // One entry a line: two people may add options at the same time.
      options: editing?.options ?? [],
      helpText: editing?.helpText ?? '',
      sortOrder: numberText(sortOrder),
      isRequired: editing?.isRequired ?? false,
      isActive: editing?.isActive ?? true,
    },
    // The first failing check supplies the message, and falling through without one accepts the
    // form. Options count after trimming and dropping blank lines: "Ticari" followed by a line of
    // spaces is one option and passes, while spaces alone are refused. Other field types skip this
    // check even if option lines remain in the form.
    refuse({ label, fieldKey, fieldType, options }) {
      if (!label.trim()) return 'Alan etiketi zorunludur'
      if (!fieldKey.trim()) return 'Alan anahtarı zorunludur'
      if (hasOptions(fieldType) && readOptions(options).length === 0)
        return 'Seçim alanları için en az bir seçenek girin'
    },
    // Switching from a select type to text keeps the typed options in the form, so switching back
    // brings them up again, but null is sent for them. An order that cannot be read as a number
    // becomes 0. The active flag is taken out of the values first and goes along for an existing
    // field alone, as a new field has no checkbox for it.
    onSubmit: ({ isActive, ...values }) =>
      save.run({
        fieldKey: values.fieldKey.trim(),
        label: values.label.trim(),
        fieldType: Number(values.fieldType),
        options: hasOptions(values.fieldType) ? readOptions(values.options) : null,
        isRequired: values.isRequired,
        sortOrder: numberOrNull(values.sortOrder) ?? 0,
        helpText: textOrNull(values.helpText),
        ...(editing && { isActive }),
      }),
  })
  return (
    <RecordDialog
      title={editing ? 'Alanı Düzenle' : 'Yeni Dinamik Alan'}
      size="lg"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Etiket" required>
          <TextInput
            placeholder="örn: Pasaport No"
            {...form.field('label')}
            onChange={event => {
              // This handler comes after the spread and replaces the one from form.field, so it
              // has to store the label itself.
              form.setValue('label', event.target.value)
              // Typing "Pasaport No" fills the key with "pasaport_no". Editing starts with
              // followsLabel false, so renaming an existing field leaves its key alone.
              if (followsLabel) form.setValue('fieldKey', toFieldKey(event.target.value))
            }}
          />
        </FormField>
        <FormField label="Anahtar" required hint="Tip içinde benzersiz olmalı.">
          <TextInput
            className="font-mono"
            placeholder="pasaport_no"
            {...form.field('fieldKey')}
            onChange={event => {
              // Ends the link to the label for as long as the dialog is open. Emptying the key box
              // does not restore it; otherwise the next letter of the label would overwrite a key
              // chosen by hand.
              setFollowsLabel(false)
              form.setValue('fieldKey', event.target.value)
            }}
          />
        </FormField>
        <FormField label="Tür" required>
          <SelectInput options={TYPES} {...form.field('fieldType')} />
        </FormField>
        {hasOptions(form.values.fieldType) && (
          <FormField label="Seçenekler (her satır bir seçenek)" required>
            <TextArea
              rows={4}
              className="font-mono"
              placeholder={'Turistik\nTicari\nÖğrenci\nÇalışma'}
              value={form.values.options.join('\n')}
              onChange={({ target: { value } }) => form.setValue('options', value ? value.split('\n') : [])}
            />
          </FormField>
        )}
        <FormField label="Yardım Metni">
          <TextInput {...form.field('helpText')} />
        </FormField>
        <FormField label="Sıra">
          <TextInput type="number" min={0} step={1} {...form.field('sortOrder')} />
        </FormField>
        <Checkbox checked={form.values.isRequired} onChange={form.handleChange('isRequired')}>
          Zorunlu alan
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
