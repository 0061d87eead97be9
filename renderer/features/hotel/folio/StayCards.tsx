/*
 * Two read-only panels for a stay: who stays when and where, and what it costs. Both take
 * everything from the reservation passed in, except that the remaining amount is calculated with
 * the same function as in the check-out question, so the two agree.
 */
import type { HotelReservation } from '@/services/api/hotel'
import { HotelPaymentStatus } from '@/services/enums/hotel'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Panel } from '@/ui/Panel'
import { CardRow } from '@/ui/RecordCard'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { StayPaymentBadge, StayStatusBadge } from '../statusBadges'
import { formatStayDay } from '../stayDays'
import { amountDue } from './steps'

/**
 * Missing texts appear as "-", missing numbers of guests as 0, and a missing payment status as
 * unpaid. Line breaks in the notes are kept.
 */
export const GuestCard = ({ stay }: { stay: HotelReservation }) => (
  <Panel
    title="Konuk & Konaklama"
    actions={
      <>
        <StayStatusBadge value={stay.status} />
        <StayPaymentBadge value={stay.paymentStatus ?? HotelPaymentStatus.Unpaid} />
      </>
    }
  >
    <KeyValueRow label="Konuk" value={stay.guestName || '-'} />
    <KeyValueRow label="Telefon" value={stay.guestPhone || '-'} />
    <KeyValueRow label="E-posta" value={stay.guestEmail || '-'} />
    <KeyValueRow label="Oda" value={joined(' · ', stay.roomName || '-', stay.roomTypeName)} />
    <KeyValueRow label="Giriş" value={formatStayDay(stay.checkInDate)} />
    <KeyValueRow label="Çıkış" value={formatStayDay(stay.checkOutDate)} />
    <KeyValueRow label="Gece" value={stay.nights} />
    <KeyValueRow label="Kişi" value={`${stay.adultsCount ?? 0} yetişkin, ${stay.childrenCount ?? 0} çocuk`} />
    {stay.notes && <p className="mt-3 whitespace-pre-line rounded-md bg-sunken p-3 wrap-anywhere">{stay.notes}</p>}
  </Panel>
)

export function PriceSummary({ stay }: { stay: HotelReservation }) {
  // The deposit has a row of its own but isn't subtracted again: with a total of 1000 and a
  // deposit of 300 as the only payment, 700 remains. An overpaid stay gives a negative amount,
  // which is green like 0.
  const rest = amountDue(stay)
  return (
    <Panel title="Ücret Özeti">
      <dl className="space-y-1">
        <CardRow label="Oda Tutarı">{formatMoney(stay.roomTotal)}</CardRow>
        <CardRow label="Ekstra Harcamalar">{formatMoney(stay.extraChargesTotal)}</CardRow>
        <CardRow label="İndirim">
          <span className="text-red-ink">- {formatMoney(stay.discountAmount)}</span>
        </CardRow>
        <CardRow label="Genel Toplam">
          <strong>{formatMoney(stay.grandTotal)}</strong>
        </CardRow>
        <CardRow label="Kapora / Depozito">{formatMoney(stay.depositAmount)}</CardRow>
        <CardRow label="Ödenen">
          <span className="text-green-ink">{formatMoney(stay.paidAmount)}</span>
        </CardRow>
        <CardRow label="Kalan">
          <span className={`font-bold text-xl ${rest > 0 ? 'text-red-ink' : 'text-green-ink'}`}>
            {formatMoney(rest)}
          </span>
        </CardRow>
      </dl>
    </Panel>
  )
}
