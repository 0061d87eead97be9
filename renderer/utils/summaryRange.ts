import { addLocalDays, formatIsoDateDotted, parseDateParts, toLocalIsoDate } from './days'

// Income and expenses are summed up for two years at the most.

const SUMMARY_MAX_DAYS = 732
const SUMMARY_LIMIT_NOTE = 'Özet en fazla 2 yıllık aralık için hesaplanır'
export const SUMMARY_INVALID_RANGE_NOTE = 'Başlangıç tarihi bitiş tarihinden sonra; özet hesaplanmadı'

interface SummaryRange {
  start: string
  end: string
  /** Differs from the days that the user gave. */
  adjusted: boolean
  /** Shortened to `SUMMARY_MAX_DAYS`. */
  clamped: boolean
  /** Starts after its end: there is nothing to sum up. */
  invalid: boolean
}

type DayInput = string | null | undefined

const givenDay = (text: DayInput) => (parseDateParts(text) ? text?.trim() : undefined)

/** The same day a year before; 28 February for the 29th. */
function yearBefore(day: string): string {
  const { year = 0, month = 0, day: dayOfMonth = 0 } = parseDateParts(day) ?? {}
  const daysInMonth = new Date(year - 1, month, 0).getDate()
  return toLocalIsoDate(new Date(year - 1, month - 1, Math.min(dayOfMonth, daysInMonth)))
}

/** The period of the summary above a list that is filtered by the given days. Without any, the last twelve months. */
export function transactionSummaryRange(startText: DayInput, endText: DayInput, now = new Date()): SummaryRange {
  const [givenStart, givenEnd] = [givenDay(startText), givenDay(endText)]
  const today = toLocalIsoDate(now)
  const end = givenEnd ?? (givenStart && givenStart > today ? givenStart : today)
  const start = givenStart ?? yearBefore(end)
  const earliest = toLocalIsoDate(addLocalDays(new Date(`${end}T00:00`), 1 - SUMMARY_MAX_DAYS))
  const invalid = start > end
  const clamped = !invalid && start < earliest
  const adjusted = invalid || clamped || !givenStart || !givenEnd
  return { start: clamped ? earliest : start, end, adjusted, clamped, invalid }
}

/** The note under the summary, or null when it covers exactly the given days. */
export function summaryRangeNote({ start, end, adjusted, clamped, invalid }: SummaryRange): string | null {
  const days = `${formatIsoDateDotted(start)} – ${formatIsoDateDotted(end)}`
  if (invalid) return SUMMARY_INVALID_RANGE_NOTE
  if (clamped) return `${SUMMARY_LIMIT_NOTE} (${days})`
  return adjusted ? `Özet ${days} aralığı için hesaplanır` : null
}
