/*
 * Renders the settings screen for the platform's SMS account, built on ProviderSettings from a
 * query, a save call, a test send and a set of fields. The stored settings pass through
 * `settingsOf`, which leaves the password out of the editable copy. Edits travel back as partial
 * changes, and saving combines the edited copy with the stored password where none was typed.
 */
import { adminConfigApi, type PlatformSmsSettings, smsConfigQuery } from '@/services/api/platformConfig'
import { KEEP_PASSWORD_MASK } from '@/services/api/providers'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { WholeNumberInput } from '@/ui/WholeNumberInput'
import { withSelectedOption } from '@/utils/lists'
import { AccountPassword, AccountSection, AccountText } from './providers/AccountFields'
import { ProviderSettings } from './providers/ProviderSettings'

/**
 * The values are what gets saved as `provider`, and the labels are only for display. They can
 * differ, as in the second entry, whose label has a Turkish İ that its value lacks. Renaming a
 * value would cut it off from settings already stored under the old one.
 */
const PROVIDERS = [
  { value: 'Netgsm', label: 'Netgsm' },
  { value: 'Iletimerkezi', label: 'İletimerkezi' },
  { value: 'Mutlucell', label: 'Mutlucell' },
]

/**
 * Applies only to a timeout field left empty: the input gets it as `whenEmpty`. The timeout in the
 * settings is handed over separately.
 */
const USUAL_TIMEOUT_SECONDS = 30

/** The account through which the platform sends its own SMS. */
export default function AdminSmsConfigPage() {
  // A typed password wins, then the one from the loaded settings, then KEEP_PASSWORD_MASK. Someone
  // who only changes the timeout therefore doesn't wipe the password, as the blank field is never
  // sent as it is.
  return (
    <ProviderSettings<PlatformSmsSettings>
      title="SMS Konfigürasyonu"
      query={smsConfigQuery}
      settingsOf={settingsOf}
      save={(settings, stored) =>
        adminConfigApi.updateSmsConfig({
          ...settings,
          password: settings.password || stored.password || KEEP_PASSWORD_MASK,
        })
      }
      saved="SMS ayarları kaydedildi"
      fields={(settings, change, stored) => (
        <Fields settings={settings} onChange={change} hasPassword={Boolean(stored.password)} />
      )}
      test={{
        title: 'Test SMS Gönder',
        recipient: {
          label: 'Test telefonu',
          missing: 'Test telefon numarası girin',
          type: 'tel',
          placeholder: '05XX XXX XX XX',
        },
        send: adminConfigApi.testSms,
        done: 'Test SMS gönderildi!',
        failed: 'SMS gönderilemedi',
      }}
    />
  )
}

/**
 * An explicit list instead of a spread: a property that isn't named here is neither editable nor
 * part of what `save` sends. The blank password must stay, because `save` recognises an untouched
 * field by it.
 */
const settingsOf = (stored: PlatformSmsSettings): PlatformSmsSettings => ({
  provider: stored.provider,
  baseUrl: stored.baseUrl,
  isEnabled: stored.isEnabled,
  useSandbox: stored.useSandbox,
  userCode: stored.userCode,
  password: '',
  msgHeader: stored.msgHeader,
  timeoutSeconds: stored.timeoutSeconds,
})

interface FieldsProps {
  settings: PlatformSmsSettings
  /**
   * Takes just the fields that changed, so an input needn't know the rest of the settings.
   */
  onChange: (changes: Partial<PlatformSmsSettings>) => void
  /**
   * Tells the password field that one is stored, which its own blank value can't show.
   */
  hasPassword: boolean
}

/**
 * Fully controlled: each value comes from `settings` and each edit goes out through `onChange`.
 * The provider select is given the current provider along with PROVIDERS, so that a stored one
 * outside the three has a chance to be shown.
 */
const Fields = ({ settings, onChange, hasPassword }: FieldsProps) => (
  <>
    <AccountSection title="Genel Ayarlar">
      <FormField label="SMS Sağlayıcısı">
        <SelectInput
          options={withSelectedOption(PROVIDERS, settings.provider)}
          value={settings.provider}
          onChange={event => onChange({ provider: event.target.value })}
        />
      </FormField>
      <AccountText label="API Base URL" value={settings.baseUrl} onValueChange={baseUrl => onChange({ baseUrl })} />
      <Checkbox checked={settings.isEnabled} onChange={event => onChange({ isEnabled: event.target.checked })}>
        SMS Gönderimi Aktif
      </Checkbox>
      <Checkbox checked={settings.useSandbox} onChange={event => onChange({ useSandbox: event.target.checked })}>
        Sandbox Modu (Test)
      </Checkbox>
    </AccountSection>
    <AccountSection title="Kimlik Bilgileri">
      <AccountText
        label="Kullanıcı Kodu"
        value={settings.userCode}
        onValueChange={userCode => onChange({ userCode })}
      />
      <AccountPassword
        label="Şifre"
        hasStored={hasPassword}
        value={settings.password}
        onValueChange={password => onChange({ password })}
      />
      <AccountText
        label="Mesaj Başlığı (Gönderici Adı)"
        placeholder="KORVANTA"
        value={settings.msgHeader}
        onValueChange={msgHeader => onChange({ msgHeader })}
      />
      <FormField label="Timeout (saniye)">
        <WholeNumberInput
          emptyWhenZero
          whenEmpty={USUAL_TIMEOUT_SECONDS}
          value={settings.timeoutSeconds}
          onValueChange={timeoutSeconds => onChange({ timeoutSeconds })}
        />
      </FormField>
    </AccountSection>
  </>
)
