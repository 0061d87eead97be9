import { ListChecks, Save } from 'lucide-react'
import { useState } from 'react'
import { type CaseFieldValue, type ConsultingCase, consultingCasesApi } from '@/services/api/consulting'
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

export function CaseFieldsTab({ detail: { id, fieldValues } }: { detail: ConsultingCase }) {
  /** Only what was touched here: the rest follows what colleagues enter. */
  const [typed, setTyped] = useState<Partial<Record<string, string>>>({})
  const textOf = ({ fieldDefinitionId, value }: CaseFieldValue) => typed[fieldDefinitionId] ?? value ?? ''
  useUnsavedChanges(fieldValues.some(field => textOf(field) !== (field.value ?? '')))
  const save = useWrite({
    send: (values: { fieldDefinitionId: string; value: string }[]) => consultingCasesApi.updateFields(id, values),
    changes: ['cases'],
    done: 'Alanlar kaydedildi',
    failed: 'Alanlar kaydedilemedi',
    errorText: consultingErrorText,
    showsFailure: true,
  })
  if (fieldValues.length === 0)
    return (
      <EmptyState
        icon={ListChecks}
        title="Bu dosya tipinde tanımlı dinamik alan yok."
        description="Danışmanlık Ayarları'ndan bu tipe alan tanımı ekleyin."
      />
    )
  const send = () =>
    save.run(fieldValues.map(field => ({ fieldDefinitionId: field.fieldDefinitionId, value: textOf(field) })))
  return (
    <Panel
      title="Dinamik Alanlar"
      actions={
        <Button size="sm" icon={Save} busy={save.isPending && 'Kaydediliyor...'} onClick={send}>
          Kaydet
        </Button>
      }
    >
      {save.failure && <ErrorState variant="inline" message={save.failure} />}
      <div className="grid gap-4 cw-sm:grid-cols-2">
        {fieldValues.map(field => (
          <FormField
            key={field.fieldDefinitionId}
            label={`${field.label}${field.isRequired ? ' *' : ''}${field.fieldTypeName ? ` (${field.fieldTypeName})` : ''}`}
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
  )
}
