import type { FleetManagedOrder } from '@/services/api/fleet'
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
  onOpen: (open: OpenOrder) => void
  onClose: () => void
}

interface OrderWindowProps extends Omit<OrderDialogProps, 'order'> {
  open: OpenOrder
  /** As the list shows them now. */
  orders: readonly FleetManagedOrder[] | undefined
}

/** What is open goes with the list, as long as the order is in it. */
export function OrderWindow({ open: { kind, order }, orders, ...dialog }: OrderWindowProps) {
  const current = orders?.find(({ tenantId, orderId }) => tenantId === order.tenantId && orderId === order.orderId)
  const Dialog = DIALOGS[kind]
  return <Dialog order={current ?? order} {...dialog} />
}
