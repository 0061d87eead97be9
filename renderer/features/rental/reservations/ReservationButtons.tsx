/*
 * Offers the next steps of a reservation and runs them. Which buttons appear follows from the
 * status and from whether the user is the owner. A status change takes one of two paths: it is
 * sent at once, or, if it can't be undone, it is first put to the user in a confirmation that
 * sends it. Hand-over, payment and driver open dialogs of their own.
 */
import { Ban, UserX } from 'lucide-react'
import { useState } from 'react'
import { type RentalReservation, rentalReservationQuery, rentalReservationsApi } from '@/services/api/rentacar'
import { RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import type { ConfirmDialogProps } from '@/ui/ConfirmDialog'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { ErrorState } from '@/ui/ErrorState'
import { DialogActions } from '@/ui/Modal'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { cancelledMoneyText } from '@/utils/cancelledMoney'
import { formatTlPlain } from '@/utils/money'
import { joined } from '@/utils/text'
import { RentalDriverModal } from './RentalDriverModal'
import { RentalPaymentModal } from './RentalPaymentModal'
import { amountDue, reservationActions } from './reservationActions'
import { HANDOVERS, VehicleHandoverModal } from './VehicleHandoverModal'

type Question = Pick<ConfirmDialogProps, 'title' | 'message' | 'confirmText' | 'icon'>

/** The confirmation before a step that can't be undone. Undefined for other steps. */
function questionBefore(to: Status, reservation: RentalReservation): Question | undefined {
  const { reservationNo, status, paidAmount } = reservation
  if (to === Status.Cancelled) {
    const isOut = status === Status.CheckedOut
    const question = `${isOut ? 'Araç müşteride. ' : ''}${reservationNo} iptal edilsin mi? Geri alınamaz.`
    // Once the vehicle is with the customer, the unpaid rest is passed on as lost money; before
    // that nothing is. With 1200 still due, a cancellation passes 1200 when the vehicle is out and
    // 0 otherwise.
    const lost = isOut ? amountDue(reservation) : 0
    return {
      title: 'Rezervasyon İptali',
      message: joined('\n', question, cancelledMoneyText({ paid: paidAmount, lost, format: formatTlPlain })),
      confirmText: 'İptal Et',
      icon: Ban,
    }
  }
  // Any status other than these two falls through to undefined, which take reads as permission to
  // send at once.
  if (to === Status.NoShow)
    return {
      title: 'Müşteri Gelmedi',
      message: `${reservationNo} "Gelmedi" olarak kapatılsın mı? Geri alınamaz.`,
      confirmText: 'Gelmedi',
      icon: UserX,
    }
}

/**
 * Shared by the direct write and the confirmed one, so both report a status change with the same
 * words.
 */
const STEP = {
  changes: ['vehicles'],
  done: 'Durum güncellendi',
  failed: 'Durum güncellenirken hata oluştu',
} as const

/** Buttons for the possible next steps of a reservation, with their dialogs. */
export function ReservationButtons({ reservation }: { reservation: RentalReservation }) {
  const { id, status } = reservation
  // The status waiting for confirmation; null means that no question is open.
  const [asked, setAsked] = useState<Status | null>(null)
  // One value for all the dialogs, so at most one of them is open. The payment dialog gets the
  // reservation read by its query instead of the prop, because its remaining amount and limit are
  // computed from it.
  const [open, setOpen] = useState<keyof typeof HANDOVERS | 'payment' | 'driver' | null>(null)
  // Used only for steps without a question. Its failure is shown above the buttons, and while it
  // is pending the step and cancel buttons are disabled, so a second status change can't start
  // meanwhile.
  const move = useWrite({
    ...STEP,
    send: (to: Status) => rentalReservationsApi.updateStatus(id, to),
    showsFailure: true,
  })
  // questionBefore decides the path: a question means the status is only remembered, and the
  // request waits for the user to confirm.
  const take = (to: Status) => (questionBefore(to, reservation) ? setAsked(to) : move.run(to))
  // Built again on each render, so the amounts in the text follow the reservation while the dialog
  // is open. The test is against null, so a status with the value 0 would still count.
  const question = asked !== null && questionBefore(asked, reservation)
  // useIsOwner is a hook, so this line must run on every render and can't move below an early
  // return. canAdd governs the whole bar: without it the steps, the cancel button and the failure
  // message are gone too, whatever the other values say.
  const { handover, steps, canAdd, canCancel } = reservationActions(status, useIsOwner())
  const close = () => setOpen(null)
  return (
    <>
      {canAdd && (
        <DialogActions>
          {move.failure && (
            <div className="w-full">
              <ErrorState variant="inline" message={move.failure} />
            </div>
          )}
          {/* Left-aligned, so that the hand-over button takes the place of "Onayla": the second press of a double click
              must not reach "Gelmedi", which can't be undone. */}
          <div className="mr-auto flex flex-wrap gap-3 [&>button]:min-h-11">
            {handover && <Button onClick={() => setOpen(handover)}>{HANDOVERS[handover].title}</Button>}
            {steps.map(({ label, to }) => (
              <Button
                key={to}
                look={handover ? 'secondary' : 'primary'}
                disabled={move.isPending}
                onClick={() => take(to)}
              >
                {label}
              </Button>
            ))}
          </div>
          <Button look="secondary" onClick={() => setOpen('payment')}>
            Ödeme Ekle
          </Button>
          <Button look="secondary" onClick={() => setOpen('driver')}>
            Sürücü Ekle
          </Button>
          {canCancel && (
            <Button look="danger" disabled={move.isPending} onClick={() => take(Status.Cancelled)}>
              İptal Et
            </Button>
          )}
        </DialogActions>
      )}
      {question && (
        <ConfirmWrite
          {...question}
          {...STEP}
          send={() => rentalReservationsApi.updateStatus(id, asked)}
          seen={factsIn(rentalReservationQuery(id), one => [one.status, one.grandTotal, one.paidAmount])}
          onClose={() => setAsked(null)}
        />
      )}
      {open === 'payment' && (
        <EditedRecord
          query={rentalReservationQuery(id)}
          seen={({ grandTotal, paidAmount }) => [grandTotal, paidAmount]}
          title="Ödeme Ekle"
          errorText="Rezervasyon yüklenemedi"
          onClose={close}
        >
          {read => <RentalPaymentModal reservation={read} onClose={close} />}
        </EditedRecord>
      )}
      {open === 'driver' && <RentalDriverModal reservationId={id} onClose={close} />}
      {(open === 'checkout' || open === 'checkin') && (
        <VehicleHandoverModal way={open} reservation={reservation} onClose={close} />
      )}
    </>
  )
}
