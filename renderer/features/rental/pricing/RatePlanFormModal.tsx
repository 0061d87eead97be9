/*
 * Edits a rental rate plan, or creates one when no record is given, in a dialog. The values run in
 * a circle: firstValues turns the stored plan into form values, with null for an empty figure, the
 * inputs change them through the form, and toInput turns them back into what the API takes. On
 * submit, refuse has to pass before save.run sends the result. Adding a field therefore means
 * touching firstValues and the markup, and toInput as well if the field may be empty.
 */
import { useQuery } from '@tanstack/react-query'
import { type RatePlan, type RatePlanInput, rentalPricingApi, vehicleClassesQuery } from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { FUEL_POLICY_LABELS, FuelPolicy, RENTAL_RATE_TYPE_LABELS, RentalRateType } from '@/services/enums/rentacar'
import { USUAL_VAT_PERCENT } from '@/services/rentalPrice'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { useForm } from '@/ui/useForm'
import { ClassSelect } from '../ClassSelect'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'
import { TierRows } from './TierRows'
import { refuseTiers, type TypedTier, toTiers } from './tiers'

/**
 * Optional figures become null, which the inputs can show as empty, while the required ones start
 * at 0. The default in the tier pattern works on undefined only: { minDays: 8, dailyRate: 812.5 }
 * becomes the same tier with maxDays null, the open end that refuseTiers tests for.
 */
const firstValues = (plan: RatePlan | undefined, classId: string) => ({
  vehicleClassId: plan?.vehicleClassId ?? classId,
  rateType: plan?.rateType ?? RentalRateType.Daily,
  dailyRate: plan?.dailyRate ?? 0,
  weeklyRate: plan?.weeklyRate ?? null,
  monthlyRate: plan?.monthlyRate ?? null,
  kmLimitPerDay: plan?.kmLimitPerDay ?? null,
  extraKmCharge: plan?.extraKmCharge ?? null,
  fuelPolicy: plan?.fuelPolicy ?? FuelPolicy.FullToFull,
  fuelMissingChargePerLitre: plan?.fuelMissingChargePerLitre ?? null,
  securityDeposit: plan?.securityDeposit ?? 0,
  advanceDepositPercentage: plan?.advanceDepositPercentage ?? 0,
  kdvRate: plan?.kdvRate ?? USUAL_VAT_PERCENT,
  isActive: plan?.isActive ?? true,
  tiers: (plan?.tiers ?? []).map(({ maxDays = null, ...tier }): TypedTier => ({ ...tier, maxDays })),
})

/**
 * Undoes the nulls of firstValues. The ?? replaces null alone, so a weekly rate of 0 stays 0 and
 * isn't taken for a missing one. toTiers would send a missing first day as 1, but refuseTiers
 * turns such a tier down before this runs.
 */
const toInput = (values: ReturnType<typeof firstValues>): RatePlanInput => ({
  ...values,
  weeklyRate: values.weeklyRate ?? undefined,
  monthlyRate: values.monthlyRate ?? undefined,
  kmLimitPerDay: values.kmLimitPerDay ?? undefined,
  extraKmCharge: values.extraKmCharge ?? undefined,
  fuelMissingChargePerLitre: values.fuelMissingChargePerLitre ?? undefined,
  tiers: toTiers(values.tiers),
})

export function RatePlanFormModal({ record, onClose }: RecordFormProps<RatePlan>) {
  // Until the classes have arrived the list is empty, so a new plan has no class id to start with.
  // The check in refuse covers that case.
  const { data: classes = [] } = useQuery(vehicleClassesQuery())
  const save = useRecordSave<RatePlanInput>({
    id: record?.id,
    create: rentalPricingApi.createPlan,
    update: rentalPricingApi.updatePlan,
    name: 'Tarife planı',
    onClose,
  })
  const form = useForm({
    initialValues: firstValues(record, classes[0]?.id ?? ''),
    rowNames: { tiers: 'minDays' },
    units: ['vehicleClassId', 'tiers'],
    // The class is checked first, so its message hides any complaint about tiers. Once a class is
    // chosen, the result of refuseTiers decides, and undefined lets the plan through.
    refuse: ({ vehicleClassId, tiers }) => (vehicleClassId ? refuseTiers(tiers) : 'Lütfen araç sınıfı seçiniz'),
    onSubmit: values => save.run(toInput(values)),
  })
  // Figures that are plain numbers go through numberField, those that may be null through
  // form.control. In both selects onChange stands after the spread, so it takes precedence over a
  // handler from form.field; a select reports its value as text, and the number handler is what
  // suits these enums.
  return (
    <RecordDialog
      title={record ? 'Tarife Planını Düzenle' : 'Yeni Tarife Planı'}
      size="3xl"
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-3">
        <ClassSelect {...form.control('vehicleClassId')} />
        <FormField label="Tarife Tipi">
          <SelectInput
            options={toSelectOptions(RENTAL_RATE_TYPE_LABELS)}
            {...form.field('rateType')}
            onChange={form.handleNumberChange('rateType')}
          />
        </FormField>
        <FormField label="Günlük (TL)" required>
          <MoneyInput {...numberField(form, 'dailyRate')} />
        </FormField>
        <FormField label="Haftalık (TL)">
          <MoneyInput {...form.control('weeklyRate')} />
        </FormField>
        <FormField label="Aylık (TL)">
          <MoneyInput {...form.control('monthlyRate')} />
        </FormField>
        <FormField label="Günlük KM Limiti (boş=limitsiz)">
          <MoneyInput decimals={0} {...form.control('kmLimitPerDay')} />
        </FormField>
        <FormField label="Ekstra KM Ücreti (TL)">
          <MoneyInput {...form.control('extraKmCharge')} />
        </FormField>
        <FormField label="Yakıt Politikası">
          <SelectInput
            options={toSelectOptions(FUEL_POLICY_LABELS)}
            {...form.field('fuelPolicy')}
            onChange={form.handleNumberChange('fuelPolicy')}
          />
        </FormField>
        <FormField label="Eksik Yakıt Ücreti (TL/Lt)">
          <MoneyInput {...form.control('fuelMissingChargePerLitre')} />
        </FormField>
        <FormField label="Depozito (TL)">
          <MoneyInput {...numberField(form, 'securityDeposit')} />
        </FormField>
        <FormField label="Ön Ödeme (%)">
          <MoneyInput {...numberField(form, 'advanceDepositPercentage')} />
        </FormField>
        <FormField label="KDV (%)">
          <MoneyInput {...numberField(form, 'kdvRate')} />
        </FormField>
      </div>
      <TierRows {...form.control('tiers')} />
      <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
        Aktif
      </Checkbox>
    </RecordDialog>
  )
}
