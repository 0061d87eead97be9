import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Package } from 'lucide-react'
import { useState } from 'react'
import { type CourierOrder, courierOrderListQuery } from '@/services/api/courierOrders'
import { COURIER_ORDER_STATUS_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { toTrDateString } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'
import { OrderDialog } from '../OrderDialog'
import { newStatusName, OrderStatusBadge } from '../orderLabels'

const STATUS_OPTIONS = toSelectOptions(COURIER_ORDER_STATUS_LABELS)
const NO_FILTERS = { status: '', startDate: '', endDate: '' }

/** Orders that were assigned to one courier. */
export function CourierOrderHistory({ courierId }: { courierId: string }) {
  const [filters, setFilters] = useState(NO_FILTERS)
  const [openId, open] = useState<string | null>(null)
  const { status, startDate, endDate } = filters
  const orders = useQuery({
    ...courierOrderListQuery({
      courierId,
      status: status ? Number(status) : undefined,
      startDate: startDate || undefined,
      endDate: endDate || undefined,
    }),
    placeholderData: keepPreviousData,
  })
  const change = (changed: Partial<typeof NO_FILTERS>) => setFilters({ ...filters, ...changed })
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter
          list={{ filters, setFilters: change }}
          type={{
            label: 'Durum',
            all: 'Tumu',
            options: STATUS_OPTIONS,
            value: status,
            onChange: chosen => change({ status: chosen }),
          }}
          from="Baslangic"
          to="Bitis"
        />
      </div>
      <QueryView
        query={orders}
        loading={<PageLoader />}
        errorText="Siparişler yüklenemedi."
        empty={
          <EmptyState icon={Package} title="Siparis bulunamadi" description="Bu kuryeye ait siparis bulunamadi." />
        }
      >
        {({ items }) => (
          <DataTable label="Siparis Gecmisi" rows={items} columns={COLUMNS} onRowClick={({ id }) => open(id)} />
        )}
      </QueryView>
      {openId && <OrderDialog orderId={openId} onClose={() => open(null)} />}
    </>
  )
}

const COLUMNS: Column<CourierOrder>[] = [
  { header: 'Siparis No', cell: ({ orderNo }) => `#${orderNo}` },
  { header: 'Musteri', from: 'sm', cell: ({ customerName }) => customerName || '-' },
  {
    header: 'Adres',
    from: 'xl',
    cell: ({ customerAddress }) => (
      <span className="block max-w-72 truncate" title={customerAddress ?? undefined}>
        {customerAddress || '-'}
      </span>
    ),
  },
  { header: 'Durum', cell: order => <OrderStatusBadge value={order.status} label={newStatusName(order)} /> },
  { header: 'Paket', from: 'lg', className: 'money', cell: ({ packageCount }) => packageCount ?? 0 },
  { header: 'Tutar', className: 'money', cell: ({ totalAmount }) => formatTlPrice(totalAmount) },
  { header: 'Kurye Ucreti', from: 'lg', className: 'money', cell: ({ courierFee }) => formatTlPrice(courierFee) },
  { header: 'Tarih', from: 'lg', cell: ({ createdAt }) => toTrDateString(createdAt) },
]
