import { CUSTOMER_PAGE_SIZE, type PhoneSource } from '@/services/api/courierReports'
import { formatTime } from '@/utils/dates'
import { formatInteger, readNumber } from '@/utils/numbers'
import { pageCount } from './reportUrl'

export const customerDisplayName = (name: string | null | undefined) => name?.trim() || 'İsimsiz müşteri'

/** "05.03.2026" */
export const formatOrderDay = (text: string | null | undefined) => formatTime(text, 'dd.MM.yyyy', { missing: '—' })
export const formatOrderTime = (text: string | null | undefined) =>
  formatTime(text, 'dd.MM.yyyy HH:mm', { missing: '—' })

const PHONE_MASK_PATTERN = /[*•xX]/

/**
 * The phone number as the server sends it. Platforms mask a part of it, or send a number that only works during the
 * delivery.
 */
export function shownPhone({ phone, phoneMasked }: PhoneSource): { text: string; isMasked: boolean } | null {
  const text = phone?.trim()
  return text ? { text, isMasked: phoneMasked === true || PHONE_MASK_PATTERN.test(text) } : null
}

export function unidentifiedOrdersText(count: unknown): string | null {
  const orders = Math.trunc(readNumber(count) ?? 0)
  return orders > 0 ? `${formatInteger(orders)} sipariş müşteri bilgisi olmadan geldi` : null
}

/** How often a customer orders. Takes the average number of days between two orders. */
export function orderFrequencyText(averageDays: unknown): string | null {
  const days = readNumber(averageDays)
  if (days === undefined || days < 0) return null
  const whole = Math.round(days)
  return whole <= 1 ? 'Ortalama her gün' : `Ortalama ${formatInteger(whole)} günde bir`
}

/** "26–30 / 30 müşteri" */
export function pageLabel(page: number, total: number): string {
  if (total <= 0) return '0 müşteri'
  const first = (Math.min(page, pageCount(total)) - 1) * CUSTOMER_PAGE_SIZE + 1
  const last = Math.min(first + CUSTOMER_PAGE_SIZE - 1, total)
  return `${formatInteger(first)}–${formatInteger(last)} / ${formatInteger(total)} müşteri`
}
