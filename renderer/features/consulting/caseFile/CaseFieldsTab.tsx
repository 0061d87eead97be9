import { ListChecks, Save } from 'lucide-react'
import { type ConsultingCase, consultingCaseQuery, consultingCasesApi } from '@/services/api/consulting'
import { CaseFieldType } from '@/services/enums/consulting'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { consultingErrorText } from '../errorText'
import { CaseFieldInput } from './CaseFieldInput'
import { editedValue, storedText } from './fieldValues'

/** Values by the id of their field definition. */
const valuesOf = ({ fieldValues }: ConsultingCase) =>
  Object.fromEntries(fieldValues.map(field => [field.fieldDefinitionId, editedValue(field, field.value)]))

export function CaseFieldsTab({ detail }: { detail: ConsultingCase }) {
  const { id, fieldValues } = detail
  const { values, change, save, isSaving } = useWorkingCopy({
    stored: detail,
    query: consultingCaseQuery(id),
    valuesOf,
    send: edited =>
      consultingCasesApi.updateFields(
        id,
        Object.entries(edited).map(([fieldDefinitionId, value]) => ({ fieldDefinitionId, value: storedText(value) })),
      ),
    savedAs: (now, saved) => ({
      ...now,
      fieldValues: now.fieldValues.map(field => ({ ...field, value: storedText(saved[field.fieldDefinitionId]) })),
    }),
    changes: ['cases'],
    done: 'Alanlar kaydedildi',
    failed: 'Alanlar kaydedilemedi',
    errorText: consultingErrorText,
  })
  if (fieldValues.length === 0)
    return (
      <EmptyState
        icon={ListChecks}
        title="Bu dosya tipinde tanımlı dinamik alan yok."
        description="Danışmanlık Ayarları'ndan bu tipe alan tanımı ekleyin."
      />
    )
  return (
    <form
      noValidate
      onSubmit={event => {
        event.preventDefault()
        save()
      }}
    >
      <Panel
        title="Dinamik Alanlar"
        actions={
          <Button type="submit" size="sm" icon={Save} busy={isSaving && 'Kaydediliyor...'}>
            Kaydet
          </Button>
        }
      >
        <div className="grid gap-4 cw-sm:grid-cols-2">
          {fieldValues.map(field => (
            <FormField
              key={field.fieldDefinitionId}
              label={field.label}
              required={field.isRequired}
              action={
                field.fieldTypeName && <span className="mr-auto text-faint text-xs">({field.fieldTypeName})</span>
              }
              hint={field.helpText}
              className={field.fieldType === CaseFieldType.LongText ? 'col-span-full' : ''}
            >
              <CaseFieldInput
                label={field.label}
                fieldType={field.fieldType}
                options={field.options ?? []}
                value={storedText(values[field.fieldDefinitionId])}
                onChange={text => change({ [field.fieldDefinitionId]: editedValue(field, text) })}
              />
            </FormField>
          ))}
        </div>
      </Panel>
    </form>
  )
}
