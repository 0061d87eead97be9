import { CourierOrderStatus, CourierPaymentMethod } from '@/services/enums/courier'
import type { Call } from '../../call'
import { type Tenant, tenants } from '../../people'
import { Refusal } from '../../refusal'
import type { Service } from '../../service'
import { courierOrders, type DemoCourierOrder } from '../courier/orderRoad'
import { type DemoReseller, ownReseller, tenantsOf } from '../resellers/resellers'

/** Of who asks. Resellers without couriers have no business here. */
export function ownFleet(call: Call): DemoReseller {
  const reseller = ownReseller(call)
  if (reseller.isCourierFleet) return reseller
  throw new Refusal(403, 'Bayiniz kurye filosu olarak tanımlı değil.', 'FLEET_REQUIRED')
}

/** An order in a fleet's hands, and whose it is. */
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

/** The orders that a fleet looks after now. */
export const currentJobs = (service: Service, fleet: DemoReseller) => jobsIn(tenantsOf(service, fleet), fleet)

/** All that a fleet ever took on: a restaurant that left it still owes its fees, and the courier is still to be paid. */
export const allJobs = (service: Service, fleet: DemoReseller) => jobsIn(tenants(service).all, fleet)

export const isDelivered = ({ order }: FleetJob) => order.status === CourierOrderStatus.Delivered

/** What the courier took at the door, in lira. */
export const cashOf = (job: FleetJob) =>
  isDelivered(job) && job.order.paymentMethod === CourierPaymentMethod.Cash ? job.order.totalAmount : 0
