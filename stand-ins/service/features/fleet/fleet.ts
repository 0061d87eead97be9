import { CourierOrderStatus, CourierPaymentMethod } from '@/services/enums/courier'
import type { Call } from '../../call'
import { type Tenant, tenants } from '../../people'
import { Refusal } from '../../refusal'
import type { Service } from '../../service'
import { courierOrders, type DemoCourierOrder } from '../courier/orderProgress'
import { type DemoReseller, ownReseller, tenantsOf } from '../resellers/resellers'

/** The fleet of the user's reseller. Refuses resellers without couriers. */
export function ownFleet(call: Call): DemoReseller {
  const reseller = ownReseller(call)
  if (reseller.isCourierFleet) return reseller
  throw new Refusal(403, 'Bayiniz kurye filosu olarak tanımlı değil.', 'FLEET_REQUIRED')
}

/** An order that a fleet delivers, with the restaurant that it belongs to. */
export interface FleetJob {
  tenant: Tenant
  order: DemoCourierOrder
  fleet: NonNullable<DemoCourierOrder['fleet']>
}

const jobsIn = (businesses: Tenant[], { id }: DemoReseller): FleetJob[] =>
  businesses.flatMap(tenant =>
    courierOrders(tenant).all.flatMap(order =>
      order.fleet?.resellerId === id ? [{ tenant, order, fleet: order.fleet }] : [],
    ),
  )

/** The fleet's orders for restaurants that still belong to its reseller. */
export const currentJobs = (service: Service, fleet: DemoReseller) => jobsIn(tenantsOf(service, fleet), fleet)

/**
 * All orders that the fleet ever took on, also for restaurants that left it: their fees and the couriers' pay may still
 * be open.
 */
export const allJobs = (service: Service, fleet: DemoReseller) => jobsIn(tenants(service).all, fleet)

export const isDelivered = ({ order }: FleetJob) => order.status === CourierOrderStatus.Delivered

/** Cash that the courier collected at the door, in lira. */
export const cashOf = (job: FleetJob) =>
  isDelivered(job) && job.order.paymentMethod === CourierPaymentMethod.Cash ? job.order.totalAmount : 0
