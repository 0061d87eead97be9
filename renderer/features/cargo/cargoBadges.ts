/*
 * Builds the status badge of a shipment, pairing the shared status labels with a colour tone for
 * each status named here.
 */
import { SHIPMENT_STATUS_LABELS, ShipmentStatus } from '@/services/enums/shipping'
import { labelledPill } from '@/ui/ToneBadge'

export const ShipmentStatusBadge = labelledPill(SHIPMENT_STATUS_LABELS, {
  [ShipmentStatus.Waiting]: 'amber',
  [ShipmentStatus.PickedUp]: 'blue',
  [ShipmentStatus.OnTheWay]: 'indigo',
  [ShipmentStatus.InDelivery]: 'purple',
  [ShipmentStatus.Delivered]: 'green',
  [ShipmentStatus.Failed]: 'red',
  [ShipmentStatus.Returned]: 'orange',
  [ShipmentStatus.Cancelled]: 'gray',
})
