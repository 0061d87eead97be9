import { type PosLayoutSettings, restoPosSettingsApi } from '@/services/api/restoPosSettings'
import { Checkbox } from '@/ui/Checkbox'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

const FLAGS = [
  { name: 'showCustomer', label: 'Müşteri' },
  { name: 'showWarehouse', label: 'Depo' },
  { name: 'showTableNo', label: 'Masa No' },
  { name: 'showTotal', label: 'Toplam' },
  { name: 'showPaymentMethod', label: 'Ödeme Yöntemi' },
  { name: 'showSendToKitchen', label: 'Mutfağa Gönder' },
  { name: 'showSendToCashier', label: 'Kasaya Gönder' },
  { name: 'showQuickSale', label: 'Hızlı Satış' },
] as const

const RECEIPT_OPTIONS = [
  { value: 1, label: 'Açık' },
  { value: 0, label: 'Kapalı' },
]

const SORT_OPTIONS: readonly { value: PosLayoutSettings['productSort']; label: string }[] = [
  { value: 'alphabetical', label: 'Alfabetik' },
  { value: 'price_asc', label: 'Fiyat ↑' },
  { value: 'price_desc', label: 'Fiyat ↓' },
]

interface PosLayoutSettingsDialogProps {
  settings: PosLayoutSettings
  onSaved: (settings: PosLayoutSettings) => void
  onClose: () => void
}

/** Chooses the parts of a restaurant's sale screen, for all employees. */
export function PosLayoutSettingsDialog({ settings, onSaved, onClose }: PosLayoutSettingsDialogProps) {
  const save = useWrite({
    send: (changed: PosLayoutSettings) => restoPosSettingsApi.update(changed),
    changes: ['settings'],
    done: 'POS ayarları kaydedildi',
    failed: 'Ayarlar kaydedilemedi',
    toastsFailure: true,
    onDone(_, changed) {
      onSaved(changed)
    },
    onClose,
  })
  const form = useForm({ initialValues: settings, onSubmit: save.run })
  return (
    <RecordDialog
      title="Sepet Ayarları"
      subtitle="Bu ayarlar tüm kullanıcılar için geçerlidir."
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-5">
        <fieldset>
          <legend className="mb-1 font-medium text-sm">Görünürlük</legend>
          <div className="grid grid-cols-2">
            {FLAGS.map(({ name, label }) => (
              <Checkbox key={name} className="py-3" checked={form.values[name]} onChange={form.handleChange(name)}>
                {label}
              </Checkbox>
            ))}
          </div>
        </fieldset>
        <ChoiceButtons
          label="Varsayılan Fiş Modu"
          options={RECEIPT_OPTIONS}
          value={Number(form.values.receiptOpenDefault)}
          onChange={isOpen => form.setValue('receiptOpenDefault', isOpen === 1)}
        />
        <ChoiceButtons
          label="Varsayılan Sıralama"
          options={SORT_OPTIONS}
          value={form.values.productSort}
          onChange={productSort => form.setValue('productSort', productSort)}
        />
      </div>
    </RecordDialog>
  )
}
