/*
 * Renders the settings of the exchange in three parts: general switches, credentials and calling.
 * The parent holds the form values: an edit leaves through `onChange` as an object with just the
 * changed field, and comes back in `values`. The helpers `text` and `box` build the value and the
 * handler of an input from the field's name. `stored` is read only for hints and warnings. The one
 * local state is whether the service addresses are unfolded.
 */
import { RECORDING_URL_DOMAIN } from '@bridge/callLinks'
import { ChevronDown, ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { NetsantralConfig } from '@/services/api/platformConfig'
import { DIAL_ORDER_LABELS } from '@/services/enums/calls'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { PasswordInput } from '@/ui/PasswordInput'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import type { NetsantralForm } from './netsantralForm'

const DIAL_ORDERS = toSelectOptions(DIAL_ORDER_LABELS)

interface NetsantralFieldsProps {
  /**
   * The configuration as saved, not as edited. It tells whether there is a password to keep and
   * whether the SMS account has credentials.
   */
  stored: NetsantralConfig
  values: NetsantralForm
  /**
   * Gets only the changed fields, so the parent has to merge them into its form.
   */
  onChange: (changes: Partial<NetsantralForm>) => void
}

/**
 * The names of the form's text fields. The mapped type turns each field into its own name or into
 * never, and the lookup by `keyof` joins what is left: `username` stays, while `isEnabled` and the
 * numeric `originateOrder` drop out. So `text` can't be called for a field that isn't a text.
 */
type TextField = {
  [Name in keyof NetsantralForm]: NetsantralForm[Name] extends string ? Name : never
}[keyof NetsantralForm]
/**
 * Listed by hand: a new checkbox needs its name here before `box` accepts it.
 */
type Flag = 'isEnabled' | 'cdrSyncEnabled' | 'useSmsCredentials'

export function NetsantralFields({ stored, values, onChange }: NetsantralFieldsProps) {
  // To be spread into an input. The two fields for seconds use it too: their inputs are of type
  // number, but the form keeps their texts, and `netsantralSettings` converts them.
  const text = (name: TextField) => ({
    value: values[name],
    // The computed key makes a change of one field: typing 850 as the trunk sends { trunk: '850'
    // }.
    onChange: ({ target }: { target: { value: string } }) => onChange({ [name]: target.value }),
  })
  const box = (name: Flag) => ({
    checked: values[name],
    onChange: ({ target }: { target: { checked: boolean } }) => onChange({ [name]: target.checked }),
  })
  // While the SMS account is used, the inputs for user name and password are disabled but not
  // emptied, so clearing the checkbox brings back what was typed.
  const usesOwnAccount = !values.useSmsCredentials
  // The SMS warning needs an exact false: if it is unknown whether credentials exist, nothing is
  // claimed. The select works with strings, so `originateOrder` becomes one for `value` and a
  // number again on change. `min` and `max` repeat the ranges in `validateNetsantralForm` and have
  // to change together with them.
  return (
    <>
      <Part title="Genel">
        <Checkbox {...box('isEnabled')}>Santral ile arama aktif</Checkbox>
        <Checkbox {...box('cdrSyncEnabled')}>
          Görüşme kaydı (CDR) senkronu — süre, sonuç ve ses kaydı 2 dakikada bir santralden çekilir
        </Checkbox>
      </Part>
      <Part title="Kimlik Bilgileri">
        <Checkbox {...box('useSmsCredentials')}>SMS (NetGSM) hesabının kullanıcı kodu ve şifresini kullan</Checkbox>
        {values.useSmsCredentials && stored.smsCredentialsAvailable === false && (
          <p className="text-amber-ink">SMS ayarlarında kullanıcı kodu/şifre tanımlı değil.</p>
        )}
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Kullanıcı adı">
            <TextInput maxLength={100} autoComplete="off" disabled={!usesOwnAccount} {...text('username')} />
          </FormField>
          <FormField
            label="Şifre"
            hint={stored.hasPassword && 'Kayıtlı şifre korunur; yalnızca değiştirmek için yazın.'}
          >
            <PasswordInput
              skipsButton
              maxLength={200}
              autoComplete="new-password"
              placeholder={stored.hasPassword ? 'Değiştirmek için yazın' : ''}
              disabled={!usesOwnAccount}
              {...text('password')}
            />
          </FormField>
        </div>
      </Part>
      <Part title="Arama">
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Santral numarası (trunk)">
            <TextInput
              maxLength={20}
              inputMode="numeric"
              className="font-mono"
              placeholder="8500009000"
              {...text('trunk')}
            />
          </FormField>
          <FormField label="Arama sırası">
            <SelectInput
              options={DIAL_ORDERS}
              value={String(values.originateOrder)}
              onChange={event => onChange({ originateOrder: Number(event.target.value) })}
            />
          </FormField>
          <FormField label="Çalma süresi (saniye, 5-120)">
            <TextInput type="number" min={5} max={120} {...text('ringTimeoutSeconds')} />
          </FormField>
          <FormField label="İstek zaman aşımı (saniye, 5-60)">
            <TextInput type="number" min={5} max={60} {...text('timeoutSeconds')} />
          </FormField>
        </div>
        <Addresses originate={text('originateBaseUrl')} report={text('reportBaseUrl')} />
      </Part>
    </>
  )
}

/**
 * May stand below its use, because it is read only when `NetsantralFields` renders, after the
 * module has loaded.
 */
const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="space-y-4 border-line border-t pt-4">
    <h2 className="font-semibold text-lg">{title}</h2>
    {children}
  </section>
)

/**
 * Just the two props that `text` returns, so `Addresses` needs to know neither the form nor its
 * field names.
 */
type AddressField = Pick<Parameters<typeof TextInput>[0], 'value' | 'onChange'>

/** The addresses of the exchange. They only change if its provider moves it. */
function Addresses({ originate, report }: { originate: AddressField; report: AddressField }) {
  // While closed, the inputs aren't rendered at all. Their texts live in the parent's form, so
  // folding loses nothing.
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <Button
        size="sm"
        look="quiet"
        icon={isOpen ? ChevronDown : ChevronRight}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        Gelişmiş: servis adresleri
      </Button>
      {isOpen && (
        <div className="space-y-4">
          <FormField label="Arama başlatma (originate) adresi">
            <TextInput
              className="font-mono"
              placeholder={`http://santral.${RECORDING_URL_DOMAIN}:9111`}
              {...originate}
            />
          </FormField>
          <FormField label="Rapor (CDR) adresi">
            <TextInput className="font-mono" placeholder={`https://rapor.${RECORDING_URL_DOMAIN}`} {...report} />
          </FormField>
          <p className="text-faint text-sm">
            Boş bırakılırsa varsayılan kullanılır. Yalnızca {RECORDING_URL_DOMAIN} altındaki kök adresler kabul edilir;
            rapor adresi https olmalıdır.
          </p>
        </div>
      )}
    </>
  )
}
