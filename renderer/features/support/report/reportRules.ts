/*
 * Holds two rules of the support report as pure functions: which date ranges are allowed, and how
 * a number of minutes is worded. A range is measured from the start of its first local day to the
 * end of its last.
 */
import { SUPPORT_REPORT_MAX_DAYS } from '@/services/enums/support'
import { localDayEndIso, localDayStartIso } from '@/utils/days'

const DAY_MS = 24 * 60 * 60_000

/** Why a report can't cover these days. An empty one leaves that side open. */
export function supportReportRangeError(dateFrom: string, dateTo: string): string | undefined {
  const [start, end] = [localDayStartIso(dateFrom), localDayEndIso(dateTo)]
  if (!start || !end) return
  // The last day counts in full, so equal dates last almost a day and aren't negative.
  const lasts = Date.parse(end) - Date.parse(start)
  if (lasts < 0) return 'Başlangıç tarihi bitiş tarihinden sonra olamaz.'
  // The end lies a millisecond before midnight, so 366 full days come to slightly less than 366
  // and pass, while 367 days exceed the limit.
  if (lasts / DAY_MS > SUPPORT_REPORT_MAX_DAYS)
    return `Rapor aralığı en fazla ${SUPPORT_REPORT_MAX_DAYS} gün olabilir. Lütfen daha dar bir tarih aralığı seçin.`
}

/** "1 gün 2 sa 5 dk" */
export function formatDurationMinutes(minutes: number | null | undefined): string {
  if (minutes == null || !Number.isFinite(minutes) || minutes <= 0) return '-'
  // Rounded before it is split, so that 59.6 becomes "1 sa" and not "60 dk".
  const whole = Math.round(minutes)
  const parts = [
    [Math.floor(whole / 1440), 'gün'],
    [Math.floor((whole % 1440) / 60), 'sa'],
    [whole % 60, 'dk'],
  ] as const
  // 1500 gives the counts 1, 1 and 0, and reads "1 gün 1 sa".
  const told = parts.filter(([count]) => count > 0).map(([count, unit]) => `${count} ${unit}`)
  // Below half a minute all three counts are 0 and the joined text is empty.
  return told.join(' ') || '0 dk'
}
