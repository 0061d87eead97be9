/*
 * Shows the restaurant's figures for one chosen day and prints the day-end report for it. The date
 * drives a single React Query result, which is handed down as one `day` object to the tiles,
 * panels and tables, so they draw on the same answer. `DayFigures` and `DayPanels` hold no state
 * and only lay out and format what they receive. Printing doesn't take the object on screen: it
 * goes through the query client again, and a failed request ends in a toast instead of a printout.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Printer } from 'lucide-react'
import toast from 'react-hot-toast'
import { formatQuantity } from '@/features/payments/order'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { KpiTile } from '@/ui/KpiTile'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { useCalendarDay } from '@/ui/useCalendarFilters'
import { closingDayOf } from '@/utils/days'
import { printDayEndReport } from './reports/dayEnd'
import { type RestoDashboard, restoDashboardQuery } from './reports/figures'
import { HourlyOrders } from './reports/HourlyOrders'
import { MethodShares } from './reports/MethodShares'
import { PlatformTable } from './reports/PlatformTable'
import { RevenueSummary } from './reports/RevenueSummary'
import { formatReportTl, openOrdersHint } from './reports/report'
import { TableOccupancy } from './reports/TableOccupancy'

/**
 * Serves two cases: a first load that fails, where there is nothing to show, and a later reload
 * that fails while older figures are still there.
 */
const LOAD_ERROR = 'Veriler yüklenirken bir hata oluştu. Lütfen tekrar deneyin.'

/** One day of the restaurant, and its printout at closing time. */
export default function RestoDashboardPage() {
  // `date` is part of what is queried, so a new choice in the date field moves the whole page, and
  // the next printout, to that day.
  const { day: date, setDay } = useCalendarDay(closingDayOf)
  const queryClient = useQueryClient()
  // Printing builds its request from the same options, so what it fetches lands in the cache entry
  // read here, and the screen catches up with the paper as long as the date is unchanged.
  const dashboard = useQuery(restoDashboardQuery(date))
  // The screen may have been open for hours, but the printout must agree with the till. `dashboard.refetch` would return
  // the figures of another day if the user chooses one meanwhile.
  const print = () =>
    queryClient.fetchQuery(restoDashboardQuery(date)).then(
      day => printDayEndReport(day, date),
      () => toast.error('Güncel veriler alınamadı, gün sonu çıktısı yazdırılmadı.'),
    )
  // When a reload fails, React Query keeps the earlier data and sets `isError` as well. That is
  // why the inline error sits inside the `QueryView` children: it appears above the old figures
  // and offers a retry without taking them away.
  return (
    <>
      <PageHeader title="Günlük İşlemler" subtitle="Restoran günlük operasyon özeti">
        <div className="w-40">
          <DateInput aria-label="Tarih" value={date} onValueChange={setDay} />
        </div>
        <Button icon={Printer} onClick={print}>
          Gün Sonu Çıktısı Al
        </Button>
      </PageHeader>
      <QueryView query={dashboard} loading={<PageLoader />} errorText={LOAD_ERROR}>
        {day => (
          <div className="space-y-4">
            {dashboard.isError && <ErrorState variant="inline" message={LOAD_ERROR} onRetry={dashboard.refetch} />}
            <DayFigures day={day} />
            <RevenueSummary takings={day.takings} />
            <DayPanels day={day} />
            <PlatformTable rows={day.platformBreakdown} empty="Bu tarihte platform siparişi yok" />
          </div>
        )}
      </QueryView>
    </>
  )
}

/**
 * The cancelled tile turns negative from the first cancelled order and stays neutral at 0, so a
 * day without cancellations raises no alarm. The open bills are labelled as of now, unlike the
 * counts beside them.
 */
const DayFigures = ({ day }: { day: RestoDashboard }) => (
  <div className="grid grid-cols-2 gap-4 cw-md:grid-cols-3 cw-xl:grid-cols-6">
    <KpiTile label="Toplam Sipariş" value={day.totalOrders} />
    <KpiTile label="Tamamlanan" value={day.completedOrders} tone="positive" />
    <KpiTile label="İptal" value={day.cancelledOrders} tone={day.cancelledOrders > 0 ? 'negative' : 'neutral'} />
    <KpiTile label="Açık Adisyon (şu an)" value={day.openOrders.count} hint={openOrdersHint(day)} />
    <KpiTile label="Net Ciro" value={formatReportTl(day.takings.net)} />
    <KpiTile label="Ort. Sipariş" value={formatReportTl(day.averageOrderValue)} />
  </div>
)

/**
 * Where a panel has an `empty` prop, it is `false` when there is data and the message otherwise.
 * Product places come from the position in the received list, which isn't sorted here: of 12
 * products the first 10 are shown, numbered 1 to 10, so the list has to arrive with the best
 * seller first.
 */
const DayPanels = ({ day }: { day: RestoDashboard }) => (
  <div className="grid gap-4 cw-lg:grid-cols-2">
    <Panel title="Ödeme Dağılımı" note="Net tutarlar (bugünkü iptal/iade düşülmüş)">
      <MethodShares takings={day.takings} totalLabel="Toplam (net)" />
    </Panel>
    <Panel title="Masa Doluluk Durumu" empty={day.tables.total <= 0 && 'Masa verisi bulunamadı'}>
      <TableOccupancy tables={day.tables} />
    </Panel>
    <Panel
      title="Saatlik Sipariş Dağılımı"
      className="cw-lg:col-span-2"
      empty={day.hourlyOrders.length === 0 && 'Saatlik veri bulunamadı'}
    >
      <HourlyOrders orders={day.hourlyOrders} />
    </Panel>
    <Panel title="En Çok Satan 10 Ürün" empty={day.topProducts.length === 0 && 'Henüz satış verisi yok'}>
      <DataTable
        label="En Çok Satan 10 Ürün"
        rows={day.topProducts.slice(0, 10).map((product, index) => ({ ...product, place: index + 1 }))}
        columns={PRODUCT_COLUMNS}
      />
    </Panel>
    <Panel title="Personel Performansı" empty={day.staffPerformance.length === 0 && 'Personel verisi bulunamadı'}>
      <DataTable label="Personel Performansı" rows={day.staffPerformance} columns={STAFF_COLUMNS} />
    </Panel>
  </div>
)

/**
 * `place` isn't a field of the product; `DayPanels` adds it while mapping the rows. Standing below
 * the components that use it is fine, because they read this constant when they render, after the
 * module has been evaluated.
 */
const PRODUCT_COLUMNS: Column<RestoDashboard['topProducts'][number] & { place: number }>[] = [
  { header: '#', className: 'w-10 text-faint', cell: ({ place }) => place },
  { header: 'Ürün', cell: ({ name }) => name },
  { header: 'Adet', className: 'money', cell: ({ quantity }) => formatQuantity(quantity) },
  { header: 'Ciro', className: 'money', cell: ({ revenue }) => formatReportTl(revenue) },
]

const STAFF_COLUMNS: Column<RestoDashboard['staffPerformance'][number]>[] = [
  {
    header: 'Personel',
    // The round initial is hidden from screen readers because the full name follows it. The
    // Turkish locale matters for the dotted i: "ismail" gives "İ", not "I". An empty name has no
    // first character, so `charAt(0)` yields an empty string and "?" is shown instead.
    cell: ({ name }) => (
      <span className="flex items-center gap-3">
        <span
          aria-hidden
          className="flex size-8 shrink-0 items-center justify-center rounded-full bg-accent-soft font-semibold text-accent-ink"
        >
          {name.charAt(0).toLocaleUpperCase('tr') || '?'}
        </span>
        {name}
      </span>
    ),
  },
  { header: 'Sipariş', className: 'money', cell: ({ orderCount }) => orderCount },
  { header: 'Ciro', className: 'money', cell: ({ total }) => formatReportTl(total) },
]
