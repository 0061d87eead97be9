import { useQuery } from '@tanstack/react-query'
import { Bike, Package, Truck, Wallet } from 'lucide-react'
import { type CourierDashboardSummary, courierDashboardQuery } from '@/services/api/courierSettings'
import { type Column, DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { StatCard } from '@/ui/StatCard'
import { toTrDateTimeString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { jitteredPollIntervalFn, stopPollingOnClientError } from '@/utils/polling'
import { OrderStatusBadge } from './orderLabels'

const POLL = stopPollingOnClientError(jitteredPollIntervalFn(30_000))

/** Today's deliveries at a glance. */
export default function CourierDashboardPage() {
  const summary = useQuery({ ...courierDashboardQuery(), refetchInterval: POLL })
  return (
    <>
      <PageHeader title="Dashboard" />
      <QueryView
        query={summary}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Veriler yüklenirken hata oluştu."
      >
        {loaded => <Summary summary={loaded} />}
      </QueryView>
    </>
  )
}

const Summary = ({ summary }: { summary: CourierDashboardSummary }) => (
  // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it, and nothing else here takes the focus
  <section aria-label="Bugün" tabIndex={0} className="space-y-4">
    <div className="grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
      <StatCard title="Bugünkü Siparişler" icon={Package} value={summary.totalOrdersToday ?? 0} />
      <StatCard title="Aktif Teslimatlar" icon={Truck} value={summary.activeDeliveries ?? 0} />
      <StatCard
        title="Online Kuryeler"
        icon={Bike}
        value={`${summary.onlineCouriers ?? 0} / ${summary.totalCouriers ?? 0}`}
      />
      <StatCard title="Günlük Ciro" icon={Wallet} value={formatMoney(summary.totalRevenueToday)} />
    </div>
    <div className="grid grid-cols-2 gap-4 cw-md:grid-cols-4">
      <FigureCard label="Bekleyen" tone="amber" value={summary.pendingOrders ?? 0} />
      <FigureCard label="Tamamlanan" tone="green" value={summary.completedToday ?? 0} />
      <FigureCard label="İptal" tone="red" value={summary.cancelledToday ?? 0} />
      <FigureCard
        label="Ort. Teslimat Süresi"
        tone="indigo"
        value={`${Math.round(summary.averageDeliveryTime ?? 0)} dk`}
      />
    </div>
    <Panel title="Son Siparişler" empty={!summary.recentOrders?.length && 'Henüz sipariş bulunmuyor.'}>
      <DataTable label="Son Siparişler" rows={summary.recentOrders ?? []} columns={COLUMNS} />
    </Panel>
  </section>
)

type RecentOrder = NonNullable<CourierDashboardSummary['recentOrders']>[number]

const COLUMNS: Column<RecentOrder>[] = [
  { header: 'Sipariş No', className: 'whitespace-nowrap', cell: ({ orderNo }) => orderNo },
  { header: 'Müşteri', isMain: true, cell: ({ customerName }) => customerName },
  { header: 'Adres', from: 'lg', cell: ({ customerAddress }) => customerAddress || '-' },
  { header: 'Durum', cell: ({ status }) => <OrderStatusBadge value={status} /> },
  { header: 'Kurye', from: 'md', cell: ({ courierName }) => courierName || '-' },
  {
    header: 'Tarih',
    from: 'sm',
    className: 'whitespace-nowrap',
    cell: ({ createdAt }) => toTrDateTimeString(createdAt),
  },
]
