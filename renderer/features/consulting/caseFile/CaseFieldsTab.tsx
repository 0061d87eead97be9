import { useQueryClient } from '@tanstack/react-query'
import { ListChecks, Save } from 'lucide-react'
import { useState } from 'react'
import {
  type CaseFieldValue,
  type ConsultingCase,
  consultingCaseQuery,
  consultingCasesApi,
} from '@/services/api/consulting'
import { CaseFieldType } from '@/services/enums/consulting'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { consultingErrorText } from '../errorText'
import { CaseFieldInput } from './CaseFieldInput'
import { onlyChanged } from './onlyChanged'

/** Values by the id of their field definition. */
type Texts = Partial<Record<string, string>>

export function CaseFieldsTab({ detail: { id, fieldValues } }: { detail: ConsultingCase }) {
  /** Only fields that were edited here: the others keep showing the values that colleagues enter. */
  const [typed, setTyped] = useState<Texts>({})
  const textOf = ({ fieldDefinitionId, value }: CaseFieldValue) => typed[fieldDefinitionId] ?? value ?? ''
  useUnsavedChanges(fieldValues.some(field => textOf(field) !== (field.value ?? '')))
  const client = useQueryClient()
  const save = useWrite({
    /**
     * The server takes all fields at once. Fields that weren't edited here are sent with the values that the server has
     * now.
     */
    async send(texts: Texts) {
      const { fieldValues: current } = await consultingCasesApi.getById(id)
      const values = current.map(({ fieldDefinitionId, value }) => ({
        fieldDefinitionId,
        value: texts[fieldDefinitionId] ?? value ?? '',
      }))
      await consultingCasesApi.updateFields(id, values)
    },
    changes: ['cases'],
    done: 'Alanlar kaydedildi',
    failed: 'Alanlar kaydedilemedi',
    errorText: consultingErrorText,
    showsFailure: true,
    onDone(_, saved) {
      const stored = (field: CaseFieldValue) => ({ ...field, value: saved[field.fieldDefinitionId] ?? field.value })
      client.setQueryData(
        consultingCaseQuery(id).queryKey,
        before => before && { ...before, fieldValues: before.fieldValues.map(stored) },
      )
      // Keeps text that was typed while the request was under way.
      setTyped(now => onlyChanged(saved, now))
    },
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
        save.run(typed)
      }}
    >
      <Panel
        title="Dinamik Alanlar"
        actions={
          <Button type="submit" size="sm" icon={Save} busy={save.isPending && 'Kaydediliyor...'}>
            Kaydet
          </Button>
        }
      >
        {save.failure && <ErrorState variant="inline" message={save.failure} />}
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
                value={textOf(field)}
                onChange={value => setTyped(before => ({ ...before, [field.fieldDefinitionId]: value }))}
              />
            </FormField>
          ))}
        </div>
      </Panel>
    </form>
  )
}
