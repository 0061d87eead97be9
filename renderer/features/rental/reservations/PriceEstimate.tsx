/*
 * Estimates the price of the reservation while the form is being filled in. It takes the rate plan
 * of the chosen class, counts the days between the two times, adds the chosen extras and lists the
 * amounts. The figures are for display only; the text below them says that the server sets the
 * final one.
 */
import { useQuery } from '@tanstack/react-query'
import { type RentalExtra, ratePlansQuery } from '@/services/api/rentacar'
import { planOfClass, priceRental, rentalDays } from '@/services/rentalPrice'
import { ErrorState } from '@/ui/ErrorState'
import { formatTlAmount, formatTlPlain } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { chosenExtras, type ReservationValues } from './newReservation'

interface PriceEstimateProps {
  values: ReservationValues
  extras: readonly RentalExtra[]
}

/**
 * The heading stays in place while the part below it changes between loading, failure and amounts.
 */
export const PriceEstimate = (props: PriceEstimateProps) => (
  <section className="rounded-md bg-sunken p-4">
    <h3 className="mb-2 font-semibold">Tahmini Tutar</h3>
    <Amounts {...props} />
  </section>
)

function Amounts({ values, extras }: PriceEstimateProps) {
  const { data: plans, isError, refetch } = useQuery(ratePlansQuery())
  // Only a failure without any data replaces the estimate. If a later refetch fails, the plans
  // already loaded stay in use.
  if (!plans && isError)
    return (
      <ErrorState
        variant="inline"
        message="Tarife planları yüklenemedi; tahmini tutar hesaplanamıyor."
        onRetry={refetch}
      />
    )
  if (!plans) return <p className="text-faint">Yükleniyor...</p>
  const plan = planOfClass(plans, values.vehicleClassId)
  // Must come after the loading test, or a list still on its way would be reported as a missing
  // plan.
  if (!plan)
    return (
      <p className="text-muted">
        Bu sınıf için tarife planı bulunamadı; tahmini tutar hesaplanamıyor. Kesin tutar sunucudan hesaplanır.
      </p>
    )
  const days = rentalDays(values.pickupDateTime, values.dropoffDateTime)
  const price = priceRental(plan, days, chosenExtras(extras, values.quantities))
  // The order matters: the list below styles its fourth child as the total, so a row added above
  // it would move the line and the bold type to the wrong amount. The labels are also the React
  // keys and must differ. The last row is a sum: a deposit of 5000 and an advance of 1000 show as
  // 6000.
  const rows = [
    [`${days} gün × ${formatTlPlain(price.dailyRate)}`, price.subtotal],
    ['Ek Hizmetler', price.extrasTotal],
    [`KDV (${formatPercent(price.kdvRate)})`, price.taxTotal],
    ['Genel Toplam (tahmini)', price.grandTotal],
    ['Depozito / Ön Ödeme', price.securityDeposit + price.advance],
  ] as const
  return (
    <>
      <dl className="tabular-nums [&>:nth-child(4)]:mt-2 [&>:nth-child(4)]:border-line-strong [&>:nth-child(4)]:border-t [&>:nth-child(4)]:pt-2 [&>:nth-child(4)]:font-semibold">
        {rows.map(([label, amount]) => (
          <div key={label} className="flex justify-between gap-4">
            <dt>{label}</dt>
            <dd>{formatTlAmount(amount)}</dd>
          </div>
        ))}
      </dl>
      <p className="mt-2 text-faint text-sm">Kesin tutar sunucudan hesaplanır.</p>
    </>
  )
}
