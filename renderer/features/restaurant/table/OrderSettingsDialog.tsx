import { useState } from 'react'
import { restoOrderSettingsApi } from '@/services/api/restoOrderSettings'
import { Checkbox } from '@/ui/Checkbox'
import { RecordDialog } from '@/ui/RecordDialog'
import { useWrite } from '@/ui/useWrite'

interface OrderSettingsDialogProps {
  printsKitchenTicket: boolean
  onClose: () => void
}

export function OrderSettingsDialog({ printsKitchenTicket, onClose }: OrderSettingsDialogProps) {
  const [printKitchenOrderOnSend, setPrint] = useState(printsKitchenTicket)
  const save = useWrite<void, unknown>({
    send: () => restoOrderSettingsApi.update({ printKitchenOrderOnSend }),
    changes: ['settings'],
    done: 'Ayarlar kaydedildi',
    failed: 'Ayarlar kaydedilemedi',
    onClose,
  })
  return (
    <RecordDialog
      title="Masa Sipariş Ayarları"
      subtitle="Bu ayarlar tüm kullanıcılar için geçerlidir."
      onClose={onClose}
      onSubmit={() => save.run()}
      save={save}
    >
      <Checkbox
        checked={printKitchenOrderOnSend}
        disabled={save.isPending}
        onChange={({ target }) => setPrint(target.checked)}
        hint="Bu ekranda “Mutfağa Gönder” / “Ek Siparişi Mutfağa Gönder” yapıldığında mutfak fişi doğrudan yazdırılır (yazdırma penceresi açılmaz). Kapalıyken fiş basılmaz. Yalnızca masa siparişlerini etkiler — POS “Sıcak Satış”ın mutfağa gönderimi bu ayardan bağımsızdır ve her durumda fiş basar."
      >
        Masa siparişi mutfağa gönderilince fiş bas
      </Checkbox>
    </RecordDialog>
  )
}
