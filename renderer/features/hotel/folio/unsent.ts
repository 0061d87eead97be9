import { createStore, useStore } from 'zustand'
import type { RestoCartLine } from '@/features/restaurant/restoCart'
import { HOTEL_CHARGE_TYPE_LABELS, HotelChargeType } from '@/services/enums/hotel'
import { keptForSession } from '@/services/keptForSession'
import { currentIdentity, sameIdentity } from '@/services/offline/identity'
import { useOfflineStatus } from '@/services/offline/status'
import { forgetTriesWhen, type Tried } from '@/ui/tries'
import { createFormStore, isFormBegun } from '@/ui/useForm'
import { fieldsOf } from '@/utils/foreignData'
import { formatNumber } from '@/utils/numbers'

/**
 * Orders and charges that aren't on the guest's account yet. They are kept while the employee looks at another page.
 */

export type Basket = readonly RestoCartLine[]

interface RoomOrder extends Tried {
  lines: Basket
  /** As the hotel calls it: "Oda 101". */
  room?: string
}

const workOf = (stayId: string, { room }: RoomOrder) => ({
  title: 'Rezervasyonlar',
  detail: room,
  page: `/hotel/reservations/${stayId}`,
  isOfBranch: true,
})

export const basketOf = keptForSession(
  () =>
    forgetTriesWhen(
      ({ lines }) => lines.length === 0,
      createStore<RoomOrder>(() => ({ lines: [] })),
    ),
  (basket, stayId) => basket.getState().lines.length > 0 && workOf(stayId, basket.getState()),
  { as: 'room-service', storeOf: basket => basket },
)

interface ChargeValues {
  chargeType: HotelChargeType
  description: string
  quantity: number
  unitPrice: number | null
}

export const NEW_CHARGE: ChargeValues = {
  chargeType: HotelChargeType.MiniBar,
  description: '',
  quantity: 1,
  unitPrice: 0,
}

export const chargeFormOf = keptForSession(
  () => createFormStore(NEW_CHARGE),
  (form, stayId) => isFormBegun(form) && workOf(stayId, basketOf(stayId).getState()),
)

const isCharge = ({ description, unitPrice }: ChargeValues) => description.trim() !== '' || Boolean(unitPrice)

/** Names the unsent items. Once the account is closed, an employee must collect the money for them elsewhere. */
export function unsentTexts(stayId: string) {
  const { values } = chargeFormOf(stayId).getState()
  const name = values.description.trim() || HOTEL_CHARGE_TYPE_LABELS[values.chargeType]
  const typed = isCharge(values) ? [{ name, quantity: values.quantity }] : []
  return [...basketOf(stayId).getState().lines, ...typed].map(
    item => `${item.name} × ${formatNumber(item.quantity, [0, 3])}`,
  )
}

/** Empties basket and form of a closed account: otherwise they would count as unfinished work for ever. */
export function forgetUnsent(stayId: string) {
  const [basket, form] = [basketOf(stayId), chargeFormOf(stayId)]
  basket.setState(basket.getInitialState(), true)
  form.setState(form.getInitialState(), true)
}

/** Whether a basket wasn't sent, or a charge was typed and not added. */
export function useHasUnsent(stayId: string) {
  const hasOrder = useStore(basketOf(stayId), ({ lines }) => lines.length > 0)
  const hasCharge = useStore(chargeFormOf(stayId), ({ values }) => isCharge(values))
  return hasOrder || hasCharge
}

export const ORDER_IS_WAITING = 'Bu odanın siparişi henüz gönderilmedi.'

const IF_CLOSED_NOW = 'hesabı şimdi kapatırsanız tutarı bu ödemeye girmez.'

/** Warnings before the check-out of a guest whose order is still waiting. The key tells who will send the order. */
export const CLOSES_BEFORE_ORDER = {
  us: `Bu odanın siparişi henüz gönderilmedi; ${IF_CLOSED_NOW}`,
  colleague: `${ORDER_IS_WAITING} Siparişi giren kullanıcı bu bilgisayarda oturum açınca gönderilir; ${IF_CLOSED_NOW}`,
}

/**
 * The user who will send an order to the room that still waits for the server: it would arrive after the account was
 * closed. The current user can't send the order of a colleague who has signed out.
 */
export const useOrderSender = (stayId: string): keyof typeof CLOSES_BEFORE_ORDER | undefined =>
  useOfflineStatus(({ waiting }) => {
    const orders = waiting.filter(({ body }) => fieldsOf(body).roomReservationId === stayId)
    if (orders.some(({ owner }) => sameIdentity(owner, currentIdentity()))) return 'us'
    return orders.length > 0 ? 'colleague' : undefined
  })
