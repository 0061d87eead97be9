/**
 * Converts call durations in both directions: seconds to text for display, and the texts of two
 * fields to seconds.
 */
const LONGEST_CALL_SECONDS = 10 * 60 * 60

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** 65 as "1:05", 3725 as "1:02:05". */
export function formatCallDuration(seconds: number | null | undefined): string {
  if (typeof seconds !== 'number' || !Number.isFinite(seconds) || seconds < 0) return '-'
  const whole = Math.floor(seconds)
  const [hours, minutes, rest] = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60, twoDigits(whole % 60)]
  return hours > 0 ? `${hours}:${twoDigits(minutes)}:${rest}` : `${minutes}:${rest}`
}

/** Total seconds of two fields. Undefined if both are empty, null if they contain no valid duration. */
export function parseCallDuration(minutesText: string, secondsText: string): number | null | undefined {
  const texts = [minutesText.trim(), secondsText.trim()]
  if (texts.every(text => !text)) return
  if (texts.some(text => !/^\d*$/.test(text))) return null
  // One empty field counts as 0, so "2" minutes without seconds give 120.
  const [minutes = 0, seconds = 0] = texts.map(Number)
  const total = minutes * 60 + seconds
  // "1" and "75" give null, not 135. Exactly 600 minutes are still accepted, one second more is
  // not.
  return seconds < 60 && total <= LONGEST_CALL_SECONDS ? total : null
}
