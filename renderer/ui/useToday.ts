import { use, useEffect, useEffectEvent, useMemo, useState } from 'react'
import { isSame } from '@/utils/mergeEdits'
import { UnsavedChanges } from './unsavedChanges'

const CHECK_MS = 30_000

/**
 * Returns a plain value that depends on the time, such as a day, and a function that updates it at once. It also
 * updates twice a minute by itself, but not while something on the screen is unsaved.
 */
export function useClockValue<Value>(valueAt: (now: Date) => Value): [Value, () => void] {
  const place = use(UnsavedChanges)
  const [value, setValue] = useState(() => valueAt(new Date()))
  const update = () => {
    const next = valueAt(new Date())
    setValue(held => (isSame(held, next) ? held : next))
  }
  const check = useEffectEvent(() => {
    if (!place.hasUnsaved()) update()
  })
  useEffect(() => {
    const timer = setInterval(check, CHECK_MS)
    return () => clearInterval(timer)
  }, [])
  return [value, update]
}

const lastMidnight = (now: Date) => new Date(now).setHours(0, 0, 0, 0)

/** The beginning of today. A screen that stays open takes the new day at midnight, or once its form is saved. */
export function useToday(): Date {
  const [midnight] = useClockValue(lastMidnight)
  return useMemo(() => new Date(midnight), [midnight])
}
