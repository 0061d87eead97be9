/*
 * Reports income, costs and profit of deliveries by zone or by neighbourhood, with a CSV export.
 * The page holds the period, the chosen view and the sort order, and fetches the report for the
 * period only; view and sorting are applied here to data already loaded. Report turns the answer
 * into rows, and the warning, the table and the export all use these same rows. The totals come
 * from the server and aren't summed up from the rows.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Download, MapPinned, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { OpenPeriod } from '@/services/api/courierPayments'
import { type ZonePerformance, zonePerformanceQuery } from '@/services/api/courierReports'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { downloadBlob } from '@/utils/files'
import { formatNumber } from '@/utils/numbers'
import { defaultReportWindow, windowOf } from './appliedWindow'
import { PlaceTable } from './PlaceTable'
import { AppliedWindowNotice, ReportExplanation, ReportPeriod } from './ReportWindow'
import { ZoneFigures } from './ZoneFigures'
import {
  neighbourhoodPlaces,
  type PlaceRow,
  sortPlaces,
  WORST_FIRST,
  type ZoneSort,
  type ZoneView,
  zoneCsv,
  zoneCsvName,
  zonePlaces,
} from './zoneTable'

/** Income and costs of deliveries by zone and neighbourhood. */
export default function CourierZonePerformancePage() {
  // Shared by the date fields, the query, the notice and the name of the exported file.
  const period = useCalendarFilters(defaultReportWindow)
  // Kept here, so that view and sort order survive a failed fetch of the report.
  const view = useState<ZoneView>('zones')
  // One sort order for both views, so switching tabs keeps it. The state pairs are handed to
  // Report whole.
  const sort = useState(WORST_FIRST)
  // After a change of period the former report stays visible. The notice is hidden until the new
  // one arrives, as the asked dates would not belong to the report on screen.
  const report = useQuery({ ...zonePerformanceQuery(period.filters), placeholderData: keepPreviousData })
  return (
    <>
      <PageHeader title="Bölge / Mahalle Performansı" />
      <ReportExplanation>
        <p>
          <strong>Net kâr = Brüt ciro − İndirim − Platform komisyonu − Kurye maliyeti.</strong> Bu, gün sonu
          mutabakatındaki formülün <strong>aynısıdır</strong>. Teslimat ücreti brüt cironun içindedir, nete ikinci kez
          eklenmez.
        </p>
        <p>
          Ciro ve net kâr <strong>yalnızca teslim edilmiş</strong> siparişlerden hesaplanır; iptal / iade ve devam eden
          siparişler <strong>ayrı sütunlarda</strong> raporlanır, hiçbiri rapordan düşürülmez.
        </p>
      </ReportExplanation>
      <ReportPeriod list={period} />
      <QueryView query={report} loading={<PageLoader />} errorText="Bölge performansı yüklenemedi.">
        {loaded => (
          <>
            {!report.isPlaceholderData && <AppliedWindowNotice report={loaded} asked={period.filters} />}
            <Report report={loaded} asked={period.filters} view={view} sort={sort} />
          </>
        )}
      </QueryView>
    </>
  )
}

interface ReportProps {
  report: ZonePerformance
  /**
   * The period chosen in the filters, which need not equal the one that the report covers.
   */
  asked: OpenPeriod
  /**
   * Value and setter as React's useState returns them. The state belongs to the page, because
   * Report is unmounted whenever QueryView shows something else.
   */
  view: readonly [ZoneView, (view: ZoneView) => void]
  sort: readonly [ZoneSort, (sort: ZoneSort) => void]
}

function Report({ report, asked, view: [view, setView], sort: [sort, setSort] }: ReportProps) {
  // Both lists are built whichever view is open, since each tab shows its number of rows. The keys
  // equal the ZoneView values, so that places[view] picks the right list.
  const places = { zones: zonePlaces(report.zones), neighborhoods: neighbourhoodPlaces(report.neighborhoods) }
  // Sorted once for all uses: the file has the same rows in the same order as the table.
  const rows = sortPlaces(places[view], sort)
  const save = () => {
    // The file name carries the period that windowOf finds for the report; the asked dates are
    // used only if it finds none.
    const { start, end } = windowOf(report, asked) ?? { start: asked.startDate, end: asked.endDate }
    downloadBlob(new Blob([zoneCsv(rows, view)], { type: 'text/csv;charset=utf-8' }), zoneCsvName(view, start, end))
  }
  // The hint about undefined zones needs an explicit false, so a report lacking that field doesn't
  // claim that there are none. Its button switches to the neighbourhoods through the same setter
  // as the tabs. The note on truncation belongs to the neighbourhood view alone; there the tab's
  // number counts just the rows received, while the totals are said to cover all neighbourhoods.
  return (
    <div className="space-y-4">
      {report.totals && <ZoneFigures totals={report.totals} />}
      <div className="flex flex-wrap items-center gap-3">
        <TabBar
          ariaLabel="Kırılım"
          tabs={[
            { key: 'zones', label: `Bölge (${places.zones.length})` },
            { key: 'neighborhoods', label: `Mahalle (${places.neighborhoods.length})` },
          ]}
          activeTab={view}
          onSelect={setView}
        />
        <Button look="secondary" icon={Download} className="ml-auto" disabled={rows.length === 0} onClick={save}>
          CSV
        </Button>
      </div>
      {view === 'zones' && report.hasAnyZone === false && (
        <p className="text-muted">
          Henüz teslimat bölgesi tanımlamamışsınız, bu yüzden tüm siparişler tek bir <strong>Bölgesiz</strong> satırında
          toplanıyor.{' '}
          <button type="button" className="text-accent-ink hover:underline" onClick={() => setView('neighborhoods')}>
            Mahalle kırılımına geçin
          </button>{' '}
          — bölge tanımlamadan da hangi mahalleden ne kadar sipariş geldiğini görebilirsiniz.
        </p>
      )}
      <LossWarning rows={rows} view={view} />
      {rows.length > 0 ? (
        <PlaceTable rows={rows} totals={report.totals} sort={sort} onSort={setSort} />
      ) : (
        <EmptyState
          icon={MapPinned}
          title="Bu aralıkta veri yok"
          description="Seçilen tarih aralığında teslimat siparişi bulunmuyor."
        />
      )}
      {view === 'neighborhoods' && report.neighborhoodRowsTruncated && (
        <p className="text-muted text-sm">
          En çok sipariş alan {formatNumber(report.neighborhoodRowLimit)} mahalle listeleniyor. Yukarıdaki{' '}
          <strong>genel toplam</strong> tüm mahalleleri kapsar, bu kırpmadan etkilenmez.
        </p>
      )}
    </div>
  )
}

/**
 * Counts only the rows of the open view, so the number can change with the tab.
 */
function LossWarning({ rows, view }: { rows: readonly PlaceRow[]; view: ZoneView }) {
  // A missing profit counts as 0, and 0 is no loss: profits of -40, 0 and undefined give 1.
  // PlaceTable marks its red rows by the same test; change both together, as the text refers to
  // those rows.
  const losing = rows.filter(({ netProfit = 0 }) => netProfit < 0).length
  if (losing === 0) return null
  return (
    <p className="flex items-center gap-2 rounded-lg bg-red-soft px-4 py-3 text-red-ink">
      <TriangleAlert size={18} aria-hidden className="shrink-0" />
      <span>
        <strong>{losing}</strong> {view === 'zones' ? 'bölge' : 'mahalle'} bu aralıkta <strong>zarar ettiriyor</strong>{' '}
        (net kâr negatif). Kırmızı satırlar aşağıda işaretlenmiştir.
      </span>
    </p>
  )
}
