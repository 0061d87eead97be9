import type { CourierOrder } from '@/services/api/courierOrders'
import { CourierOrderStatus, ExternalPlatform, OrderPaymentStatus } from '@/services/enums/courier'
import { OnlinePaymentStatus } from '@/services/enums/payments'
import { formatLira, toKurus } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { joined } from '@/utils/text'

/** The refund of an online payment when its order is cancelled, rejected or returned. */
interface OnlineRefundInfo {
  /** In lira. */
  amount: number
  /** The account that took the payment: the platform's, which refunds automatically, or the business's own. */
  path: 'marketplace' | 'merchant' | 'unknown'
  isTestPayment: boolean
}

const ACTION_PHRASES = {
  cancel: 'İptal ettiğinizde',
  reject: 'Reddettiğinizde',
  fail: 'Başarısız olarak işaretlediğinizde',
  return: 'İade olarak işaretlediğinizde',
  return_approve: 'İadeyi onayladığınızda',
}

type RefundAction = keyof typeof ACTION_PHRASES

interface OnlineOrder {
  onlinePaymentStatus?: OnlinePaymentStatus | null
  totalAmount: number
  isTestPayment?: boolean
}

/** For an order that was paid online through the platform. Null if nothing has to be refunded. */
export const onlinePaymentRefundInfo = (order: OnlineOrder): OnlineRefundInfo | null =>
  order.onlinePaymentStatus === OnlinePaymentStatus.Paid && toKurus(order.totalAmount) > 0
    ? { amount: order.totalAmount, path: 'marketplace', isTestPayment: order.isTestPayment === true }
    : null

/** Older servers don't say through whose account a package order was paid. */
function refundPath(order: CourierOrder): OnlineRefundInfo['path'] | null {
  const { onlinePaymentRoute, isMarketplacePayment, externalPlatform, collectedAt } = order
  if (onlinePaymentRoute === 'marketplace') return 'marketplace'
  if (onlinePaymentRoute === 'tenant') return 'merchant'
  if (typeof isMarketplacePayment === 'boolean') return isMarketplacePayment ? 'marketplace' : 'merchant'
  if ('onlinePaymentRoute' in order || 'isMarketplacePayment' in order) return null
  return externalPlatform === ExternalPlatform.PublicChannel && !collectedAt ? 'unknown' : null
}

function courierOrderRefundInfo(order: CourierOrder): OnlineRefundInfo | null {
  const amount = finiteOrZero(order.totalAmount)
  const path = refundPath(order)
  if (order.paymentStatus !== OrderPaymentStatus.Paid || toKurus(amount) <= 0 || !path) return null
  return { amount, path, isTestPayment: order.isTestPayment === true }
}

/** For the confirmation of an action. Undefined if no money goes back. */
export function refundEffectText(refund: OnlineRefundInfo | null, action: RefundAction): string | undefined {
  if (!refund) return
  const phrase = ACTION_PHRASES[action]
  const amount = formatLira(refund.amount)
  if (refund.isTestPayment)
    return `Bu sipariş PayTR TEST modunda ödendi (gerçek tahsilat yok). ${phrase} müşteriye para iadesi yapılmaz; test ödemesi otomatik kapatılır.`
  switch (refund.path) {
    case 'marketplace':
      return `Bu sipariş online ödendi. ${phrase} ${amount} müşteriye PayTR üzerinden OTOMATİK iade edilir; PayTR işlem ücreti hakedişinizden düşülür. Tutar size aktarıldıysa sonraki aktarımınızdan mahsup edilir.`
    case 'merchant':
      return `Bu sipariş kendi PayTR hesabınızla online ödendi. ${phrase} tutar müşteriye otomatik iade EDİLMEZ: ${amount} iadeyi kendi PayTR panelinizden yapmalısınız.`
    case 'unknown':
      return `Bu sipariş online ödendi. ${phrase}: ödeme platformun PayTR pazaryeri hesabıyla alındıysa ${amount} müşteriye PayTR üzerinden OTOMATİK iade edilir, PayTR işlem ücreti hakedişinizden düşülür (tutar size aktarıldıysa sonraki aktarımınızdan mahsup edilir); kendi PayTR hesabınızla alındıysa iadeyi kendi PayTR panelinizden yapmalısınız.`
  }
}

const STATUS_ACTIONS: Partial<Record<CourierOrderStatus, RefundAction>> = {
  [CourierOrderStatus.Cancelled]: 'cancel',
  [CourierOrderStatus.Failed]: 'fail',
  [CourierOrderStatus.Returned]: 'return',
}

/** Tells how a package order's customer gets the money back when the order ends in this status. */
export function courierOrderRefundNotice(order: CourierOrder, status: CourierOrderStatus) {
  const action = STATUS_ACTIONS[status]
  return action && refundEffectText(courierOrderRefundInfo(order), action)
}

const isInKitchen = ({ status, kitchenDocumentId }: CourierOrder) =>
  Boolean(kitchenDocumentId) && status < CourierOrderStatus.PickedUp

/** For the question before a package order is cancelled: it leaves the kitchen's screen, but not its paper ticket. */
export const cancellationNotice = (order: CourierOrder) =>
  joined(
    '\n\n',
    isInKitchen(order) && 'Sipariş mutfakta; iptal ederseniz mutfağa haber verin.',
    courierOrderRefundNotice(order, CourierOrderStatus.Cancelled),
  )

export const appendNotice = (message: string, notice?: string) => (notice ? `${message}\n\n${notice}` : message)
