import { Ban, UserX } from 'lucide-react'
import { useState } from 'react'
import { type RentalReservation, rentalReservationsApi } from '@/services/api/rentacar'
import { RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { ConfirmDialog, type ConfirmDialogProps } from '@/ui/ConfirmDialog'
import { ErrorState } from '@/ui/ErrorState'
import { DialogActions } from '@/ui/Modal'
import { useWrite } from '@/ui/useWrite'
import { RentalDriverModal } from './RentalDriverModal'
import { RentalPaymentModal } from './RentalPaymentModal'
import { reservationActions } from './reservationActions'
import { HANDOVERS, VehicleHandoverModal } from './VehicleHandoverModal'

type Question = Pick<ConfirmDialogProps, 'title' | 'message' | 'confirmText' | 'icon'> & { to: Status }

/** Before a step after which nothing else can follow. */
function questionBefore(to: Status, { reservationNo, status }: RentalReservation): Question | undefined {
  if (to === Status.Cancelled)
    return {
      to,
      title: 'Rezervasyon İptali',
      message: `${status === Status.CheckedOut ? 'Araç müşteride. ' : ''}${reservationNo} iptal edilsin mi? Geri alınamaz.`,
      confirmText: 'İptal Et',
      icon: Ban,
    }
  if (to === Status.NoShow)
    return {
      to,
      title: 'Müşteri Gelmedi',
      message: `${reservationNo} "Gelmedi" olarak kapatılsın mı? Geri alınamaz.`,
      confirmText: 'Gelmedi',
      icon: UserX,
    }
}

/** What can be done with a reservation as it stands, and the dialogs for it. */
export function ReservationButtons({ reservation }: { reservation: RentalReservation }) {
  const { id, status } = reservation
  const [asked, setAsked] = useState<Question | null>(null)
  const [open, setOpen] = useState<keyof typeof HANDOVERS | 'payment' | 'driver' | null>(null)
  const move = useWrite({
    send: (to: Status) => rentalReservationsApi.updateStatus(id, to),
    changes: ['vehicles'],
    done: 'Durum güncellendi',
    failed: 'Durum güncellenirken hata oluştu',
    showsFailure: true,
    onClose: () => setAsked(null),
    // The reason stands above the buttons.
    onFailed: () => setAsked(null),
  })
  const take = (to: Status) => {
    const question = questionBefore(to, reservation)
    if (question) setAsked(question)
    else move.run(to)
  }
  const { handover, steps, canAdd, canCancel } = reservationActions(status, useIsOwner())
  const dialog = { reservationId: id, onClose: () => setOpen(null) }
  return (
    <>
      {canAdd && (
        <DialogActions>
          {move.failure && (
            <div className="w-full">
              <ErrorState variant="inline" message={move.failure} />
            </div>
          )}
          {/* From the left: a double click on "Onayla" must not reach "Gelmedi" beside it, which is for good. */}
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
      {asked && (
        <ConfirmDialog
          {...asked}
          lockWhileLoading
          isLoading={move.isPending}
          onConfirm={() => move.run(asked.to)}
          onClose={() => setAsked(null)}
        />
      )}
      {open === 'payment' && <RentalPaymentModal {...dialog} />}
      {open === 'driver' && <RentalDriverModal {...dialog} />}
      {(open === 'checkout' || open === 'checkin') && <VehicleHandoverModal way={open} {...dialog} />}
    </>
  )
}
