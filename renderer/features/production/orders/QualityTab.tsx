import {
  type ProductionOrder,
  type QualityCheck,
  type QualityCheckInput,
  qualityChecksApi,
  qualityChecksQuery,
} from '@/services/api/production'
import { toSelectOptions } from '@/services/enums/options'
import { QUALITY_CHECK_RESULT_LABELS, QualityCheckResult } from '@/services/enums/production'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { productionErrorText } from '../errorText'
import { CheckResultBadge } from '../statusBadges'
import { formatToSeconds, StepList, StepText } from './StepList'

const RESULT_OPTIONS = toSelectOptions(QUALITY_CHECK_RESULT_LABELS)

export const QualityTab = ({ order }: { order: ProductionOrder }) => (
  <StepList
    query={qualityChecksQuery(order.id)}
    addLabel="Yeni Kalite Kontrol"
    empty="Bu iş emrine henüz kalite kontrol kaydı eklenmemiş."
    errorText="Kalite kontrol kayıtları yüklenemedi"
    editor={(check, close) => <CheckEditor orderId={order.id} check={check} onClose={close} />}
    card={({ checkName, name, status, notes, expectedValue, actualValue, checkDate, checkedBy }, no, edit) => (
      <StepText
        title={checkName || name || `Kontrol ${no}`}
        badge={<CheckResultBadge value={status} />}
        text={notes}
        facts={[
          ['Beklenen Değer', expectedValue],
          ['Gerçekleşen Değer', actualValue],
          ['Tarih', formatToSeconds(checkDate)],
          ['Kontrol Eden', checkedBy],
        ]}
      >
        <Button look="secondary" size="sm" onClick={edit}>
          Düzenle
        </Button>
      </StepText>
    )}
  />
)

interface CheckEditorProps {
  orderId: string
  /** Undefined for a new record. */
  check?: QualityCheck
  onClose: () => void
}

function CheckEditor({ orderId, check, onClose }: CheckEditorProps) {
  const save = useWrite({
    send: (input: QualityCheckInput, { idempotencyKey }) =>
      check ? qualityChecksApi.update(check.id, input) : qualityChecksApi.create(orderId, input, idempotencyKey),
    changes: ['production'],
    done: check ? 'Kalite kontrol kaydı başarıyla güncellendi' : 'Kalite kontrol kaydı başarıyla oluşturuldu',
    failed: check
      ? 'Kalite kontrol kaydı güncellenirken bir hata oluştu'
      : 'Kalite kontrol kaydı oluşturulurken bir hata oluştu',
    errorText: productionErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: {
      checkName: check?.checkName || check?.name || '',
      description: check?.description ?? '',
      expectedValue: check?.expectedValue ?? '',
      actualValue: check?.actualValue ?? '',
      status: check?.status ?? QualityCheckResult.Pending,
      notes: check?.notes ?? '',
    },
    refuse: ({ checkName }) => (checkName.trim() ? undefined : 'Kontrol adı zorunludur'),
    onSubmit: ({ checkName, status, description, expectedValue, actualValue, notes }) =>
      save.run({
        checkName: checkName.trim(),
        description: description.trim() || undefined,
        expectedValue: expectedValue.trim() || undefined,
        actualValue: actualValue.trim() || undefined,
        notes: notes.trim() || undefined,
        status,
      }),
  })
  return (
    <InlineForm
      title={check ? 'Kalite Kontrol Düzenle' : 'Yeni Kalite Kontrol Ekle'}
      form={form}
      save={save}
      onCancel={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Kontrol Adı" required>
          <TextInput placeholder="Kontrol adını girin" {...form.field('checkName')} />
        </FormField>
        <FormField label="Durum">
          <SelectInput
            options={RESULT_OPTIONS}
            {...form.field('status')}
            onChange={form.handleNumberChange('status')}
          />
        </FormField>
        <FormField label="Beklenen Değer">
          <TextInput placeholder="Beklenen değer" {...form.field('expectedValue')} />
        </FormField>
        <FormField label="Gerçekleşen Değer">
          <TextInput placeholder="Gerçekleşen değer" {...form.field('actualValue')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={2} placeholder="Açıklama" {...form.field('description')} />
        </FormField>
        <FormField label="Notlar">
          <TextArea rows={2} placeholder="Notlar" {...form.field('notes')} />
        </FormField>
      </div>
    </InlineForm>
  )
}
