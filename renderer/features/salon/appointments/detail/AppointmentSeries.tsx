import { type Appointment, appointmentQuery, appointmentsApi } from '@/services/api/appointments'
import { Button } from '@/ui/Button'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { formatDay, toLocalIsoDate } from '@/utils/days'
import { hasOpenMembers } from './allowedActions'
import { StatusBadge } from './StatusBadge'

/** The appointments that were planned together. */
export function AppointmentSeries({ appointment }: { appointment: Appointment }) {
  const { id, seriesAppointments: members, recurrenceIntervalWeeks: weeks } = appointment
  const stop = useWrite({
    send: appointmentsApi.stopRecurrence,
    seen: factsIn(appointmentQuery(id), now => now.seriesAppointments),
    changes: ['calendar'],
    done: data => `${data.cancelledCount ?? 0} gelecek randevu iptal edildi`,
    failed: 'Seri durdurulurken hata olustu',
  })
  const askToStop = () => {
    if (window.confirm('Bu seriye ait gelecek tarihli randevular iptal edilecek. Emin misiniz?')) stop.run(id)
  }
  if (!members?.length) return null
  return (
    <section className="rounded-md border border-line px-4 py-3">
      <div className="mb-2 flex flex-wrap items-center gap-2">
        <h3 className="mr-auto font-medium">Tekrarlayan Randevu{weeks ? ` (${weeks} haftada bir)` : ''}</h3>
        {hasOpenMembers(appointment, toLocalIsoDate(new Date())) && (
          <Button look="secondary" size="sm" busy={stop.isPending && 'Durduruluyor...'} onClick={askToStop}>
            Seriyi Durdur
          </Button>
        )}
      </div>
      <ul className="max-h-48 overflow-y-auto text-sm">
        {members.map(member => (
          <li
            key={member.id}
            aria-current={member.id === id}
            className={`flex flex-wrap items-center gap-3 rounded-sm px-2 py-1 ${member.id === id ? 'bg-accent-soft text-accent-ink' : ''}`}
          >
            <span className="mr-auto">{formatDay(member.appointmentDate)}</span>
            <span className="tabular-nums">{member.startTime.slice(0, 5)}</span>
            <StatusBadge status={member.status} />
          </li>
        ))}
      </ul>
    </section>
  )
}
