import {
  type WorkflowDefinition,
  type WorkflowDefinitionInput,
  workflowIntegrationApi,
} from '@/services/api/workflowIntegration'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { MoneyInput } from '@/ui/MoneyInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface DefinitionFormProps {
  /** Undefined for a new record. */
  definition?: WorkflowDefinition
  onClose: () => void
}

export function DefinitionForm({ definition, onClose }: DefinitionFormProps) {
  const save = useWrite({
    send: (data: WorkflowDefinitionInput, { idempotencyKey }) =>
      definition
        ? workflowIntegrationApi.updateDefinition(definition.id, data)
        : workflowIntegrationApi.createDefinition(data, idempotencyKey),
    changes: ['settings'],
    done: definition ? 'Workflow akisi guncellendi' : 'Workflow akisi olusturuldu',
    failed: definition ? 'Workflow akisi guncellenemedi' : 'Workflow akisi olusturulamadi',
    onClose,
  })
  const form = useForm({
    initialValues: {
      name: definition?.name ?? '',
      description: definition?.description ?? '',
      isActive: definition?.isActive ?? true,
      displayOrder: (definition?.displayOrder ?? 0) as number | null,
      workflowApiKey: definition?.workflowApiKey ?? '',
    },
    onSubmit: values => save.run({ ...values, displayOrder: values.displayOrder ?? 0 }),
  })
  return (
    <InlineForm
      title={definition ? definition.name : 'Yeni Workflow Akisi'}
      form={form}
      save={save}
      submitLabel={definition ? 'Kaydet' : 'Olustur'}
      cancelLabel="Iptal"
      canSubmit={form.values.name.trim() !== ''}
      onCancel={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Akis Adi">
          <TextInput placeholder="Alis Fatura Onay" {...form.field('name')} />
        </FormField>
        <FormField label="Aciklama">
          <TextInput placeholder="Alis faturalari icin onay sureci" {...form.field('description')} />
        </FormField>
        <FormField label="Sira">
          <MoneyInput decimals={0} {...form.control('displayOrder')} />
        </FormField>
        <Checkbox className="self-end" checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </InlineForm>
  )
}
