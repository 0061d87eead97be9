import type { OrderCustomerSummary } from '@/services/api/courierOrders'
import { CourierOrderStatus } from '@/services/enums/courier'
import { normalizePhone } from '@/utils/phones'
import type { Tenant } from '../../people'
import { courierOrders, type DemoCourierOrder } from './orderProgress'

type IdentitySource = 'phone' | 'platform' | 'account'

export const isMasked = (phone: string) => /[*•xX]/.test(phone)

/**
 * Key that all orders of a customer share. Null when unknown: some platforms hide the phone number, and some send
 * nothing at all.
 */
export function identityOf(order: DemoCourierOrder): { key: string; source: IdentitySource } | null {
  const { customerPhone, platformCustomerId, customerAccountId, externalPlatform } = order
  const phone = isMasked(customerPhone) ? null : normalizePhone(customerPhone)
  if (phone) return { key: phone, source: 'phone' }
  if (platformCustomerId) return { key: `${externalPlatform} ${platformCustomerId}`, source: 'platform' }
  return customerAccountId ? { key: customerAccountId, source: 'account' } : null
}

/** Cancelled, failed and returned orders don't count as orders of the customer. */
export const isValid = ({ status }: DemoCourierOrder) => status <= CourierOrderStatus.Delivered

export interface Person {
  source: IdentitySource
  /** Oldest first. */
  orders: DemoCourierOrder[]
  cancelled: DemoCourierOrder[]
}

/** All customers with their orders, by the key of their identity. */
export function peopleBehind(orders: readonly DemoCourierOrder[]) {
  const people = new Map<string, Person>()
  for (const order of orders.toSorted((a, b) => a.createdAt.localeCompare(b.createdAt))) {
    const identity = identityOf(order)
    if (!identity) continue
    const person = people.get(identity.key) ?? { source: identity.source, orders: [], cancelled: [] }
    people.set(identity.key, person)
    ;(isValid(order) ? person.orders : person.cancelled).push(order)
  }
  return people
}

export const namesOf = ({ orders, cancelled }: Person) => [
  ...new Set([...orders, ...cancelled].flatMap(({ customerName }) => customerName.trim() || [])),
]

export const isSharedNumber = (person: Person) => person.source === 'phone' && namesOf(person).length > 1

/** Whether an order's customer has ordered before. */
export function customerSummary(tenant: Tenant, id: string, canViewProfile: boolean): OrderCustomerSummary {
  const order = courierOrders(tenant).get(id)
  const identity = identityOf(order)
  const person = identity && peopleBehind(courierOrders(tenant).all).get(identity.key)
  if (!person) return { identified: false, canViewProfile }
  const place = person.orders.indexOf(order)
  return {
    identified: true,
    possiblySharedNumber: isSharedNumber(person),
    totalOrderCount: person.orders.length,
    firstOrderAt: person.orders[0]?.createdAt ?? null,
    orderNumberForCustomer: place < 0 ? null : place + 1,
    previousOrderAt: person.orders[place - 1]?.createdAt ?? null,
    canViewProfile,
  }
}
