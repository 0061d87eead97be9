import { useEffect, useState } from 'react'
import { useIsTabActive } from '@/ui/TabActive'

const DAY = new Intl.DateTimeFormat('tr-TR', { day: 'numeric', month: 'long', weekday: 'long' })
const TIME = new Intl.DateTimeFormat('tr-TR', { hour: '2-digit', minute: '2-digit' })
const SECOND_MS = 1000

/** Stops while its screen is hidden, and shows the right time as soon as the screen comes back. */
export function ModeClock() {
  const isActive = useIsTabActive()
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    if (!isActive) return
    const tick = () => setNow(new Date())
    tick()
    const timer = setInterval(tick, SECOND_MS)
    return () => clearInterval(timer)
  }, [isActive])
  return (
    <div className="rounded-lg border border-line bg-sunken px-4 py-3">
      <p className="text-muted">{DAY.format(now)}</p>
      <p className="font-semibold text-3xl tabular-nums">{TIME.format(now)}</p>
    </div>
  )
}
