/*
 * Turns the order counts of one channel into a percentage of identified customers, a warning, a
 * colour class and a short breakdown. Both rates go through one helper, which yields null for a
 * channel without orders. The red tone and the first warning use the same threshold, so they
 * appear for the same rates.
 */
import type { ChannelQuality } from '@/services/api/courierReports'
import { formatNumber, positiveOrZero, readNumber, roundTo } from '@/utils/numbers'

/** Percent with one decimal. Null if the total is 0. */
function shareOf(part: unknown, total: unknown): number | null {
  const whole = readNumber(total) ?? 0
  // The part is capped at the total, so counts that disagree can't exceed 100: 12 of 10 gives 100,
  // and 1 of 3 gives 33.3.
  return whole > 0 ? roundTo((Math.min(positiveOrZero(part), whole) / whole) * 100, 1) : null
}

export const identifiedRate = ({ identifiedOrderCount, orderCount }: ChannelQuality) =>
  shareOf(identifiedOrderCount, orderCount)

const POOR_PERCENT = 50

/** Explains why many of a channel's customers aren't identified, and what the business can do about it. */
export function channelWarning(row: ChannelQuality): string | null {
  const rate = identifiedRate(row)
  if (rate === null) return null
  if (rate < POOR_PERCENT)
    return row.channel === 'manual'
      ? 'Elle açılan siparişlerin çoğunda telefon yazılmamış; telefon yazarsanız müşteri tanınır.'
      : 'Bu kanaldan gelen siparişlerin çoğunda müşteri bilgisi yok; bu siparişler bir müşteriye bağlanamıyor.'
  // Reached only if at least half of the orders are identified. With 10 orders, 8 identified, 2 by
  // phone and 6 by platform ID, the rate is 80 but the phone share 20, so the hint about hidden
  // numbers is returned.
  const byPhone = shareOf(row.phoneIdentifiedCount, row.orderCount) ?? 0
  return byPhone < POOR_PERCENT && positiveOrZero(row.platformIdIdentifiedCount) > 0
    ? 'Bu platform telefonu gizliyor; müşteriler platform kimliğiyle eşleşiyor.'
    : null
}

export const rateTone = (rate: number | null) => {
  if (rate === null) return 'bg-gray'
  if (rate >= 80) return 'bg-green'
  return rate >= POOR_PERCENT ? 'bg-amber' : 'bg-red'
}

/** How a channel's customers were identified: "Telefon 5 · Platform kimliği 3 · Hesap 2". */
export function identificationBreakdownText(row: ChannelQuality): string {
  const count = (value: unknown) => Math.trunc(positiveOrZero(value))
  const [phone, platform] = [count(row.phoneIdentifiedCount), count(row.platformIdIdentifiedCount)]
  // What neither phone nor platform ID explains is counted as account: 10 identified, 5 and 3
  // leave 2. The lower limit of 0 covers counts that add up to more than the identified orders.
  const account = Math.max(0, count(row.identifiedOrderCount) - phone - platform)
  const parts = Object.entries({ Telefon: phone, 'Platform kimliği': platform, Hesap: account })
    .filter(([, number]) => number > 0)
    .map(([name, number]) => `${name} ${formatNumber(number)}`)
  return parts.join(' · ') || 'Tanınan sipariş yok'
}
