import { createStore, useStore } from 'zustand'
import type { RestoCartLine } from '@/features/restaurant/restoCart'
import { HotelChargeType } from '@/services/enums/hotel'
import { keptForSession } from '@/services/keptForSession'
import { useOfflineStatus } from '@/services/offline/status'
import { beginsAnewWhen, type Tried } from '@/ui/tries'
import { createFormStore, isFormBegun } from '@/ui/useForm'
import { fieldsOf } from '@/utils/foreignData'

/** What a guest consumed but the account doesn't know yet, kept while somebody looks at another page. */

export type Basket = readonly RestoCartLine[]

export const basketOf = keptForSession(
  () =>
    beginsAnewWhen(
      ({ lines }) => lines.length === 0,
      createStore<{ lines: Basket } & Tried>(() => ({ lines: [] })),
    ),
  basket => basket.getState().lines.length > 0,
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

export const chargeFormOf = keptForSession(() => createFormStore(NEW_CHARGE), isFormBegun)

/** Whether a basket wasn't sent, or a charge was typed and not added. */
export function useHasUnsent(stayId: string) {
  const { lines } = useStore(basketOf(stayId))
  const { description, unitPrice } = useStore(chargeFormOf(stayId)).values
  return lines.length > 0 || description.trim() !== '' || Boolean(unitPrice)
}

export const ORDER_IS_WAITING = 'Bu odanın siparişi henüz gönderilmedi.'

/** Whether an order to the room still waits for the server: it would arrive on an account that is closed by then. */
export const useIsOrderWaiting = (stayId: string) =>
  useOfflineStatus(({ waiting }) => waiting.some(({ body }) => fieldsOf(body).roomReservationId === stayId))
