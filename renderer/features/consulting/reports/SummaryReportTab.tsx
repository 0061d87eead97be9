/*
 * Fetches one summary for the chosen period and spreads it over three sections: headline tiles,
 * case counts with a rate bar, and an operations panel with document counts and fee totals. The
 * period state feeds both the period picker and the query, so changing the filters leads to
 * another report. The sections hold no state and do no fetching; they receive the same report
 * object, which is why a figure such as the opened case count reads the same in the tiles and in
 * the panel below.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { BadgeCheck, FolderOpen, HandCoins, TriangleAlert } from 'lucide-react'
import { type ConsultingSummaryReport, summaryReportQuery } from '@/services/api/consultingReports'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { defaultReportPeriod } from './period'
import { ReportFigure } from './ReportFigure'
import { ReportPeriod } from './ReportPeriod'

/**
 * Gives the approval and rejection rates one common format. Rates are on a scale of 0 to 100, not
 * 0 to 1: CaseFigures puts the same numbers straight into CSS widths, where 62.5 becomes "62.5%".
 */
const percent = (rate: number) => formatPercent(rate, 1)

export function SummaryReportTab() {
  const period = useCalendarFilters(defaultReportPeriod)
  // With keepPreviousData the last report stays on screen while another period loads. Without it,
  // data would be undefined after each switch to a period that is not cached, and the figures
  // would vanish until the answer came.
  const summary = useQuery({ ...summaryReportQuery(period.filters), placeholderData: keepPreviousData })
  // The date line reads the report's own dates, not the filters. While the previous report is
  // still shown, the dates therefore match its figures and not the period just picked. Before the
  // first report there is no data and the line is left out.
  const { data } = summary
  return (
    <>
      <ReportPeriod period={period}>
        {data && (
          <p className="py-2 text-muted">
            {formatIsoDateDotted(data.startDate)} – {formatIsoDateDotted(data.endDate)}
          </p>
        )}
      </ReportPeriod>
      <QueryView query={summary} errorText="Rapor yüklenemedi">
        {report => (
          <div className="space-y-4">
            <KeyFigures report={report} />
            <CaseFigures report={report} />
            <Operation report={report} />
          </div>
        )}
      </QueryView>
    </>
  )
}

interface ReportProps {
  report: ConsultingSummaryReport
}

const KeyFigures = ({ report }: ReportProps) => (
  <div className="grid gap-4 cw-sm:grid-cols-2 cw-xl:grid-cols-4">
    <KpiTile
      label="Açılan Dosya"
      icon={FolderOpen}
      tone="info"
      value={report.openedCaseCount}
      hint={`Aktif: ${report.activeCaseCount}`}
    />
    <KpiTile
      label="Onay Oranı"
      icon={BadgeCheck}
      tone="positive"
      value={percent(report.approvalRate)}
      hint={`${report.approvedCount} onay / ${report.rejectedCount} ret`}
    />
    <KpiTile
      label="Tahsil Edilen"
      icon={HandCoins}
      tone="positive"
      value={formatMoney(report.collectedAmount)}
      hint={`Kalan: ${formatMoney(report.remainingAmount)}`}
    />
    <KpiTile
      label="Gecikmiş Taksit"
      icon={TriangleAlert}
      tone="negative"
      value={report.overduePaymentCount}
      hint={formatMoney(report.overduePaymentAmount)}
    />
  </div>
)

/**
 * The bar repeats the two rates as widths of one track. With 60 approved and 25 rejected, green
 * takes 60%, red takes 25% and the remaining 15% shows the track's own colour. It is hidden from
 * screen readers because the text above it already states both rates.
 */
const CaseFigures = ({ report }: ReportProps) => (
  <Panel title="Dosya İstatistikleri">
    <dl className="grid grid-cols-2 gap-4 cw-xs:grid-cols-3 cw-md:grid-cols-6">
      <ReportFigure label="Açılan" value={report.openedCaseCount} />
      <ReportFigure label="Aktif" value={report.activeCaseCount} tone="text-blue-ink" />
      <ReportFigure label="Tamamlanan" value={report.completedCaseCount} tone="text-green-ink" />
      <ReportFigure label="İptal" value={report.cancelledCaseCount} tone="text-red-ink" />
      <ReportFigure label="Onaylanan" value={report.approvedCount} tone="text-green-ink" />
      <ReportFigure label="Reddedilen" value={report.rejectedCount} tone="text-red-ink" />
    </dl>
    <p className="mt-4 flex justify-between text-sm">
      <span>Onay oranı {percent(report.approvalRate)}</span>
      <span>Ret oranı {percent(report.rejectionRate)}</span>
    </p>
    <div aria-hidden className="mt-1 flex h-2 overflow-hidden rounded-full bg-line">
      <div className="bg-green" style={{ width: `${report.approvalRate}%` }} />
      <div className="bg-red" style={{ width: `${report.rejectionRate}%` }} />
    </div>
  </Panel>
)

function Operation({ report }: ReportProps) {
  // The const assertion keeps each row a tuple, so the amount has its own type when it reaches
  // formatMoney. A plain array would mix the types of label and amount. Labels also serve as React
  // keys, so they must differ from each other.
  const amounts = [
    ['Toplam Anlaşma Bedeli', report.totalAgreedFee, ''],
    ['Tahsil Edilen', report.collectedAmount, 'text-green-ink'],
    ['Kalan', report.remainingAmount, 'text-orange-ink'],
  ] as const
  return (
    <Panel title="Operasyon">
      <dl className="grid grid-cols-3 gap-4">
        <ReportFigure label="Eksik Evrak" value={report.missingDocumentCount} tone="text-orange-ink" />
        <ReportFigure label="Süresi Yaklaşan Evrak" value={report.expiringDocumentCount} tone="text-amber-ink" />
        <ReportFigure label="Yaklaşan Son Tarih" value={report.upcomingDeadlineCount} tone="text-red-ink" />
      </dl>
      <dl className="mt-4 divide-y divide-line">
        {amounts.map(([label, amount, tone]) => (
          <div key={label} className="flex justify-between py-2">
            <dt>{label}</dt>
            <dd className={`font-medium tabular-nums ${tone}`}>{formatMoney(amount)}</dd>
          </div>
        ))}
      </dl>
    </Panel>
  )
}
