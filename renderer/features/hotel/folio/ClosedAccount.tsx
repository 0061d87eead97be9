import { useEffect, useState } from 'react'
import type { HotelReservation } from '@/services/api/hotel'
import { HotelReservationStatus } from '@/services/enums/hotel'
import { Notice } from '@/ui/Notice'
import { amountDue } from './steps'
import { forgetUnsent, unsentTexts } from './unsent'

/** Replaces the forms for charges once the account is closed: further charges couldn't be collected. */
export function ClosedAccount({ stay }: { stay: HotelReservation }) {
  const [unsent] = useState(() => unsentTexts(stay.id))
  useEffect(() => forgetUnsent(stay.id), [stay.id])
  // Another computer may have sent an order while the guest was leaving.
  const owesOrders = stay.status === HotelReservationStatus.CheckedOut && amountDue(stay) > 0
  return (
    <Notice tone={owesOrders ? 'amber' : 'gray'}>
      {owesOrders && <p>Odaya yazılan siparişler "Kasa"dan ödenir.</p>}
      <p>Hesap kapandı. Sonradan çıkan harcamayı satış ekranından tahsil edin.</p>
      {unsent.length > 0 && <p>Hesaba eklenmemiş olabilir: {unsent.join(', ')}</p>}
    </Notice>
  )
}
