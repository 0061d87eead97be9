import { useId } from 'react'
import { type StationPrintMode, setStationPrintMode } from '@/print/station/mode'
import { useStationPrintStatus } from '@/print/station/useStationPrintStatus'
import { SelectInput } from '@/ui/SelectInput'
import { STATION_PRINT_MODE_OPTIONS } from './labels'

type StationStatus = ReturnType<typeof useStationPrintStatus>

function statusText({ capable, enabled, mode }: StationStatus): string {
  if (!capable) return 'Bu cihaz yazdırma istasyonu olamaz: masaüstü uygulaması ya da Print Agent gerekir.'
  if (enabled) return 'Şu an: ETKİN — diğer cihazların fişleri bu bilgisayardan basılır.'
  return mode === 'auto' ? 'Şu an: devre dışı — bu bilgisayar son 30 günde yazıcıya basmadı.' : 'Şu an: devre dışı.'
}

const modeOf = (value: string): StationPrintMode =>
  STATION_PRINT_MODE_OPTIONS.find(option => option.value === value)?.value ?? 'auto'

/** Whether this computer prints for phones and tablets. */
export function PrintStationCard() {
  const status = useStationPrintStatus()
  const id = useId()
  return (
    <section className="flex flex-col gap-3 rounded-lg border border-line bg-surface p-5">
      <label htmlFor={id} className="font-semibold text-lg">
        Bu bilgisayar diğer cihazların (iPhone vb.) fişlerini bassın (yazdırma istasyonu)
      </label>
      <p className="text-muted">
        Yazıcıya doğrudan basamayan cihazların fişleri sunucu üzerinden bu bilgisayara gelir ve buradaki yazıcı
        ayarlarıyla basılır. Aynı fişi yalnızca bir istasyon basar; uygulama açık olmalıdır.
      </p>
      <p className="text-muted">
        Paket siparişlerin fişleri, bu ayarı “Kapalı” olmayan her bilgisayarda çıkar. Aynı fiş iki kez çıkıyorsa biri
        dışında hepsinde “Kapalı” seçin. Hepsi “Kapalı” ise hiçbir yerde çıkmaz.
      </p>
      <p className="text-amber-ink">Yalnızca işletmedeki bilgisayarlarda açın.</p>
      <SelectInput
        id={id}
        options={STATION_PRINT_MODE_OPTIONS}
        value={status.mode}
        disabled={!status.capable}
        onChange={event => setStationPrintMode(modeOf(event.target.value))}
      />
      <p role="status" className={status.enabled ? 'font-medium text-green-ink' : 'text-muted'}>
        {statusText(status)}
      </p>
    </section>
  )
}
