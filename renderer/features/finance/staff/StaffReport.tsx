/*
 * Shows the staff accounting report for a chosen period. The preset buttons and the period filter
 * write to the same list object, whose dates drive the query; its result feeds the total cards,
 * the table with expandable rows and the comparison bars. One largest revenue is worked out for
 * the report and shared by the bars in the details and in the comparison, so their lengths can be
 * compared with each other. Which rows are open is held by the caller.
 */
import { useQuery } from '@tanstack/react-query'
import { Crown } from 'lucide-react'
import { type StaffAccountingReport, type StaffAccountingRow, staffAccountingQuery } from '@/services/api/reports'
import { Button } from '@/ui/Button'
import { DataTable, type OpenRows } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { PageLoader } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { PeriodFilter, type PeriodList } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { REVERSALS_ON_SALE_DAY_NOTE } from '@/utils/incomeSummary'
import { formatTlWhole } from '@/utils/money'
import { REPORT_PERIODS } from './periods'
import { StaffDetail } from './StaffDetail'
import { Bar, Net, profitClass, staffColumns } from './staffColumns'

interface StaffReportProps {
  period: PeriodList
  /** The rows that show their details. */
  openRows: OpenRows
}

/** Revenue and costs of each employee in a period. */
export function StaffReport({ period, openRows }: StaffReportProps) {
  // The period is owned by the caller, so this component keeps no dates itself. Preset ranges are
  // worked out at the click with a fresh Date, so a page left open overnight still gets the
  // current day.
  const range = period.filters
  // Both ends are needed. With one of them empty the query stays disabled and the result area is
  // not rendered at all, since a disabled query without data would otherwise sit in its pending
  // state.
  const hasPeriod = range.startDate !== '' && range.endDate !== ''
  const report = useQuery({ ...staffAccountingQuery(range), enabled: hasPeriod })
  return (
    <>
      <div className="mb-4 flex flex-wrap items-center gap-2">
        {REPORT_PERIODS.map(({ label, rangeAt }) => (
          <Button key={label} look="secondary" size="sm" onClick={() => period.setFilters(rangeAt(new Date()))}>
            {label}
          </Button>
        ))}
        <PeriodFilter list={period} between="-" />
      </div>
      {hasPeriod && (
        <QueryView query={report} loading={<PageLoader />} errorText="Personel raporu yüklenemedi">
          {data => <ReportContent report={data} openRows={openRows} />}
        </QueryView>
      )}
    </>
  )
}

function ReportContent({ report, openRows }: { report: StaffAccountingReport; openRows: OpenRows }) {
  const { items, totals } = report
  // The 1 covers an empty list, where Math.max would return -Infinity, and a period without
  // revenue, where the shares would divide by zero. With revenues of 8,000 and 20,000 the result
  // is 20,000, and the first employee's bar gets 8,000 / 20,000 = 0.4 of the track.
  const largestRevenue = Math.max(1, ...items.map(({ totalRevenue }) => totalRevenue))
  return (
    <div className="space-y-4">
      <div className="grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-4">
        <FigureCard label="Toplam Gelir" value={formatTlWhole(totals.totalRevenue)} />
        <FigureCard label="Toplam Maliyet" value={formatTlWhole(totals.totalCost)} />
        <FigureCard
          label="Net Kar"
          value={
            <span className={profitClass(totals.totalNetProfitability)}>
              {formatTlWhole(totals.totalNetProfitability)}
            </span>
          }
        />
        <FigureCard label="Personel" value={items.length} />
      </div>
      <DataTable
        label="Personel Muhasebesi"
        rows={items}
        rowKey={({ userId }) => userId}
        columns={staffColumns(totals)}
        details={{
          // An employee without a first name is called "Personel", so the label is never left
          // without a subject: a closed row then reads "Personel: ayrıntıları göster".
          label: ({ firstName }, isOpen) => `${firstName || 'Personel'}: ayrıntıları ${isOpen ? 'gizle' : 'göster'}`,
          // The details get the largest revenue of all rows, not of their own row; otherwise each
          // revenue bar would be full.
          content: row => <StaffDetail row={row} largestRevenue={largestRevenue} />,
          openRows,
        }}
      />
      <p className="text-faint text-xs">{REVERSALS_ON_SALE_DAY_NOTE}</p>
      <Comparison rows={items} largestRevenue={largestRevenue} />
    </div>
  )
}

/**
 * Costs are divided by the largest revenue too, which puts both bars of an employee on one scale.
 * A cost of 25,000 against a largest revenue of 20,000 gives 1.25, which Bar cuts to a full track;
 * the exact sum remains in the bar's title.
 */
const Comparison = ({ rows, largestRevenue }: { rows: readonly StaffAccountingRow[]; largestRevenue: number }) => (
  <Panel title="Gelir vs Maliyet Karsilastirmasi">
    <ul className="space-y-3">
      {rows.map(({ userId, firstName, lastName, isOwner, totalRevenue, totalCost, netProfitability }) => (
        <li key={userId} className="grid grid-cols-[8rem_1fr_7rem] items-center gap-3">
          <span className="flex min-w-0 items-center gap-1 text-sm">
            {isOwner && <Crown size={14} aria-label="Sahip" className="shrink-0 text-amber-ink" />}
            <span className="truncate">
              {firstName} {lastName?.[0]}.
            </span>
          </span>
          <span className="space-y-1">
            <Bar
              title={`Gelir: ${formatTlWhole(totalRevenue)}`}
              share={totalRevenue / largestRevenue}
              tone="bg-green"
            />
            <Bar title={`Maliyet: ${formatTlWhole(totalCost)}`} share={totalCost / largestRevenue} tone="bg-red" />
          </span>
          <span className="text-right text-sm">
            <Net lira={netProfitability} />
          </span>
        </li>
      ))}
    </ul>
    <p className="mt-4 flex gap-4 text-muted text-sm">
      <Legend tone="bg-green">Gelir</Legend>
      <Legend tone="bg-red">Maliyet</Legend>
    </p>
  </Panel>
)

/**
 * The colour swatch is hidden from screen readers, as the text beside it carries the meaning. Its
 * tone has to match the one given to the bars above, because nothing ties them together.
 */
const Legend = ({ tone, children }: { tone: string; children: string }) => (
  <span className="flex items-center gap-2">
    <span aria-hidden className={`size-3 rounded-sm ${tone}`} />
    {children}
  </span>
)
