export const MONTH_NAMES = [
  'Ocak',
  'Şubat',
  'Mart',
  'Nisan',
  'Mayıs',
  'Haziran',
  'Temmuz',
  'Ağustos',
  'Eylül',
  'Ekim',
  'Kasım',
  'Aralık',
] as const

export const SHORT_MONTH_NAMES = MONTH_NAMES.map(name => name.slice(0, 3))

/** Monday first, as calendars show them. */
export const WEEKDAY_NAMES = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz'] as const

const LONG_WEEKDAY_NAMES = ['Pazartesi', 'Salı', 'Çarşamba', 'Perşembe', 'Cuma', 'Cumartesi', 'Pazar'] as const

const twoDigits = (number: number) => String(number).padStart(2, '0')

/** A server's time. Without a zone it is UTC. */
export function parseServerTimestamp(text: string | null | undefined): Date | null {
  if (!text) return null
  const time = new Date(/(z|[+-]\d\d:?\d\d)$/i.test(text) ? text : `${text}Z`)
  return Number.isNaN(time.getTime()) ? null : time
}

const TURKEY_UTC_OFFSET_MS = 3 * 60 * 60 * 1000

interface TimeFormat {
  /** Shown for a missing or unreadable time: "-" unless given. */
  missing?: string
  /** `turkey` is UTC+3, whatever the computer's time zone. */
  zone?: 'local' | 'turkey'
}

/**
 * Formats a server's time (or a `Date`) by a pattern such as "dd.MM.yyyy HH:mm". Its fields are dd, d, MM, MMM (short
 * month), MMMM, yyyy, yy, EEE (short weekday), EEEE, HH, mm and ss.
 */
export function formatTime(
  value: string | Date | null | undefined,
  pattern: string,
  { missing = '-', zone = 'local' }: TimeFormat = {},
): string {
  const time = value instanceof Date ? value : parseServerTimestamp(value)
  if (!time || Number.isNaN(time.getTime())) return missing
  // The fields of the shifted time are read in UTC, so the computer's own zone plays no part.
  const offset = zone === 'turkey' ? TURKEY_UTC_OFFSET_MS : -time.getTimezoneOffset() * 60_000
  const shown = new Date(time.getTime() + offset)
  const weekday = (shown.getUTCDay() + 6) % 7
  const year = String(shown.getUTCFullYear()).padStart(4, '0')
  const fields: Record<string, string | undefined> = {
    dd: twoDigits(shown.getUTCDate()),
    d: String(shown.getUTCDate()),
    MMMM: MONTH_NAMES[shown.getUTCMonth()],
    MMM: SHORT_MONTH_NAMES[shown.getUTCMonth()],
    MM: twoDigits(shown.getUTCMonth() + 1),
    yyyy: year,
    yy: year.slice(-2),
    EEE: WEEKDAY_NAMES[weekday],
    EEEE: LONG_WEEKDAY_NAMES[weekday],
    HH: twoDigits(shown.getUTCHours()),
    mm: twoDigits(shown.getUTCMinutes()),
    ss: twoDigits(shown.getUTCSeconds()),
  }
  return pattern.replace(/dd?|M{2,4}|yyyy|yy|E{3,4}|HH|mm|ss/g, field => fields[field] ?? field)
}

export const toTrDateTimeString = (text: string | null | undefined) => formatTime(text, 'dd.MM.yyyy HH:mm:ss')
/** Turkish time up to the minute, whatever the computer's time zone. */
export const formatIstanbulDateTime = (moment: string | Date | null | undefined) =>
  formatTime(moment, 'dd.MM.yyyy HH:mm', { zone: 'turkey' })
export const toTrDateString = (text: string | null | undefined) => formatTime(text, 'dd.MM.yyyy')

/** "2026-03-05T09:30" in Turkey as "2026-03-05T09:30:00+03:00"; undefined for an invalid time. */
export function istanbulLocalToIso(text: string): string | undefined {
  const [, minute = '', second = ':00'] = /^(\d{4}-\d\d-\d\dT\d\d:\d\d)(:\d\d)?$/.exec(text.trim()) ?? []
  const iso = `${minute}${second}`
  // The parser takes 31 April for 1 May, and 24:00 for the next day.
  const time = new Date(`${iso}Z`)
  if (Number.isNaN(time.getTime()) || time.toISOString().slice(0, 19) !== iso) return
  return `${iso}+03:00`
}

/** A moment as the value of a date and time field that means Turkish time. */
export const toIstanbulLocalInput = (moment: string | Date | null | undefined) =>
  formatTime(moment, 'yyyy-MM-ddTHH:mm', { zone: 'turkey', missing: '' })

/** A time as the value of a date and time field, in the computer's time zone. */
export const toDateTimeInput = (iso: string | null | undefined) => formatTime(iso, 'yyyy-MM-ddTHH:mm', { missing: '' })
/** The UTC time for the value of a date and time field; null if the field is empty. */
export function dateTimeInputToIso(text: string): string | null {
  const time = new Date(text)
  return Number.isNaN(time.getTime()) ? null : time.toISOString()
}

const MINUTE_MS = 60_000
const DAY_MINUTES = 24 * 60

/** "2 gün 3 sa", "5 sa 12 dk" or "12 dk"; undefined once the moment has come. */
export function formatTimeLeft(until: string | null | undefined, now = Date.now()): string | undefined {
  const leftMs = (parseServerTimestamp(until)?.getTime() ?? 0) - now
  if (leftMs <= 0) return
  const minutes = Math.floor(leftMs / MINUTE_MS)
  const days = Math.floor(minutes / DAY_MINUTES)
  const hours = Math.floor((minutes % DAY_MINUTES) / 60)
  if (days > 0) return `${days} gün ${hours} sa`
  return hours > 0 ? `${hours} sa ${minutes % 60} dk` : `${minutes} dk`
}

/** For lists of conversations: the time if it is today, the weekday within the last seven days, otherwise the date. */
export function formatLastMessageTime(value: string | null | undefined, now = new Date()): string {
  const time = parseServerTimestamp(value)
  if (!time) return ''
  const isToday = formatTime(time, 'yyyy-MM-dd') === formatTime(now, 'yyyy-MM-dd')
  const isThisWeek = Math.abs(now.getTime() - time.getTime()) < 7 * DAY_MINUTES * MINUTE_MS
  return formatTime(time, isToday ? 'HH:mm' : isThisWeek ? 'EEE' : 'dd.MM')
}
