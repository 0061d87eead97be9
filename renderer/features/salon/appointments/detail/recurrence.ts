/*
 * Plans repeats of an appointment as plain lists and checks them before they are sent. A plan
 * comes from `planRepeats`, may grow through `addRepeat`, is judged by `checkRepeats` and
 * `planRefusal`, and becomes the request's shape in `toOccurrences`. The functions return new
 * arrays and leave the given plan as it is, so a plan can be kept in React state.
 */
import type { RecurrenceOccurrence } from '@/services/api/appointments'
import { addLocalDays, parseDateParts, toLocalIsoDate } from '@/utils/days'
import { withSeconds } from '../appointmentTimes'

export const MAX_RECURRENCE_ROWS = 12

/** A repeat as it is planned: "yyyy-MM-dd" and "HH:mm", each of which may still be missing. */
export interface PlannedRepeat {
  date: string
  time: string
}

/**
 * The "T00:00" matters: a date without a time is parsed as UTC, which can be the day before in
 * local time. An unreadable day gives undefined, so that callers can choose a substitute.
 */
function daysAfter(day: string, days: number): string | undefined {
  return parseDateParts(day) ? toLocalIsoDate(addLocalDays(new Date(`${day}T00:00`), days)) : undefined
}

/** Plans `count` appointments, each `weeks` weeks after the one before. Without a readable first day there are none. */
export const planRepeats = (first: PlannedRepeat, weeks: number, count: number): PlannedRepeat[] =>
  Array.from({ length: count }, (_, index) => daysAfter(first.date, weeks * 7 * (index + 1))).flatMap(date =>
    date ? [{ date, time: first.time }] : [],
  )

/** Adds a repeat a week after the last one. */
export function addRepeat(plan: readonly PlannedRepeat[], first: PlannedRepeat, today = new Date()) {
  if (plan.length >= MAX_RECURRENCE_ROWS) return [...plan]
  // An empty last date falls back to the first day by `||`. If the day so chosen can't be read,
  // `??` counts from today.
  const date = daysAfter(plan.at(-1)?.date || first.date, 7) ?? toLocalIsoDate(addLocalDays(today, 7))
  return [...plan, { date, time: first.time }]
}

export interface RepeatFaults {
  isPast: boolean
  isDuplicate: boolean
}

/**
 * Dates as "yyyy-MM-dd" sort as text in the order of time, so `<` is enough. Missing values are no
 * fault here, and two rows without a time aren't duplicates. Both rows of a pair are marked, since
 * each finds the other.
 */
export const checkRepeats = (plan: readonly PlannedRepeat[], today: string): RepeatFaults[] =>
  plan.map(({ date, time }, index) => ({
    isPast: date !== '' && date < today,
    isDuplicate:
      date !== '' &&
      time !== '' &&
      plan.some((other, place) => place !== index && other.date === date && other.time === time),
  }))

/**
 * Returns the first reason that applies, or undefined if the plan may be sent. Missing dates and
 * times come first, because `checkRepeats` passes over them.
 */
export function planRefusal(plan: readonly PlannedRepeat[], today: string): string | undefined {
  const faults = checkRepeats(plan, today)
  if (plan.length === 0) return 'En az bir satir ekleyin'
  if (plan.some(({ date }) => !date)) return 'Lutfen tum satirlarda tarih secin'
  if (plan.some(({ time }) => !time)) return 'Lutfen tum satirlarda saat secin'
  if (faults.some(({ isPast }) => isPast)) return 'Bazi tarihler gecmiste kaliyor. Lutfen duzeltin.'
  if (faults.some(({ isDuplicate }) => isDuplicate)) return 'Ayni tarih ve saatte birden fazla satir var'
}

export const toOccurrences = (plan: readonly PlannedRepeat[]): RecurrenceOccurrence[] =>
  plan.map(({ date, time }) => ({ date, time: withSeconds(time) }))
