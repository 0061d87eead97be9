import { Bike, Eye, RefreshCw } from 'lucide-react'
import { memo, useMemo } from 'react'
import { OrderStatusBadge } from '@/features/courier/orderLabels'
import type { FleetManagedOrder } from '@/services/api/fleet'
import { COURIER_ORDER_STATUS_LABELS } from '@/services/enums/courier'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatLira } from '@/utils/money'
import { formatFleetDateTime } from '../fleetTexts'
import type { OpenOrder } from './orderDialogProps'

interface OrderTableProps {
  orders: readonly FleetManagedOrder[]
  onOpen: (open: OpenOrder) => void
}

/** Memoised: the list is polled, and the table renders only when an order has changed. */
export const OrderTable = memo(function OrderTable({ orders, onOpen }: OrderTableProps) {
  const columns = useMemo(() => [...COLUMNS, actions(onOpen)], [onOpen])
  return (
    <DataTable
      label="Filo Siparişleri"
      rows={orders}
      columns={columns}
      rowKey={({ tenantId, orderId }) => `${tenantId}-${orderId}`}
    />
  )
})

const COLUMNS: Column<FleetManagedOrder>[] = [
  { header: 'Restoran', from: 'lg', cell: ({ tenantName }) => tenantName || '—' },
  { header: 'Sipariş No', isMain: true, cell: ({ orderNo }) => <span className="font-mono">{orderNo || '—'}</span> },
  {
    header: 'Müşteri',
    cell: ({ customerName, customerPhone }) => (
      <span className="wrap-break-word">
        {customerName || '—'}
        {customerPhone && <span className="block whitespace-nowrap text-muted text-sm">{customerPhone}</span>}
      </span>
    ),
  },
  {
    header: 'Adres',
    from: 'xl',
    cell: ({ customerAddress }) => <span className="line-clamp-2 max-w-64">{customerAddress || '—'}</span>,
  },
  { header: 'Tutar', from: 'md', className: 'money', cell: ({ totalAmount }) => formatLira(totalAmount) },
  { header: 'Durum', cell: ({ status, statusName }) => <FleetOrderStatusBadge status={status} name={statusName} /> },
  { header: 'Kurye', from: 'lg', cell: ({ assignedFleetCourierName }) => assignedFleetCourierName || 'Atanmadı' },
  {
    header: 'Tarih',
    from: 'xl',
    className: 'whitespace-nowrap tabular-nums',
    cell: ({ createdAt }) => formatFleetDateTime(createdAt),
  },
]

const actions = (onOpen: OrderTableProps['onOpen']): Column<FleetManagedOrder> => ({
  header: 'İşlemler',
  isActions: true,
  cell: order => (
    <span className="flex gap-1">
      <Button
        look="secondary"
        size="sm"
        icon={Bike}
        aria-label="Ata"
        title="Kurye Ata / Yönlendir"
        onClick={() => onOpen({ kind: 'assign', order })}
      >
        <span className="hidden cw-lg:inline">Ata</span>
      </Button>
      <Button
        look="secondary"
        size="sm"
        icon={RefreshCw}
        aria-label="Durum"
        title="Durum Değiştir"
        onClick={() => onOpen({ kind: 'status', order })}
      >
        <span className="hidden cw-lg:inline">Durum</span>
      </Button>
      <IconButton icon={Eye} label="Detay" onClick={() => onOpen({ kind: 'detail', order })} />
    </span>
  ),
})

interface FleetOrderStatusBadgeProps {
  status: FleetManagedOrder['status']
  name?: string | null
}

/** The server's own name shows only for a state that isn't known here. */
export const FleetOrderStatusBadge = ({ status, name }: FleetOrderStatusBadgeProps) => (
  <OrderStatusBadge value={status} label={status in COURIER_ORDER_STATUS_LABELS ? undefined : name || String(status)} />
)
