import { useQuery } from '@tanstack/react-query'
import { adminConfigApi, emailConfigQuery, type PlatformEmailSettings } from '@/services/api/platformConfig'
import { KEEP_PASSWORD_MASK } from '@/services/api/providers'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { PasswordInput } from '@/ui/PasswordInput'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ProviderSettings } from './providers/ProviderSettings'

const SSL_PORT = 465

const PORTS = [
  { value: '587', label: '587 (TLS)' },
  { value: String(SSL_PORT), label: '465 (SSL)' },
  { value: '25', label: '25 (Standart)' },
]

const PRESETS = [
  { label: 'Gmail', smtpHost: 'smtp.gmail.com', smtpPort: 587 },
  { label: 'Outlook/Hotmail', smtpHost: 'smtp-mail.outlook.com', smtpPort: 587 },
  { label: 'Yandex', smtpHost: 'smtp.yandex.com', smtpPort: SSL_PORT },
  { label: 'Yahoo', smtpHost: 'smtp.mail.yahoo.com', smtpPort: 587 },
]

/** The mailbox from which the platform writes. */
export default function AdminEmailConfigPage() {
  return (
    <ProviderSettings<PlatformEmailSettings>
      title="Email Konfigürasyonu"
      query={useQuery(emailConfigQuery)}
      settingsOf={settingsOf}
      save={settings =>
        adminConfigApi.updateEmailConfig({ ...settings, smtpPassword: settings.smtpPassword || KEEP_PASSWORD_MASK })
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

const settingsOf = (stored: PlatformEmailSettings): PlatformEmailSettings => ({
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
  settings: PlatformEmailSettings
  onChange: (changes: Partial<PlatformEmailSettings>) => void
  hasPassword: boolean
}

const Fields = ({ settings, onChange, hasPassword }: FieldsProps) => {
  const text = (name: 'smtpHost' | 'smtpUsername' | 'fromEmail' | 'fromName', label: string, placeholder: string) => (
    <FormField label={label}>
      <TextInput
        type={name === 'fromEmail' ? 'email' : undefined}
        autoComplete="off"
        placeholder={placeholder}
        value={settings[name]}
        onChange={event => onChange({ [name]: event.target.value })}
      />
    </FormField>
  )
  return (
    <>
      <Panel title="SMTP Ayarları">
        <fieldset className="mb-4 flex flex-wrap items-center gap-2">
          <legend className="mb-1 font-medium text-sm">Hızlı Ayarlar</legend>
          {PRESETS.map(({ label, ...preset }) => (
            <Button
              key={label}
              size="sm"
              look="secondary"
              onClick={() => onChange({ ...preset, useSsl: preset.smtpPort === SSL_PORT })}
            >
              {label}
            </Button>
          ))}
        </fieldset>
        <div className="grid gap-4 cw-sm:grid-cols-2">
          {text('smtpHost', 'SMTP Sunucu', 'smtp.firma.com')}
          <FormField label="Port">
            <SelectInput
              options={PORTS}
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
        </div>
      </Panel>
      <Panel title="Kimlik Bilgileri">
        <div className="grid gap-4 cw-sm:grid-cols-2">
          {text('smtpUsername', 'Kullanıcı Adı', 'bildirim@firma.com')}
          <FormField label="Şifre / App Password" hint="Gmail için App Password kullanmanız gerekir">
            <PasswordInput
              autoComplete="new-password"
              placeholder={hasPassword ? KEEP_PASSWORD_MASK : ''}
              value={settings.smtpPassword}
              onChange={event => onChange({ smtpPassword: event.target.value })}
            />
          </FormField>
        </div>
      </Panel>
      <Panel title="Gönderici Bilgileri">
        <div className="grid gap-4 cw-sm:grid-cols-2">
          {text('fromEmail', 'Gönderici Email', 'bildirim@firma.com')}
          {text('fromName', 'Gönderici Adı', 'Korvanta')}
        </div>
      </Panel>
    </>
  )
}
