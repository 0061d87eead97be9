import type { FleetManagedOrder } from '@/services/api/fleet'
import { AssignDialog } from './AssignDialog'
import { DetailDialog } from './DetailDialog'
import { StatusDialog } from './StatusDialog'

export interface OpenOrder {
  kind: 'detail' | 'assign' | 'status'
  order: FleetManagedOrder
}

const DIALOGS = { detail: DetailDialog, assign: AssignDialog, status: StatusDialog }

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
