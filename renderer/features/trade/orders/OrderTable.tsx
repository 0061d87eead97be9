/*
 * Lists orders in a table and gives each row a bar with the steps its order allows. Showing,
 * printing and cancelling are handed to the parent through callbacks, while approval and status
 * steps are sent from here. The "deliver" step takes a detour: the row's button stores the order
 * in the table's state, which opens a confirmation, and confirming runs the step through the
 * shared actions.
 */
import { Eye, FileDown, PackageCheck, Stamp, Undo2, X } from 'lucide-react'
import { useState } from 'react'
import type { Order } from '@/services/api/orders'
import { OrderType } from '@/services/enums/documents'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { type Column, DataTable } from '@/ui/DataTable'
import { type BarAction, ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTurkeyDay } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import type { useApproval } from '../approval/useApproval'
import { canCancelOrder, canReturnOrder, isOpenOrder, OrderStatusBadge } from '../orderRules'
import { stepActions } from '../stepBar'
import { type useOrderActions, useRowActions } from '../useOrderActions'

interface OrderTableProps {
  orders: readonly Order[]
  orderType: OrderType
  approval: ReturnType<typeof useApproval>
  /** Sends the steps that begin in a dialog. */
  actions: ReturnType<typeof useOrderActions>
  onShow: (order: Order) => void
  onPrint: (order: Order) => void
  onCancel: (order: Order) => void
}

export function OrderTable({ orders, orderType, onShow, ...rest }: OrderTableProps) {
  // The order whose receipt is being confirmed; null keeps the dialog closed. It lives in the
  // table, not in the row, so one dialog serves all the rows.
  const [received, setReceived] = useState<Order | null>(null)
  // The party column follows the type of the list, not that of each order: sales show the
  // customer, anything else the supplier, and a missing or empty name becomes "-".
  const columns: Column<Order>[] = [
    {
      header: 'Sipariş No',
      className: 'whitespace-nowrap',
      cell: ({ orderNo, isOnlineOrder }) => (
        <span className="inline-flex items-center gap-2">
          {orderNo}
          {isOnlineOrder && <ToneBadge tone="indigo">Online</ToneBadge>}
        </span>
      ),
    },
    { header: 'Tarih', from: 'md', cell: ({ orderDate }) => formatTurkeyDay(orderDate) },
    orderType === OrderType.Sale
      ? { header: 'Müşteri', from: 'sm', cell: ({ customerName }) => customerName || '-' }
      : { header: 'Tedarikçi', from: 'sm', cell: ({ supplierName }) => supplierName || '-' },
    { header: 'Durum', cell: ({ status, statusName }) => <OrderStatusBadge value={status} label={statusName} /> },
    { header: 'Toplam', className: 'money', cell: ({ totalAmount }) => formatMoney(totalAmount) },
    {
      header: 'İşlem',
      isActions: true,
      // A component of its own, because the buttons need a hook for each order, and a cell
      // callback is no place to call hooks.
      cell: order => <RowActions order={order} onShow={onShow} onReceive={setReceived} {...rest} />,
    },
  ]
  return (
    <>
      <DataTable label="Siparişler" rows={orders} columns={columns} onRowClick={onShow} />
      {received && (
        <ConfirmDialog
          type="warning"
          icon={PackageCheck}
          title="Siparişi Teslim Al"
          message={`${[received.orderNo, received.supplierName, formatMoney(received.totalAmount)].filter(Boolean).join(', ')}. Teslim alınsın mı?`}
          confirmText="Teslim Al"
          onConfirm={() => {
            // Closing comes first, so the dialog is gone while the step runs. The next line can
            // still read the order, since setting state doesn't change the value held by the
            // current render.
            setReceived(null)
            rest.actions.run({ id: received.id, action: 'deliver' })
          }}
          onClose={() => setReceived(null)}
        />
      )}
    </>
  )
}

interface RowActionsProps extends Omit<OrderTableProps, 'orders' | 'orderType'> {
  order: Order
  onReceive: (order: Order) => void
}

function RowActions({ order, approval, actions, onShow, onPrint, onCancel, onReceive }: RowActionsProps) {
  const { id } = order
  const own = useRowActions(order)
  const steps = stepActions(order, own)
  // Steps that begin in a dialog wait for this row's own steps and for the shared ones. As the
  // shared actions serve the whole table, a delivery running for one order also disables these
  // buttons in the other rows.
  const isDialogOff = own.isPending || actions.isPending
  // In the deliver entry, the properties after the spread win: the click opens the confirmation
  // instead of sending the step at once, and the rest of the entry stays as stepActions made it.
  const bar: BarAction[] = [
    {
      key: 'approval',
      label: 'Onay Gönder',
      icon: Stamp,
      hidden: !approval.isEnabled || !isOpenOrder(order),
      disabled: approval.send.isPending,
      inlineFrom: 'xl',
      onClick: () => approval.send.run(id),
    },
    { key: 'detail', label: 'Detay', icon: Eye, inlineFrom: '2xl', onClick: () => onShow(order) },
    { key: 'pdf', label: 'PDF Çıktısı', icon: FileDown, inlineFrom: '2xl', onClick: () => onPrint(order) },
    steps.approve,
    steps.ship,
    { ...steps.deliver, disabled: isDialogOff, onClick: () => onReceive(order) },
    steps.deliverSale,
    {
      key: 'cancel',
      label: 'İptal Et',
      icon: X,
      hidden: !canCancelOrder(order),
      disabled: isDialogOff,
      inlineFrom: 'xl',
      onClick: () => onCancel(order),
    },
    {
      key: 'return',
      label: 'İade - Detay aç',
      icon: Undo2,
      hidden: !canReturnOrder(order),
      inlineFrom: 'xl',
      // Opens the same detail as "Detay"; nothing is returned by this click alone.
      onClick: () => onShow(order),
    },
  ]
  return <ResponsiveActionBar moreIconOnly moreLabel="Diğer işlemler" className="flex-nowrap!" actions={bar} />
}
