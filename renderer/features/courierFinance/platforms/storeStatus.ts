import { parseServerTimestamp } from '@/utils/dates'

const MINUTE_MS = 60_000

/** "5 dk önce"; nothing for what is no time. */
export function relativeCheckTime(text: string | null | undefined, now = new Date()): string {
  const time = parseServerTimestamp(text)
  if (!time) return ''
  const minutes = Math.floor((now.getTime() - time.getTime()) / MINUTE_MS)
  if (minutes < 1) return 'az önce'
  if (minutes < 60) return `${minutes} dk önce`
  const hours = Math.floor(minutes / 60)
  return hours < 24 ? `${hours} sa önce` : `${Math.floor(hours / 24)} gün önce`
}
