/*
 * Lists a customer's appointments page by page, as rows that unfold to show details. A row only
 * reports which button was pressed; the tab keeps the chosen appointment in state and renders the
 * matching dialog from it. Cancelling asks for confirmation, then names the calendar data as
 * changed, which is also what this list says it shows. The services of an appointment come in two
 * shapes, which small helpers even out for both the summary and the details.
 */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { CustomerReportCardModal } from '@/features/salon/CustomerReportCardModal'
import { type Appointment, type AppointmentService, appointmentsApi } from '@/services/api/appointments'
import { AppointmentStatus } from '@/services/enums/salon'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { LoadingState } from '@/ui/loading'
import { StepPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { rowFacts } from '@/ui/seenFacts'
import { statusPill } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { formatHourMinute } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { formatShortLira } from './customerTexts'

/**
 * Taken out of the enum so that the badge's keys and the conditions in the row can use the short
 * names.
 */
const { Pending, Approved, Completed, Cancelled, NoShow } = AppointmentStatus

/**
 * A status that isn't listed here still gets a badge, with the label "Bilinmiyor".
 */
const StatusBadge = statusPill(
  {
    [Pending]: ['amber', 'Bekliyor'],
    [Approved]: ['blue', 'Onaylandı'],
    [Completed]: ['green', 'Tamamlandı'],
    [Cancelled]: ['red', 'İptal Edildi'],
    [NoShow]: ['gray', 'Gelmedi'],
  },
  { unknownLabel: () => 'Bilinmiyor' },
)

/** The "Randevu Geçmişi" tab. */
export function AppointmentsTab({ customerId }: { customerId: string }) {
  // The customer's id is part of the key, so that the cached pages of two customers stay apart.
  // With a `staleTime` of 0, cached data counts as outdated at once and is fetched again when the
  // tab is next opened.
  const list = usePagedList<Appointment>({
    queryKey: ['customerAppointments', customerId],
    shows: ['calendar'],
    load: ({ pageNumber, pageSize }) => appointmentsApi.getByCustomer(customerId, { pageNumber, pageSize }),
    initialFilters: {},
    staleTime: 0,
  })
  // Holds the whole appointment, not just its id, because the confirmation also compares facts of
  // the row as the user saw it: its day and start time. Null means that no dialog is open.
  const [cancelled, setCancelled] = useState<Appointment | null>(null)
  // Separate from `cancelled`, as an approved appointment offers both buttons and each leads to
  // its own dialog.
  const [reported, setReported] = useState<Appointment | null>(null)
  return (
    <>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Randevular yüklenemedi"
        empty="Bu müşteriye ait randevu bulunamadı"
      >
        {({ items }) => (
          <div className="space-y-3">
            {items.map(appointment => (
              <AppointmentRow
                key={appointment.id}
                appointment={appointment}
                onCancel={() => setCancelled(appointment)}
                onReportCard={() => setReported(appointment)}
              />
            ))}
          </div>
        )}
      </QueryView>
      <StepPager {...list.pager} />
      {cancelled && (
        <ConfirmWrite
          title="Randevu İptali"
          message="Bu randevuyu iptal etmek istediğinize emin misiniz?"
          confirmText="İptal Et"
          send={() => appointmentsApi.cancel(cancelled.id)}
          seen={rowFacts(list.queryKey, cancelled, now => [now.appointmentDate, now.startTime])}
          changes={['calendar']}
          done="Randevu iptal edildi"
          failed="Randevu iptal edilemedi"
          closesOnFailure
          onClose={() => setCancelled(null)}
        />
      )}
      {reported && (
        <CustomerReportCardModal
          appointmentId={reported.id}
          customerId={customerId}
          onClose={() => setReported(null)}
        />
      )}
    </>
  )
}

/** `appointmentServices` also contains the employee and price of each service; `services` may be plain names. */
const servicesOf = ({ services, appointmentServices }: Appointment) =>
  (appointmentServices?.length ? appointmentServices : services) ?? []

/**
 * `||` also skips an empty `serviceName` and goes on to `name`. If neither exists the result is an
 * empty text, which the summary filters out before joining the names.
 */
const serviceName = (service: AppointmentService) =>
  (typeof service === 'string' ? service : service.serviceName || service.name) ?? ''

interface AppointmentRowProps {
  appointment: Appointment
  onCancel: () => void
  onReportCard: () => void
}

/**
 * The status decides the buttons: a pending appointment can be cancelled, a completed one has a
 * report card, and an approved one offers both. Cancelled and missed appointments have neither.
 * Optional details are left out when empty, so a row may unfold to little more than status and
 * amount.
 */
function AppointmentRow({ appointment, onCancel, onReportCard }: AppointmentRowProps) {
  const { status, startTime, endTime, chairName, staffName, notes, createdAt } = appointment
  // An empty `appointmentServices` falls back to `services`, since its length of 0 counts as
  // false. If both are missing the list is empty: the summary then says "Hizmet bilgisi yok" and
  // the details omit the line.
  const services = servicesOf(appointment)
  // Used in the details only. The summary shows `staffName` alone, so an employee known just
  // through `staff` appears once the row is unfolded.
  const staff = staffName || appointment.staff?.name
  return (
    // The shared name lets the browser keep only one row open.
    <details name="appointments" className="group rounded-lg border border-line bg-surface">
      <summary className="flex cursor-pointer list-none flex-wrap items-center gap-3 p-4">
        <ChevronRight size={16} aria-hidden className="shrink-0 text-faint transition-transform group-open:rotate-90" />
        <div className="min-w-48 flex-1">
          <p className="flex flex-wrap items-center gap-x-3 gap-y-1">
            <span className="font-medium">{formatTime(appointment.appointmentDate, 'd MMMM yyyy')}</span>
            <span className="text-muted tabular-nums">
              {formatHourMinute(startTime)} - {formatHourMinute(endTime)}
            </span>
            <StatusBadge value={status} />
          </p>
          <p className="mt-1">{services.map(serviceName).filter(Boolean).join(', ') || 'Hizmet bilgisi yok'}</p>
          <p className="mt-1 flex gap-4 text-faint text-sm">
            {chairName && <span>Koltuk: {chairName}</span>}
            {staffName && <span>Personel: {staffName}</span>}
          </p>
        </div>
        <span className="font-semibold tabular-nums">{formatShortLira(appointment.totalAmount)}</span>
        {(status === Completed || status === Approved) && (
          <Button look="secondary" size="sm" onClick={onReportCard}>
            Karne
          </Button>
        )}
        {(status === Pending || status === Approved) && (
          <Button look="secondary" size="sm" onClick={onCancel}>
            İptal
          </Button>
        )}
      </summary>
      <div className="border-line border-t px-4 py-2">
        <KeyValueRow label="Durum" value={<StatusBadge value={status} />} />
        <KeyValueRow label="Toplam Tutar" value={formatMoney(appointment.totalAmount)} />
        {chairName && <KeyValueRow label="Koltuk" value={chairName} />}
        {staff && <KeyValueRow label="Personel" value={staff} />}
        {services.length > 0 && <KeyValueRow label="Hizmetler" value={<ServiceList services={services} />} />}
        {notes && <KeyValueRow label="Not" value={notes} />}
        {createdAt && <KeyValueRow label="Oluşturulma" value={formatTime(createdAt, 'dd.MM.yyyy HH:mm')} />}
      </div>
    </details>
  )
}

/**
 * The index serves as key because the same service may occur twice and plain names have no id. The
 * items hold no state, so this does no harm.
 */
const ServiceList = ({ services }: { services: readonly AppointmentService[] }) => (
  <ul>
    {services.map((service, index) => {
      // A plain name has neither employee nor price; the empty object makes both undefined. The
      // check below is against null, so a price of 0 is still printed.
      const { staffName, price } = typeof service === 'string' ? {} : service
      return (
        <li key={index}>
          {serviceName(service)}
          {staffName && ` (${staffName})`}
          {price != null && ` ${formatMoney(price)}`}
        </li>
      )
    })}
  </ul>
)
