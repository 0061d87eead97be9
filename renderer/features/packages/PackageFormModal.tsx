import { type PackageInput, packagesApi, type ServicePackage } from '@/services/api/packages'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface PackageFormModalProps {
  /** Undefined for a new record. */
  definition?: ServicePackage
  onClose: () => void
}

export function PackageFormModal({ definition, onClose }: PackageFormModalProps) {
  const save = useWrite({
    send: (data: PackageInput, { idempotencyKey }) =>
      definition ? packagesApi.update(definition.id, data) : packagesApi.create(data, idempotencyKey),
    changes: ['products'],
    failed: definition ? 'Paket güncellenirken bir hata oluştu' : 'Paket oluşturulurken bir hata oluştu',
    onClose,
  })
  const form = useForm({
    initialValues: {
      name: definition?.name ?? '',
      description: definition?.description ?? '',
      price: definition?.price ?? null,
      sessionCount: String(definition?.sessionCount ?? ''),
      validityDays: String(definition?.validityDays ?? ''),
      isActive: definition?.isActive ?? true,
    },
    units: ['sessionCount', 'validityDays'],
    onSubmit: ({ name, description, price, sessionCount, validityDays, isActive }) =>
      save.run({
        name,
        description: description || undefined,
        price: price ?? 0,
        sessionCount: Number(sessionCount),
        validityDays: Number(validityDays),
        isActive: definition ? isActive : undefined,
      }),
  })
  return (
    <RecordDialog
      title={definition ? 'Paket Duzenle' : 'Yeni Paket'}
      size="lg"
      cancelLabel="Iptal"
      submitLabel={definition ? 'Guncelle' : 'Olustur'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Paket Adi" required className="cw-sm:col-span-2">
          <TextInput placeholder="orneğin: 10 Seans Paketi" {...form.field('name')} />
        </FormField>
        <FormField label="Aciklama" className="cw-sm:col-span-2">
          <TextArea rows={2} placeholder="Paket hakkinda aciklama..." {...form.field('description')} />
        </FormField>
        <FormField label="Fiyat (TL)" required>
          <MoneyInput placeholder="0,00" {...form.control('price')} />
        </FormField>
        <FormField label="Seans Sayisi" required>
          <TextInput type="number" min="1" {...form.field('sessionCount')} />
        </FormField>
        <FormField label="Gecerlilik Suresi (Gun)" required hint="Satin alma tarihinden itibaren">
          <TextInput type="number" min="1" max="365" {...form.field('validityDays')} />
        </FormField>
        {definition && (
          <Checkbox className="self-center" checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Paket aktif (satisa acik)
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
