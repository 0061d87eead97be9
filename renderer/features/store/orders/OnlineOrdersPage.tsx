import { useState } from 'react'
import { useFilteredList } from '@/alerts/queue/filteredLists'
import { InvoiceFromOrderDialog } from '@/features/trade/InvoiceFromOrderDialog'
import { type Order, ordersApi } from '@/services/api/orders'
import { ORDER_STATUS_LABELS, OrderStatus, OrderType } from '@/services/enums/documents'
import { toSelectOptions } from '@/services/enums/options'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { OnlineOrderDetail } from './OnlineOrderDetail'
import { OnlineOrderTable } from './OnlineOrderTable'
import { useOnlineOrderSteps } from './useOnlineOrderSteps'

const REFRESH_MS = 30_000

const TABS = [
  { key: 'all', label: 'Tümü', orderType: undefined },
  { key: 'purchase', label: 'Gelen Siparişler', orderType: OrderType.Purchase },
  { key: 'sale', label: 'Giden Siparişler', orderType: OrderType.Sale },
] as const

const { [OrderStatus.Draft]: _draft, [OrderStatus.Rejected]: _rejected, ...FILTER_LABELS } = ORDER_STATUS_LABELS
const STATUS_OPTIONS = toSelectOptions({ ...FILTER_LABELS, [OrderStatus.Cancelled]: 'İptal' })

/** Online orders: to linked suppliers, from linked customers and from shoppers. */
export default function OnlineOrdersPage() {
  const [shown, setShown] = useState<Order | null>(null)
  const [invoiced, setInvoiced] = useState<Order | null>(null)
  const steps = useOnlineOrderSteps(() => setShown(null))
  const list = usePagedList<Order, { orderType?: OrderType; status: string }>({
    queryKey: ['online-orders'],
    shows: ['documents'],
    load: ({ pageNumber: page, pageSize, orderType, status }, signal) =>
      ordersApi.getAll({ orderType, status: status || undefined, isOnlineOrder: true, page, pageSize }, signal),
    initialFilters: { status: '' },
    staleTime: 0,
    refetchInterval: jitteredPollIntervalFn(REFRESH_MS),
  })
  const { orderType, status } = list.filters
  useFilteredList('/online-orders', orderType !== undefined || status !== '' || list.pager.page > 1)
  const waiting = list.query.data?.items.filter(order => order.status === OrderStatus.Pending).length ?? 0
  return (
    <>
      <PageHeader title="Online Siparişler" subtitle="Tedarikçi-müşteri sistemi ve online mağaza siparişleri">
        {waiting > 0 && <ToneBadge tone="amber">{waiting} sipariş onay bekliyor</ToneBadge>}
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-center justify-between gap-3">
        <TabBar
          ariaLabel="Online siparişler"
          tabs={TABS}
          activeTab={TABS.find(tab => tab.orderType === orderType)?.key ?? 'all'}
          onSelect={key => list.setFilters({ orderType: TABS.find(tab => tab.key === key)?.orderType })}
        />
        <SelectInput
          aria-label="Durum"
          className="w-48!"
          placeholder="Tüm Durumlar"
          options={STATUS_OPTIONS}
          value={status}
          onChange={event => list.setFilters({ status: event.target.value })}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Online siparişler yüklenemedi"
        empty="Henüz online sipariş yok"
      >
        {({ items }) => <OnlineOrderTable orders={items} steps={steps} onShow={setShown} onInvoice={setInvoiced} />}
      </QueryView>
      <Pagination {...list.pager} />
      {shown && (
        <OnlineOrderDetail listed={shown} steps={steps} onInvoice={setInvoiced} onClose={() => setShown(null)} />
      )}
      {invoiced && (
        <InvoiceFromOrderDialog
          order={invoiced}
          onInvoiced={() => setInvoiced(null)}
          onClose={() => setInvoiced(null)}
        />
      )}
      {steps.questions}
    </>
  )
}
