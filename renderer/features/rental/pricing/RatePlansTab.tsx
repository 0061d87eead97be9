/*
 * Lists the rate plans as cards and offers to create, edit and delete them. PriceList gets the
 * query and hands the loaded plans to the render function, which draws a RatePlanCard for each.
 * The buttons on a card and the dialogs they open come from one useRentalDialogs call, so dialogs
 * has to be rendered next to the list for the actions to show anything.
 */
import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { type RatePlan, ratePlansQuery, rentalPricingApi } from '@/services/api/rentacar'
import { FUEL_POLICY_LABELS, FuelPolicy, RENTAL_RATE_TYPE_LABELS, RentalRateType } from '@/services/enums/rentacar'
import { USUAL_VAT_PERCENT } from '@/services/rentalPrice'
import { LabeledValue } from '@/ui/LabeledValue'
import { RecordCard } from '@/ui/RecordCard'
import { recordIn } from '@/ui/useFreshRecord'
import { formatTlPlain } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { useClassNames } from '../ClassSelect'
import { useRentalDialogs } from '../useRentalDialogs'
import { PriceList } from './PriceList'
import { RatePlanFormModal } from './RatePlanFormModal'
import { tierText } from './tiers'

export function RatePlansTab() {
  const nameOf = useClassNames()
  // The lookup by id uses the same query as the list below, so both work on one set of plans. The
  // question before deleting names no plan, as the cards too are headed by class and not by a
  // name.
  const { create, actionsOf, dialogs } = useRentalDialogs(
    RatePlanFormModal,
    id => recordIn(ratePlansQuery(), id),
    ({ id }) => ({
      title: 'Planı Sil',
      message: 'Bu tarife planını silmek istediğinize emin misiniz?',
      // A function, not a call: the request goes out when the dialogs run it, after the user has
      // confirmed.
      send: () => rentalPricingApi.deletePlan(id),
      done: 'Tarife planı silindi',
      failed: 'Silinirken hata oluştu',
    }),
  )
  // The hook inside the markup is allowed because this return is unconditional, so it runs in the
  // same order on every render. An early return above it would break that.
  return (
    <>
      <PriceList
        query={useQuery(ratePlansQuery())}
        newLabel="Yeni Tarife Planı"
        onCreate={create}
        errorText="Tarife planları yüklenemedi"
        empty="Tarife planı bulunamadı"
      >
        {plans => (
          <ul className="card-grid">
            {plans.map(plan => (
              <RatePlanCard key={plan.id} plan={plan} vehicleClass={nameOf(plan)} actions={actionsOf(plan)} />
            ))}
          </ul>
        )}
      </PriceList>
      {dialogs}
    </>
  )
}

interface RatePlanCardProps {
  plan: RatePlan
  /** Name of the plan's vehicle class. */
  vehicleClass: string
  actions: ReactNode
}

function RatePlanCard({ plan, vehicleClass, actions }: RatePlanCardProps) {
  // These defaults match those in firstValues of the form, so a plan that lacks a field reads the
  // same on its card as in the dialog. Change them together.
  const { rateType = RentalRateType.Daily, fuelPolicy = FuelPolicy.FullToFull, isActive = true, tiers } = plan
  // Weekly and monthly rates appear as bare numbers, and a 0 shows as 0, since only a missing rate
  // becomes a dash. A screen test looks for the text 20000 after such an edit, so formatting them
  // means changing that test. The labels double as React keys and must stay unique.
  const figures = [
    ['Günlük', formatTlPlain(plan.dailyRate)],
    ['Haftalık', plan.weeklyRate ?? '-'],
    ['Aylık', plan.monthlyRate ?? '-'],
    ['Günlük KM', plan.kmLimitPerDay ?? 'Limitsiz'],
    ['Depozito', formatTlPlain(plan.securityDeposit)],
    ['KDV', formatPercent(plan.kdvRate ?? USUAL_VAT_PERCENT)],
  ] as const
  return (
    <RecordCard isActive={isActive} className="gap-3">
      <div className="flex items-start gap-3">
        <div className="mr-auto min-w-0">
          <h2 className="font-semibold wrap-anywhere">{vehicleClass}</h2>
          <p className="text-faint text-sm">{RENTAL_RATE_TYPE_LABELS[rateType]} tarife</p>
        </div>
        {actions}
      </div>
      <dl className="grid grid-cols-3 gap-3">
        {figures.map(([label, value]) => (
          <LabeledValue key={label} label={label} value={value} />
        ))}
      </dl>
      <p className="text-muted text-sm">Yakıt politikası: {FUEL_POLICY_LABELS[fuelPolicy]}</p>
      {tiers && tiers.length > 0 && (
        <section className="border-line border-t pt-3 text-sm">
          <h3 className="font-medium">Süre Bazlı İndirimler</h3>
          <ul className="text-muted tabular-nums">
            {tiers.map((tier, index) => (
              <li key={index}>{tierText(tier)}</li>
            ))}
          </ul>
        </section>
      )}
    </RecordCard>
  )
}
