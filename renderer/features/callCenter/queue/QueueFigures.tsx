/*
 * Shows six figures of the agent's day above the queue, all from one summary query. Each figure
 * goes through the same small tile, which fills in for a missing value and can turn red.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarClock, Clock, type LucideIcon, PhoneCall, PhoneIncoming, TriangleAlert, UserCheck } from 'lucide-react'
import { callCenterSummaryQuery } from '@/services/api/callCenter'
import { formatCallDuration } from '../duration'

/** The agent's own figures of today. */
export function QueueFigures() {
  // Until the first load succeeds, data is undefined, and the tiles are drawn all the same, so the
  // layout doesn't jump when the numbers arrive.
  const { data } = useQuery(callCenterSummaryQuery)
  return (
    <dl className="mb-4 grid grid-cols-2 gap-2 cw-sm:grid-cols-3 cw-2xl:grid-cols-6">
      <Figure icon={PhoneCall} label="Bugün arama" value={data?.callsToday} />
      <Figure icon={PhoneIncoming} label="Cevaplanan" value={data?.answeredToday} />
      <Figure icon={UserCheck} label="Ulaşılan" value={data?.reachedToday} />
      <Figure icon={Clock} label="Konuşma süresi" value={formatCallDuration(data?.talkSecondsToday)} />
      <Figure
        icon={TriangleAlert}
        label="Geciken geri arama"
        value={data?.callbacksOverdue}
        isAlarming={Boolean(data?.callbacksOverdue)}
      />
      <Figure icon={CalendarClock} label="Bugünkü geri arama" value={data?.callbacksDueToday} />
    </dl>
  )
}

interface FigureProps {
  icon: LucideIcon
  label: string
  /**
   * Undefined becomes "-" through the default value, while 0 is shown as 0. So "no calls yet" and
   * "not loaded" look different.
   */
  value: string | number | undefined
  /**
   * For overdue callbacks this is false both for undefined and for 0; the red starts at 1.
   */
  isAlarming?: boolean
}

/** Kept low, so that the queue itself stays visible. */
const Figure = ({ icon: Icon, label, value = '-', isAlarming = false }: FigureProps) => (
  <div className="flex items-center gap-2 rounded-md border border-line bg-tile px-3 py-2">
    <Icon size={16} aria-hidden className="shrink-0 text-faint" />
    <dt className="mr-auto text-muted text-sm">{label}</dt>
    <dd className={`font-semibold text-lg tabular-nums ${isAlarming ? 'text-red-ink' : ''}`}>{value}</dd>
  </div>
)
