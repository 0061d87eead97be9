import { type PlanInput, type ProductionPlan, productionPlansApi } from '@/services/api/production'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalTimeInput } from '@/utils/localTimes'
import { planErrorText } from '../errorText'
import { planRefusal } from './planRules'

interface PlanFormModalProps {
  /** Undefined for a new record. */
  plan?: ProductionPlan
  onClose: () => void
}

export function PlanFormModal({ plan, onClose }: PlanFormModalProps) {
  const save = useWrite({
    send: (input: PlanInput, { idempotencyKey }) =>
      plan ? productionPlansApi.update(plan.id, input) : productionPlansApi.create(input, idempotencyKey),
    changes: ['production'],
    done: plan ? 'Üretim planı başarıyla güncellendi' : 'Üretim planı başarıyla oluşturuldu',
    failed: plan ? 'Plan güncellenirken bir hata oluştu' : 'Plan oluşturulurken bir hata oluştu',
    errorText: planErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: {
      name: plan?.name ?? '',
      description: plan?.description ?? '',
      planStartDate: toLocalTimeInput(plan?.planStartDate),
      planEndDate: toLocalTimeInput(plan?.planEndDate),
      totalPlannedQuantity: plan?.totalPlannedQuantity ?? 0,
      totalEstimatedCost: plan?.totalEstimatedCost ?? 0,
      notes: plan?.notes ?? '',
    },
    refuse: planRefusal,
    onSubmit: save.run,
  })
  return (
    <RecordDialog
      title={plan ? 'Plan Düzenle' : 'Yeni Üretim Planı'}
      size="xl"
      showCloseButton={false}
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Plan Adı" required className="col-span-full">
          <TextInput placeholder="Örn: Mart 2026 Üretim Planı" {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Başlangıç Tarihi" required>
          <DateInput type="datetime-local" {...form.control('planStartDate')} />
        </FormField>
        <FormField label="Bitiş Tarihi" required>
          <DateInput type="datetime-local" {...form.control('planEndDate')} />
        </FormField>
        <FormField label="Toplam Miktar">
          <MoneyInput decimals={3} emptyWhenZero placeholder="0" {...numberField(form, 'totalPlannedQuantity')} />
        </FormField>
        <FormField label="Tahmini Maliyet">
          <MoneyInput emptyWhenZero placeholder="0" {...numberField(form, 'totalEstimatedCost')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
