/*
 * Draws the form in which a business picks its e-invoice integrator and fills in access data,
 * mailbox aliases, number series and defaults. It holds no state: what it shows comes from
 * `values`, and an edit goes out through `onChange` as a partial change, for example { isTestMode:
 * false }. The integrator itself takes another path, `onChooseIntegrator`, as a new choice
 * concerns more than one field. While `isLoading` is set, the access fields give way to a loading
 * message and the other panels stay.
 */
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { LoadingState } from '@/ui/loading'
import { MoneyInput } from '@/ui/MoneyInput'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { CodeChoice, type SettingsTabProps, TextField } from './fields'
import {
  EINVOICE_INTEGRATORS,
  EINVOICE_PAYMENT_MEANS,
  EINVOICE_SCENARIOS,
  NO_INTEGRATOR,
  needsApiKey,
} from './settings'

/**
 * Apart from these two, the props are those the field components take, so they can be passed on as
 * one object.
 */
interface IntegratorTabProps extends SettingsTabProps {
  /** Whether another integrator's settings are being loaded. */
  isLoading: boolean
  /**
   * Receives the number behind the chosen option, which is NO_INTEGRATOR (-1) when the user goes
   * back to "Seçiniz".
   */
  onChooseIntegrator: (integrator: number) => void
}

/**
 * A select works with strings, so the numbers are turned into text here and back with Number() in
 * the handler: 99 becomes "99", then 99 again. "Seçiniz" has the real value "-1" instead of an
 * empty one, so a form without an integrator still matches an option.
 */
const INTEGRATOR_OPTIONS = [{ value: NO_INTEGRATOR, label: 'Seçiniz' }, ...EINVOICE_INTEGRATORS].map(option => ({
  ...option,
  value: String(option.value),
}))

/**
 * Keeps `values` and `onChange` together in `form`, which is spread into the fields below. A prop
 * added to the interface and not taken out here would reach them too.
 */
export function IntegratorTab({ isLoading, onChooseIntegrator, ...form }: IntegratorTabProps) {
  const { values, onChange } = form
  // Decides which access data is marked as required. Integrators 9 and 99 need the API key; any
  // other number, also -1, asks for user name and password instead. The fields are shown in both
  // cases, so just the marks move.
  const usesKey = needsApiKey(values)
  // Binds a checkbox to one boolean setting. The names are listed so that a text or number field
  // can't be passed by mistake.
  const flag = (name: 'isEInvoiceEnabled' | 'isEArchiveEnabled' | 'isTestMode' | 'autoSendOnApproval') => ({
    checked: values[name],
    // The computed key makes the change hold one field: ticking "e-Fatura Aktif" gives {
    // isEInvoiceEnabled: true }.
    onChange: (event: { target: { checked: boolean } }) => onChange({ [name]: event.target.checked }),
  })
  // The last invoice numbers are plain rows between the editable series prefixes, so this form
  // can't change them. The due days are entered without decimals and stay a number, while the
  // currency is a text limited to 3 characters.
  return (
    <div className="grid gap-4 cw-md:grid-cols-2">
      <Panel title="Entegratör Seçimi">
        <FormField label="Entegratör">
          <SelectInput
            options={INTEGRATOR_OPTIONS}
            value={String(values.integrator)}
            onChange={event => onChooseIntegrator(Number(event.target.value))}
          />
        </FormField>
        <div className="mt-4 flex flex-wrap gap-x-6 gap-y-2">
          <Checkbox {...flag('isEInvoiceEnabled')}>e-Fatura Aktif</Checkbox>
          <Checkbox {...flag('isEArchiveEnabled')}>e-Arşiv Aktif</Checkbox>
          <Checkbox className="text-amber-ink" {...flag('isTestMode')}>
            Test Modu
          </Checkbox>
        </div>
      </Panel>
      <Panel title="API Bilgileri">
        {isLoading ? (
          <LoadingState message="Yükleniyor..." />
        ) : (
          <div className="space-y-4">
            <TextField
              {...form}
              isSecret
              name="apiKey"
              label="API Key"
              required={usesKey}
              placeholder="API anahtarı (Rahat Sistem, İzibiz vb.)"
            />
            <TextField
              {...form}
              name="apiUsername"
              label="Kullanıcı Adı"
              required={!usesKey}
              placeholder="API kullanıcı adı"
            />
            <TextField
              {...form}
              isSecret
              name="apiPassword"
              label="Şifre"
              required={!usesKey}
              placeholder="API şifresi"
            />
            <TextField
              {...form}
              isIdNumber
              name="taxNumber"
              label="Vergi Numarası"
              maxLength={11}
              placeholder="Vergi numarası"
            />
          </div>
        )}
      </Panel>
      <Panel title="Posta Kutusu Ayarları">
        <div className="space-y-4">
          <TextField
            {...form}
            name="senderAlias"
            label="Gönderici Alias (e-Fatura)"
            placeholder="urn:mail:defaultpk@firma.test"
          />
          <TextField
            {...form}
            name="postboxAlias"
            label="Posta Kutusu Alias"
            placeholder="urn:mail:defaultpk@firma.test"
          />
          <TextField
            {...form}
            name="eArchiveSenderAlias"
            label="Gönderici Alias (e-Arşiv)"
            placeholder="urn:mail:defaultpk@firma.test"
          />
        </div>
      </Panel>
      <Panel title="Fatura Numaralama">
        <div className="space-y-4">
          <TextField {...form} name="invoiceSeriesPrefix" label="e-Fatura Seri Öneki" maxLength={10} />
          <KeyValueRow label="Son e-Fatura No" value={values.lastInvoiceNumber} />
          <TextField {...form} name="eArchiveSeriesPrefix" label="e-Arşiv Seri Öneki" maxLength={10} />
          <KeyValueRow label="Son e-Arşiv No" value={values.lastEArchiveNumber} />
        </div>
      </Panel>
      <Panel title="Varsayılan Ayarlar" className="cw-md:col-span-2">
        <div className="grid gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-4">
          <CodeChoice {...form} name="defaultScenario" label="Varsayılan Senaryo" options={EINVOICE_SCENARIOS} />
          <CodeChoice
            {...form}
            name="defaultPaymentMeans"
            label="Varsayılan Ödeme Şekli"
            options={EINVOICE_PAYMENT_MEANS}
          />
          <FormField label="Vade (Gün)">
            <MoneyInput
              decimals={0}
              value={values.defaultPaymentDueDays}
              onValueChange={defaultPaymentDueDays => onChange({ defaultPaymentDueDays })}
            />
          </FormField>
          <TextField {...form} name="defaultCurrencyCode" label="Para Birimi" maxLength={3} />
        </div>
        <Checkbox className="mt-4" {...flag('autoSendOnApproval')}>
          Fatura onaylandığında otomatik gönder
        </Checkbox>
      </Panel>
    </div>
  )
}
