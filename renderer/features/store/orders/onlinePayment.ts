import { OnlinePaymentStatus } from '@/services/enums/payments'
import type { BadgeTone } from '@/ui/ToneBadge'

const ONLINE_PAYMENT: Partial<Record<string, { label: string; tone: BadgeTone; description: string }>> = {
  [OnlinePaymentStatus.Awaited]: {
    label: 'Online Ödeme Bekleniyor',
    tone: 'amber',
    description:
      'Müşterinin kart ödemesi henüz alınmadı. Ödeme gelene kadar sipariş onaylanamaz, kargolanamaz ve teslim edilemez; süresi içinde ödenmezse otomatik iptal edilir.',
  },
  [OnlinePaymentStatus.Paid]: {
    label: 'Online Ödendi',
    tone: 'green',
    description: 'Kart ödemesi PayTR üzerinden alındı.',
  },
  [OnlinePaymentStatus.Expired]: {
    label: 'Ödeme Süresi Doldu',
    tone: 'red',
    description: 'Ödeme süresi içinde yapılmadığı için sipariş otomatik iptal edildi.',
  },
}

/** Undefined for an order without a card payment. */
export const onlinePaymentStatusInfo = (status: OnlinePaymentStatus | null | undefined) => ONLINE_PAYMENT[`${status}`]
