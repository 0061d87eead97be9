/*
 * Holds the form for the marketplace settings and saves it. A submit goes through `start` to
 * `saveOnLatest`, which fetches the current settings, merges the form into them, validates the
 * result and then ends as refused, as a question about critical changes, or as saved. A question
 * opens the dialog, and accepting it runs the same path again with the accepted warnings. The
 * parent is told when saving begins and ends, and receives the new settings after a save.
 */
import type { ReactNode } from 'react'
import { useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { type MarketplaceSettings, marketplaceAdminApi } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { PasswordInput } from '@/ui/PasswordInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { marketplaceErrorText } from '../errorTexts'
import { NO_AUTOMATION_TEXT } from './EmergencySwitch'
import {
  CREDENTIAL_MAX,
  criticalChangeWarnings,
  FEE_TEXT_MAX,
  MERCHANT_ID_MAX,
  onLatestSettings,
  type SettingsForm,
  settingsFormFromServer,
  supportsRefundAutomation,
  validateSettingsForm,
} from './settingsForm'
import { TestTenantPicker } from './TestTenantPicker'

interface SettingsFieldsProps {
  /** As they were when the form was made. */
  opened: MarketplaceSettings
  /**
   * Called with true before each attempt and with false once it has an outcome or has failed. It
   * is therefore false while the dialog waits for an answer.
   */
  onSaving: (isSaving: boolean) => void
  /**
   * Called after a successful save, not after a refusal or a question.
   */
  onSaved: (settings: MarketplaceSettings) => void
}

/**
 * What an attempt can end in without throwing. `refused` carries the text of a validation fault,
 * and `asks` the warnings that still need consent; in both cases nothing has been written.
 */
type Outcome =
  | { kind: 'refused'; text: string }
  | { kind: 'asks'; warnings: string[] }
  | { kind: 'saved'; settings: MarketplaceSettings }

interface Save {
  values: SettingsForm
  /** The warnings that the administrator has accepted. */
  confirmed: readonly string[]
}

export function SettingsFields({ opened, onSaving, onSaved }: SettingsFieldsProps) {
  // Warnings awaiting consent. The dialog is open exactly while this isn't empty, so clearing it
  // closes the dialog.
  const [warnings, setWarnings] = useState<readonly string[]>([])
  // The form values of the latest attempt that got as far as the update. They are passed to the
  // next merge; a ref suffices because nothing on screen depends on them.
  const lastTry = useRef<SettingsForm>(undefined)
  /**
   * A colleague may have used a switch since the page was opened: unchanged fields are sent as the server has them now.
   */
  const saveOnLatest = async ({ values, confirmed }: Save): Promise<Outcome> => {
    const latest = await marketplaceAdminApi.getSettings()
    // Compares the form with what it was opened with to tell edits from untouched fields. On a
    // first attempt, a hold time opened at 14 and left alone goes out as 10 if the server now has
    // 10, whereas one edited to 20 goes out as 20.
    const merged = onLatestSettings(values, settingsFormFromServer(opened), latest, lastTry.current)
    // Gives either the body to send or, as a string, the reason for refusing. The check comes
    // after the merge, so it judges the values that would really be stored.
    const body = validateSettingsForm(merged, latest)
    if (typeof body === 'string') return { kind: 'refused', text: body }
    const changes = criticalChangeWarnings(latest, body)
    // Warnings are matched by their text against the accepted ones. If A was accepted and the
    // server's state now yields A and B, the dialog asks again with both; if only A is left, the
    // save goes on. No critical change means no question.
    if (changes.some(warning => !confirmed.includes(warning))) return { kind: 'asks', warnings: changes }
    // Set before the update is awaited, so the next merge knows of this attempt even if the call
    // fails, for instance when the answer gets lost.
    lastTry.current = values
    return { kind: 'saved', settings: (await marketplaceAdminApi.updateSettings(body)) || latest }
  }
  const save = useWrite({
    send: saveOnLatest,
    changes: ['store', 'settings'],
    failed: 'Ayarlar kaydedilemedi.',
    errorText: marketplaceErrorText,
    // A question gets no toast, because the dialog itself is the message.
    onDone(outcome) {
      if (outcome.kind === 'refused') toast.error(outcome.text)
      if (outcome.kind === 'saved') toast.success('Pazaryeri ayarları kaydedildi')
    },
    // Replaces the warnings on each outcome: a question opens the dialog or refreshes its list,
    // while a refusal or a save closes it. The parent hears of the save last, after this
    // component's own state is settled.
    onClose(outcome) {
      onSaving(false)
      setWarnings(outcome.kind === 'asks' ? outcome.warnings : [])
      if (outcome.kind === 'saved') onSaved(outcome.settings)
    },
    // A thrown error has no outcome, so the saving flag and the dialog are reset here as well.
    // Otherwise the parent would go on believing that a save is running.
    onFailed() {
      onSaving(false)
      setWarnings([])
    },
  })
  // Shared by the submit and the dialog, so that neither can begin a save without telling the
  // parent first.
  const start = (input: Save) => {
    onSaving(true)
    save.run(input)
  }
  // Uses the same conversion as the baseline in `saveOnLatest`. The two must agree, or an
  // untouched field would look edited.
  const form = useForm({
    initialValues: settingsFormFromServer(opened),
    // Starts with nothing accepted, so consent given in an earlier dialog doesn't carry over to a
    // new submit.
    onSubmit: values => start({ values, confirmed: [] }),
  })
  const { isEnabled, testMode, testTenants } = form.values
  const isAutomated = supportsRefundAutomation(opened)
  // `inputMode` merely suggests a number pad; it restricts neither the characters nor the range
  // named in the label.
  const days = (
    name: 'ecommerceHoldDaysAfterDelivery' | 'ecommerceAutoReleaseDaysAfterShipped' | 'restaurantHoldDays',
    label: string,
    hint: string,
  ) => (
    <FormField label={label} hint={hint}>
      <TextInput inputMode="numeric" {...form.field(name)} />
    </FormField>
  )
  // The stored secret is never filled in; the hint shows at most its masked form. `new-password`
  // asks the browser not to insert a saved password, which would count as an edit and replace the
  // stored secret.
  const secret = (name: 'merchantKey' | 'merchantSalt', label: string, isStored?: boolean, masked?: string | null) => (
    <FormField label={label} hint={<CredentialStatus isStored={isStored} masked={masked} />}>
      <PasswordInput
        autoComplete="new-password"
        spellCheck={false}
        maxLength={CREDENTIAL_MAX}
        placeholder={isStored ? 'Değiştirmek için yazın' : 'Girin'}
        subject={name === 'merchantKey' ? 'Anahtarı' : 'Tuzu'}
        {...form.field(name)}
      />
    </FormField>
  )
  // `noValidate` switches off the browser's checks on submit, so `min` and `max` below don't hold
  // back a save. Faults are found in `saveOnLatest` and shown as a toast.
  return (
    <form noValidate className="space-y-4" onSubmit={form.handleSubmit}>
      <Panel title="Genel">
        <div className="space-y-2">
          <Checkbox checked={isEnabled} onChange={form.handleChange('isEnabled')}>
            Pazaryeri etkin (kimlikler tam ise onaylı satıcılarda online ödeme gösterilir)
          </Checkbox>
          <Checkbox checked={testMode} onChange={form.handleChange('testMode')}>
            Test modu (PayTR test_mode=1 — gerçek para hareketi yok)
          </Checkbox>
        </div>
      </Panel>
      <TestTenantPicker
        list={testTenants}
        isLive={!testMode}
        onChange={chosen => form.setValue('testTenants', chosen)}
      />
      <Panel
        title="PayTR Kimlik Bilgileri"
        note="Anahtar ve tuz sunucuda şifreli saklanır ve bu ekrana hiçbir zaman geri gönderilmez. Boş bıraktığınız alan mevcut değeri KORUR; yalnız değiştirmek istediğinizi yazın."
      >
        <Fields>
          <FormField label="Mağaza no (merchant_id)">
            <TextInput
              inputMode="numeric"
              autoComplete="off"
              maxLength={MERCHANT_ID_MAX}
              placeholder="123456"
              className="font-mono"
              {...form.field('merchantId')}
            />
          </FormField>
          {secret('merchantKey', 'Mağaza anahtarı (merchant_key)', opened.hasMerchantKey, opened.merchantKeyMasked)}
          {secret('merchantSalt', 'Mağaza tuzu (merchant_salt)', opened.hasMerchantSalt, opened.merchantSaltMasked)}
        </Fields>
      </Panel>
      <Panel title="Bekleme Süreleri">
        <Fields>
          {days(
            'ecommerceHoldDaysAfterDelivery',
            'E-ticaret: teslimden sonra (gün, 0–30)',
            'Cayma hakkı süresi (varsayılan 14).',
          )}
          {days(
            'ecommerceAutoReleaseDaysAfterShipped',
            'E-ticaret: kargodan sonra otomatik (gün, 1–90)',
            'Teslim işaretlenmezse (varsayılan 30).',
          )}
          {days(
            'restaurantHoldDays',
            'Restoran: teslimden sonra (gün, 1–30)',
            'En az 1 (PayTR aynı gün transfer kabul etmez).',
          )}
        </Fields>
      </Panel>
      <Panel title="Onay Zaman Aşımı ve Ücret Bilgilendirmesi" note={isAutomated ? undefined : NO_AUTOMATION_TEXT}>
        <fieldset disabled={!isAutomated} className="space-y-4">
          <FormField label="Restoran kabul süresi (dk; 0 = kapalı, 10–240)" hint={RESTAURANT_HINT}>
            <TextInput type="number" min={0} max={240} {...form.field('restaurantAcceptTimeoutMinutes')} />
          </FormField>
          <FormField label="E-ticaret onay süresi (saat; 0 = kapalı, 24–240)" hint={SHOP_HINT}>
            <TextInput type="number" min={0} max={240} {...form.field('ecommerceAcceptTimeoutHours')} />
          </FormField>
          <FormField label={`PayTR ücret oranı bilgi metni (en çok ${FEE_TEXT_MAX} karakter)`} hint={FEE_HINT}>
            <TextInput
              maxLength={FEE_TEXT_MAX}
              placeholder="ör. %3,99 + KDV"
              {...form.field('feeDisclosureRateText')}
            />
          </FormField>
        </fieldset>
      </Panel>
      <Button type="submit" size="lg" busy={save.isPending && 'Kaydet'}>
        Kaydet
      </Button>
      <ConfirmDialog
        isOpen={warnings.length > 0}
        title="Kritik değişiklikleri onaylayın"
        message={[...warnings, 'Kaydedilsin mi?'].join('\n\n')}
        confirmText="Kaydet"
        type="warning"
        isLoading={save.isPending}
        lockWhileLoading
        onConfirm={() => start({ values: form.values, confirmed: warnings })}
        onClose={() => setWarnings([])}
      />
    </form>
  )
}

const Fields = ({ children }: { children: ReactNode }) => (
  <div className="grid items-start gap-4 cw-md:grid-cols-3">{children}</div>
)

/**
 * An unknown `isStored` counts as not stored. A stored secret without a masked form is still
 * reported as stored, just without the part in brackets.
 */
function CredentialStatus({ isStored, masked }: { isStored?: boolean; masked?: string | null }) {
  if (!isStored) return <span className="text-amber-ink">Tanımlı değil</span>
  return masked ? `Tanımlı (${masked})` : 'Tanımlı'
}

/**
 * The number field starts at 0 although the working range is 10–240, because 0 is the value that
 * turns the timeout off.
 */
const RESTAURANT_HINT =
  'Online ödenmiş bir pazaryeri restoran siparişi (paket / gel-al) bu sürede kabul edilmezse otomatik iptal edilir ve müşteriye iade edilir; işletme ve müşteri bilgilendirilir. Yalnız işletme PayTR ücret bilgilendirmesini kabul ettikten ve otomatik iadeler yürürlüğe girdikten (yukarıdaki an) sonra ödenen siparişlere uygulanır. Masa (QR masa) siparişleri, işletmenin kendi PayTR ödemeleri, kapıda ödeme ve ödenmemiş siparişler etkilenmez. 0 = kapalı. Değer, işletmelerin ücret onay metninde görünür. Varsayılan 30 dk.'
const SHOP_HINT =
  'Online ödenmiş bir e-ticaret siparişi bu sürede onaylanmazsa otomatik iptal edilir ve müşteriye iade edilir. Yalnız mağaza ücret bilgilendirmesini kabul ettikten ve otomatik iadeler yürürlüğe girdikten sonra yapılan ödemelere uygulanır; onaylanmış ve kargolanmış siparişler etkilenmez. 0 = kapalı. Varsayılan 72 saat.'
const FEE_HINT =
  'Bilgi amaçlıdır (ör. "%3,99 + KDV"): işletmeler bu oranı, online ödemeyi açarken kabul ettikleri PayTR ücret bilgilendirmesinde görür. Her işlemin kesin ücreti PayTR işlem dökümünden okunur. Boş metin oran satırını gizler.'
