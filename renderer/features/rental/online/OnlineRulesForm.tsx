/*
 * Edits the rules for online reservations in a working copy and saves them together. `toRules`
 * cuts the stored record down to the editable rules, each control reports its new value through
 * `change`, and the submit handler calls `save` unless the deposit is out of range. The deposit
 * field is shown only while a deposit is required.
 */
import { type RentalOnlineSettings, rentalOnlineSettingsApi, rentalOnlineSettingsQuery } from '@/services/api/rentacar'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { SwitchRow } from '@/ui/SwitchRow'
import { TextArea } from '@/ui/TextInput'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { NumberInput } from '../NumberInput'

/**
 * `Required` takes away the optional marks, so the controls can read each rule without a fallback.
 */
type Rules = Required<RentalOnlineSettings>

/** Only these nine rules are sent back: the stored record may have more fields. */
const toRules = (stored: Rules): Rules => ({
  isOnlineReservationEnabled: stored.isOnlineReservationEnabled,
  minAdvanceHours: stored.minAdvanceHours,
  maxAdvanceDays: stored.maxAdvanceDays,
  minRentalDays: stored.minRentalDays,
  turnaroundBufferMinutes: stored.turnaroundBufferMinutes,
  requiresApproval: stored.requiresApproval,
  requiresDeposit: stored.requiresDeposit,
  depositPercentage: stored.depositPercentage,
  termsText: stored.termsText ?? '',
})

/**
 * A lead time or buffer of 0 is a sensible choice, while the two day counts start at 1. `as const`
 * keeps the names literal, so that they are accepted as keys of the rules.
 */
const NUMBERS = [
  { name: 'minAdvanceHours', label: 'Min. Ön Süre (saat)', min: 0, hint: undefined },
  { name: 'maxAdvanceDays', label: 'Maks. İleri Tarih (gün)', min: 1, hint: undefined },
  { name: 'minRentalDays', label: 'Min. Kiralama Günü', min: 1, hint: undefined },
  {
    name: 'turnaroundBufferMinutes',
    label: 'Araç Hazırlık Tamponu (dk)',
    min: 0,
    hint: 'İki kiralama arasında aracın hazırlanması için tutulan süre.',
  },
] as const

/** Rules for reservations that customers make online. Edits are kept when the settings are fetched again. */
export function OnlineRulesForm({ stored }: { stored: Rules }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored,
    query: rentalOnlineSettingsQuery(),
    valuesOf: toRules,
    // Emptied terms are sent as undefined instead of "".
    send: rules => rentalOnlineSettingsApi.update({ ...rules, termsText: rules.termsText || undefined }),
    changes: ['vehicles'],
    done: 'Online rezervasyon ayarları kaydedildi',
    failed: 'Ayarlar kaydedilirken hata oluştu',
  })
  // The percentage is checked only while a deposit is required. 100 passes and 150 gives the
  // error, but with the deposit switched off the same 150 no longer blocks saving.
  const depositError = values.requiresDeposit && values.depositPercentage > 100 ? 'En fazla 100 olabilir.' : undefined
  // Gives `numberField` the two members it works with, since the working copy has no `setValue`.
  // Setting `minRentalDays` to 3 becomes `change({ minRentalDays: 3 })`.
  const form = { values, setValue: (name: keyof Rules, value: number) => change({ [name]: value }) }
  // A plain function called while rendering, not a component. The union admits just the yes/no
  // rules, because the handler negates the current value.
  const toggle = (
    name: 'isOnlineReservationEnabled' | 'requiresApproval' | 'requiresDeposit',
    title: string,
    description: string,
  ) => (
    <SwitchRow
      title={title}
      description={description}
      value={values[name]}
      onToggle={() => change({ [name]: !values[name] })}
    />
  )
  return (
    <form
      className="max-w-240 space-y-4"
      onSubmit={event => {
        // Without it the browser would submit the form itself and load the page anew.
        event.preventDefault()
        // With an error nothing is sent, and the message at the deposit field tells why.
        if (!depositError) save()
      }}
    >
      {toggle(
        'isOnlineReservationEnabled',
        'Online Rezervasyon Aktif',
        'Kapatıldığında müşteriler online rezervasyon yapamaz.',
      )}
      <div className="grid gap-4 cw-xs:grid-cols-2">
        {NUMBERS.map(({ name, label, min, hint }) => (
          <FormField key={name} label={label} hint={hint}>
            <NumberInput min={min} {...numberField(form, name)} />
          </FormField>
        ))}
      </div>
      {toggle('requiresApproval', 'Onay Gerektirir', 'Rezervasyonlar işletme onayı bekler.')}
      {toggle('requiresDeposit', 'Depozito Gerektirir', 'Online rezervasyonda ön ödeme/depozito alınır.')}
      {values.requiresDeposit && (
        <FormField label="Depozito Oranı (%)" error={depositError}>
          <MoneyInput {...numberField(form, 'depositPercentage')} />
        </FormField>
      )}
      <FormField label="Sözleşme / Koşullar Metni">
        <TextArea
          rows={5}
          placeholder="Online rezervasyon koşullarını yazın..."
          value={values.termsText}
          onChange={({ target }) => change({ termsText: target.value })}
        />
      </FormField>
      <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
        Kaydet
      </Button>
    </form>
  )
}
