/*
 * Shows the order settings as cards with a switch each, and saves a change as soon as it is made,
 * without a form or a save button. The outer component, the cards and the choice for QR orders all
 * read the same settings query, so no settings are passed down as props. Each card owns one write.
 * The QR card lends its write to the choice inside it, so both are locked while either one is
 * saving.
 */
import { useQuery } from '@tanstack/react-query'
import { type ReactNode, useId } from 'react'
import { AUTO_KITCHEN_WARNING_TEXT, normalizeQrApprovalMode, QR_ORDER_APPROVAL_MODE_OPTIONS } from '@/alerts/qr/pending'
import {
  type RestoOrderSettings,
  restoOrderSettingsApi,
  restoOrderSettingsQuery,
} from '@/services/api/restoOrderSettings'
import { ErrorState } from '@/ui/ErrorState'
import { Notice } from '@/ui/Notice'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { useWrite } from '@/ui/useWrite'

/** The settings for taking orders, on all computers of the restaurant. */
export function OrderSettingsCards() {
  // This call serves only to catch a failed load; the cards read the data for themselves.
  const { data, isError, refetch } = useQuery(restoOrderSettingsQuery())
  // Settings that were loaded once stay on screen when a later refetch fails. The error takes
  // their place only if there is nothing to show.
  if (isError && !data)
    return <ErrorState variant="inline" message="Sipariş ayarları alınamadı" onRetry={() => refetch()} />
  // Also reached while the first load is running: the cards then appear with their switches off
  // and disabled.
  return <Cards />
}

const Cards = () => (
  <div className="grid items-start gap-4 cw-md:grid-cols-2">
    <SettingCard
      setting="requireTableCleaning"
      title="Masa temizlik takibi"
      help='Hesap kapandığında masa "Temizlenecek" durumuna geçer, personel temizledikten sonra boşa alınır.'
    />
    <SettingCard
      setting="printReceiptOnSendToCashier"
      title="Kasaya gönderilirken fiş bas"
      subject="Kasaya gönderilirken fiş basma"
      help='Mutfak ekranından "Kasaya Gönder" yapıldığında fiş doğrudan yazdırılır (yazdırma penceresi açılmaz). Kapalıyken fiş basılmaz.'
    />
    <SettingCard
      setting="tableQrOrderingEnabled"
      title="Masadan QR sipariş"
      help="Masa AKTİFKEN müşteri masadaki QR'ı okutup menüden sepete ekleyerek sipariş verebilir. Telefon doğrulaması istenmez; masa kapalıyken sipariş alınmaz. Siparişler Masa Sipariş ekranında o masaya düşer."
    >
      {save => <QrProcessing save={save} />}
    </SettingCard>
    <SettingCard
      setting="multiBrandEnabled"
      title="Çok markalı işletme (isteğe bağlı)"
      subject="Çok markalı işletme"
      help="Aynı mutfak ve menüyle birden fazla marka işletiyorsanız açın. Bölgelere marka atayabilir, markaya özel QR bağlantısı paylaşabilirsiniz."
    />
  </div>
)

/**
 * The part of a card's write that its children need: starting it, and knowing that it runs.
 */
type Save = Pick<ReturnType<typeof useWrite<RestoOrderSettings, unknown>>, 'run' | 'isPending'>

interface SettingCardProps {
  /**
   * Used both to read the value from the settings and as the key of the update, so it must be the
   * exact name of an on/off field there.
   */
  setting: 'requireTableCleaning' | 'printReceiptOnSendToCashier' | 'tableQrOrderingEnabled' | 'multiBrandEnabled'
  title: string
  /** Name of the setting in the success message, where the title doesn't suit. */
  subject?: string
  help: string
  /** Further choices, shown while the setting is on. */
  children?: (save: Save) => ReactNode
}

function SettingCard({ setting, title, subject = title, help, children }: SettingCardProps) {
  const { data: settings } = useQuery(restoOrderSettingsQuery())
  // Anything but true counts as off, including settings that haven't loaded. The switch is
  // disabled until they have, so this assumed "off" can't be inverted and sent.
  const isOn = settings?.[setting] === true
  // Turning on the receipt card sends only { printReceiptOnSendToCashier: true } and reports
  // "Kasaya gönderilirken fiş basma açıldı". Picking a radio button in the QR card sends only
  // tableQrOrderProcessing, so the switch's key is undefined and the other message appears.
  const save = useWrite({
    // Fields that aren't sent keep their value, so two cards never overwrite each other.
    send: restoOrderSettingsApi.update,
    changes: ['settings', 'floor'],
    // Without the switch's own setting, the write came from the choice inside the card for QR orders.
    done: (_, { [setting]: isOnNow }) =>
      isOnNow === undefined ? 'QR sipariş işleme şekli güncellendi' : `${subject} ${isOnNow ? 'açıldı' : 'kapatıldı'}`,
    failed: 'Ayar güncellenirken hata oluştu',
  })
  // A card with further choices takes the full width, and so does the last card of the grid.
  return (
    <section
      className={`rounded-lg border border-line bg-surface p-4 ${children ? 'cw-md:col-span-2' : 'cw-md:last:col-span-2'}`}
    >
      <div className="flex items-start justify-between gap-4">
        <div>
          <h2 className="font-semibold">{title}</h2>
          <p className="mt-1 text-faint text-sm">{help}</p>
        </div>
        <ToggleSwitch
          label={title}
          value={isOn}
          disabled={!settings || save.isPending}
          onToggle={() => save.run({ [setting]: !isOn })}
        />
      </div>
      {isOn && children?.(save)}
    </section>
  )
}

/** Whether guests' orders by QR code need an approval. */
function QrProcessing({ save }: { save: Save }) {
  // The browser groups radio buttons by name, so the name has to be unique on the page.
  const name = useId()
  const { data: settings } = useQuery(restoOrderSettingsQuery())
  // The marked option follows the settings query, not the click. A choice that fails to save
  // therefore leaves the earlier option marked.
  const chosen = normalizeQrApprovalMode(settings?.tableQrOrderProcessing)
  return (
    <fieldset className="mt-4 grid gap-2 cw-md:grid-cols-2" disabled={save.isPending}>
      <legend className="sr-only">QR sipariş işleme şekli</legend>
      {QR_ORDER_APPROVAL_MODE_OPTIONS.map(({ key, label, hint }) => (
        <label
          key={key}
          className="block cursor-pointer rounded-md border border-line-strong p-3 hover:bg-sunken has-checked:border-green has-checked:bg-green-soft has-checked:text-green-ink has-focus-visible:outline-2 has-focus-visible:outline-focus"
        >
          <input
            type="radio"
            name={name}
            className="sr-only"
            checked={key === chosen}
            onChange={() => save.run({ tableQrOrderProcessing: key })}
          />
          <span className="font-medium">{label}</span>
          <span className="mt-1 block text-sm">{hint}</span>
        </label>
      ))}
      {chosen === 'auto_kitchen' && (
        <Notice tone="amber" role="alert" className="cw-md:col-span-2">
          {AUTO_KITCHEN_WARNING_TEXT}
        </Notice>
      )}
    </fieldset>
  )
}
