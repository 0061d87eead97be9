import { formatTime, SHORT_MONTH_NAMES } from './dates'

// A day is a text, "YYYY-MM-DD", as date fields and the server write it. Never cut it out of a UTC time: between 00:00
// and 03:00 in Turkey that is yesterday.

export interface DayRange {
  startDate: string
  endDate: string
}

export const toLocalIsoDate = (date: Date) => formatTime(date, 'yyyy-MM-dd', { missing: '' })

/** Midnight of the day that is `days` after `date`, or before it if `days` is negative. */
export const addLocalDays = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)

const dayRange = (start: Date, end: Date): DayRange => ({
  startDate: toLocalIsoDate(start),
  endDate: toLocalIsoDate(end),
})

/** Options of a year field, from four years before `year` to the year after it. */
export const yearsAround = (year: number) =>
  Array.from({ length: 6 }, (_, index) => String(year - 4 + index)).map(text => ({ value: text, label: text }))

const DAY_MS = 24 * 60 * 60_000

/** Counts calendar days: 0 for the same day, negative if `to` is earlier, NaN for an invalid day. */
export const daysBetween = (from: string, to: string) =>
  Math.round((Date.parse(to.slice(0, 10)) - Date.parse(from.slice(0, 10))) / DAY_MS)

/** Every day of a span, the first and the last included. */
export function eachDay({ from, to }: { from: string; to: string }): string[] {
  const first = new Date(`${from}T00:00`)
  return Array.from({ length: daysBetween(from, to) + 1 }, (_, index) => toLocalIsoDate(addLocalDays(first, index)))
}

/** The last `days` days, including today. */
export const lastDaysRange = (days: number, now: Date) => dayRange(addLocalDays(now, 1 - Math.max(1, days)), now)

export const monthToDateRange = (now = new Date()) => dayRange(new Date(now.getFullYear(), now.getMonth(), 1), now)

/** `month` counts from 0, except in `numberedMonthOf`. */
export interface Month {
  year: number
  month: number
}
export const monthOf = (date: Date): Month => ({ year: date.getFullYear(), month: date.getMonth() })

/** The month that a calendar shows, with its chosen day. */
export const monthAndDayOf = (date: Date) => ({ ...monthOf(date), day: toLocalIsoDate(date) })

/** `month` counts from 1, as in select fields and requests. */
export const numberedMonthOf = (date: Date): Month => ({ year: date.getFullYear(), month: date.getMonth() + 1 })

export const monthRange = (year: number, month: number) =>
  dayRange(new Date(year, month, 1), new Date(year, month + 1, 0))

export interface CalendarDay {
  date: string
  day: number
}

/** A month in whole weeks from Monday; cells outside the month are null. */
export function monthCalendarCells(year: number, month: number): (CalendarDay | null)[] {
  const daysBefore = (new Date(year, month, 1).getDay() + 6) % 7
  const daysInMonth = new Date(year, month + 1, 0).getDate()
  return Array.from({ length: Math.ceil((daysBefore + daysInMonth) / 7) * 7 }, (_, index) => {
    const day = index - daysBefore + 1
    return day >= 1 && day <= daysInMonth ? { date: toLocalIsoDate(new Date(year, month, day)), day } : null
  })
}

interface DateParts {
  year: number
  month: number
  day: number
}

/** Null for a day that doesn't exist, such as 30 February. Months count from 1. */
export function parseDateParts(text: string | null | undefined): DateParts | null {
  const [, year = 0, month = 0, day = 0] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(text?.trim() ?? '')?.map(Number) ?? []
  const date = new Date(Date.UTC(year, month - 1, day))
  return day > 0 && date.getUTCMonth() === month - 1 && date.getUTCDate() === day ? { year, month, day } : null
}

type Edge = 'start' | 'end'

function dayEdgeIso(day: string, edge: Edge, zone: '' | '+03:00'): string | undefined {
  if (!parseDateParts(day)) return
  return new Date(`${day.trim()}T${edge === 'start' ? '00:00:00.000' : '23:59:59.999'}${zone}`).toISOString()
}

/** The first millisecond of a day in the computer's time zone, as UTC; undefined for an invalid day. */
export const localDayStartIso = (day: string) => dayEdgeIso(day, 'start', '')
/** The last millisecond of a day in the computer's time zone, as UTC; undefined for an invalid day. */
export const localDayEndIso = (day: string) => dayEdgeIso(day, 'end', '')

/** The first or last millisecond of a day in Turkey, whatever the computer's zone; undefined for an invalid day. */
export const turkeyDayBoundaryIso = (day: string, edge: Edge) => dayEdgeIso(day, edge, '+03:00')

/** The day whose books are being closed, in UTC on purpose: until 03:00 in Turkey that is the day before. */
export const closingDayOf = (moment: Date) => moment.toISOString().slice(0, 10)

/** The day on which a moment falls in Turkey, whatever the computer's time zone; "" for an invalid time. */
export const turkeyDayOf = (moment: string | Date | null | undefined) =>
  formatTime(moment, 'yyyy-MM-dd', { zone: 'turkey', missing: '' })

/** A moment's day in Turkey, as "05.03.2026" unless another pattern is given. Also takes a plain day. */
export const formatTurkeyDay = (moment: string | null | undefined, pattern = 'dd.MM.yyyy') =>
  formatTime(moment, pattern, { zone: 'turkey' })

/** The last `days` days in Turkey, including today there. */
export const lastTurkeyDays = (days: number, now = new Date()): DayRange => ({
  startDate: turkeyDayOf(new Date(now.getTime() - (days - 1) * DAY_MS)),
  endDate: turkeyDayOf(now),
})

/**
 * The midnight in Turkey at which a day begins or, with `asExclusiveEnd`, ends: for endpoints that exclude the end of a
 * period. Undefined for an invalid day.
 */
export function istanbulDayBoundary(day: string, asExclusiveEnd = false): string | undefined {
  if (!parseDateParts(day)) return
  const boundary = new Date(Date.parse(day) + (asExclusiveEnd ? DAY_MS : 0))
  return `${boundary.toISOString().slice(0, 10)}T00:00:00+03:00`
}

/** A guest's stay covers its nights: the day of departure is free again. */
export function stayCoversDate(stay: { checkInDate?: string | null; checkOutDate?: string | null }, date: string) {
  const [from, to] = [stay.checkInDate?.slice(0, 10), stay.checkOutDate?.slice(0, 10)]
  return Boolean(from && to && from <= date && date < to)
}

/** "2026-03-05…" as "05.03.2026", read as text: no zone can move the day. */
export function formatIsoDateDotted(text: string | null | undefined, missing = '-'): string {
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)/.exec(text ?? '') ?? []
  return year ? `${day}.${month}.${year}` : missing
}

/** "2026-03-05…" as "5 Mar". */
export function formatDayShortMonth(text: string | null | undefined): string {
  const [, month, day] = /^\d{4}-(\d\d)-(\d\d)/.exec(text ?? '') ?? []
  const name = SHORT_MONTH_NAMES[Number(month) - 1]
  return name ? `${Number(day)} ${name}` : '-'
}

/** "9:05:00" as "09:05". */
export function formatHourMinute(text: string | null | undefined): string {
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)/.exec(text ?? '') ?? []
  return hours ? `${hours.padStart(2, '0')}:${minutes}` : ''
}

/** A local day in a pattern of `formatTime`: "5 Mart 2026, Perşembe". An invalid day is returned unchanged. */
export const formatDay = (text: string, pattern = 'd MMMM yyyy, EEEE') =>
  formatTime(new Date(`${text.slice(0, 10)}T00:00`), pattern, { missing: text })

/** "09:30:00" as minutes since midnight; undefined for an invalid time. */
export function minutesOfDay(text: string | null | undefined): number | undefined {
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)/.exec(text ?? '') ?? []
  return hours ? Number(hours) * 60 + Number(minutes) : undefined
}

/** 570 as "09:30". */
export const hourMinuteOf = (minutes: number) =>
  `${String(Math.floor(minutes / 60)).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}`
