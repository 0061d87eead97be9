import { useQuery } from '@tanstack/react-query'
import { CalendarClock, Clock, PhoneCall, PhoneIncoming, TriangleAlert, UserCheck } from 'lucide-react'
import { callCenterSummaryQuery } from '@/services/api/callCenter'
import { KpiTile } from '@/ui/KpiTile'
import { formatCallDuration } from '../duration'

/** The agent's own day. */
export function QueueFigures() {
  const { data, isLoading } = useQuery(callCenterSummaryQuery)
  const overdue = data?.callbacksOverdue ?? 0
  return (
    <div className="mb-4 grid grid-cols-2 gap-3 cw-sm:grid-cols-3 cw-xl:grid-cols-6">
      {(
        [
          ['Bugün arama', data?.callsToday, PhoneCall],
          ['Cevaplanan', data?.answeredToday, PhoneIncoming],
          ['Ulaşılan', data?.reachedToday, UserCheck],
          ['Konuşma süresi', formatCallDuration(data?.talkSecondsToday), Clock],
          ['Geciken geri arama', data?.callbacksOverdue, TriangleAlert],
          ['Bugünkü geri arama', data?.callbacksDueToday, CalendarClock],
        ] as const
      ).map(([label, value, icon]) => (
        <KpiTile
          key={label}
          label={label}
          value={value ?? '-'}
          icon={icon}
          tone={icon === TriangleAlert && overdue > 0 ? 'negative' : 'neutral'}
          isLoading={isLoading}
        />
      ))}
    </div>
  )
}
