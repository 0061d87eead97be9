/*
 * Supplies calendar filters whose range runs from 1 January of the current year to today.
 */
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { toLocalIsoDate } from '@/utils/days'

const yearToDate = (now: Date) => ({ startDate: `${now.getFullYear()}-01-01`, endDate: toLocalIsoDate(now) })

/** Filters for a `PeriodFilter`. */
export const useYearToDate = () => useCalendarFilters(yearToDate)
