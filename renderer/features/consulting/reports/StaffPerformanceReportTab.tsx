/*
 * Compares staff members over a chosen period by their case counts, agreed fees and collected
 * amounts. The period filters go straight into the query, so a changed date asks for new rows. The
 * table shows the rows in the order in which they arrive.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { type StaffPerformanceEntry, staffPerformanceQuery } from '@/services/api/consultingReports'
import { type Column, DataTable } from '@/ui/DataTable'
import { QueryView } from '@/ui/QueryView'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { formatMoney } from '@/utils/money'
import { defaultReportPeriod } from './period'
import { ReportPeriod } from './ReportPeriod'

/**
 * Rows are keyed by staff id, and by name where an entry has no id. The ?? falls back only on null
 * or undefined.
 */
export function StaffPerformanceReportTab() {
  const period = useCalendarFilters(defaultReportPeriod)
  // The rows of the previous period stay visible while those of the new one load.
  const performance = useQuery({ ...staffPerformanceQuery(period.filters), placeholderData: keepPreviousData })
  return (
    <>
      <ReportPeriod period={period} />
      <QueryView query={performance} errorText="Rapor yüklenemedi" empty="Bu aralıkta personel verisi yok">
        {rows => (
          <DataTable
            label="Personel performansı"
            rows={rows}
            rowKey={({ staffId, staffName }) => staffId ?? staffName}
            columns={COLUMNS}
          />
        )}
      </QueryView>
    </>
  )
}

/**
 * The counts share the money class with the amounts but are shown as plain numbers. Only the
 * agreed fee and the collected sum go through formatMoney.
 */
const COLUMNS: Column<StaffPerformanceEntry>[] = [
  { header: 'Personel', cell: ({ staffName }) => <span className="font-medium">{staffName}</span> },
  { header: 'Toplam', className: 'money', cell: ({ totalCases }) => totalCases },
  { header: 'Aktif', from: 'md', className: 'money text-blue-ink', cell: ({ activeCases }) => activeCases },
  { header: 'Kapanan', from: 'lg', className: 'money', cell: ({ closedCases }) => closedCases },
  { header: 'Onay', from: 'lg', className: 'money text-green-ink', cell: ({ approvedCases }) => approvedCases },
  { header: 'Ret', from: 'xl', className: 'money text-red-ink', cell: ({ rejectedCases }) => rejectedCases },
  { header: 'Anlaşma', className: 'money', cell: ({ totalAgreedFee }) => formatMoney(totalAgreedFee) },
  {
    header: 'Tahsilat',
    className: 'money text-green-ink',
    // No unit is passed, because the currency is not read from the entry.
    cell: ({ collectedAmount }) => formatMoney(collectedAmount),
  },
]
