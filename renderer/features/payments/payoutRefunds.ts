import type { BadgeTone } from '@/ui/ToneBadge'
import { formatLira, toKurus } from '@/utils/money'

/** Statuses of a payment that the platform took for the business. */
const TRANSFERRED = 4
const REFUND_REQUIRED = 8
const REFUNDED = 9

interface MarketplacePayment {
  /** All amounts are in lira. */
  amount: number
  refunded?: number | null
  pendingRefundAmount?: number | null
  fee?: number | null
  feeOnRefundDebt?: number | null
  status: number
  refundStatus?: string | null
  isTestPayment?: boolean
}

export const TEST_PAYMENT_TEXT = 'TEST ÖDEMESİ — gerçek tahsilat yok'

interface Note {
  text: string
  tone: BadgeTone
}

const FEE_LABEL = 'İade edilen ödemenin PayTR ücreti'
const NO_FEE_CASES = 'kabul / onay öncesi müşteri iptali, mükerrer ödeme ve kapalı siparişe geç ödemede borç yazılmaz'

const lira = (kurus: number) => formatLira(kurus / 100)

function refundBadge(payment: MarketplacePayment, hasRefundData: boolean): Note | undefined {
  const { status, refundStatus } = payment
  const [amount, refunded] = [toKurus(payment.amount), toKurus(payment.refunded)]
  const isTransferred = status === TRANSFERRED
  const underWay: Note = { text: 'İade işleniyor', tone: 'orange' }
  const afterTransfer: Note = { text: 'Aktarım sonrası iade', tone: 'orange' }
  const partial: Note = { text: 'Kısmi iade', tone: 'blue' }
  if (!hasRefundData) {
    if (status === REFUND_REQUIRED) return underWay
    if (status === REFUNDED || refunded <= 0) return
    if (refunded < amount) return partial
    return isTransferred ? afterTransfer : undefined
  }
  if (refundStatus === 'pending') return underWay
  if (refundStatus === 'action_required') return { text: 'İade gecikti — platform inceliyor', tone: 'red' }
  if (refundStatus !== 'refunded' && refundStatus !== 'partially_refunded') return
  if (isTransferred) return afterTransfer
  if (refundStatus === 'partially_refunded') return partial
  return status === REFUNDED ? undefined : { text: 'İade edildi', tone: 'gray' }
}

function feeNote({ status, fee, feeOnRefundDebt, isTestPayment }: MarketplacePayment): Note | undefined {
  if (isTestPayment) return
  if (typeof feeOnRefundDebt === 'number')
    return feeOnRefundDebt > 0
      ? { text: `${FEE_LABEL}: −${formatLira(feeOnRefundDebt)} (borç; sonraki aktarımdan düşülür)`, tone: 'red' }
      : undefined
  if (status !== REFUND_REQUIRED && status !== REFUNDED) return
  if (fee == null)
    return {
      text: `${FEE_LABEL} henüz netleşmedi; borç yazılırsa sonraki aktarımınızdan düşülür (${NO_FEE_CASES}).`,
      tone: 'gray',
    }
  return toKurus(fee) > 0
    ? {
        text: `${FEE_LABEL}: ${formatLira(fee)} — satıcıya borç yazıldıysa sonraki aktarımınızdan düşülür (${NO_FEE_CASES}).`,
        tone: 'orange',
      }
    : undefined
}

/** Refunds of a payment that the platform took: those that were made, and those that are outstanding. */
export function marketplacePaymentRefundView(payment: MarketplacePayment): { badge?: Note; lines: Note[] } {
  const { status, pendingRefundAmount } = payment
  const hasRefundData = 'refundStatus' in payment || 'pendingRefundAmount' in payment
  const refunded = toKurus(payment.refunded)
  const open = Math.max(0, toKurus(payment.amount) - refunded)
  const isTransferred = status === TRANSFERRED
  const isOpen = !hasRefundData && status === REFUND_REQUIRED
  const pending = Math.max(0, toKurus(pendingRefundAmount)) || (isOpen ? open : 0)
  const lines: (Note | undefined)[] = [
    pending > 0
      ? {
          text: `Müşteriye iade bekleyen: ${lira(pending)} (PayTR üzerinden otomatik)${isTransferred ? ' — tutar size aktarıldığı için sonraki aktarımınızdan mahsup edilir' : ''}`,
          tone: 'orange',
        }
      : undefined,
    refunded > 0
      ? isTransferred
        ? {
            text: `Aktarım sonrası müşteriye iade: ${lira(refunded)} — sonraki aktarımınızdan mahsup edilir`,
            tone: 'red',
          }
        : { text: `Müşteriye iade edilen: ${lira(refunded)}`, tone: 'gray' }
      : undefined,
    feeNote(payment),
  ]
  return { badge: refundBadge(payment, hasRefundData), lines: lines.filter(line => line !== undefined) }
}
