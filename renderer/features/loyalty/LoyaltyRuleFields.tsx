/*
 * Lays out the form of one loyalty rule and decides which inputs it shows. The trigger type leads:
 * it gives the hints and the allowed calculations, and together with the calculation it settles
 * whether the step, streak, service, product and channel fields appear. Values and errors come
 * from the parent, and edits leave through onChange as partial changes. The selects work with
 * text, so enum numbers are turned into strings for them and back again.
 */
import { LOYALTY_CALCULATION_MODE_LABELS, LoyaltyCalculationMode } from '@/services/enums/loyalty'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberTextField } from '@/ui/numberField'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { OnlineChannelField, ProductFilterFields, type RuleChoiceProps, ServiceField } from './LoyaltyRuleChoices'
import { LOYALTY_LIMITS, type LoyaltyRuleErrors, withTriggerType } from './ruleForm'
import { allowedCalculationModes, loyaltyRuleFieldVisibility, TRIGGERS, triggerOf } from './triggers'

/**
 * The range of 2 to 50 is written out in this text and not read from LOYALTY_LIMITS, so a changed
 * limit has to be entered here too. The same goes for the list of conditions whose change restarts
 * a running streak.
 */
const STREAK_COUNT_HINT =
  '2 ile 50 arası; her bu kadar ardışık tamamlanan randevuda bir ödül. Program açık ve kural aktifken tamamlanan randevular sayılır; bekleyen randevular seriyi bozmaz, yalnız iptal / gelmedi bozar. Sayım kuralın oluşturulması, programın açılması, kuralın yeniden aktif edilmesi ya da son seri ödülünden sonra başlar; serinin koşulları (randevu sayısı, hizmet, en düşük tutar, başlangıç tarihi) değiştirilirse süren seriler sıfırdan başlar.'

/**
 * Takes the place of the trigger's own hint while the select is disabled, so that the user learns
 * why and what to do instead.
 */
const TRIGGER_LOCKED_HINT =
  'Bu kural puan kazandırdığı için tetikleyicisi değiştirilemez. Farklı bir tetikleyici için yeni bir kural oluşturup bu kuralı pasife alın.'

/**
 * The satisfies clause makes the compiler demand a label as soon as the enum gains a mode. The
 * labels tell what one portion of points is for: with PerAmount, 5 points and a step of 100 mean 5
 * points for every 100 TL. A streak rule shows its own label instead, as its points are the reward
 * for the whole series.
 */
const POINTS_LABELS = {
  [LoyaltyCalculationMode.FixedPerEvent]: 'Puan',
  [LoyaltyCalculationMode.PerUnit]: 'Adet başına puan',
  [LoyaltyCalculationMode.PerAmount]: 'Her tutar adımı için puan',
} satisfies Record<LoyaltyCalculationMode, string>

interface LoyaltyRuleFieldsProps extends RuleChoiceProps {
  errors: LoyaltyRuleErrors
  /**
   * Blocks the trigger select only. The calculation can still be changed if the trigger allows
   * more than one.
   */
  isTriggerLocked: boolean
}

/**
 * A new trigger is passed through withTriggerType together with the current values, and not set
 * alone like the other fields, because the allowed calculations and the visible fields depend on
 * it.
 */
export function LoyaltyRuleFields({ rule, values, errors, isTriggerLocked, onChange }: LoyaltyRuleFieldsProps) {
  const { triggerType, calculationMode } = values
  // Can be undefined for a type that TRIGGERS doesn't list. The hints are then left out and the
  // rest of the form still renders.
  const trigger = triggerOf(triggerType)
  // With a single allowed mode there is nothing to choose, so the select is disabled but still
  // shows which one applies.
  const modes = allowedCalculationModes(triggerType)
  // Hiding a field doesn't clear it. When only the calculation changes, an amount step typed
  // before stays in the values and is there again if the user switches back.
  const shows = loyaltyRuleFieldVisibility(triggerType, calculationMode)
  // Builds the props for the three inputs that take whole numbers. The computed key sends the
  // typed text back under the field's own name, so typing in the streak field changes streakCount
  // and nothing else. Limiting name to these three keeps other fields from being used here by
  // mistake.
  const whole = (name: 'points' | 'streakCount' | 'maxAwardsPerCustomer') => ({
    decimals: 0,
    ...numberTextField(values[name], typed => onChange({ [name]: typed })),
  })
  return (
    <div className="grid gap-4 cw-sm:grid-cols-2">
      <FormField label="Kural adı" required error={errors.name} className="cw-sm:col-span-2">
        <TextInput
          placeholder="Ör. Randevu başına 10 puan"
          maxLength={LOYALTY_LIMITS.nameMax}
          value={values.name}
          onChange={event => onChange({ name: event.target.value })}
        />
      </FormField>
      <FormField
        label="Puan ne zaman kazanılsın?"
        required
        hint={isTriggerLocked ? TRIGGER_LOCKED_HINT : trigger?.hint}
        className="cw-sm:col-span-2"
      >
        <SelectInput
          disabled={isTriggerLocked}
          options={TRIGGERS.map(({ type, label }) => ({ value: String(type), label }))}
          value={triggerType}
          onChange={event => onChange(withTriggerType(values, Number(event.target.value)))}
        />
      </FormField>
      <FormField label="Hesaplama" required hint={trigger?.modeHints[calculationMode]}>
        <SelectInput
          disabled={modes.length === 1}
          options={modes.map(mode => ({ value: String(mode), label: LOYALTY_CALCULATION_MODE_LABELS[mode] }))}
          value={calculationMode}
          onChange={event => onChange({ calculationMode: Number(event.target.value) })}
        />
      </FormField>
      <FormField
        label={shows.streakCount ? 'Seri ödülü (puan)' : POINTS_LABELS[calculationMode]}
        required
        error={errors.points}
      >
        <MoneyInput placeholder="Ör. 10" {...whole('points')} />
      </FormField>
      {shows.amountStep && (
        <FormField
          label="Tutar adımı (₺)"
          required
          error={errors.amountStep}
          hint="Her bu kadar TL için yukarıdaki puan yazılır (ör. her 100 TL'ye 5 puan)."
        >
          <MoneyInput
            placeholder="Ör. 100"
            value={values.amountStep}
            onValueChange={amountStep => onChange({ amountStep })}
          />
        </FormField>
      )}
      {shows.streakCount && (
        <FormField
          label="Ardışık randevu sayısı"
          required
          error={errors.streakCount}
          hint={STREAK_COUNT_HINT}
          className="cw-sm:col-span-2"
        >
          <MoneyInput placeholder="Ör. 3" {...whole('streakCount')} />
        </FormField>
      )}
      <FormField label="En düşük tutar (₺)" hint={trigger?.minAmountHint}>
        <MoneyInput
          placeholder="Sınır yok"
          value={values.minAmount}
          onValueChange={minAmount => onChange({ minAmount })}
        />
      </FormField>
      {shows.service && <ServiceField rule={rule} values={values} onChange={onChange} />}
      {shows.productFilter && (
        <ProductFilterFields rule={rule} values={values} error={errors.productFilter} onChange={onChange} />
      )}
      {shows.onlineChannel && <OnlineChannelField values={values} onChange={onChange} />}
      <FormField
        label="Müşteri başına en fazla (kez)"
        error={errors.maxAwardsPerCustomer}
        hint="1 = yalnız bir kez (ör. hoş geldin puanı). Boş = sınırsız."
      >
        <MoneyInput placeholder="Sınırsız" {...whole('maxAwardsPerCustomer')} />
      </FormField>
      <div className="grid grid-cols-2 gap-4 cw-sm:col-span-2">
        <FormField label="Başlangıç" hint="İki gün de dahildir. Boş = süresiz.">
          <DateInput value={values.validFrom} onValueChange={validFrom => onChange({ validFrom })} />
        </FormField>
        <FormField label="Bitiş" error={errors.validTo}>
          <DateInput value={values.validTo} onValueChange={validTo => onChange({ validTo })} />
        </FormField>
      </div>
      <FormField label="Açıklama" className="cw-sm:col-span-2">
        <TextInput
          placeholder="İsteğe bağlı not"
          maxLength={LOYALTY_LIMITS.descriptionMax}
          value={values.description}
          onChange={event => onChange({ description: event.target.value })}
        />
      </FormField>
      <div className="flex items-center gap-3">
        <ToggleSwitch
          label="Kural aktif"
          value={values.isActive}
          onToggle={() => onChange({ isActive: !values.isActive })}
        />
        Kural aktif
      </div>
    </div>
  )
}
