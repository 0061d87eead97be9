import { COURIER_ORDER_STATUS_LABELS, CourierOrderStatus as Status } from '@/services/enums/courier'
import { DELIVERED_NOTICE } from '../board/boardRules'

export interface StatusStep {
  status: Status
  /** What comes of it. */
  note?: string
  /** Asked first, with this under the question. */
  warning?: string
}

/** What an order can be made by hand. The others come about by themselves. */
export const STATUS_STEPS: readonly StatusStep[] = [
  { status: Status.Preparing, note: 'Sipariş mutfağa gönderilir (POS belgesi oluşur).' },
  { status: Status.ReadyForPickup },
  { status: Status.CourierAtStore },
  { status: Status.PickedUp },
  { status: Status.OnTheWay, note: 'POS belgesi mutfaktan çıkıp kasaya düşer.' },
  { status: Status.NearDelivery },
  { status: Status.Delivered, note: 'Ödeme alınır, sipariş kasadan düşer.', warning: DELIVERED_NOTICE },
  {
    status: Status.Failed,
    warning: 'Sipariş başarısız olarak işaretlenecek. Hakediş varsa geri alınacaktır.',
  },
  { status: Status.Returned, warning: 'Sipariş iade olarak işaretlenecek. Hakediş varsa geri alınacaktır.' },
]

export const statusLabel = ({ status }: StatusStep) => COURIER_ORDER_STATUS_LABELS[status]
