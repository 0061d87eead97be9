/*
 * Shows one reservation in full, read by its id: status, facts, amounts, odometer, drivers and
 * payments, with the buttons for the next steps at the end. One query feeds the title and the
 * body, and QueryView covers loading and failure. The sections get the whole reservation spread as
 * props and hide themselves when they have nothing to show, so the body needs no conditions.
 */
import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { type RentalReservation, rentalReservationQuery } from '@/services/api/rentacar'
import { RESERVATION_CHANNEL_LABELS, RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { LabeledValue } from '@/ui/LabeledValue'
import { LoadingState } from '@/ui/loading'
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { formatTlPlain } from '@/utils/money'
import { joined } from '@/utils/text'
import { ReservationStatusBadge } from '../statusBadges'
import { formatRentalDateTime } from '../texts'
import { ReservationButtons } from './ReservationButtons'
import { amountDue } from './reservationActions'

interface RentalReservationDetailModalProps {
  id: string
  onClose: () => void
}

export function RentalReservationDetailModal({ id, onClose }: RentalReservationDetailModalProps) {
  // The data is undefined until the first answer, which is why the title has a fallback.
  const query = useQuery(rentalReservationQuery(id))
  return (
    <Modal title={query.data?.reservationNo ?? 'Rezervasyon'} size="3xl" onClose={onClose}>
      <QueryView query={query} loading={<LoadingState message="Yükleniyor..." />} errorText="Rezervasyon yüklenemedi">
        {reservation => (
          <>
            <ReservationStatusBadge value={reservation.status} />
            <div className="mt-4 grid gap-6 cw-sm:grid-cols-2">
              <Facts {...reservation} />
              <Amounts {...reservation} />
            </div>
            <Odometer {...reservation} />
            <Drivers {...reservation} />
            <Payments {...reservation} />
            <ReservationButtons reservation={reservation} />
          </>
        )}
      </QueryView>
    </Modal>
  )
}

/**
 * Labels serve as React keys, so they must differ within one list.
 */
const FactList = ({ facts, columns }: { facts: readonly (readonly [string, ReactNode])[]; columns: string }) => (
  <dl className={`grid content-start gap-x-4 gap-y-3 ${columns}`}>
    {facts.map(([label, value]) => (
      <LabeledValue key={label} label={label} value={value} />
    ))}
  </dl>
)

/**
 * Empty strings fall back as well as null, because of ||. The vehicle shows its plate, or the
 * class name while there is no plate. A channel without a label shows as '-'.
 */
const Facts = (reservation: RentalReservation) => (
  <FactList
    columns="grid-cols-2"
    facts={[
      ['Müşteri', reservation.customerName || '-'],
      ['Telefon', reservation.customerPhone || '-'],
      ['Araç', reservation.vehiclePlate || reservation.vehicleClassName || '-'],
      ['Kanal', RESERVATION_CHANNEL_LABELS[reservation.channel] ?? '-'],
      ['Teslim Alma', formatRentalDateTime(reservation.pickupDateTime)],
      ['Teslim Etme', formatRentalDateTime(reservation.dropoffDateTime)],
      ['Gün', reservation.rentalDays],
      ['Günlük Ücret', formatTlPlain(reservation.dailyRate)],
    ]}
  />
)

function Amounts(reservation: RentalReservation) {
  const { securityDeposit, status } = reservation
  const due = amountDue(reservation)
  // A cancelled or missed reservation shows no remaining amount, so nobody is led to collect it.
  const isOff = status === Status.Cancelled || status === Status.NoShow
  // A plain function and not a component: it is called for its markup, which becomes a fixed child
  // of the list and needs no key.
  const row = (label: string, amount: number, className = '') => (
    <div className={`flex justify-between gap-4 ${className}`}>
      <dt>{label}</dt>
      <dd>{formatTlPlain(amount)}</dd>
    </div>
  )
  // The discount is taken from 0 because a unary minus would turn a discount of 0 into -0, which
  // number formatting can print with a minus sign; 150 shows as -150 either way. The remainder is
  // red only above 0. Boolean() keeps a deposit of 0 from being rendered as the text "0", but it
  // doesn't narrow the type, hence the ?? 0.
  return (
    <dl className="rounded-md bg-sunken p-4 tabular-nums">
      {row('Ara Toplam', reservation.subtotal)}
      {row('Ek Hizmetler', reservation.extrasTotal)}
      {row('İndirim', 0 - reservation.discountTotal)}
      {row('KDV', reservation.taxTotal)}
      {row('Genel Toplam', reservation.grandTotal, 'my-2 border-line-strong border-y py-2 font-semibold')}
      {row('Ödenen', reservation.paidAmount)}
      {!isOff && row('Kalan', due, due > 0 ? 'font-semibold text-red-ink' : '')}
      {row('Ön Ödeme / Depozito', reservation.depositAmount)}
      {Boolean(securityDeposit && securityDeposit > 0) && row('Güvenlik Depozitosu', securityDeposit ?? 0)}
    </dl>
  )
}

/**
 * Compares with null and not by truthiness, because 0 is a valid reading. With one reading the
 * section appears and the other cells show '-'.
 */
function Odometer({ pickupOdometer, returnOdometer }: RentalReservation) {
  if (pickupOdometer == null && returnOdometer == null) return null
  // The distance needs both readings: 12000 and 12350 give 350. A return reading below the pickup
  // one gives 0 instead of a negative distance.
  const isWhole = pickupOdometer != null && returnOdometer != null
  return (
    <Part title="Kilometre">
      <FactList
        columns="grid-cols-3"
        facts={[
          ['Çıkış KM', pickupOdometer ?? '-'],
          ['Dönüş KM', returnOdometer ?? '-'],
          ['Kullanılan KM', isWhole ? Math.max(0, returnOdometer - pickupOdometer) : '-'],
        ]}
      />
    </Part>
  )
}

const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mt-6">
    <h3 className="mb-2 font-semibold">{title}</h3>
    {children}
  </section>
)

/**
 * An empty list yields false, which React doesn't render, so the title goes too. Lines are keyed
 * by index because two of them can be the same text, such as equal payments at the same time.
 */
const Lines = ({ title, lines }: { title: string; lines: readonly string[] }) =>
  lines.length > 0 && (
    <Part title={title}>
      <ul>
        {lines.map((line, index) => (
          <li key={index} className="wrap-anywhere tabular-nums">
            {line}
          </li>
        ))}
      </ul>
    </Part>
  )

/**
 * A missing part reaches joined as false or an empty value, and joined has to leave it out.
 * Without a driver list the section disappears.
 */
const Drivers = ({ drivers }: RentalReservation) => (
  <Lines
    title="Sürücüler"
    lines={(drivers ?? []).map(({ fullName, isPrimary, licenseNo }) =>
      joined(' ', fullName, isPrimary && '(Ana)', licenseNo && `• Ehliyet: ${licenseNo}`),
    )}
  />
)

/**
 * A missing payment list counts as empty, as with the drivers.
 */
const Payments = ({ payments }: RentalReservation) => (
  <Lines
    title="Ödemeler"
    lines={(payments ?? []).map(
      ({ amount, paymentDate }) => `${formatTlPlain(amount)} • ${formatRentalDateTime(paymentDate)}`,
    )}
  />
)
