/*
 * Offers the owner a button that opens a dialog with a single setting for kitchen tickets. The
 * dialog is mounted only while it is open; `EditedRecord` gets the stored settings and hands them
 * to `SettingsForm`, which keeps the checkbox as local state until it is submitted. Nothing is
 * sent when the box is merely ticked.
 */
import { Settings } from 'lucide-react'
import { useState } from 'react'
import { printsCourierTickets } from '@/alerts/centre/gates'
import {
  type RestoOrderSettings,
  restoOrderSettingsApi,
  restoOrderSettingsQuery,
} from '@/services/api/restoOrderSettings'
import { useIsOwner } from '@/services/session'
import { IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord } from '@/ui/EditedRecord'
import { RecordDialog } from '@/ui/RecordDialog'
import { useWrite } from '@/ui/useWrite'

/**
 * Shared by the button, `EditedRecord` and the form's dialog, so the name stays the same from one
 * to the next.
 */
const TITLE = 'Kurye Sipariş Ayarları'

/** Sets whether package orders that reach the kitchen are printed there. Only the owner may change it. */
export function OrderSettingsButton() {
  const [isOpen, setOpen] = useState(false)
  // Stands after the `useState` call, because React needs the same hooks in the same order on each
  // render, also when the user's role changes.
  if (!useIsOwner()) return null
  return (
    <>
      <IconButton icon={Settings} label={TITLE} className="size-10" onClick={() => setOpen(true)} />
      {isOpen && <OrderSettings onClose={() => setOpen(false)} />}
    </>
  )
}

const OrderSettings = ({ onClose }: { onClose: () => void }) => (
  <EditedRecord query={restoOrderSettingsQuery()} title={TITLE} errorText="Ayarlar yüklenemedi." onClose={onClose}>
    {settings => <SettingsForm settings={settings} onClose={onClose} />}
  </EditedRecord>
)

function SettingsForm({ settings, onClose }: { settings: RestoOrderSettings; onClose: () => void }) {
  // Read once, when the form mounts. Settings that arrive later don't overwrite what the user has
  // ticked. `printsCourierTickets` turns the stored settings into the checkbox's starting value.
  const [prints, setPrints] = useState(() => printsCourierTickets(settings))
  const save = useWrite({
    // Sends just this one field, not the whole settings record that was loaded.
    send: (printKitchenOrderOnCourierSend: boolean) => restoOrderSettingsApi.update({ printKitchenOrderOnCourierSend }),
    changes: ['settings'],
    done: 'Ayarlar kaydedildi',
    failed: 'Ayarlar kaydedilemedi',
    onClose,
  })
  // Submitting sends the box as it stands, even if it wasn't changed. The box is locked while a
  // save is running, so it keeps showing the value that was sent.
  return (
    <RecordDialog title={TITLE} save={save} onSubmit={() => save.run(prints)} onClose={onClose}>
      <p className="mb-4 text-muted">Bu ayarlar tüm kullanıcılar için geçerlidir.</p>
      <Checkbox checked={prints} disabled={save.isPending} onChange={event => setPrints(event.target.checked)}>
        Kurye siparişi mutfağa gönderilince fiş bas
      </Checkbox>
      <p className="mt-2 text-faint text-sm">
        Yalnızca MUTFAK fişini kontrol eder: sipariş “Mutfağa Gönder” ile, pano kartı “Hazırlanıyor” sütununa taşınarak
        ya da platform siparişi OTOMATİK KABUL edilerek mutfağa girdiğinde hazırlık fişi doğrudan yazdırılır (yazdırma
        penceresi açılmaz). Kapalıyken bu fiş basılmaz.
      </p>
      <p className="mt-2 text-faint text-sm">
        Platformdan (Trendyol/Getir/Yemeksepeti/Migros) YENİ SİPARİŞ düştüğünde basılan fiş AYRIDIR ve bu ayardan
        etkilenmez; onu entegrasyon bağlantısının “Otomatik Yazdır” ayarından yönetirsiniz.
      </p>
    </RecordDialog>
  )
}
