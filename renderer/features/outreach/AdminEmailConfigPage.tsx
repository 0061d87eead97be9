/*
 * Renders the settings screen for the platform's outgoing mail account by handing ProviderSettings
 * a query, a save call, a test send and the fields to show. What is stored goes through
 * `settingsOf` to become the editable copy, whose password starts blank. The fields report partial
 * changes upwards and hold no state of their own. On save, the edited copy and the stored account
 * meet again, because a blank password has to be filled in from the stored side.
 */
import { adminConfigApi, emailConfigQuery } from '@/services/api/platformConfig'
import { KEEP_PASSWORD_MASK, type MailAccount } from '@/services/api/providers'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { withSelectedOption } from '@/utils/lists'
import { AccountPassword, AccountSection, AccountText } from './providers/AccountFields'
import { ProviderSettings } from './providers/ProviderSettings'

/**
 * Must stay above PORTS and PRESETS, which read it while the module loads. It is also the port
 * that makes a preset switch SSL on.
 */
const SSL_PORT = 465

const PORTS = [
  { value: '587', label: '587 (TLS)' },
  { value: String(SSL_PORT), label: '465 (SSL)' },
  { value: '25', label: '25 (Standart)' },
]

/**
 * The labels serve as React keys in `Presets`, so they must be unique. Everything beside the label
 * is copied into the settings, so an added property must be a field of MailAccount.
 */
const PRESETS = [
  { label: 'Gmail', smtpHost: 'smtp.gmail.com', smtpPort: 587 },
  { label: 'Outlook/Hotmail', smtpHost: 'smtp-mail.outlook.com', smtpPort: 587 },
  { label: 'Yandex', smtpHost: 'smtp.yandex.com', smtpPort: SSL_PORT },
  { label: 'Yahoo', smtpHost: 'smtp.mail.yahoo.com', smtpPort: 587 },
]

/** The mailbox from which the platform writes. */
export default function AdminEmailConfigPage() {
  // The password to save is picked in three steps: the typed one, else the one in the loaded
  // account, else KEEP_PASSWORD_MASK. So saving with a blank field never sends a blank password,
  // and a password can be replaced here but not emptied.
  return (
    <ProviderSettings<MailAccount>
      title="Email Konfigürasyonu"
      query={emailConfigQuery}
      settingsOf={settingsOf}
      save={(settings, stored) =>
        adminConfigApi.updateEmailConfig({
          ...settings,
          smtpPassword: settings.smtpPassword || stored.smtpPassword || KEEP_PASSWORD_MASK,
        })
      }
      saved="Email ayarları kaydedildi"
      fields={(settings, change, stored) => (
        <Fields settings={settings} onChange={change} hasPassword={Boolean(stored.smtpPassword)} />
      )}
      test={{
        title: 'Test Email Gönder',
        recipient: {
          label: 'Test e-posta adresi',
          missing: 'Test email adresi girin',
          type: 'email',
          placeholder: 'ornek@firma.com',
        },
        send: adminConfigApi.testEmail,
        done: 'Test email gönderildi!',
        failed: 'Email gönderilemedi',
      }}
    />
  )
}

/**
 * Lists the fields one by one, so a new field of the account reaches the form and the save call
 * only once it is added here. The password is blanked on purpose: `save` takes a blank one as "not
 * changed".
 */
const settingsOf = (stored: MailAccount): MailAccount => ({
  smtpHost: stored.smtpHost,
  smtpPort: stored.smtpPort,
  smtpUsername: stored.smtpUsername,
  smtpPassword: '',
  fromEmail: stored.fromEmail,
  fromName: stored.fromName,
  useSsl: stored.useSsl,
  isEnabled: stored.isEnabled,
})

interface FieldsProps {
  settings: MailAccount
  onChange: (changes: Partial<MailAccount>) => void
  /**
   * Comes from the stored account, since `settings.smtpPassword` is blank until someone types and
   * can't tell whether a password exists.
   */
  hasPassword: boolean
}

/**
 * Port options hold strings while the setting is a number, so the port is turned into a string to
 * look up its option and back with `Number` on a change: "465" becomes 465. Each input reports
 * only its own field.
 */
const Fields = ({ settings, onChange, hasPassword }: FieldsProps) => (
  <>
    <AccountSection title="SMTP Ayarları" above={<Presets onChoose={onChange} />}>
      <AccountText
        label="SMTP Sunucu"
        placeholder="smtp.firma.com"
        value={settings.smtpHost}
        onValueChange={smtpHost => onChange({ smtpHost })}
      />
      <FormField label="Port">
        <SelectInput
          options={withSelectedOption(PORTS, String(settings.smtpPort))}
          value={settings.smtpPort}
          onChange={event => onChange({ smtpPort: Number(event.target.value) })}
        />
      </FormField>
      <Checkbox checked={settings.useSsl} onChange={event => onChange({ useSsl: event.target.checked })}>
        SSL/TLS Kullan
      </Checkbox>
      <Checkbox checked={settings.isEnabled} onChange={event => onChange({ isEnabled: event.target.checked })}>
        Email Gönderimi Aktif
      </Checkbox>
    </AccountSection>
    <AccountSection title="Kimlik Bilgileri">
      <AccountText
        label="Kullanıcı Adı"
        placeholder="bildirim@firma.com"
        value={settings.smtpUsername}
        onValueChange={smtpUsername => onChange({ smtpUsername })}
      />
      <AccountPassword
        label="Şifre / App Password"
        hint="Gmail için App Password kullanmanız gerekir"
        hasStored={hasPassword}
        value={settings.smtpPassword}
        onValueChange={smtpPassword => onChange({ smtpPassword })}
      />
    </AccountSection>
    <AccountSection title="Gönderici Bilgileri">
      <AccountText
        label="Gönderici Email"
        type="email"
        placeholder="bildirim@firma.com"
        value={settings.fromEmail}
        onValueChange={fromEmail => onChange({ fromEmail })}
      />
      <AccountText
        label="Gönderici Adı"
        placeholder="Korvanta"
        value={settings.fromName}
        onValueChange={fromName => onChange({ fromName })}
      />
    </AccountSection>
  </>
)

/**
 * A preset sets host, port and SSL together, so they can't contradict each other: port 465 gives
 * `useSsl` true, port 587 gives false. The label is split off first and doesn't end up in the
 * settings. User name, password and sender aren't part of the change.
 */
const Presets = ({ onChoose }: { onChoose: FieldsProps['onChange'] }) => (
  <fieldset className="mb-4 flex flex-wrap items-center gap-2">
    <legend className="mb-1 font-medium text-sm">Hızlı Ayarlar</legend>
    {PRESETS.map(({ label, ...preset }) => (
      <Button
        key={label}
        size="sm"
        look="secondary"
        onClick={() => onChoose({ ...preset, useSsl: preset.smtpPort === SSL_PORT })}
      >
        {label}
      </Button>
    ))}
  </fieldset>
)
