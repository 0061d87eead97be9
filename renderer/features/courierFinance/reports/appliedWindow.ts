import type { OpenPeriod } from '@/services/api/courierPayments'
import type { AppliedWindow } from '@/services/api/courierReports'
import { lastDaysRange } from '@/utils/days'

export const defaultReportWindow = (now = new Date()) => lastDaysRange(30, now)

/** The day (YYYY-MM-DD) at the start of a server's timestamp. */
export const appliedDay = (text: string | null | undefined) => /^\d{4}-\d\d-\d\d/.exec(text ?? '')?.[0]

/** The period that a report covers, and whether it differs from the requested one. */
export function windowOf({ appliedStartDate, appliedEndDate }: AppliedWindow, asked: OpenPeriod) {
  const [start, end] = [appliedDay(appliedStartDate), appliedDay(appliedEndDate)]
  if (!start || !end) return
  return { start, end, isClipped: start !== asked.startDate || end !== asked.endDate }
}
