import { useState } from 'react'
import { toLocalIsoDate } from '@/utils/days'
import { isSame } from '@/utils/mergeEdits'
import { useClockValue } from './useToday'

/**
 * The chosen filters after one more change. Filters that the change sets back to their usual values no longer count as
 * chosen, and follow the calendar again.
 */
export function changeFilters<Filters extends object>(
  chosen: Partial<Filters>,
  change: Partial<Filters>,
  usual: Filters,
): Partial<Filters> {
  const next = { ...chosen, ...change }
  if (isSame(usual, { ...usual, ...change })) for (const name in change) delete next[name]
  return next
}

/**
 * The filters of a screen that opens with today, this month or another current period. Until the user changes them,
 * they follow the calendar, even on a screen that stays open. Values that belong together, such as year and month, must
 * be set in one call of `setFilters`: otherwise one of them could follow the calendar alone.
 */
export function useCalendarFilters<Filters extends object>(usualAt: (now: Date) => Filters) {
  const [usual, updateUsual] = useClockValue(usualAt)
  const [chosen, setChosen] = useState<Partial<Filters>>({})
  return {
    filters: { ...usual, ...chosen },
    setFilters: (change: Partial<Filters>) => setChosen(before => changeFilters(before, change, usual)),
    clear() {
      updateUsual()
      setChosen({})
    },
  }
}

/** For a screen that shows one day: today, until another one is chosen. */
export function useCalendarDay(usualAt = toLocalIsoDate) {
  const { filters, setFilters, clear } = useCalendarFilters((now: Date) => ({ day: usualAt(now) }))
  return {
    day: filters.day,
    /** Ignores the "" of an emptied field: the screen keeps its day. */
    setDay(day: string) {
      if (day) setFilters({ day })
    },
    showToday: clear,
  }
}
