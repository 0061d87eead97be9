/*
 * Loads the delivery settings and lets the user edit them as one form with a single save. The
 * stored settings become form values through `deliveryForm`, edits go into a working copy, and
 * `deliveryRequest` turns the whole form back into a request. Validation runs on each render, and
 * its message blocks saving. The small helpers inside the form tie each input to a field by its
 * name, so a field's type decides which helper accepts it.
 */
import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { type DeliverySettings, deliverySettingsApi, deliverySettingsQuery } from '@/services/api/courierSettings'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { PageLoader } from '@/ui/loading'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import {
  type DeliveryForm,
  deliveryForm,
  deliveryRequest,
  MOST_LENIENT,
  validateDeliverySettings,
} from './deliveryForm'

/** How couriers are found for orders, and what delivery costs. */
export const DeliverySettingsTab = () => (
  <QueryView
    query={useQuery(deliverySettingsQuery())}
    loading={<PageLoader />}
    errorText="Teslimat ayarları yüklenemedi."
  >
    {settings => <SettingsForm settings={settings} />}
  </QueryView>
)

/**
 * Maps each boolean field to its own name and each other field to `never`, which vanishes from the
 * union. What remains is the names that `toggle` can flip with `!`.
 */
type SwitchName = {
  [Name in keyof DeliveryForm]: DeliveryForm[Name] extends boolean ? Name : never
}[keyof DeliveryForm]
/**
 * `peakHours` is text with its own input, so it is taken out by hand. Another text field in
 * `DeliveryForm` would have to be excluded here too, or it would count as a number field.
 */
type NumberName = Exclude<keyof DeliveryForm, SwitchName | 'peakHours'>

function SettingsForm({ settings }: { settings: Partial<DeliverySettings> }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored: settings,
    query: deliverySettingsQuery(),
    valuesOf: deliveryForm,
    send: form => deliverySettingsApi.updateSettings(deliveryRequest(form)),
    // The server's answer is ignored. The saved state is derived from the submitted form with the
    // same conversion as the request, so the two cannot differ.
    savedAs: (_, form) => deliveryRequest(form),
    changes: ['settings'],
    done: 'Teslimat ayarları başarıyla kaydedildi.',
    failed: 'Ayarlar kaydedilirken bir hata oluştu.',
  })
  // A message here has three effects: it is shown above the button, it disables the button, and it
  // stops the submit handler.
  const refusal = validateDeliverySettings(values)
  // This and `number` are called as functions, not rendered as components. A component defined
  // inside the form would be a new type on each render, so React would remount its input and the
  // user would lose focus while typing.
  const toggle = (name: SwitchName, label: string, hint?: string) => (
    <Switch label={label} hint={hint} value={values[name]} onToggle={() => change({ [name]: !values[name] })} />
  )
  // Seconds and attempts pass 0 decimals to allow whole numbers only. Distances, fees and the
  // multiplier leave the argument out and get the input's default.
  const number = (name: NumberName, label: string, hint?: string, decimals?: number) => (
    <FormField label={label} hint={hint}>
      <MoneyInput decimals={decimals} value={values[name]} onValueChange={value => change({ [name]: value })} />
    </FormField>
  )
  // Switching off the distance-based fee only hides its inputs. Their values stay in the working
  // copy and are still handed to validation and to the request, so switching it on again brings
  // them back.
  return (
    <form
      className="max-w-240 space-y-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the page. The refusal
        // is tested here as well, so saving does not depend on the button's state alone.
        event.preventDefault()
        if (!refusal) save()
      }}
    >
      <Panel title="Otomatik Kurye Atama">
        <div className="space-y-4">
          {toggle(
            'autoAssignCourier',
            'Otomatik Kurye Atama',
            'Kapalıyken sipariş oluştuğunda kurye atanmaz; atamayı elle yaparsınız.',
          )}
          <div className="grid gap-4 cw-sm:grid-cols-3">
            {number('maxAssignRadius', 'Kurye Arama Yarıçapı (km)', 'Bu yarıçaptan uzaktaki kuryeler aday olmaz.')}
            {number(
              'courierAcceptTimeout',
              'Atama Zaman Aşımı (sn)',
              `En az ${MOST_LENIENT.acceptTimeout} saniye. Boş bırakılan alan 0 sayılır.`,
              0,
            )}
            {number(
              'maxReassignAttempts',
              'Maks. Yeniden Atama Denemesi',
              `En az ${MOST_LENIENT.reassignAttempts} deneme.`,
              0,
            )}
          </div>
          {toggle('preferOwnCouriers', 'Kendi Kuryelerini Tercih Et')}
          {toggle('usePoolCouriers', 'Havuz Kuryelerini Kullan', POOL_HINTS[values.usePoolCouriers ? 'on' : 'off'])}
        </div>
      </Panel>
      <Panel title="Mesafe Bazlı Teslimat Ücreti">
        <div className="space-y-4">
          {toggle(
            'useDistanceBasedFee',
            'Mesafe Bazlı Ücret Hesapla',
            'Kapalıyken teslimat ücreti işletme varsayılanınızda kalır. Teslimat bölgesine ücret girdiyseniz bölge ücreti her zaman önceliklidir.',
          )}
          {values.useDistanceBasedFee && (
            <>
              <div className="grid gap-4 cw-sm:grid-cols-3">
                {number('baseDeliveryFee', 'Taban Ücret (₺)')}
                {number('perKmFee', 'Km Başına Ücret (₺)')}
                {number('peakHourMultiplier', 'Yoğun Saat Çarpanı', '1 = çarpan yok.')}
              </div>
              <PeakHours value={values.peakHours} onChange={peakHours => change({ peakHours })} />
            </>
          )}
        </div>
      </Panel>
      {refusal && (
        <Notice tone="amber" role="alert">
          {refusal}
        </Notice>
      )}
      <Button type="submit" disabled={Boolean(refusal)} busy={isSaving && 'Kaydediliyor...'}>
        Kaydet
      </Button>
    </form>
  )
}

/**
 * Chosen by the switch's current, possibly unsaved value, so the hint changes as soon as the
 * switch is flipped.
 */
const POOL_HINTS = {
  on: 'Açık: otomatik atama kadro kuryesi bulamazsa sipariş havuza açılır; çevrimiçi ve aktif tüm kuryeler (kadro ve serbest) bildirim alır, ilk kabul eden alır.',
  off: 'Kapalı: otomatik atama kadro kuryesi bulamazsa sipariş beklemede kalır ve havuza açılmaz. Elle kurye atayabilir ya da "Havuza Gönder" ile havuzu açabilirsiniz.',
}

interface SwitchProps {
  label: string
  hint?: ReactNode
  value: boolean
  onToggle: () => void
}

/**
 * The label is passed on to the toggle too, because the visible paragraph is not linked to the
 * control and would not name it for a screen reader.
 */
const Switch = ({ label, hint, value, onToggle }: SwitchProps) => (
  <div className="flex items-start gap-4">
    <div className="min-w-0 flex-1">
      <p className="font-medium">{label}</p>
      {hint && <p className="text-faint text-sm">{hint}</p>}
    </div>
    <ToggleSwitch label={label} value={value} onToggle={onToggle} />
  </div>
)

/**
 * Passes the text on exactly as typed, since a half-written range such as "11:30-" must be
 * possible while typing. The format is not tested here. The formula below the field is help text
 * only, so it has to be kept in step with the real calculation by hand.
 */
const PeakHours = ({ value, onChange }: { value: string; onChange: (text: string) => void }) => (
  <>
    <FormField
      label="Yoğun Saatler"
      hint={
        <>
          Virgülle ayrılmış <strong>SS:dd-SS:dd</strong> aralıkları. Boş bırakılırsa çarpan hiç uygulanmaz. Gece
          yarısını aşan aralık yazılabilir (22:00-02:00).
        </>
      }
    >
      <TextInput placeholder="11:30-14:00,18:00-21:30" value={value} onChange={event => onChange(event.target.value)} />
    </FormField>
    <p className="text-muted text-sm">
      Ücret = Taban + (Km Başına × mesafe), yoğun saatte × çarpan. Mesafe, işletme konumunuz ile teslimat adresi
      arasından hesaplanır —{' '}
      <strong>işletme konumunuz tanımlı değilse hesap uygulanmaz ve varsayılan ücret kullanılır.</strong>
    </p>
  </>
)
