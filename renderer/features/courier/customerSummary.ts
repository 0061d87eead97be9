/*
 * Turns the server's summary of a customer into a short sentence for an order, and timestamps into
 * relative Turkish phrases. The sentence depends on the order's place among the customer's orders:
 * below 1 it counts as cancelled, 1 is a new customer, anything higher a returning one.
 */
import type { OrderCustomerSummary } from '@/services/api/courierOrders'
import { formatTime, parseServerTimestamp } from '@/utils/dates'
import { formatInteger, readNumber } from '@/utils/numbers'
import { joined } from '@/utils/text'

const MINUTE_MS = 60_000
const DAY_MS = 24 * 60 * MINUTE_MS

const startOfDay = (time: Date) => new Date(time.getFullYear(), time.getMonth(), time.getDate()).getTime()

/** "az önce", "3 saat önce", "dün" … */
export function relativeTimeText(text: string | null | undefined, now = new Date()): string {
  const time = parseServerTimestamp(text)
  if (!time) return '—'
  // A time slightly in the future gives a negative number and so also reads "az önce".
  const minutes = Math.floor((now.getTime() - time.getTime()) / MINUTE_MS)
  if (minutes < 1) return 'az önce'
  if (minutes < 60) return `${minutes} dakika önce`
  // Local midnights may lie 23 or 25 hours apart.
  const days = Math.round((startOfDay(now) - startOfDay(time)) / DAY_MS)
  // From one hour on, the calendar day decides and not the hours. At 01:00, an order from 23:30 is
  // 90 minutes old but reads "dün", while at 00:15 it still reads "45 dakika önce".
  if (days < 1) return `${Math.floor(minutes / 60)} saat önce`
  if (days === 1) return 'dün'
  if (days < 7) return `${days} gün önce`
  // Rounded down, so 13 days are "1 hafta önce" and 45 days "1 ay önce".
  if (days < 30) return `${Math.floor(days / 7)} hafta önce`
  if (days < 365) return `${Math.floor(days / 30)} ay önce`
  return `${Math.floor(days / 365)} yıl önce`
}

interface CustomerSentence {
  kind: 'new' | 'returning' | 'cancelled' | 'unidentified'
  headline: string
  detail?: string
  warning?: string
}

export const SHARED_NUMBER_NOTICE = 'Bu numara farklı isimlerle görülüyor — platform/çağrı merkezi numarası olabilir'

/** Whether the customer of an order is new, in a sentence. */
export function orderCustomerSentence(summary: OrderCustomerSummary, now = new Date()): CustomerSentence {
  if (!summary.identified)
    return { kind: 'unidentified', headline: 'Müşteri tanınamadı (platform telefon paylaşmıyor)' }
  const warning = summary.possiblySharedNumber ? SHARED_NUMBER_NOTICE : undefined
  // A missing or unreadable number becomes 0 and so leads to the cancelled sentence.
  const place = Math.trunc(readNumber(summary.orderNumberForCustomer) ?? 0)
  const count = Math.trunc(readNumber(summary.totalOrderCount) ?? 0)
  const firstDay = formatTime(summary.firstOrderAt, 'dd.MM.yyyy', { missing: '' })
  // Becomes false without a date, which leaves this part out of the joined detail.
  const first = firstDay !== '' && `ilk sipariş ${firstDay}`
  if (place < 1)
    return {
      kind: 'cancelled',
      headline: 'İptal edilen sipariş',
      detail:
        count > 0
          ? joined(' · ', `müşterinin ${formatInteger(count)} geçerli siparişi var`, first)
          : 'müşterinin başka geçerli siparişi yok',
      warning,
    }
  if (place === 1) return { kind: 'new', headline: 'Yeni müşteri', detail: 'ilk siparişi', warning }
  const before = parseServerTimestamp(summary.previousOrderAt) !== null
  return {
    kind: 'returning',
    headline: 'Tekrar eden müşteri',
    detail: joined(
      ' · ',
      `bu ${formatInteger(place)}. siparişi`,
      first,
      before && `önceki sipariş ${relativeTimeText(summary.previousOrderAt, now)}`,
    ),
    warning,
  }
}
