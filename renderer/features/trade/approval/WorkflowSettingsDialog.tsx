import { useQuery } from '@tanstack/react-query'
import {
  type WorkflowEntitySetting,
  workflowDefinitionsQuery,
  workflowIntegrationApi,
} from '@/services/api/workflowIntegration'
import { AddNewButton } from '@/ui/AddNewButton'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import type { ErrorText } from '@/utils/apiErrors'
import type { ApprovalFields } from './fields'
import { MappingRow } from './MappingRow'
import { NEW_MAPPING, parseMappings } from './mappings'

interface WorkflowSettingsDialogProps {
  entityType: string
  /** Undefined for a new record. */
  setting: WorkflowEntitySetting | undefined
  fields: ApprovalFields
  title: string
  errorText: ErrorText
  onClose: () => void
}

export function WorkflowSettingsDialog({
  entityType,
  setting,
  fields,
  title,
  errorText,
  onClose,
}: WorkflowSettingsDialogProps) {
  const { data: definitions = [] } = useQuery(workflowDefinitionsQuery())
  const save = useWrite({
    send: workflowIntegrationApi.updateEntitySetting,
    changes: ['settings'],
    done: 'Workflow ayarları kaydedildi',
    failed: 'Kaydetme başarısız',
    errorText,
    toastsFailure: true,
    onClose,
  })
  const form = useForm({
    initialValues: {
      isEnabled: setting?.isEnabled ?? false,
      definitionId: setting?.workflowDefinitionId ?? '',
      mappings: parseMappings(setting?.fieldMappings),
    },
    rowNames: { mappings: 'sourceField', lineFields: 'sourceField' },
    onSubmit: ({ isEnabled, definitionId, mappings }) =>
      save.run({
        entityType,
        isEnabled,
        workflowDefinitionId: isEnabled && definitionId ? definitionId : null,
        fieldMappings: isEnabled && mappings.length > 0 ? JSON.stringify(mappings) : null,
      }),
  })
  const { isEnabled, mappings } = form.values
  const setMappings = (changed: typeof mappings) => form.setValue('mappings', changed)
  return (
    <RecordDialog title={title} size="3xl" cancelLabel="Vazgec" save={save} form={form} onClose={onClose}>
      <div className="flex items-center justify-between gap-4">
        Bu ekran icin workflow kullan
        <ToggleSwitch
          label="Bu ekran icin workflow kullan"
          value={isEnabled}
          onToggle={() => form.setValue('isEnabled', !isEnabled)}
        />
      </div>
      {isEnabled && (
        <div className="mt-4 space-y-4">
          <FormField label="Workflow Tanimi">
            <SelectInput
              placeholder="Seciniz..."
              options={definitions
                .filter(({ isActive }) => isActive)
                .map(({ id, name }) => ({ value: id, label: name }))}
              {...form.field('definitionId')}
            />
          </FormField>
          <section>
            <div className="mb-2 flex items-center justify-between gap-2">
              <h3 className="font-medium text-sm">Gonderilecek Alanlar (Field Mapping)</h3>
              <AddNewButton label="Alan Ekle" onClick={() => setMappings([...mappings, NEW_MAPPING])} />
            </div>
            {mappings.length === 0 && (
              <p className="text-faint text-sm">
                Henuz alan eslesmesi tanimlanmamis. Tanimlanmazsa varsayilan alanlar gonderilir.
              </p>
            )}
            <ul className="space-y-2">
              {mappings.map((mapping, index) => (
                <MappingRow
                  key={`${mappings.length} ${index}`}
                  mapping={mapping}
                  fields={fields}
                  onChange={changed => setMappings(mappings.with(index, changed))}
                  onRemove={() => setMappings(mappings.toSpliced(index, 1))}
                />
              ))}
            </ul>
          </section>
        </div>
      )}
    </RecordDialog>
  )
}
