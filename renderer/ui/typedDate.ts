import { parseDateParts } from '@/utils/days'

const DAY = /^(\d\d?)[.,/-]([01]?\d)(?:[.,/-]([1-9]\d{0,3}))?\D?$/
const TIME = /^(2[0-3]|[01]?\d)\D([0-5]?\d)$/

const twoDigits = (part: string | number) => String(part).padStart(2, '0')

function readDay(keys: string, before: string): string | undefined {
  const [, day = '', month = '', year = before.slice(0, 4)] = DAY.exec(keys) ?? []
  // The browser reads "01.13." as 1 December too.
  const text = [year.padStart(before ? 4 : 0, '0'), twoDigits(Math.min(Number(month), 12)), twoDigits(day)].join('-')
  return parseDateParts(text) ? text : undefined
}

function readTime(keys: string): string | undefined {
  const [, hour, minute] = TIME.exec(keys) ?? []
  return hour && minute && `${twoDigits(hour)}:${twoDigits(minute)}`
}

/**
 * The value that typed digits and separators mean in Turkey. The browser ignores the separators, and reads "1.12.2026" as
 * 11 February. Undefined for keys that mean no existing date.
 *
 * Missing parts come from `before`, the field's value before the keys; without it, only a whole date counts. `shown` is
 * the browser's reading of the keys.
 */
export function readTypedDate(type: string, keys: string, before = '', shown = ''): string | undefined {
  if (type === 'date') return readDay(keys, before)
  if (type === 'time') return readTime(keys)
  if (type !== 'datetime-local') return
  const [, typedDay = keys, typedTime] = /^(.+\D\d{4})\D?(\d.*)$/.exec(keys) ?? []
  const [dayBefore = '', timeBefore] = before.split('T')
  // Keys that left the day as it was, such as "9.10", were typed into the time.
  const day = readDay(typedDay, shown.startsWith(dayBefore) ? '' : dayBefore)
  const time = typedTime ? (readTime(typedTime) ?? shown.slice(11)) : timeBefore
  return day && time ? `${day}T${time}` : undefined
}
