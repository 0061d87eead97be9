import { useQuery } from '@tanstack/react-query'
import { courierFullName } from '@/features/courier/orderLabels'
import type { CourierPaymentRecord } from '@/services/api/courierPayments'
import { type Courier, couriersQuery } from '@/services/api/couriers'
import { useChoices } from '@/ui/useChoices'

export const courierOptions = (couriers: readonly Courier[], nameless = 'İsimsiz kurye') =>
  couriers.map(courier => ({
    value: courier.id,
    label: courierFullName(courier) ?? nameless,
    subLabel: courier.phone ?? undefined,
  }))

/** Props for a `SearchableSelect` of all couriers. Couriers without a name are shown as `nameless`. */
export function useCourierChoice(value: string, nameless?: string) {
  const { rows, list } = useChoices(couriersQuery(), value)
  return { ...list, options: courierOptions(rows, nameless) }
}

/** Names of the couriers in payments. The list of couriers is only fetched if a payment comes without a name. */
export function useCourierNames(payments: readonly CourierPaymentRecord[] = []) {
  const isAsked = payments.some(({ courierName }) => !courierName)
  const { data: couriers = [] } = useQuery({ ...couriersQuery(), enabled: isAsked })
  return ({ courierName, courierId }: CourierPaymentRecord): string | undefined => {
    const courier = couriers.find(({ id }) => id === courierId)
    return courierName || (courier && courierFullName(courier))
  }
}
