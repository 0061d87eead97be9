import { createStore, useStore } from 'zustand'
import type { RestoCartLine } from '@/features/restaurant/restoCart'
import { HotelChargeType } from '@/services/enums/hotel'
import { keptForSession } from '@/services/keptForSession'
import { beginsAnewWhen, type Tried } from '@/ui/tries'
import { createFormStore, isFormBegun } from '@/ui/useForm'

/** What a guest consumed but the account doesn't know yet, kept while somebody looks at another page. */

export type Basket = readonly RestoCartLine[]

export const basketOf = keptForSession(
  () =>
    beginsAnewWhen(
      ({ lines }) => lines.length === 0,
      createStore<{ lines: Basket } & Tried>(() => ({ lines: [] })),
    ),
  basket => basket.getState().lines.length > 0,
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

/** Once the account is closed it can't be added any more, and must not count as waiting. */
export function forgetUnsent(stayId: string) {
  const [basket, form] = [basketOf(stayId), chargeFormOf(stayId)]
  basket.setState(basket.getInitialState(), true)
  form.setState(form.getInitialState(), true)
}

/** Whether a basket wasn't sent, or a charge was typed and not added. */
export function useHasUnsent(stayId: string) {
  const { lines } = useStore(basketOf(stayId))
  const { description, unitPrice } = useStore(chargeFormOf(stayId)).values
  return lines.length > 0 || description.trim() !== '' || Boolean(unitPrice)
}
