/*
 * Loads the stored settings, lets the user edit a draft of them and saves the draft as a whole.
 * EditedRecord supplies the record, toDraft fills its gaps, and BookingForm holds the draft until
 * it is sent. The update also carries the online sales flag, which isn't edited here and is
 * therefore read while saving. The links at the bottom depend on the stored record and not on the
 * draft, so moving the switch doesn't show them yet.
 */
import { useQueryClient } from '@tanstack/react-query'
import { Link } from 'lucide-react'
import { type MenuSiteSettings, type OnlineBookingInput, onlineBookingSettingsApi } from '@/services/api/menuSite'
import { useAuthStore } from '@/services/session'
import { EditedRecord } from '@/ui/EditedRecord'
import { RecordDialog } from '@/ui/RecordDialog'
import { ShareLinkField } from '@/ui/ShareLinkField'
import { Slider } from '@/ui/Slider'
import { SwitchRow } from '@/ui/SwitchRow'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { onlineSettingsQuery, readOnlineSalesFlag, shareTextOf } from './onlineSettings'

const TITLE = 'Online Randevu Ayarları'

/**
 * The object is built once, outside the component, so select keeps its identity and isn't run
 * again on each render.
 */
const editedSettings = {
  ...onlineSettingsQuery(),
  // TanStack Query turns an error thrown here into a failed query. A null record therefore counts
  // as a load error, and the form can rely on having settings.
  select(settings: MenuSiteSettings | null) {
    if (!settings) throw new Error('The business has no such settings')
    return settings
  },
}

export const OnlineBookingSettingsModal = ({ onClose }: { onClose: () => void }) => (
  <EditedRecord query={editedSettings} title={TITLE} errorText="Ayarlar yüklenemedi." onClose={onClose}>
    {settings => <BookingForm settings={settings} onClose={onClose} />}
  </EditedRecord>
)

/**
 * Leaving the sales flag out of the type keeps it out of the form, so a value from the time of
 * opening can't be sent back by mistake.
 */
type BookingDraft = Omit<OnlineBookingInput, 'isOnlineSalesEnabled'>

/**
 * Switches that are missing or null count as off. The two numbers fall back to 30 days and 1 hour,
 * but just for null or undefined: a stored 14 stays 14, and even a stored 0 would be kept.
 */
const toDraft = (settings: MenuSiteSettings): BookingDraft => ({
  isOnlineBookingEnabled: settings.isOnlineBookingEnabled === true,
  showServicesInBooking: settings.showServicesInBooking === true,
  showProductsInBooking: settings.showProductsInBooking === true,
  onlineBookingMaxDaysAhead: settings.onlineBookingMaxDaysAhead ?? 30,
  onlineBookingMinHoursAhead: settings.onlineBookingMinHoursAhead ?? 1,
})

/**
 * With "as const" each name keeps its literal type, so values[name] is known to be a boolean and a
 * misspelt field doesn't compile.
 */
const SWITCHES = [
  {
    name: 'isOnlineBookingEnabled',
    title: 'Online Randevu',
    description: 'Müşterilerin online randevu almasına izin ver',
  },
  { name: 'showServicesInBooking', title: 'Hizmetleri Göster', description: 'Hizmet listesini müşterilere göster' },
  {
    name: 'showProductsInBooking',
    title: 'Ürünleri Göster',
    description: 'Randevu sayfasında ürün listesini müşterilere göster',
  },
] as const

function BookingForm({ settings, onClose }: { settings: MenuSiteSettings; onClose: () => void }) {
  const client = useQueryClient()
  // The flag is awaited before the update is called. If reading it fails, the whole write fails
  // and nothing is sent, which is better than sending a guessed flag that could switch the sales
  // on or off.
  const save = useWrite({
    send: async (draft: BookingDraft) =>
      onlineBookingSettingsApi.update({ ...draft, isOnlineSalesEnabled: await readOnlineSalesFlag(client) }),
    changes: ['store'],
    done: 'Online randevu ayarları kaydedildi',
    failed: 'Online randevu ayarları kaydedilirken hata oluştu',
    onClose,
  })
  // The draft starts from the settings given to this form, and save.run receives the edited values
  // without the sales flag.
  const form = useForm({ initialValues: toDraft(settings), onSubmit: save.run })
  const { values, setValue } = form
  const days = values.onlineBookingMaxDaysAhead
  const hours = values.onlineBookingMinHoursAhead
  return (
    <RecordDialog title={TITLE} size="lg" form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <p className="text-faint">Online randevu sistemini yapılandırın</p>
        {SWITCHES.map(({ name, ...texts }) => (
          <SwitchRow key={name} {...texts} value={values[name]} onToggle={() => setValue(name, !values[name])} />
        ))}
        <div>
          <Slider
            label={`Maksimum İleri Tarih: ${days} gün`}
            min={1}
            max={90}
            value={days}
            onChange={value => setValue('onlineBookingMaxDaysAhead', value)}
          />
          <p className="text-faint text-sm">Kaç gün sonrasına randevu alınabilir</p>
        </div>
        <div>
          <Slider
            label={`Minimum Önceden Süre: ${hours} saat`}
            min={1}
            max={48}
            value={hours}
            onChange={value => setValue('onlineBookingMinHoursAhead', value)}
          />
          <p className="text-faint text-sm">En erken kaç saat sonrasına randevu alınabilir</p>
        </div>
        {/* By the stored settings: the booking page exists only after the switch was saved. */}
        {settings.isOnlineBookingEnabled && <BookingLinks {...settings} />}
      </div>
    </RecordDialog>
  )
}

/**
 * Both links go out with the same text, which is built from the business name in the session.
 */
function BookingLinks({ bookingUrl, shortUrl }: MenuSiteSettings) {
  const shareText = shareTextOf(
    useAuthStore(({ tenant }) => tenant?.name),
    'online randevu sayfası',
  )
  return (
    <section className="space-y-3">
      <h3 className="flex items-center gap-2 font-semibold">
        <Link size={16} aria-hidden /> Paylaşım Linkleri
      </h3>
      <ShareLinkField label="Ana Link" url={bookingUrl} shareText={shareText} />
      <ShareLinkField label="Kısa Link (Instagram için ideal)" url={shortUrl} shareText={shareText} />
      <p className="text-faint text-sm">
        Bu linkleri Instagram bio, WhatsApp veya sosyal medya hesaplarınızda paylaşarak müşterilerinizin online randevu
        almasını sağlayabilirsiniz.
      </p>
    </section>
  )
}
