import { useEffect } from 'react'

/** Addresses of the open lists that leave out some of their orders. */
const filtered = new Set<string>()

export const isListFiltered = (route = '') => filtered.has(route)

/** Tells the alarm whether a list leaves out orders: opening the list must then close the card of one order only. */
export function useFilteredList(route: string, isFiltered: boolean) {
  useEffect(() => {
    if (!isFiltered) return
    filtered.add(route)
    return () => void filtered.delete(route)
  }, [route, isFiltered])
}
