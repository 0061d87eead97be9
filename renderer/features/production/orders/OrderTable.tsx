import { Pencil, Trash2 } from 'lucide-react'
import { formatStock } from '@/features/products/stockTexts'
import type { ProductionOrder } from '@/services/api/production'
import { ProductionOrderStatus } from '@/services/enums/production'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatLocalTime } from '@/utils/localTimes'
import { formatTlPrice } from '@/utils/money'
import { OrderStatusBadge } from '../statusBadges'
import { canComplete, canDelete, canEdit, isOverdue, orderSteps } from './orderRules'

/** The dialogs that open from an order's row. */
export type OrderDialog =
  | { what: 'detail' | 'edit' | 'complete' | 'delete'; order: ProductionOrder }
  | { what: 'move'; order: ProductionOrder; to: ProductionOrderStatus }

interface OrderTableProps {
  orders: readonly ProductionOrder[]
  onOpen: (dialog: OrderDialog) => void
}

export const OrderTable = ({ orders, onOpen }: OrderTableProps) => (
  <DataTable
    label="İş emirleri"
    rows={orders}
    columns={[
      ...COLUMNS,
      { header: 'İşlemler', isActions: true, cell: order => <RowActions order={order} onOpen={onOpen} /> },
    ]}
    onRowClick={order => onOpen({ what: 'detail', order })}
  />
)

/** "3 / 10": made, and planned. */
export const formatProducedOfPlanned = ({ producedQuantity, plannedQuantity }: ProductionOrder) =>
  `${formatStock(producedQuantity)} / ${formatStock(plannedQuantity)}`

const COLUMNS: Column<ProductionOrder>[] = [
  { header: 'Sipariş No', className: 'whitespace-nowrap', cell: ({ orderNo }) => orderNo || '-' },
  { header: 'Ürün', isMain: true, cell: ({ productName }) => productName || '-' },
  { header: 'Reçete', from: '2xl', cell: ({ bomName }) => bomName || '-' },
  { header: 'Miktar (Üretilen/Plan)', noteLabel: 'Miktar', from: 'md', cell: formatProducedOfPlanned },
  { header: 'Durum', cell: ({ status }) => <OrderStatusBadge value={status} /> },
  { header: 'Makine', from: '2xl', cell: ({ machineName }) => machineName || '-' },
  {
    header: 'Tarih',
    from: 'xl',
    cell: order => (
      <>
        {formatLocalTime(order.plannedStartDate)}{' '}
        {isOverdue(order) && <span className="whitespace-nowrap text-red-ink">Süresi geçti</span>}
      </>
    ),
  },
  {
    header: 'Maliyet',
    from: 'lg',
    className: 'money',
    cell: ({ actualCost, estimatedCost }) => formatTlPrice(actualCost || estimatedCost),
  },
]

const RowActions = ({ order, onOpen }: { order: ProductionOrder; onOpen: (dialog: OrderDialog) => void }) => (
  <span className="flex items-center gap-1">
    {orderSteps(order.status).map(({ label, title = label, to }) => (
      <Button
        key={to}
        look={to === ProductionOrderStatus.Cancelled ? 'quiet' : 'secondary'}
        size="sm"
        title={title}
        onClick={() => onOpen({ what: 'move', order, to })}
      >
        {label}
      </Button>
    ))}
    {canComplete(order.status) && (
      <Button size="sm" title="Tamamla" onClick={() => onOpen({ what: 'complete', order })}>
        Tamamla
      </Button>
    )}
    {canEdit(order.status) && (
      <IconButton icon={Pencil} label="Düzenle" onClick={() => onOpen({ what: 'edit', order })} />
    )}
    {canDelete(order.status) && (
      <IconButton icon={Trash2} label="Sil" onClick={() => onOpen({ what: 'delete', order })} />
    )}
  </span>
)
