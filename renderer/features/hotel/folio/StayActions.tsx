/*
 * Offers the steps that a stay's status allows: check-in, check-out with payment, and
 * cancellation. Check-in is sent with one click, while the other two ask first and are held back
 * if the account has changed since it was shown. Before a check-out, an order still waiting on
 * this computer is sent and the account is read again, so that the question names the full amount.
 * When the status changes, the buttons follow from it.
 */
import { useQueryClient } from '@tanstack/react-query'
import { DoorClosed, DoorOpen } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { type HotelReservation, hotelApi } from '@/services/api/hotel'
import { HotelReservationStatus } from '@/services/enums/hotel'
import { PaymentMethod } from '@/services/enums/payments'
import { isOnline } from '@/services/offline/status'
import { syncNow } from '@/services/offline/sync'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { cancelledMoneyText } from '@/utils/cancelledMoney'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { wait } from '@/utils/wait'
import { accountOf } from './stayFacts'
import { actionsOf, amountDue } from './steps'
import { CLOSES_BEFORE_ORDER, ORDER_IS_WAITING, useHasUnsent, useOrderSender } from './unsent'

/**
 * Option values of a select are text, so the numbers are converted here and turned back with
 * `Number` when one is chosen.
 */
const METHODS = [
  { value: String(PaymentMethod.Cash), label: 'Nakit' },
  { value: String(PaymentMethod.CreditCard), label: 'Kart' },
]

/** The steps of a stay, from the guest's arrival to the closed account. */
export function StayActions({ stay }: { stay: HotelReservation }) {
  // A confirmed stay shows cancellation and check-in, a checked-in one cancellation and check-out,
  // and a checked-out one nothing. A no-show can still be cancelled.
  const { canCheckIn, canCheckOut, canCancel } = actionsOf(stay.status)
  const [isCancelling, setCancelling] = useState(false)
  // Compares no facts beforehand, unlike check-out and cancellation. The button is disabled while
  // the request runs.
  const checkIn = useWrite({
    send: (_: undefined, { idempotencyKey }) => hotelApi.reservations.checkIn(stay.id, idempotencyKey),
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
      {canCheckOut && <CheckOut stay={stay} />}
      {isCancelling && <CancelDialog stay={stay} onClose={() => setCancelling(false)} />}
    </>
  )
}

const CHECK_OUT = 'Çıkış Yap & Hesabı Kapat'
/** How long a check-out waits for an unsent order. The guest is standing at the desk meanwhile. */
const LONGEST_SENDING_MS = 5000

function CheckOut({ stay }: { stay: HotelReservation }) {
  const [method, setMethod] = useState(PaymentMethod.Cash)
  const [isAsking, setAsking] = useState(false)
  const hasUnsent = useHasUnsent(stay.id)
  const orderSender = useOrderSender(stay.id)
  const [isSendingOrder, setSendingOrder] = useState(false)
  const queryClient = useQueryClient()
  const checkOut = useWrite({
    send: (paymentMethod: PaymentMethod, { idempotencyKey }) =>
      hotelApi.reservations.checkOut(stay.id, paymentMethod, idempotencyKey),
    seen: accountOf(stay.id),
    // Orders to the room are paid at check-out as they would be at the cash desk, and affect the same data.
    changes: ['rooms', 'money', 'floor', 'stock', 'documents'],
    done: 'Çıkış yapıldı, hesap kapatıldı',
    failed: 'Çıkış yapılamadı',
    onClose: () => setAsking(false),
  })
  /** Sends a waiting order first, so that the question before the check-out shows an account that includes it. */
  async function sendOrder() {
    setSendingOrder(true)
    // The account is read only after the sync, as its total can't include the order earlier.
    const sent = syncNow().then(() => accountOf(stay.id).refetch(queryClient))
    // Waits for the sync or the time limit, whichever ends first. Errors are swallowed so that the
    // busy state always ends. After the limit the sync carries on in the background.
    await Promise.race([sent.catch(() => {}), wait(LONGEST_SENDING_MS)])
    setSendingOrder(false)
  }
  // Only the current user's order can be sent from here. A colleague's order skips this step, and
  // the dialog opens at once with its warning.
  async function ask() {
    if (orderSender === 'us') await sendOrder()
    // `orderSender` still has its value from the click, even if the order has been sent meanwhile,
    // so the connection is checked afresh. Offline, no question is asked. Online, the dialog opens
    // even after a timeout and warns if the order is still waiting then.
    if (orderSender === 'us' && !isOnline()) toast.error(ORDER_IS_WAITING)
    else setAsking(true)
  }
  return (
    <>
      <SelectInput
        aria-label="Ödeme yöntemi"
        className="w-28!"
        options={METHODS}
        value={method}
        onChange={event => setMethod(Number(event.target.value))}
      />
      <Button
        icon={DoorClosed}
        disabled={checkOut.isPending}
        busy={isSendingOrder && 'Sipariş gönderiliyor...'}
        onClick={ask}
      >
        {CHECK_OUT}
      </Button>
      {isAsking && (
        <ConfirmDialog
          type="info"
          icon={DoorClosed}
          title="Çıkış ve Hesap"
          message={joined(
            '\n',
            orderSender && CLOSES_BEFORE_ORDER[orderSender],
            hasUnsent && 'Hesaba eklenmemiş harcama var.',
            checkOutQuestion(amountDue(stay), method),
          )}
          confirmText={CHECK_OUT}
          save={checkOut}
          onConfirm={() => checkOut.run(method)}
          onClose={() => setAsking(false)}
        />
      )}
    </>
  )
}

/**
 * The sign of `due` decides: 150 is collected, -50 is given back and shown as 50, and 0 asks only
 * whether to close the account. The chosen method is named in the first two cases.
 */
function checkOutQuestion(due: number, method: PaymentMethod) {
  const amount = `${formatMoney(Math.abs(due))} ${method === PaymentMethod.Cash ? 'nakit' : 'kartla'}`
  if (due > 0) return `${amount} tahsil edilip hesap kapatılsın mı?`
  return due < 0 ? `Konuğa ${amount} geri verin. Hesap kapatılsın mı?` : 'Hesap kapatılsın mı?'
}

function CancelDialog({ stay, onClose }: { stay: HotelReservation; onClose: () => void }) {
  const [reason, setReason] = useState('')
  // The reason arrives trimmed, and an empty one is sent as undefined.
  const cancel = useWrite({
    send: (given: string, { idempotencyKey }) =>
      hotelApi.reservations.cancel(stay.id, given || undefined, idempotencyKey),
    seen: accountOf(stay.id),
    changes: ['rooms'],
    done: 'Rezervasyon iptal edildi',
    failed: 'İptal edilemedi',
    onClose,
  })
  // An unpaid amount counts as lost only if the guest is in the house. With a total of 900 and 300
  // paid, a checked-in stay gives 300 paid and 600 lost, a confirmed one 300 and 0.
  const money = cancelledMoneyText({
    paid: stay.paidAmount ?? 0,
    lost: stay.status === HotelReservationStatus.CheckedIn ? amountDue(stay) : 0,
  })
  return (
    <ConfirmDialog
      title="Rezervasyonu İptal Et"
      message={joined('\n', 'Bu rezervasyonu iptal etmek istediğinize emin misiniz?', money)}
      confirmText="İptal Et"
      save={cancel}
      onConfirm={() => cancel.run(reason.trim())}
      onClose={onClose}
    >
      <FormField label="İptal nedeni (opsiyonel)" className="mt-4 text-left">
        <TextArea rows={2} maxLength={500} value={reason} onChange={event => setReason(event.target.value)} />
      </FormField>
    </ConfirmDialog>
  )
}
