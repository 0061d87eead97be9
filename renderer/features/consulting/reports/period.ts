import { toLocalIsoDate } from '@/utils/days'

export interface Period {
  startDate: string
  endDate: string
}

/** The last three months. A day that the earlier month lacks runs over into the next one. */
export const defaultReportPeriod = (today = new Date()): Period => ({
  startDate: toLocalIsoDate(new Date(today.getFullYear(), today.getMonth() - 3, today.getDate())),
  endDate: toLocalIsoDate(today),
})
