/*
 * Builds a restaurant report for a range of days, which can be read on screen, printed or
 * downloaded as text. The range comes from the period filter, and the query stays disabled until
 * the user first asks for a report. The answer then goes to `ReportContent`, which spreads it over
 * the tiles, tables and payment summary. Printing uses the browser's own print of this page, so
 * print-only and screen-only styles decide what reaches the paper.
 */
import { useQuery } from '@tanstack/react-query'
import { ChartColumn, Download, Printer } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { KpiTile } from '@/ui/KpiTile'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { lastDaysRange } from '@/utils/days'
import { CategoryTable } from './reports/CategoryTable'
import { DailyTable } from './reports/DailyTable'
import { type RestoReport, restoReportQuery, type Takings } from './reports/figures'
import { MethodShares } from './reports/MethodShares'
import { PlatformTable } from './reports/PlatformTable'
import { ReversalLines } from './reports/ReversalLines'
import { formatDeductionTl, formatReportTl } from './reports/report'
import { exportRestoReportText } from './reports/reportText'

const LOAD_ERROR = 'Rapor oluşturulurken bir hata oluştu. Lütfen tekrar deneyin.'

/**
 * Defined outside the component so that the hook gets the same function on each render.
 */
const last8Days = (now: Date) => lastDaysRange(8, now)

/** The restaurant's figures over a range of days, made on request. */
export default function RestoReportsPage() {
  const period = useCalendarFilters(last8Days)
  // The query, the printed heading and the text export all take this one range, so they name the
  // same days.
  const range = period.filters
  // Never goes back to false while the page is mounted. After the first request, a changed range
  // therefore loads without another press of the button.
  const [isRequested, setRequested] = useState(false)
  // `enabled` holds back fetching, not reading: a range that is still in the cache gives `data`
  // before any request. The condition below tests `isRequested || data` so that such a report is
  // shown rather than the invitation to create one.
  const report = useQuery({ ...restoReportQuery(range), enabled: isRequested })
  const { data } = report
  // From the second press on, `setRequested(true)` changes nothing, and the `refetch` is what
  // brings new figures. On the first press, enabling the query may ask for the same data too, but
  // React Query joins a request already in flight.
  const create = () => {
    setRequested(true)
    report.refetch()
  }
  // `isLoading` is true only while there is no data yet, so the button shows its busy text on a
  // first load but not when an existing report is refreshed. The filter bar is left out of the
  // printout; the heading that appears only in print states the range in its place.
  return (
    <>
      <div className="print:hidden">
        <PageHeader title="Restoran Raporları" subtitle="Tarih aralığına göre detaylı rapor" />
        <div className="mb-4 flex flex-wrap items-end gap-3 rounded-lg border border-line bg-surface p-4">
          <PeriodFilter list={period} from="Başlangıç Tarihi" to="Bitiş Tarihi" />
          <Button busy={report.isLoading && 'Yükleniyor...'} onClick={create}>
            Rapor Oluştur
          </Button>
          {data && (
            <div className="ml-auto flex gap-3">
              <Button look="secondary" icon={Printer} onClick={() => window.print()}>
                Yazdır
              </Button>
              <Button look="secondary" icon={Download} onClick={() => exportRestoReportText(data, range)}>
                İndir
              </Button>
            </div>
          )}
        </div>
      </div>
      {isRequested || data ? (
        <QueryView query={report} loading={<PageLoader />} errorText={LOAD_ERROR}>
          {found => (
            <div className="space-y-4">
              {report.isError && <ErrorState variant="inline" message={LOAD_ERROR} onRetry={report.refetch} />}
              <header className="hidden print:block">
                <h1 className="font-semibold text-2xl">Restoran Raporu</h1>
                <p>
                  {range.startDate} - {range.endDate}
                </p>
              </header>
              <ReportContent report={found} />
            </div>
          )}
        </QueryView>
      ) : (
        <EmptyState
          icon={ChartColumn}
          title="Rapor Oluşturun"
          description='Yukarıdaki tarih aralığını seçin ve "Rapor Oluştur" butonuna tıklayarak detaylı restoran raporunuzu görüntüleyebilirsiniz.'
        />
      )}
    </>
  )
}

/**
 * The paragraph in the markup tells the user which day each figure belongs to, and has to change
 * together with the calculation. By its rules, a bill opened at 23:50 and paid at 00:10 counts as
 * an order on the first day and as sales on the second, so net revenue divided by orders needn't
 * equal the average shown. The daily panel may break across printed pages, since a long range
 * makes a long table.
 */
const ReportContent = ({ report }: { report: RestoReport }) => (
  <>
    <ReportFigures report={report} />
    <p className="text-faint text-sm">
      Brüt satış, tahsilatın alındığı güne göredir (sonradan iptal/iade edilen fişler dahil); iptal/iade, işlemin
      yapıldığı gün düşülür. Net ciro = brüt satış − iptal/iade. Sipariş sayısı, ortalama ve kategori dağılımı siparişin
      açıldığı güne göredir ve iptal/iade edilen fişleri içermez. Gün: 00:00–24:00 (Türkiye saati).
    </p>
    <div className="grid items-start gap-4 cw-lg:grid-cols-3 print:block print:space-y-4">
      <Panel
        title="Günlük Dağılım"
        className="cw-lg:col-span-2 print:break-inside-auto!"
        empty={report.daily.length === 0 && 'Günlük veri bulunamadı'}
      >
        <DailyTable report={report} />
      </Panel>
      <Panel title="Ödeme Özeti" note="Net tutarlar (iptal/iade düşülmüş)">
        <MethodShares takings={report.takings} totalLabel="Genel Toplam (net)" />
        {report.takings.reversals.count > 0 && <Reversals takings={report.takings} />}
      </Panel>
    </div>
    {report.categories.length > 0 && (
      <Panel title="Kategori Dağılımı">
        <CategoryTable categories={report.categories} />
      </Panel>
    )}
    <PlatformTable rows={report.platformBreakdown} empty="Bu aralıkta platform siparişi yok" />
  </>
)

/**
 * `takings` is taken out of the report, and the remaining fields keep the name `report`. Net
 * revenue can fall below zero because reversals are deducted on the day they are made: gross sales
 * of 500 with reversals of 700 give -200 and the negative tone, while exactly 0 still counts as
 * positive.
 */
const ReportFigures = ({ report: { takings, ...report } }: { report: RestoReport }) => (
  <div className="grid grid-cols-2 gap-4 cw-md:grid-cols-3 cw-xl:grid-cols-6">
    <KpiTile label="Tamamlanan Sipariş" value={report.totalOrders} />
    <KpiTile label="İptal Edilen Sipariş" value={report.cancelledOrders} />
    <KpiTile label="Brüt Satış" value={formatReportTl(takings.gross)} />
    <KpiTile label={`İptal / İade (${takings.reversalCount} fiş)`} value={formatDeductionTl(takings.reversal)} />
    <KpiTile label="Net Ciro" value={formatReportTl(takings.net)} tone={takings.net < 0 ? 'negative' : 'positive'} />
    <KpiTile label="Ort. Sipariş" value={formatReportTl(report.averageOrderValue)} />
  </div>
)

/**
 * Rendered only when there is at least one reversal. It reads the nested `reversals` object,
 * whereas the tile above takes `reversalCount` and `reversal` from `takings` itself.
 */
const Reversals = ({ takings: { reversals } }: { takings: Takings }) => (
  <div className="mt-4 border-line border-t pt-3">
    <p className="flex justify-between gap-2 font-medium">
      İptal / İade ({reversals.count} fiş)
      <span className="money text-orange-ink">{formatDeductionTl(reversals.amount)}</span>
    </p>
    <ReversalLines reversals={reversals} />
  </div>
)
