import { DoorClosed, DoorOpen } from 'lucide-react'
import { useState } from 'react'
import { type HotelReservation, hotelApi } from '@/services/api/hotel'
import { PaymentMethod } from '@/services/enums/payments'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { actionsOf } from './steps'

const METHODS = [
  { value: String(PaymentMethod.Cash), label: 'Nakit' },
  { value: String(PaymentMethod.CreditCard), label: 'Kart' },
]

/** The steps of a stay, from the guest's arrival to the closed account. */
export function StayActions({ stay }: { stay: HotelReservation }) {
  const { canCheckIn, canCheckOut, canCancel } = actionsOf(stay.status)
  const [isCancelling, setCancelling] = useState(false)
  const checkIn = useWrite({
    send: () => hotelApi.reservations.checkIn(stay.id),
    changes: ['rooms'],
    done: 'Giriş yapıldı',
    failed: 'Giriş yapılamadı',
  })
  return (
    <>
      {canCancel && (
        <Button look="secondary" onClick={() => setCancelling(true)}>
          İptal Et
        </Button>
      )}
      {canCheckIn && (
        <Button icon={DoorOpen} disabled={checkIn.isPending} onClick={() => checkIn.run(undefined)}>
          Giriş Yap
        </Button>
      )}
      {canCheckOut && <CheckOut stayId={stay.id} />}
      {isCancelling && <CancelDialog stayId={stay.id} onClose={() => setCancelling(false)} />}
    </>
  )
}

function CheckOut({ stayId }: { stayId: string }) {
  const [method, setMethod] = useState(PaymentMethod.Cash)
  const checkOut = useWrite({
    send: (paymentMethod: PaymentMethod, { idempotencyKey }) =>
      hotelApi.reservations.checkOut(stayId, paymentMethod, idempotencyKey),
    // What was ordered to the room is paid as the cash desk would.
    changes: ['rooms', 'money', 'floor', 'stock', 'documents'],
    done: 'Çıkış yapıldı, hesap kapatıldı',
    failed: 'Çıkış yapılamadı',
  })
  return (
    <>
      <SelectInput
        aria-label="Ödeme yöntemi"
        className="w-28!"
        options={METHODS}
        value={method}
        onChange={event => setMethod(Number(event.target.value))}
      />
      <Button icon={DoorClosed} disabled={checkOut.isPending} onClick={() => checkOut.run(method)}>
        Çıkış Yap & Hesabı Kapat
      </Button>
    </>
  )
}

function CancelDialog({ stayId, onClose }: { stayId: string; onClose: () => void }) {
  const [reason, setReason] = useState('')
  const cancel = useWrite({
    send: (given: string) => hotelApi.reservations.cancel(stayId, given || undefined),
    changes: ['rooms'],
    done: 'Rezervasyon iptal edildi',
    failed: 'İptal edilemedi',
    onClose,
  })
  return (
    <ConfirmDialog
      title="Rezervasyonu İptal Et"
      message="Bu rezervasyonu iptal etmek istediğinize emin misiniz?"
      confirmText="İptal Et"
      lockWhileLoading
      isLoading={cancel.isPending}
      onConfirm={() => cancel.run(reason.trim())}
      onClose={onClose}
    >
      <FormField label="İptal nedeni (opsiyonel)" className="mt-4 text-left">
        <TextArea rows={2} maxLength={500} value={reason} onChange={event => setReason(event.target.value)} />
      </FormField>
    </ConfirmDialog>
  )
}
