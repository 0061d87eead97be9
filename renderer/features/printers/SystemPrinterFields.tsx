import type { SystemPrinterInfo } from '@bridge/printing'
import { useQuery } from '@tanstack/react-query'
import { RefreshCw } from 'lucide-react'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import type { PrinterFormProps } from './printerForm'

const LIST_FAILED = 'Sistem yazicilari listelenemedi'
const NONE_INSTALLED =
  'Bu bilgisayarda kurulu yazici bulunamadi. Yaziciyi once Windows/macOS yazici ayarlarindan kurun.'

interface InstalledPrinters {
  printers: readonly SystemPrinterInfo[]
  error?: string
}

async function listInstalledPrinters(): Promise<InstalledPrinters> {
  try {
    const result = await window.desktopBridge?.printerListSystem?.()
    if (!result?.success) return { printers: [], error: result?.error || LIST_FAILED }
    const isEmpty = result.printers.length === 0
    return { printers: result.printers, error: isEmpty ? NONE_INSTALLED : undefined }
  } catch (error) {
    return { printers: [], error: (error instanceof Error && error.message) || LIST_FAILED }
  }
}

/** The installed printers, and the chosen one where this computer lacks it. */
function printerOptions(printers: readonly SystemPrinterInfo[], chosen: string) {
  const installed = printers.map(({ name, displayName, isDefault }) => ({
    value: name,
    label: (displayName || name) + (isDefault ? ' (varsayilan)' : ''),
  }))
  const isMissing = chosen !== '' && !printers.some(({ name }) => name === chosen)
  return isMissing ? [{ value: chosen, label: `${chosen} (bu bilgisayarda kurulu degil)` }, ...installed] : installed
}

/** For printers that are installed in the operating system. Their names and settings differ between computers. */
export function SystemPrinterFields({ form, isNew }: PrinterFormProps & { isNew: boolean }) {
  const canList = window.desktopBridge?.printerListSystem !== undefined
  const installed = useQuery({
    queryKey: ['installed-printers'],
    queryFn: listInstalledPrinters,
    meta: { shows: [] },
    enabled: canList,
    staleTime: 0,
  })
  const { printers, error } = installed.data ?? { printers: [] }
  const { systemPrinterName, deviceOverride } = form.values
  return (
    <>
      <FormField label="Sistem Yazicisi" required error={form.errors.systemPrinterName ?? error}>
        {canList ? (
          <div className="flex gap-2">
            <SelectInput
              placeholder="Yazici secin..."
              options={printerOptions(printers, systemPrinterName)}
              {...form.field('systemPrinterName')}
            />
            <Button
              look="secondary"
              icon={RefreshCw}
              busy={installed.isFetching && 'Yukleniyor...'}
              onClick={() => installed.refetch()}
            >
              Yenile
            </Button>
          </div>
        ) : (
          <TextInput placeholder="Ornegin: EPSON TM-T20III Receipt" {...form.field('systemPrinterName')} />
        )}
      </FormField>
      {!isNew && (
        <>
          <FormField
            label="Bu Bilgisayardaki Yazici Adi (cihaza ozel)"
            hint='Ayni yazici baska bir kasa bilgisayarinda farkli bir adla kurulu olabilir (orn. "EPSON TM-T20III (Kopya 1)"). Buradaki secim SUNUCUYA GONDERILMEZ, yalnizca bu bilgisayardaki yazdirma ve testlerde kullanilir.'
          >
            {canList ? (
              <SelectInput
                placeholder={`Ortak ayari kullan (${systemPrinterName || 'tanimsiz'})`}
                options={printerOptions(printers, deviceOverride)}
                {...form.field('deviceOverride')}
              />
            ) : (
              <TextInput placeholder="Bos birakilirsa ortak ayar kullanilir" {...form.field('deviceOverride')} />
            )}
          </FormField>
          <EmptyReceiptCures form={form} />
        </>
      )}
      <p className="text-muted text-sm">
        {canList
          ? 'USB yazici, fisi bu bilgisayarin isletim sistemi kuyruguna gonderir. Yazicinin surucusu kurulu ve acik olmalidir.'
          : 'USB yazici icin masaustu uygulamasi veya restoran agindaki Print Agent gereklidir. Yazicinin isletim sistemindeki adini birebir yazin.'}
      </p>
    </>
  )
}

/** With some drivers, receipts come out empty. These are two other ways to print. */
const EmptyReceiptCures = ({ form }: PrinterFormProps) => (
  <>
    <Checkbox
      checked={form.values.rawEscpos}
      onChange={form.handleChange('rawEscpos')}
      hint="Yazicidan cikan fisler BOS geliyor ama Windows sinama sayfasi duzgun basiyorsa BU AYARI ACIN. Fis, ag yazicisiyla BIREBIR ayni ESC/POS byte'lariyla dogrudan yazici kuyruguna gonderilir; HTML/GDI yolu tamamen atlanir. Bu ayar SUNUCUYA GONDERILMEZ, yalnizca bu bilgisayarda gecerlidir; diger yazicilar etkilenmez."
    >
      Ham ESC/POS ile yazdir (POS-80 gibi yazicilarda bos fis cozumu)
    </Checkbox>
    <Checkbox
      checked={form.values.forcePageSize}
      disabled={form.values.rawEscpos}
      className={form.values.rawEscpos ? 'opacity-60' : ''}
      onChange={form.handleChange('forcePageSize')}
      hint={`(HTML yolu) Yazicidan cikan fisler BOS geliyorsa acin. Yazdirmadan once kagit boyutu (80/58mm) yaziciya acikca bildirilir.${
        form.values.rawEscpos ? ' Ham ESC/POS acik oldugu icin bu ayar kullanilmaz.' : ''
      } Bu ayar SUNUCUYA GONDERILMEZ, yalnizca bu bilgisayarda gecerlidir.`}
    >
      Kagit boyutunu zorla
    </Checkbox>
  </>
)
