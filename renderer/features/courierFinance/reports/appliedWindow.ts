import type { OpenPeriod } from '@/services/api/courierPayments'
import type { AppliedWindow } from '@/services/api/courierReports'
import { lastDaysRange } from '@/utils/days'

export const lastMonth = (now = new Date()) => lastDaysRange(30, now)

/** The day in a server's text. */
export const appliedDay = (text: string | null | undefined) => /^\d{4}-\d\d-\d\d/.exec(text ?? '')?.[0]

/** The days that a report really counts, and whether they differ from those asked for. */
export function windowOf({ appliedStartDate, appliedEndDate }: AppliedWindow, asked: OpenPeriod) {
  const [start, end] = [appliedDay(appliedStartDate), appliedDay(appliedEndDate)]
  if (!start || !end) return
  return { start, end, isClipped: start !== asked.startDate || end !== asked.endDate }
}
