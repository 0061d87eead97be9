import { OnlinePaymentStatus } from '@/services/enums/payments'
import { formatLira, toKurus } from '@/utils/money'

/** What happens to the money of a customer who paid by card, when the order comes to nothing. */
interface OnlineRefund {
  /** In lira. */
  amount: number
  isTestPayment: boolean
}

const ACTION_PHRASES = {
  cancel: 'İptal ettiğinizde',
  reject: 'Reddettiğinizde',
  fail: 'Başarısız olarak işaretlediğinizde',
  return: 'İade olarak işaretlediğinizde',
  return_approve: 'İadeyi onayladığınızda',
}

interface OnlineOrder {
  onlinePaymentStatus?: OnlinePaymentStatus | null
  totalAmount: number
  isTestPayment?: boolean
}

/** Of an order that was paid online through the platform. */
export const onlinePaymentRefundInfo = (order: OnlineOrder): OnlineRefund | null =>
  order.onlinePaymentStatus === OnlinePaymentStatus.Paid && toKurus(order.totalAmount) > 0
    ? { amount: order.totalAmount, isTestPayment: order.isTestPayment === true }
    : null

/** For the question before an action; nothing where no money goes back. */
export function refundEffectText(refund: OnlineRefund | null, action: keyof typeof ACTION_PHRASES): string | undefined {
  if (!refund) return
  const phrase = ACTION_PHRASES[action]
  if (refund.isTestPayment)
    return `Bu sipariş PayTR TEST modunda ödendi (gerçek tahsilat yok). ${phrase} müşteriye para iadesi yapılmaz; test ödemesi otomatik kapatılır.`
  return `Bu sipariş online ödendi. ${phrase} ${formatLira(refund.amount)} müşteriye PayTR üzerinden OTOMATİK iade edilir; PayTR işlem ücreti hakedişinizden düşülür. Tutar size aktarıldıysa sonraki aktarımınızdan mahsup edilir.`
}

export const appendNotice = (message: string, notice?: string) => (notice ? `${message}\n\n${notice}` : message)
