/*
 * Shows the state of production at a glance: key figures, the latest orders and the machines. Two
 * separate queries feed the page, which waits until neither is loading for the first time. After
 * that each query has its own error text, so if one fails the other part stays usable. The summary
 * serves both the key figures and the machine panel, and both take the usage from machineUsage, so
 * they can't show different percentages.
 */
import { useQuery } from '@tanstack/react-query'
import { BadgeCheck, ChartColumn, CircleCheck, Cog, Hammer, ListTree, Plus } from 'lucide-react'
import { useNavigate } from 'react-router'
import {
  type ProductionDashboardSummary,
  type ProductionOrder,
  productionSummaryQuery,
  recentOrdersQuery,
} from '@/services/api/production'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { KpiTile } from '@/ui/KpiTile'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { ToneDot } from '@/ui/ToneBadge'
import { formatLocalTime } from '@/utils/localTimes'
import { formatPercent, percentOf } from '@/utils/numbers'
import { formatProducedOfPlanned } from './orders/OrderTable'
import { OrderStatusBadge } from './statusBadges'
import { Tiles } from './Tiles'
import { UsageRing } from './UsageRing'

export default function ProductionDashboardPage() {
  const navigate = useNavigate()
  const summary = useQuery(productionSummaryQuery())
  const recent = useQuery(recentOrdersQuery())
  // isLoading is true only while a query that has no data yet is being fetched. A refetch in the
  // background therefore leaves the page in place and doesn't bring back the loader.
  if (summary.isLoading || recent.isLoading) return <PageLoader />
  return (
    <>
      <PageHeader title="Üretim Dashboard" subtitle="Üretim operasyonlarına genel bakış">
        <Button icon={Plus} onClick={() => navigate('/production-orders')}>
          Yeni İş Emri
        </Button>
        <Button look="secondary" icon={ListTree} onClick={() => navigate('/production-bom')}>
          Yeni Reçete
        </Button>
        <Button look="secondary" icon={ChartColumn} onClick={() => navigate('/production-reports')}>
          Raporlar
        </Button>
      </PageHeader>
      <QueryView query={summary} errorText="Üretim özeti yüklenemedi">
        {figures => <KeyFigures {...figures} />}
      </QueryView>
      <div className="grid items-start gap-4 cw-lg:grid-cols-3">
        <Panel title="Son İş Emirleri" className="cw-lg:col-span-2">
          <QueryView
            query={recent}
            errorText="İş emirleri yüklenemedi"
            empty={<EmptyState icon={Hammer} title="Henüz iş emri bulunmuyor" />}
          >
            {orders => <DataTable label="Son iş emirleri" rows={orders} columns={COLUMNS} />}
          </QueryView>
        </Panel>
        {summary.data && <MachinePark {...summary.data} />}
      </div>
    </>
  )
}

/**
 * Missing counts are taken as 0, so percentOf gets numbers even from an empty summary.
 */
const machineUsage = ({ activeMachines = 0, totalMachines = 0 }: ProductionDashboardSummary) =>
  percentOf(activeMachines, totalMachines)

/**
 * The page spreads the summary into the props, so the props are the summary itself. Missing counts
 * show as 0, whereas the quality rate goes to formatPercent as it is.
 */
const KeyFigures = (summary: ProductionDashboardSummary) => (
  <Tiles>
    <KpiTile label="Aktif İş Emirleri" value={summary.activeOrders ?? 0} icon={Hammer} tone="info" />
    <KpiTile label="Bugün Tamamlanan" value={summary.completedToday ?? 0} icon={CircleCheck} tone="positive" />
    <KpiTile label="Makine Kullanımı" value={`%${machineUsage(summary)}`} icon={Cog} tone="special" />
    <KpiTile label="Kalite Geçiş Oranı" value={formatPercent(summary.qualityRate)} icon={BadgeCheck} tone="positive" />
  </Tiles>
)

/**
 * The quantity is formatted by the function that comes with the order table, so a change there
 * shows up here too.
 */
const COLUMNS: Column<ProductionOrder>[] = [
  { header: 'Sipariş No', from: 'sm', className: 'whitespace-nowrap', cell: ({ orderNo }) => orderNo || '-' },
  { header: 'Ürün', isMain: true, cell: ({ productName }) => productName || '-' },
  { header: 'Miktar', from: 'sm', cell: formatProducedOfPlanned },
  { header: 'Durum', cell: ({ status }) => <OrderStatusBadge value={status} /> },
  { header: 'Tarih', from: 'xl', cell: ({ startDate }) => formatLocalTime(startDate, 'dd.MM.yyyy') },
]

/**
 * Appears only once the summary has data; if that query fails, the panel with the orders stands
 * alone.
 */
function MachinePark(summary: ProductionDashboardSummary) {
  const { totalMachines = 0, activeMachines = 0, inMaintenanceMachines = 0 } = summary
  // The last row is what remains of the total: of 10 machines with 6 active and 1 in maintenance,
  // 3 are out of service. This needs counts in which no machine is both active and in maintenance.
  // "as const" keeps the tones as exact values; otherwise each cell would be typed as string or
  // number.
  const rows = [
    ['Aktif Makineler', activeMachines, 'green'],
    ['Bakımda', inMaintenanceMachines, 'amber'],
    ['Devre Dışı', totalMachines - activeMachines - inMaintenanceMachines, 'red'],
  ] as const
  // The usage ring shows only the active share, so machines in maintenance lower it just like
  // those out of service. The labels serve as keys and must stay different from each other.
  return (
    <Panel title="Makine Durumu">
      <div className="flex flex-col items-center gap-6 cw-sm:flex-row cw-lg:flex-col">
        <UsageRing percent={machineUsage(summary)} label="Kullanım" />
        <dl className="w-full divide-y divide-line">
          {rows.map(([label, count, tone]) => (
            <div key={label} className="flex items-center gap-2 py-2">
              <ToneDot tone={tone} />
              <dt className="mr-auto">{label}</dt>
              <dd className="font-semibold tabular-nums">{count}</dd>
            </div>
          ))}
        </dl>
      </div>
    </Panel>
  )
}
