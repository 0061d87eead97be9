import { COURIER_ORDER_STATUS_LABELS, CourierOrderStatus as Status } from '@/services/enums/courier'
import { DELIVERED_NOTICE } from '../board/boardRules'

export interface StatusStep {
  status: Status
  /** Class for the status's text colour, as in its badge. */
  ink: string
  /** Consequence of the step. */
  note?: string
  /** If set, the step must be confirmed, with this text below the question. */
  warning?: string
}

/** Statuses that an employee can set. Other statuses result from other actions. */
export const STATUS_STEPS: readonly StatusStep[] = [
  { status: Status.Preparing, ink: 'text-blue-ink', note: 'Sipariş mutfağa gönderilir (POS belgesi oluşur).' },
  { status: Status.ReadyForPickup, ink: 'text-green-ink' },
  { status: Status.CourierAtStore, ink: 'text-orange-ink' },
  { status: Status.PickedUp, ink: 'text-orange-ink' },
  { status: Status.OnTheWay, ink: 'text-orange-ink', note: 'POS belgesi mutfaktan çıkıp kasaya düşer.' },
  { status: Status.NearDelivery, ink: 'text-sky-ink' },
  {
    status: Status.Delivered,
    ink: 'text-green-ink',
    note: 'Ödeme alınır, sipariş kasadan düşer.',
    warning: DELIVERED_NOTICE,
  },
  {
    status: Status.Failed,
    ink: 'text-red-ink',
    warning: 'Sipariş başarısız olarak işaretlenecek. Hakediş varsa geri alınacaktır.',
  },
  {
    status: Status.Returned,
    ink: 'text-gray-ink',
    warning: 'Sipariş iade olarak işaretlenecek. Hakediş varsa geri alınacaktır.',
  },
]

export const statusLabel = ({ status }: StatusStep) => COURIER_ORDER_STATUS_LABELS[status]
