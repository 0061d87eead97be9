/*
 * Edits a single setting in a dialog: whether sending a table's order prints a kitchen ticket. The
 * form starts from the value passed in, and submitting it hands its values to the write, which
 * names 'settings' as changed.
 */
import { restoOrderSettingsApi } from '@/services/api/restoOrderSettings'
import { Checkbox } from '@/ui/Checkbox'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface OrderSettingsDialogProps {
  printsKitchenTicket: boolean
  onClose: () => void
}

export function OrderSettingsDialog({ printsKitchenTicket, onClose }: OrderSettingsDialogProps) {
  // Must come before the form, which takes its `run` as the submit handler. The dialog gets the
  // whole object as well.
  const save = useWrite({
    send: restoOrderSettingsApi.update,
    changes: ['settings'],
    done: 'Ayarlar kaydedildi',
    failed: 'Ayarlar kaydedilemedi',
    onClose,
  })
  // The form's values go to the API as they are, so the field name here must be the one that the
  // API expects.
  const form = useForm({ initialValues: { printKitchenOrderOnSend: printsKitchenTicket }, onSubmit: save.run })
  return (
    <RecordDialog
      title="Masa Sipariş Ayarları"
      subtitle="Bu ayarlar tüm kullanıcılar için geçerlidir."
      onClose={onClose}
      form={form}
      save={save}
    >
      <Checkbox
        checked={form.values.printKitchenOrderOnSend}
        onChange={form.handleChange('printKitchenOrderOnSend')}
        hint="Bu ekranda “Mutfağa Gönder” / “Ek Siparişi Mutfağa Gönder” yapıldığında mutfak fişi doğrudan yazdırılır (yazdırma penceresi açılmaz). Kapalıyken fiş basılmaz. Yalnızca masa siparişlerini etkiler — POS “Sıcak Satış”ın mutfağa gönderimi bu ayardan bağımsızdır ve her durumda fiş basar."
      >
        Masa siparişi mutfağa gönderilince fiş bas
      </Checkbox>
    </RecordDialog>
  )
}
