/*
 * Edits the SMS account a business may use instead of the shared one, and sends test messages.
 * Nothing is fetched until the panel is first opened. The stored settings then feed a working
 * copy, which is saved from the panel's heading. The password takes a separate path: its field
 * starts empty, and an empty field means "keep what is there". The account fields and the test
 * appear while the custom provider is switched on in the working copy.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { KEEP_PASSWORD_MASK, type LastProviderTest, type ProviderTestResult } from '@/services/api/providers'
import {
  NEW_TENANT_SMS,
  type TenantSmsSettings,
  tenantSmsConfigApi,
  tenantSmsConfigQuery,
} from '@/services/api/tenantSms'
import { Checkbox } from '@/ui/Checkbox'
import { FoldingPanel } from '@/ui/FoldingPanel'
import { FormField } from '@/ui/FormField'
import { ProviderTest } from '@/ui/ProviderTest'
import { QueryView } from '@/ui/QueryView'
import { SwitchRow } from '@/ui/SwitchRow'
import { TextInput } from '@/ui/TextInput'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'
import { WholeNumberInput } from '@/ui/WholeNumberInput'
import { SMS_PROVIDER_URL } from '@/utils/build'

/** The settings alone, without the result of the last test. The password's field starts empty. */
const settingsOf = (config: TenantSmsSettings): TenantSmsSettings => ({
  useCustomSmsProvider: config.useCustomSmsProvider,
  provider: config.provider,
  userCode: config.userCode,
  password: '',
  msgHeader: config.msgHeader,
  baseUrl: config.baseUrl,
  isEnabled: config.isEnabled,
  timeoutSeconds: config.timeoutSeconds,
})

/** Lets a business send through its own account. */
export function TenantSmsProviderPanel({ tenantId }: { tenantId: string }) {
  // Set on the first opening and never reset, so closing the panel doesn't disable the query
  // again.
  const [wasOpened, setOpened] = useState(false)
  const config = useQuery({ ...tenantSmsConfigQuery(tenantId), enabled: wasOpened })
  // Until the query has data, the copy starts from NEW_TENANT_SMS. settingsOf blanks the password,
  // so a stored one never fills the field.
  const { values, isTouched, change, save, isSaving } = useWorkingCopy({
    stored: config.data ?? NEW_TENANT_SMS,
    query: tenantSmsConfigQuery(tenantId),
    valuesOf: settingsOf,
    areOneUnit: true,
    // Picks the first password that isn't empty: the typed one, then the one in the current
    // record, then the mask. With "abc12345" typed, that is sent; with an empty field and no
    // password in the record, the mask goes out. An empty string is therefore never sent as the
    // password.
    send: (settings, now) =>
      tenantSmsConfigApi.updateTenantSmsConfig(tenantId, {
        ...settings,
        password: settings.password || now.password || KEEP_PASSWORD_MASK,
      }),
    // The reply's password is taken out before merging, so the record keeps the one it had. The
    // remaining fields of the reply replace those of the record.
    savedAs: (now, { password, ...saved }) => ({ ...now, ...saved }),
    changes: ['businesses'],
    done: 'Ozel SMS ayarlari kaydedildi',
    failed: 'SMS ayarlari kaydedilirken hata olustu',
  })
  return (
    <FoldingPanel
      title="Ozel SMS API Ayarlari"
      save={{ isOffered: isTouched, isPending: isSaving, onSave: save }}
      onOpen={() => setOpened(true)}
    >
      <QueryView query={config} errorText="SMS sağlayıcı ayarları yüklenemedi.">
        {stored => (
          <div className="space-y-4">
            <SwitchRow
              title="Ozel SMS Saglayici Kullan"
              description="Aktif edildiginde bu isletme kendi NetGSM API bilgilerini kullanir"
              value={values.useCustomSmsProvider}
              onToggle={() => change({ useCustomSmsProvider: !values.useCustomSmsProvider })}
            />
            {values.useCustomSmsProvider && (
              <>
                <AccountFields values={values} onChange={change} hasPassword={Boolean(stored.password)} />
                <SmsTest tenantId={tenantId} last={stored} />
              </>
            )}
          </div>
        )}
      </QueryView>
    </FoldingPanel>
  )
}

interface AccountFieldsProps {
  values: TenantSmsSettings
  onChange: (changes: Partial<TenantSmsSettings>) => void
  /**
   * Taken from the stored record, because the working copy's password starts empty and can't tell
   * whether one exists. It changes the placeholder alone: the mask when there is a password, a
   * hint when there is none.
   */
  hasPassword: boolean
}

function AccountFields({ values, onChange, hasPassword }: AccountFieldsProps) {
  // Builds one text input bound to a key of the settings. The details are spread last, so the
  // password field's type and autoComplete override the "off" given above them.
  const field = (
    name: 'userCode' | 'password' | 'msgHeader' | 'baseUrl',
    label: string,
    placeholder: string,
    details?: { type: string; autoComplete: string },
  ) => (
    <FormField label={label}>
      <TextInput
        autoComplete="off"
        placeholder={placeholder}
        value={values[name]}
        onChange={event => onChange({ [name]: event.target.value })}
        {...details}
      />
    </FormField>
  )
  return (
    <div className="grid items-end gap-4 cw-sm:grid-cols-2">
      {field('userCode', 'Kullanici Kodu (UserCode)', 'Netgsm kullanici kodu')}
      {field('password', 'Sifre (Password)', hasPassword ? KEEP_PASSWORD_MASK : 'Netgsm sifre', {
        type: 'password',
        autoComplete: 'new-password',
      })}
      {field('msgHeader', 'Mesaj Basligi (MsgHeader)', 'Gonderici adi')}
      {field('baseUrl', 'API Base URL', SMS_PROVIDER_URL)}
      <FormField label="Timeout (saniye)">
        <WholeNumberInput
          emptyWhenZero
          whenEmpty={30}
          value={values.timeoutSeconds}
          onValueChange={timeoutSeconds => onChange({ timeoutSeconds })}
        />
      </FormField>
      <Checkbox checked={values.isEnabled} onChange={event => onChange({ isEnabled: event.target.checked })}>
        SMS Gonderimi Aktif
      </Checkbox>
    </div>
  )
}

/**
 * The request carries the phone number and the tenant's id, not the values in the fields, so
 * unsaved edits are not part of a test. The last result comes from the stored record.
 */
function SmsTest({ tenantId, last }: { tenantId: string; last: LastProviderTest }) {
  const test = useWrite({
    send: (phone: string) => tenantSmsConfigApi.testTenantSmsConfig(tenantId, phone),
    changes: ['businesses'],
    failed: 'Test SMS gonderilirken hata olustu',
    // A request that succeeds can still report a message that wasn't sent, so the result is read
    // here and gets one of two toasts. The "failed" text above is for the request itself. An empty
    // errorMessage is shown as "Bilinmeyen hata".
    onDone: ({ isSuccess, errorMessage }: ProviderTestResult) =>
      isSuccess
        ? toast.success('Test SMS basariyla gonderildi')
        : toast.error(`Test SMS basarisiz: ${errorMessage || 'Bilinmeyen hata'}`),
  })
  return (
    <ProviderTest
      title="Test SMS Gonder"
      recipient={{ label: 'Test telefonu', type: 'tel', placeholder: '05XX XXX XX XX' }}
      buttonLabel="Test Et"
      isTesting={test.isPending}
      onTest={test.run}
      last={last}
      describeLast={(isSuccess, time) => `Son Test: ${isSuccess ? 'Basarili' : 'Basarisiz'} (${time})`}
    />
  )
}
