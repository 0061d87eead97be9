/*
 * Turns a server timestamp into a short Turkish text telling how long ago it was.
 */
import { agoText } from '@/features/courier/location'
import { parseServerTimestamp } from '@/utils/dates'

const MINUTE_MS = 60_000

/** "5 dk önce"; "" if the text is no time. */
export function relativeCheckTime(text: string | null | undefined, now = new Date()): string {
  const time = parseServerTimestamp(text)
  if (!time) return ''
  // Rounds down: 5 min 40 s counts as 5, and 59 s as 0, which reads "az önce". So does a time
  // slightly ahead of this clock, whose difference is negative.
  const minutes = Math.floor((now.getTime() - time.getTime()) / MINUTE_MS)
  return minutes < 1 ? 'az önce' : agoText(minutes)
}
