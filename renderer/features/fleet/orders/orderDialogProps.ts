import type { FleetManagedOrder } from '@/services/api/fleet'

export interface OpenOrder {
  kind: 'detail' | 'assign' | 'status'
  order: FleetManagedOrder
}

export interface OrderDialogProps {
  order: FleetManagedOrder
  onOpen: (open: OpenOrder) => void
  onClose: () => void
}
