import { istanbulLocalToIso, toIstanbulLocalInput } from '@/utils/dates'

const MINUTE_MS = 60_000
const HALF_HOUR_MS = 30 * MINUTE_MS
const PAST_GRACE_MS = 5 * MINUTE_MS
const MOST_DAYS_AHEAD = 366

/** Two hours from now, rounded up to a full or half hour, as the text of a field in Turkish time. */
export const defaultCallbackDue = (now = new Date()) =>
  toIstanbulLocalInput(new Date(Math.ceil((now.getTime() + 4 * HALF_HOUR_MS) / HALF_HOUR_MS) * HALF_HOUR_MS))

/** Converts the text of a field in Turkish time, or returns the reason why a callback can't be due then. */
export function validateCallbackDue(text: string, now = new Date()): { dueAt: string } | { error: string } {
  if (!text.trim()) return { error: 'Tekrar arama için tarih ve saat seçin.' }
  const dueAt = istanbulLocalToIso(text)
  if (!dueAt) return { error: 'Tekrar arama tarihi geçersiz.' }
  const wait = Date.parse(dueAt) - now.getTime()
  if (wait < -PAST_GRACE_MS) return { error: 'Tekrar arama zamanı geçmişte olamaz.' }
  if (wait > MOST_DAYS_AHEAD * 24 * 60 * MINUTE_MS)
    return { error: `Tekrar arama en fazla ${MOST_DAYS_AHEAD} gün sonrasına planlanabilir.` }
  return { dueAt }
}
