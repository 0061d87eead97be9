/*
 * Dialog that adds a service or edits the one passed in. Its presence decides the texts, the
 * request and whether the active switch is shown. The form keeps the duration as text for its
 * input, and submitting turns it back into a number before `save.run` sends the values.
 */
import { type SalonService, type SalonServiceInput, servicesApi } from '@/services/api/salonServices'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ActiveSwitch } from './ActiveSwitch'

interface ServiceFormModalProps {
  /** Undefined for a new record. */
  service?: SalonService
  onClose: () => void
}

export function ServiceFormModal({ service, onClose }: ServiceFormModalProps) {
  const save = useWrite({
    // Both requests carry the full set of form values. Only a create takes the idempotency key,
    // since an update refers to an existing id.
    send: (data: SalonServiceInput, { idempotencyKey }) =>
      service ? servicesApi.update(service.id, data) : servicesApi.create(data, idempotencyKey),
    changes: ['settings'],
    done: service ? 'Hizmet başarıyla güncellendi' : 'Hizmet başarıyla eklendi',
    failed: service ? 'Hizmet güncellenirken hata oluştu' : 'Hizmet eklenirken hata oluştu',
    onClose,
  })
  // The duration uses `||`, so a stored 0 starts as '30' just like a missing one, while the price
  // uses `??` and keeps its 0. A new service starts as active.
  const form = useForm({
    initialValues: {
      name: service?.name ?? '',
      description: service?.description ?? '',
      price: service?.price ?? 0,
      durationMinutes: String(service?.durationMinutes || 30),
      isActive: service?.isActive ?? true,
    },
    units: ['durationMinutes'],
    // Converts '45' to 45, because the input delivers text and the request needs a number.
    onSubmit: values => save.run({ ...values, durationMinutes: Number(values.durationMinutes) }),
  })
  // The switch is left out for a new service, which is therefore sent with its initial `isActive`
  // of true. Clearing the price stores 0 instead of undefined, so the value stays a number.
  return (
    <RecordDialog
      title={service ? 'Hizmeti Düzenle' : 'Yeni Hizmet Ekle'}
      submitLabel={service ? 'Güncelle' : 'Ekle'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Hizmet Adı" required>
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={3} {...form.field('description')} />
        </FormField>
        <div className="grid grid-cols-2 gap-4">
          <FormField label="Fiyat (₺)">
            <MoneyInput
              emptyWhenZero
              placeholder="0,00"
              value={form.values.price}
              onValueChange={price => form.setValue('price', price ?? 0)}
            />
          </FormField>
          <FormField label="Süre (dk)" required>
            <TextInput type="number" min={5} step={5} {...form.field('durationMinutes')} />
          </FormField>
        </div>
        {service && (
          <ActiveSwitch
            captions={{ on: 'Hizmet müşterilere gösterilir', off: 'Hizmet gizlenir' }}
            {...form.control('isActive')}
          />
        )}
      </div>
    </RecordDialog>
  )
}
