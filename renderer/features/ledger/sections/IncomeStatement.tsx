import { useQuery } from '@tanstack/react-query'
import { accountingReportsApi, type IncomeStatementLine, incomeStatementQuery } from '@/services/api/ledger'
import { Panel } from '@/ui/Panel'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { sumMoney } from '@/utils/money'
import { formatReportAmount } from '../amounts'
import { ReportFigure } from './ReportFigure'
import { ReportFrame } from './ReportFrame'
import { useYearToDate } from './useYearToDate'

export function IncomeStatementSection() {
  const period = useYearToDate()
  const range = period.filters
  return (
    <ReportFrame
      query={useQuery(incomeStatementQuery(range))}
      load={format => accountingReportsApi.exportIncomeStatement({ ...range, format })}
      fileName={`GelirTablosu_${range.startDate}_${range.endDate}`}
      parameters={<PeriodFilter list={period} between="-" />}
    >
      {({ revenue, costOfSales, operatingExpenses, netProfit = 0 }) => (
        <>
          <div className="mb-4 grid gap-4 cw-md:grid-cols-3">
            <ReportFigure label="Toplam Gelir" amount={revenue?.total} tone="text-green-ink" />
            <ReportFigure
              label="Toplam Gider"
              amount={sumMoney([costOfSales?.total, operatingExpenses?.total])}
              tone="text-red-ink"
            />
            <ReportFigure
              label="Net Kar/Zarar"
              amount={netProfit}
              tone={netProfit < 0 ? 'text-orange-ink' : 'text-blue-ink'}
            />
          </div>
          <div className="grid gap-4 cw-lg:grid-cols-2">
            <Panel title={revenue?.sectionName || 'GELİRLER'} className="h-fit">
              <Lines lines={revenue?.lines} tone="text-green-ink" empty="Gelir kaydı bulunamadı" />
              {(revenue?.total ?? 0) > 0 && (
                <p className="mt-2 flex justify-between border-line-strong border-t-2 pt-2 font-bold">
                  Toplam <span className="text-green-ink tabular-nums">{formatReportAmount(revenue?.total)}</span>
                </p>
              )}
            </Panel>
            <Panel title="GİDERLER" className="h-fit">
              <Lines lines={[...(costOfSales?.lines ?? []), ...(operatingExpenses?.lines ?? [])]} tone="text-red-ink" />
            </Panel>
          </div>
        </>
      )}
    </ReportFrame>
  )
}

const Lines = ({
  lines = [],
  tone,
  empty,
}: {
  lines?: readonly IncomeStatementLine[]
  tone: string
  empty?: string
}) =>
  lines.length === 0 ? (
    <p className="text-faint">{empty}</p>
  ) : (
    <ul className="divide-y divide-line">
      {lines.map(({ accountCodeId, accountCode, accountName, amount }) => (
        <li key={accountCodeId} className="flex justify-between gap-4 py-2">
          <span>
            <span className="mr-2 font-mono text-faint text-sm">{accountCode}</span>
            {accountName}
          </span>
          <span className={`shrink-0 tabular-nums ${tone}`}>{formatReportAmount(amount)}</span>
        </li>
      ))}
    </ul>
  )
