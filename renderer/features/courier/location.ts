import { parseServerTimestamp } from '@/utils/dates'

const MINUTE_MS = 60_000
export const LOCATION_STALE_MINUTES = 5

/** Undefined if the courier's phone has never sent a position. */
function locationAgeMs(text: string | null | undefined, now: Date) {
  const time = parseServerTimestamp(text)
  return time ? Math.max(0, now.getTime() - time.getTime()) : undefined
}

/** Whether the courier is probably somewhere else by now. */
export function isLocationStale(text: string | null | undefined, now = new Date()): boolean {
  const age = locationAgeMs(text, now)
  return age === undefined || age > LOCATION_STALE_MINUTES * MINUTE_MS
}

/** "5 dk önce", "3 sa önce", "2 gün önce" */
export function agoText(minutes: number): string {
  if (minutes < 60) return `${minutes} dk önce`
  const hours = Math.floor(minutes / 60)
  return hours < 24 ? `${hours} sa önce` : `${Math.floor(hours / 24)} gün önce`
}

export function locationAgeText(text: string | null | undefined, now = new Date()): string {
  const age = locationAgeMs(text, now)
  if (age === undefined) return 'konum yok'
  if (age < 45_000) return 'az önce'
  return agoText(Math.max(1, Math.floor(age / MINUTE_MS)))
}
