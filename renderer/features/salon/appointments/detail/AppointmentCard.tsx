import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { appointmentQuery, type ScheduleAppointment } from '@/services/api/appointments'
import { customerQuery } from '@/services/api/customers'
import { CloseButton, DialogActions } from '@/ui/Modal'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatDay } from '@/utils/days'
import { formatTl } from '@/utils/money'
import { hoursText } from '../appointmentTimes'
import { CustomerBalance } from '../CustomerBalance'
import { AppointmentActions } from './AppointmentActions'
import type { DetailExit } from './AppointmentDetailModal'
import { AppointmentSeries } from './AppointmentSeries'
import { canRepeat } from './allowedActions'
import { RecurrencePanel } from './RecurrencePanel'
import { StatusBadge } from './StatusBadge'

interface AppointmentCardProps {
  appointment: ScheduleAppointment
  onLeaveFor: (next: DetailExit) => void
  onReceipt: () => void
  onPaymentLink: () => void
  onClose: () => void
}

/** The "Randevu Karti" tab. Shows the calendar's data at once, while the full record and the customer are loading. */
export function AppointmentCard({ appointment, ...exits }: AppointmentCardProps) {
  const { appointmentId, totalAmount, services = [] } = appointment
  const { data: record, isLoading } = useQuery(appointmentQuery(appointmentId))
  const [isRepeating, setRepeating] = useState(false)
  const isRepeatable = record !== undefined && canRepeat(record)
  return (
    <div className="space-y-4">
      <p className="flex flex-wrap items-center gap-3">
        <StatusBadge status={appointment.status} />
        <span className="font-medium">{formatDay(appointment.appointmentDate)}</span>
      </p>
      <CustomerBox appointment={appointment} />
      <dl className="grid grid-cols-2 gap-3">
        <Figure label="Saat" value={hoursText(appointment)} />
        <Figure label="Tutar" value={formatTl(totalAmount)} />
      </dl>
      {services.length > 0 && (
        <section>
          <h3 className="mb-2 font-medium text-sm">Hizmetler</h3>
          <div className="flex flex-wrap gap-2">
            {services.map((name, index) => (
              <ToneBadge key={index} tone="purple">
                {name}
              </ToneBadge>
            ))}
          </div>
        </section>
      )}
      {record?.notes && (
        <section>
          <h3 className="mb-2 font-medium text-sm">Notlar</h3>
          <p className="whitespace-pre-line wrap-anywhere">{record.notes}</p>
        </section>
      )}
      {record?.seriesId && <AppointmentSeries appointment={record} />}
      {isRepeating && isRepeatable && <RecurrencePanel appointment={record} onClose={() => setRepeating(false)} />}
      <DialogActions>
        <AppointmentActions
          appointment={appointment}
          seenTime={record && factsIn(appointmentQuery(appointmentId), one => [one.appointmentDate, one.startTime])}
          repeat={isLoading ? 'unknown' : isRepeatable ? 'possible' : 'impossible'}
          onRepeat={() => setRepeating(!isRepeating)}
          {...exits}
        />
        <div className="self-end">
          <CloseButton onClose={exits.onClose} />
        </div>
      </DialogActions>
    </div>
  )
}

const Figure = ({ label, value }: { label: string; value: string }) => (
  <div className="rounded-md bg-sunken px-4 py-3">
    <dt className="text-faint text-sm">{label}</dt>
    <dd className="font-semibold tabular-nums">{value}</dd>
  </div>
)

function CustomerBox({ appointment }: { appointment: ScheduleAppointment }) {
  const { customerId, customerName, customerPhone } = appointment
  const { data: customer } = useQuery({ ...customerQuery(customerId), enabled: Boolean(customerId) })
  return (
    <section className="rounded-md border border-line px-4 py-3">
      <p className="font-semibold">{customerName}</p>
      <p className="text-muted">{customerPhone || 'Telefon yok'}</p>
      {customer?.email && <p className="text-muted">{customer.email}</p>}
      {customer?.address && <p className="text-muted">{customer.address}</p>}
      {customer && (
        <p className="mt-2 flex flex-wrap gap-x-4 text-sm">
          <span>
            Toplam Randevu: <strong>{customer.totalAppointments ?? 0}</strong>
          </span>
          {customer.totalSpent > 0 && (
            <span>
              Toplam Harcama: <strong>{formatTl(customer.totalSpent)}</strong>
            </span>
          )}
          <CustomerBalance customer={customer} />
        </p>
      )}
    </section>
  )
}
