import { type DayRange, toLocalIsoDate } from '@/utils/days'

/** The last three months. A day that the earlier month lacks runs over into the next one. */
export const defaultReportPeriod = (today = new Date()): DayRange => ({
  startDate: toLocalIsoDate(new Date(today.getFullYear(), today.getMonth() - 3, today.getDate())),
  endDate: toLocalIsoDate(today),
})
