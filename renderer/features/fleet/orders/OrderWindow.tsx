import type { FleetManagedOrder } from '@/services/api/fleet'
import type { FleetOrderList } from '../FleetOrdersPage'
import { FleetOrderAssignDialog } from './FleetOrderAssignDialog'
import { FleetOrderDetailDialog } from './FleetOrderDetailDialog'
import { FleetOrderStatusDialog } from './FleetOrderStatusDialog'

export interface OpenOrder {
  kind: 'detail' | 'assign' | 'status'
  order: FleetManagedOrder
}

const DIALOGS = { detail: FleetOrderDetailDialog, assign: FleetOrderAssignDialog, status: FleetOrderStatusDialog }

export interface OrderDialogProps {
  order: FleetManagedOrder
  /** Reads the list anew. Undefined if the order has left it. */
  readOrder: () => Promise<FleetManagedOrder | undefined>
  onOpen: (open: OpenOrder) => void
  onClose: () => void
}

interface OrderWindowProps extends Omit<OrderDialogProps, 'order' | 'readOrder'> {
  open: OpenOrder
  list: FleetOrderList
}

/** What is open goes with the list, as long as the order is in it. */
export function OrderWindow({ open: { kind, order }, list: { query }, ...dialog }: OrderWindowProps) {
  const orderIn = (page: typeof query.data) =>
    page?.items.find(({ tenantId, orderId }) => tenantId === order.tenantId && orderId === order.orderId)
  const readOrder = async () => orderIn((await query.refetch({ throwOnError: true })).data)
  const Dialog = DIALOGS[kind]
  return <Dialog order={orderIn(query.data) ?? order} readOrder={readOrder} {...dialog} />
}
