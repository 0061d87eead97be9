import type { FleetOrderList } from '../FleetOrdersPage'
import { FleetOrderAssignDialog } from './FleetOrderAssignDialog'
import { FleetOrderDetailDialog } from './FleetOrderDetailDialog'
import { FleetOrderStatusDialog } from './FleetOrderStatusDialog'
import type { OpenOrder, OrderDialogProps } from './orderDialogProps'

const DIALOGS = { detail: FleetOrderDetailDialog, assign: FleetOrderAssignDialog, status: FleetOrderStatusDialog }

interface OrderWindowProps extends Omit<OrderDialogProps, 'order'> {
  open: OpenOrder
  list: FleetOrderList
}

/**
 * The details follow the list, as long as the order is in it. The other dialogs keep the order as it was when they
 * opened, because their user decides on it.
 */
export function OrderWindow({ open: { kind, order }, list: { query }, ...dialog }: OrderWindowProps) {
  const listed = query.data?.items.find(
    ({ tenantId, orderId }) => tenantId === order.tenantId && orderId === order.orderId,
  )
  const Dialog = DIALOGS[kind]
  return <Dialog order={(kind === 'detail' && listed) || order} {...dialog} />
}
