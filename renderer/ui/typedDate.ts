import { addLocalDays, daysBetween, hourMinuteOf, minutesOfDay, parseDateParts, toLocalIsoDate } from '@/utils/days'

export type DateType = 'date' | 'datetime-local' | 'time'

/** The days that a field expects: past ones, coming ones as in bookings and due dates, or both as in a calendar. */
export type DateLooks = 'back' | 'ahead' | 'both'

/** "1", "1.12", "1.12.26" and "1.12.2026", also without the points. */
const DAY = /^(\d\d?)(?:[.,/-](\d\d?)(?:[.,/-](\d\d|[1-9]\d{3})?)?)?$/
const DAY_DIGITS = /^(\d\d)(\d\d)(\d\d|[1-9]\d{3})?$/
/** "9", "9:05", "9.05", "905" and "0905". */
const TIME = /^(2[0-3]|[01]?\d)(?:[.,:]?([0-5]\d))?$/
/** The blank may be missing after a year of four digits. */
const DAY_AND_TIME = /^(\d{8}|\d\d?\D\d\d?\D\d{4}|[^\sT:]+(?=[\sT]|$))?[\sT]*(.*)$/

/** Bookings are entered at most this late. */
const MONTH_DAYS = 31
const QUARTER_DAYS = 92
const HALF_YEAR_DAYS = 183

/** How far before and after the field's date a day typed without a year is of the same year. */
const SAME_YEAR_DAYS: Record<DateLooks, [number, number]> = {
  back: [HALF_YEAR_DAYS, HALF_YEAR_DAYS],
  ahead: [MONTH_DAYS, MONTH_DAYS],
  // In December, "12.7" in a calendar may be the day of a new visit.
  both: [QUARTER_DAYS, HALF_YEAR_DAYS],
}

const twoDigits = (part: string) => part.padStart(2, '0')

/** The latest year with these two last digits that is at most 20 years ahead. */
function fullYear(digits: string, now: Date) {
  const latest = now.getFullYear() + 20
  return String(latest - ((latest - Number(digits)) % 100))
}

function readDay(text: string, before: string, looks: DateLooks | undefined, now: Date): string | undefined {
  if (parseDateParts(text)) return text
  const today = toLocalIsoDate(now)
  const start = before || today
  const [year = '', month = ''] = start.split('-')
  const [, typedDay = '', typedMonth = month, typedYear] = DAY.exec(text) ?? DAY_DIGITS.exec(text) ?? []
  const inYear = (wanted: string | number) => [wanted, twoDigits(typedMonth), twoDigits(typedDay)].join('-')
  const day = inYear(typedYear?.length === 2 ? fullYear(typedYear, now) : (typedYear ?? year))
  if (!parseDateParts(day)) return
  const ahead = daysBetween(start, day)
  const [past, coming] = SAME_YEAR_DAYS[looks ?? 'back']
  if (typedYear || (ahead >= -past && ahead <= coming)) return day
  const yearEarlier = inYear(Number(year) - 1)
  const yearLater = inYear(Number(year) + 1)
  const isNear = (date: string) => Math.abs(daysBetween(start, date)) <= QUARTER_DAYS
  const isLongPast = (date: string) => daysBetween(date, today) > MONTH_DAYS
  let meant: string | undefined
  // In January, "1.1" typed over a day of December may mean either year.
  if (looks === 'back' && ahead < 0 && yearLater > today) meant = day
  if (looks === 'both') meant = [yearEarlier, yearLater].find(isNear)
  // In January, "28.12" may mean either year: a booking may be entered late.
  if (looks === 'ahead' && isLongPast(yearEarlier)) meant = ahead < 0 && isLongPast(day) ? yearLater : day
  return parseDateParts(meant) ? meant : `-${typedMonth}-${typedDay}`
}

function readTime(text: string): string | undefined {
  const [, hour, minute = '00'] = TIME.exec(text) ?? []
  return hour && `${twoDigits(hour)}:${minute}`
}

/**
 * Reads a date or time as people in Turkey write it. Returns it in ISO form, "" for an empty text, and undefined for one
 * that means no date. A missing day, month or year comes from `before`, the field's value before the typing, or else from
 * today. If that leads far away, another year may be meant: `looks` decides. If it can't, the date is returned without its
 * year, such as "-1-5" for "5.1": `lacksYear`. A missing time comes from `before` only.
 */
export function readTypedDate(
  type: DateType,
  text: string,
  before = '',
  looks?: DateLooks,
  now = new Date(),
): string | undefined {
  const typed = text.trim()
  if (!typed) return ''
  if (type === 'date') return readDay(typed, before, looks, now)
  if (type === 'time') return readTime(typed)
  const [dayBefore = '', timeBefore] = before.split('T')
  const [, typedDay, typedTime] = DAY_AND_TIME.exec(typed) ?? []
  const day = typedDay ? readDay(typedDay, dayBefore, looks, now) : dayBefore || toLocalIsoDate(now)
  const time = typedTime ? readTime(typedTime) : timeBefore
  return day && time ? `${day}T${time}` : undefined
}

export const lacksYear = (date = '') => date.startsWith('-')

/** The beginning of a date or time that is probably still being typed, such as "1.12.20" on the way to "1.12.2026". */
export const isUnfinished = (text: string) => /(^|\s)\d{1,3}$|(\d[.,/-]\d\d?[.,/-]|^\d{4})(19|20)$/.test(text)

/** Writes "2026-12-24T18:00" as "24.12.2026 18:00", without any seconds that a server sends, and "-1-5" as "5.1.". */
export const writeDate = (date: string) =>
  date
    .replace(/(:\d\d):.*/, '$1')
    .split('T')
    .map(part => part.split('-').reverse().join('.'))
    .join(' ')

/** Moves the day by one, or the time by a quarter of an hour. */
export const stepDate = (date: string, part: 'day' | 'time', direction: 1 | -1) =>
  part === 'day'
    ? date.replace(/^[\d-]+/, day => toLocalIsoDate(addLocalDays(new Date(`${day}T00:00`), direction)))
    : date.replace(/[\d:]+$/, time => hourMinuteOf(((minutesOfDay(time) ?? 0) + direction * 15 + 1440) % 1440))
