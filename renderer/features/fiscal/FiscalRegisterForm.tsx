import { CONNECTION_KINDS, type FiscalBrandDefinition, INTEGRATION_MODE } from '@bridge/fiscal'
import { Network } from 'lucide-react'
import { useState } from 'react'
import { type FiscalRegister, fiscalRegisterApi } from '@/services/api/fiscalRegisters'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useForm } from '@/ui/useForm'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { fiscalBridge } from './fiscalBridge'
import {
  connectionOf,
  connectionWarning,
  EMPTY_FISCAL_REGISTER_FORM,
  FISCAL_ADAPTER_STATUS_BADGES,
  FISCAL_ADAPTER_STATUS_LABELS,
  FISCAL_MODE_HINTS,
  isIntegrated,
  type RegisterForm,
  readTest,
  type TestOutcome,
  toConnection,
  toRegisterForm,
  toRegisterInput,
} from './registerRules'

export const EDIT_REGISTER = 'Yazar Kasa Duzenle'

interface FiscalRegisterFormProps {
  /** Undefined for a new record. */
  register?: FiscalRegister
  brands: readonly FiscalBrandDefinition[]
  onClose: () => void
}

export function FiscalRegisterForm({ register, brands, onClose }: FiscalRegisterFormProps) {
  const save = useWrite({
    send: async (values: RegisterForm, { idempotencyKey }) => {
      const input = toRegisterInput(values)
      return register ? fiscalRegisterApi.update(register.id, input) : fiscalRegisterApi.create(input, idempotencyKey)
    },
    changes: ['settings'],
    done: register ? 'Yazar kasa basariyla guncellendi' : 'Yazar kasa basariyla eklendi',
    failed: register ? 'Yazar kasa guncellenirken hata olustu' : 'Yazar kasa eklenirken hata olustu',
    onClose,
  })
  const form = useForm({
    initialValues: register ? toRegisterForm(register, brands) : EMPTY_FISCAL_REGISTER_FORM,
    validationRules: {
      name: [validators.required('Yazar kasa adi zorunludur')],
      brand: [validators.required('Marka secimi zorunludur')],
    },
    onSubmit: save.run,
  })
  const { values } = form
  const brand = brands.find(({ key }) => key === values.brand)
  const connection = connectionOf(values)
  return (
    <RecordDialog
      title={register ? EDIT_REGISTER : 'Yeni Yazar Kasa Ekle'}
      size="lg"
      noValidate
      submitLabel={register ? 'Guncelle' : 'Kaydet'}
      cancelLabel="Iptal"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Yazar Kasa Adi" required error={form.errors.name}>
          <TextInput placeholder="Ornegin: Ana Yazar Kasa" {...form.field('name')} />
        </FormField>
        <FormField
          label="Marka"
          required
          error={form.errors.brand}
          hint={brand && <BrandNotes {...brand} />}
          action={brand && <BrandBadge {...brand} />}
        >
          <SelectInput options={brandOptions(brands, values.brand)} {...form.field('brand')} />
        </FormField>
        <FormField label="Model">
          <TextInput placeholder="Ornegin: iWL250, FP300" {...form.field('model')} />
        </FormField>
        <FormField
          label="Entegrasyon Modu"
          hint={isIntegrated(values) ? FISCAL_MODE_HINTS.integrated : FISCAL_MODE_HINTS.manual}
        >
          <SelectInput options={MODE_OPTIONS} {...form.field('integrationMode')} />
        </FormField>
        {isIntegrated(values) && brand?.adapterStatus === 'PENDING_SDK' && (
          <Warning>
            Seçtiğiniz marka için entegre fiş kesme henüz hazır değil. Cihazı şimdilik Manuel modda kullanabilir,
            entegrasyon hazır olduğunda Entegre moda geçebilirsiniz.
          </Warning>
        )}
        <FormField label="Baglanti Tipi">
          <SelectInput options={CONNECTION_OPTIONS} {...form.field('connectionType')} />
        </FormField>
        {brand && <Warning>{connectionWarning(brand, values)}</Warning>}
        {connection === 'network' && <NetworkFields form={form} />}
        {connection === 'serial' && <SerialFields form={form} />}
        {isIntegrated(values) && <TestBox values={values} />}
        <FormField label="Cihaz Seri Numarasi" hint="GIB (Gelir Idaresi Baskanligi) kayitli cihaz seri numarasi">
          <TextInput placeholder="Vergi dairesine kayitli cihaz seri numarasi" {...form.field('deviceSerial')} />
        </FormField>
        <div className="flex flex-wrap gap-x-6 gap-y-2">
          <Checkbox checked={values.isEnabled} onChange={form.handleChange('isEnabled')}>
            Etkin
          </Checkbox>
          <Checkbox checked={values.isDefault} onChange={form.handleChange('isDefault')}>
            Varsayilan Yazar Kasa
          </Checkbox>
        </div>
      </div>
    </RecordDialog>
  )
}

const MODE_OPTIONS = [
  { value: String(INTEGRATION_MODE.manual), label: 'Manuel' },
  { value: String(INTEGRATION_MODE.integrated), label: 'Entegre' },
]

const CONNECTION_LABELS = { network: 'Ag (Network)', usb: 'USB', serial: 'Seri Port (RS232)' }
const CONNECTION_OPTIONS = CONNECTION_KINDS.map((kind, type) => ({
  value: String(type),
  label: CONNECTION_LABELS[kind],
}))

const BAUD_RATES = ['2400', '4800', '9600', '19200', '38400', '57600', '115200']

/** A brand that is no longer listed stays chosen. */
function brandOptions(brands: readonly FiscalBrandDefinition[], chosen: string) {
  const options = brands.map(({ key, displayName, adapterStatus }) => ({
    value: key,
    label: `${displayName} — ${FISCAL_ADAPTER_STATUS_LABELS[adapterStatus]}`,
  }))
  return options.some(({ value }) => value === chosen) ? options : [{ value: chosen, label: chosen }, ...options]
}

function BrandBadge({ adapterStatus }: FiscalBrandDefinition) {
  const [tone, label] = FISCAL_ADAPTER_STATUS_BADGES[adapterStatus]
  return <ToneBadge tone={tone}>{label}</ToneBadge>
}

const BrandNotes = ({ notes, adapterStatus, protocolFamily }: FiscalBrandDefinition) => (
  <>
    {notes}
    {adapterStatus === 'IMPLEMENTED' && (
      <span className="block text-green-ink">
        ✓ Bu marka için entegre fiş kesme desteklenir. Entegre modu seçip bağlantıyı test edebilirsiniz.
      </span>
    )}
    {adapterStatus === 'PENDING_SDK' && protocolFamily === 'GMP3' && (
      <span className="block text-amber-ink">
        ⏳ Bu cihaz için entegre fiş kesme yakında — üretici GMP-3 SDK bekleniyor. Şu an Manuel mod önerilir.
      </span>
    )}
  </>
)

const Warning = ({ children }: { children?: string }) => children && <Notice tone="amber">{children}</Notice>

interface FieldsProps {
  form: ReturnType<typeof useForm<RegisterForm>>
}

const NetworkFields = ({ form }: FieldsProps) => (
  <div className="grid gap-4 cw-xs:grid-cols-[2fr_1fr]">
    <FormField
      label="IP Adresi"
      hint="Cihazın IP adresi — yazarkasanın ağ/menü ayarlarından öğrenebilirsiniz (ör. 192.168.1.100)."
    >
      <TextInput placeholder="192.168.1.100" {...form.field('ipAddress')} />
    </FormField>
    <FormField label="Port" hint="Cihazın dinlediği TCP port. Emin değilseniz üreticinin varsayılan portunu kullanın.">
      <TextInput type="number" min={0} max={65535} placeholder="4000" {...form.field('port')} />
    </FormField>
  </div>
)

const SerialFields = ({ form }: FieldsProps) => (
  <div className="grid gap-4 cw-xs:grid-cols-[2fr_1fr]">
    <FormField label="Seri Port" hint="Cihazın bağlı olduğu seri/COM portu (Windows: COM3, Mac/Linux: /dev/ttyUSB0).">
      <TextInput placeholder="COM3 veya /dev/ttyUSB0" {...form.field('serialPort')} />
    </FormField>
    <FormField label="Baud Rate" hint="Seri haberleşme hızı. Çoğu cihaz için 9600 uygundur; cihaz kılavuzuna bakın.">
      <SelectInput options={BAUD_RATES.map(rate => ({ value: rate, label: rate }))} {...form.field('baudRate')} />
    </FormField>
  </div>
)

const TEST_LOOKS: Record<TestOutcome, { sign: string; look: string }> = {
  pending: { sign: '⏳', look: 'bg-amber-soft text-amber-ink' },
  online: { sign: '✓', look: 'bg-green-soft text-green-ink' },
  offline: { sign: '✕', look: 'bg-red-soft text-red-ink' },
}

/** Tests the connection with the form's values, saved or not. */
function TestBox({ values }: { values: RegisterForm }) {
  const [tested, setTested] = useState<{ values: RegisterForm; result: ReturnType<typeof readTest> }>()
  /** An answer that comes after a change belongs to the former values. */
  const result = tested?.values === values && tested.result
  const { busy, run } = useSingleFlight()
  const test = async () => {
    setTested(undefined)
    setTested({ values, result: readTest(await fiscalBridge.testConnection(toConnection(toRegisterInput(values)))) })
  }
  return (
    <div className="rounded-lg border border-line p-4">
      <p className="mb-3 text-muted text-sm">
        Cihaz bilgilerini girdikten sonra bağlantıyı test ederek doğrulayabilirsiniz.
      </p>
      <Button look="secondary" icon={Network} busy={busy && 'Bağlantıyı Test Et'} onClick={() => run(test)}>
        Bağlantıyı Test Et
      </Button>
      {result && (
        <p role="status" className={`mt-3 rounded-md px-4 py-2 ${TEST_LOOKS[result.outcome].look}`}>
          {TEST_LOOKS[result.outcome].sign} {result.text}
        </p>
      )}
    </div>
  )
}
