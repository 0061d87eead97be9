/*
 * Builds a hotel guest's bill from the room, the written charges and the restaurant checks ordered
 * to the room. viewStay works out totals and payment status afresh from these on each call, so
 * nothing has to be kept in step when a check changes at the cash desk. Charges are added as rows
 * of their own, but removal has to handle both rows and checks, since the bill shows them in one
 * list.
 */
import { HotelChargeType, HotelPaymentStatus } from '@/services/enums/hotel'
import { daysBetween } from '@/utils/days'
import { roundMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { del, feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { CheckStatus, checks, endCheck, isOpen, paidOf, totalOf } from '../restaurant/checks'
import { charges, reservations, rooms, roomTypes, type Stay } from './records'

/** Checks for orders to the room. The cash desk may change and collect them, too. */
export const roomChecks = (tenant: Tenant, reservationId: string) =>
  checks(tenant).all.filter(
    check => check.roomReservationId === reservationId && check.orderStatus !== CheckStatus.Cancelled,
  )

/**
 * Rounds each line, so the amounts shown add up to the total.
 */
const amountOf = ({ quantity, unitPrice }: { quantity: number; unitPrice: number }) => roundMoney(quantity * unitPrice)

function chargesOf(tenant: Tenant, reservationId: string) {
  const written = charges(tenant)
    .all.filter(charge => charge.reservationId === reservationId)
    .map(charge => ({ ...charge, amount: amountOf(charge) }))
  // A check appears as a single charge under its own id, which is how removeCharge recognises it
  // later.
  const ordered = roomChecks(tenant, reservationId).map(check => ({
    id: check.id,
    chargeType: HotelChargeType.RoomService,
    description: check.documentNo,
    quantity: 1,
    unitPrice: totalOf(check),
    amount: totalOf(check),
    chargedAt: check.documentDate,
  }))
  return [...written, ...ordered].sort((a, b) => a.chargedAt.localeCompare(b.chargedAt))
}

/**
 * Three nights at 1000.5 make 3001.5; a discount of 300 leaves 2701.5, and extras of 255 bring the
 * total to 2956.5. A discount larger than the room price stops at 0 and doesn't reduce the extras.
 */
export function viewStay(tenant: Tenant, stay: Stay) {
  // settledAmount goes into paidAmount below and, like the cancellation reason, is left out of the
  // answer.
  const { settledAmount, cancellationReason, ...fields } = stay
  const room = rooms(tenant).find(stay.roomId)
  const nights = daysBetween(stay.checkInDate, stay.checkOutDate)
  const roomTotal = roundMoney(nights * stay.roomRate)
  const extraChargesTotal = sumMoney(chargesOf(tenant, stay.id).map(({ amount }) => amount))
  // The discount applies to the room only, never to extras such as the minibar.
  const grandTotal = sumMoney([Math.max(0, roomTotal - stay.discountAmount), extraChargesTotal])
  // Counts payments taken on room checks at the cash desk, so the guest isn't asked for them
  // again.
  const paidAmount = sumMoney([stay.depositAmount, settledAmount, ...roomChecks(tenant, stay.id).map(paidOf)])
  // Paid is tested first, so a stay that costs nothing is Paid and not Unpaid.
  const { Unpaid, Partial, Paid } = HotelPaymentStatus
  return {
    ...fields,
    nights,
    roomTotal,
    extraChargesTotal,
    grandTotal,
    paidAmount,
    paymentStatus: paidAmount >= grandTotal ? Paid : paidAmount > 0 ? Partial : Unpaid,
    roomName: room?.name,
    roomTypeName: roomTypes(tenant).find(room?.roomTypeId ?? '')?.name,
  }
}

function addCharge({ tenant, body }: Call, id: string) {
  const [quantity, unitPrice] = [body.number('quantity'), body.number('unitPrice')]
  // Written as a negation so that NaN is refused as well as 0 and negative amounts. A price of 0
  // is allowed.
  if (!(quantity > 0) || unitPrice < 0) throw invalid('Geçersiz adet veya fiyat.')
  return charges(tenant).add({
    reservationId: reservations(tenant).get(id).id,
    chargeType: body.number('chargeType'),
    description: body.text('description', ''),
    quantity,
    unitPrice,
    chargedAt: new Date().toISOString(),
  })
}

function removeCharge({ tenant }: Call, id: string) {
  const check = checks(tenant).find(id)
  // An id that isn't a room check is treated as a written charge, so a check without a reservation
  // can't be cancelled through this route.
  if (!check?.roomReservationId) return charges(tenant).remove(id)
  if (!isOpen(check) || paidOf(check) > 0) throw conflict('Ödemesi alınmış sipariş silinemez.')
  // The check is cancelled and not deleted; roomChecks skips cancelled ones, which takes it off
  // the bill.
  endCheck(tenant, check, CheckStatus.Cancelled)
}

feature({
  module: 'hotel_folio',
  routes: [
    get('/hotel/reservations/:id', ({ tenant }, id) => ({
      value: { reservation: viewStay(tenant, reservations(tenant).get(id)), charges: chargesOf(tenant, id) },
    })),
    post('/hotel/reservations/:id/charges', addCharge),
    del('/hotel/charges/:id', removeCharge),
  ],
})
