/*
 * Shows the maintenance report of one month and, below it, a summary of the whole year. Year and
 * month sit in one filter state that feeds two queries, one for the month and one for the year.
 * The month can be changed from the select or from the yearly summary, and both go through the
 * same function, so the report above follows either.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { monthlyReportQuery, yearlySummaryQuery } from '@/services/api/maintenance'
import { MONTH_OPTIONS } from '@/services/enums/options'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { numberedMonthOf, yearsAround } from '@/utils/days'
import { MonthReport } from './reports/MonthReport'
import { YearSummary } from './reports/YearSummary'

export default function MaintenanceReportsPage() {
  const { filters, setFilters } = useCalendarFilters(numberedMonthOf)
  const { year, month } = filters
  // Passes the current year along, because a change of one filter here always states both.
  const showMonth = (chosen: number) => setFilters({ year, month: chosen })
  // Keeps the previous report on screen while another month is being fetched, instead of falling
  // back to the loading state. The yearly query is built from the year alone, so a change of month
  // leaves it as it is.
  const monthly = useQuery({ ...monthlyReportQuery(year, month), placeholderData: keepPreviousData })
  const yearly = useQuery({ ...yearlySummaryQuery(year), placeholderData: keepPreviousData })
  const loading = <LoadingState message="Yükleniyor..." />
  return (
    <>
      <PageHeader title="Bakım Raporları" subtitle="Aylık ciro/maliyet/kâr ve yıllık özet">
        <SelectInput
          aria-label="Ay"
          className="w-32!"
          options={MONTH_OPTIONS}
          value={month}
          onChange={event => showMonth(Number(event.target.value))}
        />
        <SelectInput
          aria-label="Yıl"
          className="w-24!"
          options={yearsAround(new Date().getFullYear())}
          value={year}
          onChange={event => setFilters({ year: Number(event.target.value), month })}
        />
      </PageHeader>
      <QueryView query={monthly} loading={loading} errorText="Aylık rapor yüklenemedi">
        {report => <MonthReport report={report} />}
      </QueryView>
      <Panel title={`${year} Yılı Aylık Özet`} className="mt-4">
        <QueryView query={yearly} loading={loading} errorText="Yıllık özet yüklenemedi">
          {summary => <YearSummary summary={summary} month={month} onSelect={showMonth} />}
        </QueryView>
      </Panel>
    </>
  )
}
