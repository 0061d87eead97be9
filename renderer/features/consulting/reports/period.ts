import { type DayRange, toLocalIsoDate } from '@/utils/days'

/**
 * The last three months. If the earlier month is too short for today's day, the period starts early in the next month.
 */
export const defaultReportPeriod = (today = new Date()): DayRange => ({
  startDate: toLocalIsoDate(new Date(today.getFullYear(), today.getMonth() - 3, today.getDate())),
  endDate: toLocalIsoDate(today),
})
