import { type ReactNode, useState } from 'react'
import { type VirtualPosSetting, virtualPosApi, virtualPosSettingsQuery } from '@/services/api/virtualPos'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord, NewFromRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { freeProviders, type PosSettingValues, toPosSettingValues } from './posSettingValues'

interface PosSettingFormProps {
  /** The setting's id, or "new". */
  settingId: string
  onClose: () => void
}

/** Loads the list first: it tells which providers a new setting can be for, and the current values of a stored one. */
export function PosSettingForm({ settingId, onClose }: PosSettingFormProps) {
  const settings = virtualPosSettingsQuery()
  const opening = { errorText: 'POS ayarları yüklenemedi.', onClose }
  return settingId === 'new' ? (
    <NewFromRecord query={settings} title="POS Ekle" {...opening}>
      {all => <SettingForm all={all} onClose={onClose} />}
    </NewFromRecord>
  ) : (
    <EditedRecord query={recordIn(settings, settingId)} title="POS Düzenle" {...opening}>
      {edited => <SettingForm edited={edited} onClose={onClose} />}
    </EditedRecord>
  )
}

const settingOf = (all: readonly VirtualPosSetting[], { provider }: PosSettingValues) =>
  all.find(setting => setting.provider === Number(provider))

interface SettingFormProps {
  /** Undefined for a new record. */
  edited?: VirtualPosSetting
  /** All stored settings: a new one can't be for one of their providers. */
  all?: readonly VirtualPosSetting[]
  onClose: () => void
}

function SettingForm({ edited, all = [], onClose }: SettingFormProps) {
  // Kept as the form opened: after a lost answer the new list may lack the chosen provider, and another would be shown.
  const [providers] = useState(() =>
    edited ? [{ value: String(edited.provider), label: edited.providerName }] : freeProviders(all),
  )
  const save = useWrite({
    send: ({ provider, ...values }: PosSettingValues) =>
      virtualPosApi.saveSettings({ ...values, provider: Number(provider) }),
    // Another owner may have added the same provider, whose settings would be replaced.
    seen: edited ? undefined : factsIn(virtualPosSettingsQuery(), settingOf),
    changes: ['settings'],
    done: edited ? 'POS güncellendi' : 'POS eklendi',
    failed: 'Hata oluştu',
    onClose,
  })
  const form = useForm({
    initialValues: toPosSettingValues(edited ?? { provider: Number(providers[0]?.value) }),
    // The keys belong to one merchant, and only to its real or its test account.
    units: ['merchantId', 'isTestMode'],
    refuse: ({ merchantId }) => (merchantId.trim() ? undefined : 'Merchant ID zorunludur'),
    onSubmit: save.run,
  })
  const text = (name: TextName, label: string, placeholder?: string) => (
    <FormField label={label}>
      <TextInput autoComplete="off" placeholder={placeholder} {...form.field(name)} />
    </FormField>
  )
  const secretHint = edited && '(değiştirmek için girin)'
  const secret = (name: TextName, label: string) => (
    <FormField label={label}>
      <TextInput type="password" autoComplete="new-password" placeholder={secretHint} {...form.field(name)} />
    </FormField>
  )
  const flag = (name: 'isEnabled' | 'isTestMode' | 'use3DSecure', label: string) => (
    <Checkbox checked={form.values[name]} onChange={form.handleChange(name)}>
      {label}
    </Checkbox>
  )
  return (
    <RecordDialog
      title={edited ? 'POS Düzenle' : 'POS Ekle'}
      size="3xl"
      canSubmit={providers.length > 0}
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-6">
        <FormField label="POS Sağlayıcı" required>
          <SelectInput options={providers} disabled={edited !== undefined} {...form.field('provider')} />
        </FormField>
        <Section title="Temel Ayarlar">
          <FormField label="Merchant ID" required>
            <TextInput autoComplete="off" {...form.field('merchantId')} />
          </FormField>
          {text('terminalId', 'Terminal ID')}
        </Section>
        <Section title="API Bilgileri">
          {text('apiUsername', 'API Kullanıcı Adı', secretHint)}
          {secret('apiPassword', 'API Şifre')}
          {secret('apiKey', 'API Key')}
          {secret('secretKey', 'Secret Key')}
          {secret('storeKey3D', '3D Store Key')}
          {text('posnetId', 'Posnet ID (Yapı Kredi)')}
        </Section>
        <Section title="3D Secure Ayarları">
          {text('callbackSuccessUrl', 'Başarılı Dönüş URL', 'https://...')}
          {text('callbackFailUrl', 'Başarısız Dönüş URL', 'https://...')}
        </Section>
        <Section title="Taksit Ayarları">
          <FormField label="Desteklenen Taksitler" hint="Virgülle ayrılmış taksit sayıları">
            <TextInput placeholder="2,3,4,5,6,7,8,9,10,11,12" {...form.field('supportedInstallments')} />
          </FormField>
          <FormField label="Min. Taksit Tutarı">
            <MoneyInput
              emptyWhenZero
              placeholder="0,00"
              value={form.values.minInstallmentAmount}
              onValueChange={amount => form.setValue('minInstallmentAmount', amount ?? 0)}
            />
          </FormField>
        </Section>
        <Section title="Durum Ayarları">
          {flag('isEnabled', 'Aktif')}
          {flag('isTestMode', 'Test Modu')}
          {flag('use3DSecure', '3D Secure')}
        </Section>
      </div>
    </RecordDialog>
  )
}

/** The fields that hold a text. */
type TextName = {
  [Name in keyof PosSettingValues]: PosSettingValues[Name] extends string ? Name : never
}[keyof PosSettingValues]

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <fieldset>
    <legend className="mb-2 font-semibold">{title}</legend>
    <div className="grid gap-4 cw-sm:grid-cols-2">{children}</div>
  </fieldset>
)
