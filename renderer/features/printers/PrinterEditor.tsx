import { ESCPOS_CHARACTER_ENCODING_OPTIONS, ESCPOS_DEFAULT_CODE_PAGES } from '@bridge/escposEncoding'
import { type PrinterSetting, printerSettingsApi } from '@/services/api/printers'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { DiscoveryBox } from './DiscoveryBox'
import { CONNECTION_OPTIONS, PAPER_OPTIONS, PURPOSE_OPTIONS } from './labels'
import {
  BLUETOOTH,
  EMPTY_PRINTER_FORM,
  NETWORK,
  PRINTER_RULES,
  type PrinterForm,
  type PrinterFormProps,
  SYSTEM,
  storeOwnOptions,
  toPrinterForm,
  toPrinterInput,
} from './printerForm'
import { SystemPrinterFields } from './SystemPrinterFields'
import { usePrinterWrite } from './usePrinterWrite'

export const EDIT_PRINTER = 'Yazici Duzenle'

interface PrinterEditorProps {
  /** Undefined for a new record. */
  printer?: PrinterSetting
  onClose: () => void
}

export function PrinterEditor({ printer, onClose }: PrinterEditorProps) {
  const save = usePrinterWrite({
    send: async (values: PrinterForm, { idempotencyKey }) => {
      if (!printer) return printerSettingsApi.create(toPrinterInput(values), idempotencyKey)
      storeOwnOptions(printer.id, values)
      return printerSettingsApi.update(printer.id, toPrinterInput(values))
    },
    done: printer ? 'Yazici basariyla guncellendi' : 'Yazici basariyla eklendi',
    failed: printer ? 'Yazici guncellenirken hata olustu' : 'Yazici eklenirken hata olustu',
    onClose,
  })
  const form = useForm({
    initialValues: printer ? toPrinterForm(printer) : EMPTY_PRINTER_FORM,
    validationRules: PRINTER_RULES,
    onSubmit: save.run,
  })
  return (
    <RecordDialog
      title={printer ? EDIT_PRINTER : 'Yeni Yazici Ekle'}
      size="lg"
      noValidate
      submitLabel={printer ? 'Guncelle' : 'Kaydet'}
      cancelLabel="Iptal"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Yazici Adi" required error={form.errors.name}>
          {/* Not `form.field`: it would report an empty name before the user can choose a found printer below. */}
          <TextInput
            placeholder="Ornegin: Mutfak Yazicisi"
            value={form.values.name}
            onChange={form.handleChange('name')}
          />
        </FormField>
        <FormField label="Baglanti Tipi">
          <SelectInput options={CONNECTION_OPTIONS} {...form.field('connectionType')} />
        </FormField>
        {form.values.connectionType === NETWORK && <NetworkFields form={form} />}
        {form.values.connectionType === SYSTEM && <SystemPrinterFields form={form} isNew={!printer} />}
        {form.values.connectionType === BLUETOOTH && <BluetoothFields form={form} />}
        <div className="grid grid-cols-2 gap-4">
          <FormField label="Kullanim Amaci">
            <SelectInput options={PURPOSE_OPTIONS} {...form.field('purpose')} />
          </FormField>
          <FormField label="Kagit Genisligi">
            <SelectInput options={PAPER_OPTIONS} {...form.field('paperWidth')} />
          </FormField>
        </div>
        <CharacterSetFields form={form} />
        <div className="flex flex-wrap gap-x-6 gap-y-2">
          {SWITCHES.map(([name, label]) => (
            <Checkbox key={name} checked={form.values[name]} onChange={form.handleChange(name)}>
              {label}
            </Checkbox>
          ))}
        </div>
      </div>
    </RecordDialog>
  )
}

const SWITCHES = [
  ['autoPrint', 'Otomatik Yazdir'],
  ['isDefault', 'Varsayilan Yazici'],
  ['isActive', 'Aktif'],
] as const

const NetworkFields = ({ form }: PrinterFormProps) => (
  <>
    <div className="grid grid-cols-[1fr_7rem] gap-4">
      <FormField label="IP Adresi" error={form.errors.ipAddress}>
        <TextInput
          placeholder="192.168.1.100"
          value={form.values.ipAddress}
          onChange={form.handleChange('ipAddress')}
        />
      </FormField>
      <FormField label="Port">
        <TextInput type="number" min={0} max={65535} placeholder="9100" {...form.field('port')} />
      </FormField>
    </div>
    <DiscoveryBox form={form} />
  </>
)

const BluetoothFields = ({ form }: PrinterFormProps) => (
  <div>
    <FormField label="Bluetooth Adresi" required error={form.errors.bluetoothAddress}>
      <TextInput placeholder="XX:XX:XX:XX:XX:XX" {...form.field('bluetoothAddress')} />
    </FormField>
    <p className="mt-1 text-amber-ink text-xs">
      Bluetooth yazicilara uygulamadan DOGRUDAN yazdirilamaz. Yaziciyi isletim sistemine (Windows/macOS) esleyip kurun
      ve burada "USB" baglanti tipiyle sistem yazicisi olarak secin.
    </p>
  </div>
)

/** Character set and code page for Turkish letters. Only printers that get raw bytes need them. */
function CharacterSetFields({ form }: PrinterFormProps) {
  const { characterEncoding, escPosCodePage } = form.values
  const usualPage = Object.entries(ESCPOS_DEFAULT_CODE_PAGES).find(([encoding]) => encoding === characterEncoding)?.[1]
  const { onValueChange } = form.control('escPosCodePage')
  return (
    <div>
      <div className="grid grid-cols-[1fr_10rem] gap-4">
        <FormField label="Karakter Seti">
          <SelectInput options={ESCPOS_CHARACTER_ENCODING_OPTIONS} {...form.field('characterEncoding')} />
        </FormField>
        <FormField label="Kod sayfası no (ESC t)" error={form.errors.escPosCodePage}>
          <TextInput
            inputMode="numeric"
            maxLength={3}
            disabled={usualPage === undefined}
            placeholder={usualPage === undefined ? 'Kullanılmaz' : `Varsayılan: ${usualPage}`}
            value={escPosCodePage}
            onChange={event => onValueChange(event.target.value.replace(/\D/g, ''))}
            onBlur={form.handleBlur('escPosCodePage')}
          />
        </FormField>
      </div>
      <p className="mt-1 text-faint text-xs">
        Fişte Türkçe harfler (ş, ğ, İ, ü…) bozuk çıkıyorsa değiştirin. Hangi ayarın doğru olduğunu görmek için kaydedip
        listedeki "Türkçe Karakter Testi" düğmesini kullanın ve okunan satırı seçin. Kod sayfası no boşsa PC857 için 13,
        Windows-1254 için 48 gönderilir; bazı yazıcılar (Çin yapımı ESC/POS klonları) farklı numara kullanır — numarayı
        girip kaydedin, test fişi o numarayla da satır basar. Yalnız ağ yazıcısı, USB "Ham ESC/POS" ve Print Agent
        yollarını etkiler; Print Agent kullanıyorsanız agent'ı da güncelleyin.
      </p>
    </div>
  )
}
