import { type DayRange, monthRange, monthToDateRange, toLocalIsoDate } from '@/utils/days'

/**
 * If the earlier month is too short for the day, the period starts in the next month: three months before 31 May, it
 * starts in March.
 */
const monthsBack = (months: number) => (now: Date) => ({
  startDate: toLocalIsoDate(new Date(now.getFullYear(), now.getMonth() - months, now.getDate())),
  endDate: toLocalIsoDate(now),
})

export const REPORT_PERIODS: { label: string; rangeAt: (now: Date) => DayRange }[] = [
  { label: 'Bu Ay', rangeAt: monthToDateRange },
  { label: 'Gecen Ay', rangeAt: now => monthRange(now.getFullYear(), now.getMonth() - 1) },
  { label: '3 Ay', rangeAt: monthsBack(3) },
  { label: '6 Ay', rangeAt: monthsBack(6) },
  { label: '1 Yil', rangeAt: monthsBack(12) },
]
