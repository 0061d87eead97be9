/*
 * Renders courier orders as a table with expandable contents and action buttons. Fixed columns
 * read everything from the order itself, while the actions column is built around the parent's
 * callback. The table holds no state of its own and opens no assign dialog: a click on that button
 * hands the order to `onAssign`, and the parent does the rest.
 */
import type { CourierOrder } from '@/services/api/courierOrders'
import { CourierOrderStatus as Status } from '@/services/enums/courier'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { Link } from '@/ui/Link'
import { ToneBadge } from '@/ui/ToneBadge'
import { toTrDateTimeString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { BranchBadge } from '../order/BranchBadge'
import { netOf } from '../order/contents'
import { CancelButton, KitchenButton, PoolButton } from '../order/OrderButtons'
import { OrderContents } from '../order/OrderContents'
import { NetAmount } from '../order/OrderCostEditor'
import { canEnd } from '../orderActions'
import { newStatusName, OrderStatusBadge, orderSourceLabel, publicOrderKind } from '../orderLabels'

interface OrderTableProps {
  orders: readonly CourierOrder[]
  onAssign: (order: CourierOrder) => void
}

/**
 * COLUMNS and actionsOf are constants declared further down. That works because they are read
 * during rendering, after the whole module has run; using them at module level up here would
 * throw.
 */
export const OrderTable = ({ orders, onAssign }: OrderTableProps) => (
  <DataTable
    label="Siparişler"
    rows={orders}
    columns={[...COLUMNS, actionsOf(onAssign)]}
    details={{
      // Names what the next click does: "kapat" for an open row, "aç" for a closed one. The order
      // number tells the rows' buttons apart.
      label: ({ orderNo }, isOpen) => `${orderNo} sipariş içeriğini ${isOpen ? 'kapat' : 'aç'}`,
      content: order => <OrderContents order={order} />,
    }}
  />
)

/**
 * Kept outside the component because these cells need no props, so the definitions stay the same
 * between renders.
 */
const COLUMNS: Column<CourierOrder>[] = [
  {
    header: 'Sipariş No',
    // The link uses the id, since the detail page loads by it; the order number is just the
    // visible text.
    cell: ({ id, orderNo, branchId }) => (
      <span className="flex flex-col items-start gap-1">
        <Link
          to={`/courier/orders/${id}`}
          title="Sipariş detay sayfasını aç"
          className="-my-1 inline-block py-1 font-medium text-accent-ink hover:underline"
        >
          {orderNo}
        </Link>
        <BranchBadge branchId={branchId} />
      </span>
    ),
  },
  { header: 'Müşteri', cell: order => <CustomerCell order={order} /> },
  { header: 'Platform', from: 'xl', cell: order => <Source order={order} /> },
  {
    header: 'Durum',
    from: 'lg',
    // The label is undefined for known statuses, so the badge's own table applies; a status
    // missing there brings the server's name.
    cell: order => <OrderStatusBadge value={order.status} label={newStatusName(order)} />,
  },
  { header: 'Kurye', from: 'xl', cell: ({ assignedCourierName }) => assignedCourierName || '-' },
  { header: 'Tutar', from: 'lg', className: 'money', cell: ({ totalAmount }) => formatMoney(totalAmount) },
  { header: 'Net Kâr', from: '2xl', className: 'money', cell: order => <NetAmount value={netOf(order)} /> },
  { header: 'Tarih', from: '2xl', cell: ({ createdAt }) => toTrDateTimeString(createdAt) },
]

/**
 * Orders that didn't come from the web have no kind and show the source alone.
 */
const Source = ({ order }: { order: CourierOrder }) => {
  const kind = publicOrderKind(order)
  return (
    <span className="flex flex-wrap items-center gap-1">
      {orderSourceLabel(order)}
      {kind && <ToneBadge tone={kind.tone}>{kind.label}</ToneBadge>}
    </span>
  )
}

function CustomerCell({ order }: { order: CourierOrder }) {
  // `as const` keeps each entry a pair of label and amount, so both have exact types when unpacked
  // below. The labels double as React keys and must stay distinct. No entry is filtered out, so an
  // amount of zero still takes its place in the line.
  const { customerName, customerAddress, discountAmount, platformCommissionAmount, courierFee, totalCost } = order
  const costs = [
    ['İndirim', discountAmount],
    ['Platform Kom.', platformCommissionAmount],
    ['Kurye Kes.', courierFee],
    ['Toplam Maliyet', totalCost],
  ] as const
  return (
    <div className="w-52 cw-xl:w-72">
      {customerName}
      <p className="wrap-anywhere text-muted text-sm">{customerAddress || '-'}</p>
      <p className="flex flex-wrap gap-x-2 text-faint text-xs">
        {costs.map(([label, amount]) => (
          <span key={label}>
            {label} <span className="text-red-ink">{formatMoney(amount)}</span>
          </span>
        ))}
      </p>
    </div>
  )
}

/**
 * A function rather than a constant, because the button in the cell needs the parent's callback.
 */
const actionsOf = (onAssign: OrderTableProps['onAssign']): Column<CourierOrder> => ({
  header: 'İşlemler',
  isActions: true,
  // The assign button needs an order that can still end. One that is searching for a courier and
  // has none yet gets no button; once a courier is assigned, the button shows in that status too.
  // The detail page has a different condition of its own, so a change here doesn't reach it.
  cell: order => (
    <div className="flex w-40 flex-wrap items-center gap-2 cw-md:w-64 cw-lg:w-72">
      <KitchenButton order={order} />
      <PoolButton order={order} />
      {canEnd(order.status) && (order.assignedCourierId || order.status !== Status.SearchingCourier) && (
        <Button look="secondary" size="sm" onClick={() => onAssign(order)}>
          Kurye Ata
        </Button>
      )}
      <CancelButton order={order} />
    </div>
  ),
})
