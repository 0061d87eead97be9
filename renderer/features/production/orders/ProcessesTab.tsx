import {
  type ProcessInput,
  type ProductionOrder,
  type ProductionProcess,
  processesQuery,
  productionProcessesApi,
} from '@/services/api/production'
import type { ProductionProcessStatus } from '@/services/enums/production'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { factsIn } from '@/ui/seenFacts'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { productionErrorText } from '../errorText'
import { ProcessStatusBadge } from '../statusBadges'
import { processSteps } from './orderRules'
import { formatToSeconds, StepList, StepText } from './StepList'

/** The operations that an order goes through. */
export function ProcessesTab({ order }: { order: ProductionOrder }) {
  const move = useWrite({
    send: ({ id, to }: { id: string; to: ProductionProcessStatus }) => productionProcessesApi.updateStatus(id, to),
    seen: factsIn(processesQuery(order.id), (steps, { id }) => steps.find(step => step.id === id)?.status),
    changes: ['production'],
    done: 'Süreç durumu güncellendi',
    failed: 'Süreç durumu güncellenirken bir hata oluştu',
    errorText: productionErrorText,
  })
  return (
    <StepList
      query={processesQuery(order.id)}
      addLabel="Yeni Süreç"
      empty="Bu iş emrine henüz süreç eklenmemiş."
      errorText="Süreçler yüklenemedi"
      editor={(process, close) => <ProcessEditor orderId={order.id} process={process} onClose={close} />}
      card={({ id, name, description, status, plannedDuration, duration, notes, ...process }, no, edit) => (
        <StepText
          no={no}
          title={name || `Süreç ${no}`}
          badge={<ProcessStatusBadge value={status} />}
          text={description}
          facts={[
            ['Başlangıç', formatToSeconds(process.startDate)],
            ['Bitiş', formatToSeconds(process.endDate)],
            ['Planlanan Süre', plannedDuration ? `${plannedDuration} dk` : ''],
            ['Süre', duration ? `${duration} dk` : ''],
            ['Notlar', notes],
          ]}
        >
          <Button look="secondary" size="sm" onClick={edit}>
            Düzenle
          </Button>
          {processSteps(status).map(({ label, to }) => (
            <Button key={to} look="secondary" size="sm" disabled={move.isPending} onClick={() => move.run({ id, to })}>
              {label}
            </Button>
          ))}
        </StepText>
      )}
    />
  )
}

interface ProcessEditorProps {
  orderId: string
  /** Undefined for a new record. */
  process?: ProductionProcess
  onClose: () => void
}

function ProcessEditor({ orderId, process, onClose }: ProcessEditorProps) {
  const save = useWrite({
    send: (input: ProcessInput, { idempotencyKey }) =>
      process
        ? productionProcessesApi.update(process.id, input)
        : productionProcessesApi.create(orderId, input, idempotencyKey),
    changes: ['production'],
    done: process ? 'Süreç başarıyla güncellendi' : 'Süreç başarıyla oluşturuldu',
    failed: process ? 'Süreç güncellenirken bir hata oluştu' : 'Süreç oluşturulurken bir hata oluştu',
    errorText: productionErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: {
      name: process?.name ?? '',
      description: process?.description ?? '',
      processOrder: process?.processOrder ?? 0,
      plannedDuration: process?.plannedDuration ?? process?.duration ?? 0,
      notes: process?.notes ?? '',
    },
    refuse: ({ name }) => (name.trim() ? undefined : 'Süreç adı zorunludur'),
    // Emptied fields are left out, and the server clears them.
    onSubmit: ({ name, description, processOrder, plannedDuration, notes }) =>
      save.run({
        name: name.trim(),
        description: description.trim() || undefined,
        processOrder,
        plannedDuration: plannedDuration || undefined,
        notes: notes.trim() || undefined,
      }),
  })
  return (
    <InlineForm title={process ? 'Süreç Düzenle' : 'Yeni Süreç Ekle'} form={form} save={save} onCancel={onClose}>
      <div className="grid gap-4 cw-xs:grid-cols-4">
        <FormField label="Süreç Adı" required className="cw-xs:col-span-2">
          <TextInput placeholder="Süreç adını girin" {...form.field('name')} />
        </FormField>
        <FormField label="Sıra No">
          <MoneyInput decimals={0} emptyWhenZero placeholder="0" {...numberField(form, 'processOrder')} />
        </FormField>
        <FormField label="Planlanan Süre (dk)">
          <MoneyInput decimals={0} emptyWhenZero placeholder="0" {...numberField(form, 'plannedDuration')} />
        </FormField>
        <FormField label="Açıklama" className="cw-xs:col-span-2">
          <TextArea rows={2} placeholder="Açıklama" {...form.field('description')} />
        </FormField>
        <FormField label="Notlar" className="cw-xs:col-span-2">
          <TextArea rows={2} placeholder="Notlar" {...form.field('notes')} />
        </FormField>
      </div>
    </InlineForm>
  )
}
