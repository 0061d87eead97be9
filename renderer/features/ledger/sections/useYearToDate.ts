import { useState } from 'react'
import { type DayRange, toLocalIsoDate } from '@/utils/days'

/** From the first day of the year to today, until somebody chooses other days. For a `PeriodFilter`. */
export function useYearToDate() {
  const [filters, setFilters] = useState<DayRange>(() => {
    const today = toLocalIsoDate(new Date())
    return { startDate: `${today.slice(0, 4)}-01-01`, endDate: today }
  })
  return {
    filters,
    setFilters: (change: Partial<DayRange>) => setFilters(before => ({ ...before, ...change })),
  }
}
