import type { FleetManagedOrder } from '@/services/api/fleet'

export interface OpenOrder {
  kind: 'detail' | 'assign' | 'status'
  order: FleetManagedOrder
}

export interface OrderDialogProps {
  order: FleetManagedOrder
  /** Fetches the list again. Undefined if the order has left it. */
  readOrder: () => Promise<FleetManagedOrder | undefined>
  onOpen: (open: OpenOrder) => void
  onClose: () => void
}
