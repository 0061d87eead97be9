import { type DayRange, istanbulDayBoundary } from '@/utils/days'

/** Whole days in Turkey as the server reads them: from the first moment up to, but without, the end. */
export const rangeParams = ({ startDate, endDate }: DayRange) => ({
  from: istanbulDayBoundary(startDate),
  to: istanbulDayBoundary(endDate, true),
})
