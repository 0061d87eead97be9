/*
 * Shows the collections, agreed fees and opened cases of one calendar year, as three totals and a
 * list by month. The year is kept in the calendar filters and is part of the query, so choosing
 * another one asks for another report. The totals are taken from the report as they come, not
 * added up from the months.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { FolderOpen, HandCoins, Handshake } from 'lucide-react'
import { type RevenueReport, revenueReportQuery } from '@/services/api/consultingReports'
import { FormField } from '@/ui/FormField'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { ShareBar } from '@/ui/ShareBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { MONTH_NAMES } from '@/utils/dates'
import { yearsAround } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { percentOf } from '@/utils/numbers'

/**
 * Takes the current date as an argument, so the starting year is worked out when the filters ask
 * for it and not when the module loads.
 */
const thisYear = (now: Date) => ({ year: now.getFullYear() })

export function RevenueReportTab() {
  const { filters, setFilters } = useCalendarFilters(thisYear)
  const { year } = filters
  // Keeps the report of the previous year in place until the new one has arrived, instead of going
  // back to an empty view.
  const revenue = useQuery({ ...revenueReportQuery(year), placeholderData: keepPreviousData })
  return (
    <>
      <FormField label="Yıl" className="w-32">
        <SelectInput
          options={yearsAround(new Date().getFullYear())}
          value={year}
          onChange={event => setFilters({ year: Number(event.target.value) })}
        />
      </FormField>
      <QueryView query={revenue} errorText="Rapor yüklenemedi">
        {report => <Revenue year={year} report={report} />}
      </QueryView>
    </>
  )
}

/**
 * Month numbers start at 1 while the list of names starts at index 0, hence the month - 1 below:
 * month 1 reads the first name.
 */
function Revenue({ year, report }: { year: number; report: RevenueReport }) {
  // A report without months counts as an empty list, so the totals still show.
  const { months = [] } = report
  // Bars compare the months with the best one, not with the yearly total. If the best month
  // collected 4000, a month with 1000 is measured against 4000. The 1 covers a year without
  // collections, where the divisor would otherwise be 0.
  const most = Math.max(1, ...months.map(({ collectedAmount }) => collectedAmount))
  return (
    <div className="space-y-4">
      <div className="grid gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-3">
        <KpiTile
          label={`${year} Tahsilatı`}
          icon={HandCoins}
          tone="positive"
          value={formatMoney(report.totalCollected)}
        />
        <KpiTile
          label={`${year} Anlaşma Bedeli`}
          icon={Handshake}
          tone="info"
          value={formatMoney(report.totalAgreedFee)}
        />
        <div className="cw-sm:col-span-2 cw-lg:col-span-1">
          <KpiTile
            label={`${year} Açılan Dosya`}
            icon={FolderOpen}
            tone="special"
            value={report.totalOpenedCaseCount}
          />
        </div>
      </div>
      <Panel title="Aylık Tahsilat">
        <ul className="space-y-3">
          {months.map(({ month, collectedAmount, openedCaseCount, agreedFee }) => (
            <li key={month}>
              <p className="flex flex-wrap items-baseline justify-between gap-x-3">
                <span className="font-medium">{MONTH_NAMES[month - 1]}</span>
                <span className="tabular-nums">
                  {formatMoney(collectedAmount)}{' '}
                  <span className="text-faint text-sm">
                    ({openedCaseCount} dosya • {formatMoney(agreedFee)})
                  </span>
                </span>
              </p>
              <ShareBar percent={percentOf(collectedAmount, most)} tone="bg-green" />
            </li>
          ))}
        </ul>
      </Panel>
    </div>
  )
}
