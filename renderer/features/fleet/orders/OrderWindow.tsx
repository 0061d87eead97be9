import type { FleetOrderList } from '../FleetOrdersPage'
import { FleetOrderAssignDialog } from './FleetOrderAssignDialog'
import { FleetOrderDetailDialog } from './FleetOrderDetailDialog'
import { FleetOrderStatusDialog } from './FleetOrderStatusDialog'
import type { OpenOrder, OrderDialogProps } from './orderDialogProps'

const DIALOGS = { detail: FleetOrderDetailDialog, assign: FleetOrderAssignDialog, status: FleetOrderStatusDialog }

interface OrderWindowProps extends Omit<OrderDialogProps, 'order' | 'readOrder'> {
  open: OpenOrder
  list: FleetOrderList
}

/** The open dialog shows the order as the list has it now, as long as the order is in the list. */
export function OrderWindow({ open: { kind, order }, list: { query }, ...dialog }: OrderWindowProps) {
  const orderIn = (page: typeof query.data) =>
    page?.items.find(({ tenantId, orderId }) => tenantId === order.tenantId && orderId === order.orderId)
  const readOrder = async () => orderIn((await query.refetch({ throwOnError: true })).data)
  const Dialog = DIALOGS[kind]
  return <Dialog order={orderIn(query.data) ?? order} readOrder={readOrder} {...dialog} />
}
