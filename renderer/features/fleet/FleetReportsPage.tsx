/*
 * Reports the fleet's deliveries and money for a chosen period. Dates edited in the form stay in
 * one set of filters until the form is submitted, which copies them into a second set. The summary
 * tiles and both detailed reports get their period from that second set, so an unfinished date
 * doesn't change what they ask for.
 */
import { useQuery } from '@tanstack/react-query'
import type { SyntheticEvent } from 'react'
import { fleetSummaryQuery, type ReportPeriod } from '@/services/api/fleet'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { KpiTile } from '@/ui/KpiTile'
import { PageHeader } from '@/ui/PageHeader'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { type DayRange, lastDaysRange } from '@/utils/days'
import { formatLira } from '@/utils/money'
import { formatInteger } from '@/utils/numbers'
import { CourierReport } from './reports/CourierReport'
import { RestaurantReport } from './reports/RestaurantReport'

/**
 * Both sets of filters start from this function, so the form first shows the period that the
 * reports use.
 */
const last31Days = (now: Date) => lastDaysRange(31, now)

/**
 * Leaves out an empty bound instead of sending "": a start date with an empty end date gives an
 * object with `startDate` alone.
 */
const asked = ({ startDate, endDate }: DayRange): ReportPeriod => ({
  ...(startDate && { startDate }),
  ...(endDate && { endDate }),
})

export default function FleetReportsPage() {
  const typed = useCalendarFilters(last31Days)
  const applied = useCalendarFilters(last31Days)
  const period = asked(applied.filters)
  const apply = (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault()
    applied.setFilters(typed.filters)
  }
  return (
    <>
      <PageHeader title="Filo Raporları" />
      <form className="mb-4 flex flex-wrap items-end gap-3" onSubmit={apply}>
        <PeriodFilter list={typed} />
        <Button type="submit" look="secondary">
          Uygula
        </Button>
      </form>
      <Summary period={period} />
      <div className="mt-4 space-y-4">
        <CourierReport period={period} />
        <RestaurantReport period={period} />
      </div>
    </>
  )
}

function Summary({ period }: { period: ReportPeriod }) {
  // A failed refetch keeps the earlier `data`, so the tiles go on showing those figures and the
  // error appears only when there are none.
  const { data, isLoading, isError, refetch } = useQuery(fleetSummaryQuery(period))
  // The callers test the `data` object and not the single figure, so a total of 0 is formatted as
  // a number and the dash is left for figures that haven't arrived.
  const tile = (label: string, value: string | undefined) => (
    <KpiTile label={label} value={value ?? '—'} isLoading={isLoading} />
  )
  return (
    <div className="space-y-4">
      <div className="card-grid">
        {tile('Toplam Teslimat', data && formatInteger(data.totalDeliveries))}
        {tile('Kurye Hakedişi', data && formatLira(data.totalCourierEarnings))}
        {tile('Tahsil Edilen Nakit', data && formatLira(data.totalCashCollected))}
        {tile('Bekleyen Kurye Ödemesi', data && formatLira(data.pendingCourierPayments))}
        {tile('Bekleyen Restoran Mutabakatı', data && formatLira(data.pendingRestaurantSettlements))}
      </div>
      {isError && !data && <ErrorState variant="inline" message="Rapor özeti yüklenemedi." onRetry={refetch} />}
    </div>
  )
}
