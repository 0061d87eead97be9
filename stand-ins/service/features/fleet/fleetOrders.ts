/*
 * Passes restaurants' orders to the fleet of their reseller and lets that fleet follow, assign and
 * move them. The pool watcher attaches a fleet record to an order, and that record is what makes
 * the order a job in the lists, reports and courier counts. The routes find a job through jobOf or
 * currentJobs, then leave status changes to moveOrder. The assign and deliver functions are
 * exported, so they also work without a request.
 */
import {
  COURIER_ORDER_STATUS_LABELS,
  COURIER_PAYMENT_METHOD_LABELS,
  CourierOrderStatus,
} from '@/services/enums/courier'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import type { Tenant, User } from '../../people'
import { conflict, invalid, notFound } from '../../refusal'
import type { Service } from '../../service'
import { type DemoCourierOrder, freeCourier, hasEnded, moveOrder, watchPool } from '../courier/orderProgress'
import { resellers } from '../resellers/resellers'
import { cashOf, currentJobs, type FleetJob, ownFleet } from './fleet'
import { type FleetCourier, fleetCouriers } from './fleetCouriers'
import { courierFees, feeFor } from './fleetFees'

// When a restaurant looks for a courier, the fleet of its reseller takes the order, at the fleet's own fee.
watchPool((service, tenant, order) => {
  // A restaurant without a reseller, or with one that isn't a fleet, keeps its order as it is.
  const reseller = tenant.resellerId ? resellers(service).get(tenant.resellerId) : undefined
  if (!reseller?.isCourierFleet) return
  // Runs while the order still names its courier; the next line erases that id.
  freeCourier(tenant, order)
  order.assignedCourierId = null
  const setting = courierFees(reseller).find(tenant.id)
  // Fixes the fee at this moment, so later changes to the tiers don't touch the order. Without an
  // active setting the order keeps the fee it came with.
  if (setting?.isActive) order.courierFee = feeFor(setting, order.distanceKm)
  // Replaces any earlier record, so an order that searches again starts without a courier and with
  // both payment marks cleared.
  order.fleet = {
    resellerId: reseller.id,
    hasFixedFee: setting?.isActive ?? false,
    courier: null,
    dispatchedAt: null,
    isPaidToCourier: false,
    isSettled: false,
  }
})

/**
 * Flattens the job into one row, because the list searches by these field names. collectedAmount
 * stays 0 until a cash order is delivered.
 */
function view(job: FleetJob) {
  const { tenant, order, fleet } = job
  return {
    id: order.id,
    tenantId: tenant.id,
    orderId: order.id,
    tenantName: tenant.name,
    orderNo: order.orderNo,
    customerName: order.customerName,
    customerPhone: order.customerPhone,
    customerAddress: order.customerAddress,
    totalAmount: order.totalAmount,
    courierFee: order.courierFee,
    collectedAmount: cashOf(job),
    paymentMethod: COURIER_PAYMENT_METHOD_LABELS[order.paymentMethod],
    distanceKm: order.distanceKm,
    note: order.note,
    status: order.status,
    statusName: COURIER_ORDER_STATUS_LABELS[order.status],
    assignedFleetCourierId: fleet.courier?.id ?? null,
    assignedFleetCourierName: fleet.courier?.fullName ?? null,
    createdAt: order.createdAt,
    dispatchedAt: fleet.dispatchedAt,
    actualPickupTime: order.actualPickupTime,
    actualDeliveryTime: order.actualDeliveryTime,
  }
}

/**
 * An unknown id, another fleet's order and an order of a restaurant that has left all give the
 * same 404, so the answer doesn't reveal which it was.
 */
function jobOf(call: Call, tenantId: string, orderId: string) {
  const job = currentJobs(call.service, ownFleet(call)).find(
    ({ tenant, order }) => tenant.id === tenantId && order.id === orderId,
  )
  if (!job) throw notFound('Sipariş bulunamadı.')
  return job
}

export function assignFleetCourier(
  service: Service,
  tenant: Tenant,
  order: DemoCourierOrder,
  courier: FleetCourier,
  user?: User,
) {
  // Checked before anything changes, so a refused assignment leaves the earlier courier in place.
  if (hasEnded(order) || !order.fleet) throw conflict('Sipariş başka bir işlemle değişti.', 'ORDER_STATE_CHANGED')
  // Assigning again replaces the courier and restarts the dispatch time.
  Object.assign(order.fleet, { courier, dispatchedAt: new Date().toISOString() })
  // Relies on the status numbers rising with progress: an order still searching moves up to
  // CourierAssigned, while one further along keeps its status when the courier is swapped.
  moveOrder(service, tenant, order, Math.max(order.status, CourierOrderStatus.CourierAssigned), { user })
}

/** Acts as a courier of the fleet, who reports the delivery in a program of their own. */
export const fleetCourierDelivers = (service: Service, tenant: Tenant, order: DemoCourierOrder) =>
  moveOrder(service, tenant, order, CourierOrderStatus.Delivered, { by: order.fleet?.courier?.fullName })

feature({
  for: ['ResellerAdmin'],
  routes: [
    get('/fleet/manage/orders', call =>
      pageOf(
        selectRows(currentJobs(call.service, ownFleet(call)).map(view), call.query, {
          search: ['orderNo', 'customerName', 'customerPhone', 'customerAddress'],
          date: 'createdAt',
        }),
        call.query,
      ),
    ),
    get('/fleet/manage/orders/:tenantId/:orderId', (call, tenantId, orderId) => {
      const job = jobOf(call, tenantId, orderId)
      // The history goes out with a single order and not with the list.
      const timeline = job.order.events.map(event => ({
        status: event.toStatus,
        statusName: event.toStatusName,
        createdAt: event.eventDate,
        note: event.description,
        reason: event.reason,
        actorName: event.performedByUserName,
      }))
      return { ...view(job), timeline }
    }),
    post('/fleet/manage/orders/:tenantId/:orderId/assign', (call, tenantId, orderId) => {
      const { tenant, order } = jobOf(call, tenantId, orderId)
      // The lookup runs in the fleet's own table, so another fleet's courier can't be assigned.
      const courier = fleetCouriers(ownFleet(call)).get(call.body.text('fleetCourierId'))
      assignFleetCourier(call.service, tenant, order, courier, call.user)
    }),
    post('/fleet/manage/orders/:tenantId/:orderId/status', (call, tenantId, orderId) => {
      const { tenant, order } = jobOf(call, tenantId, orderId)
      const status = call.body.number('newStatus')
      // Tests only that the code is a known status. Whether the order may move there is up to
      // moveOrder.
      if (!(status in COURIER_ORDER_STATUS_LABELS)) throw invalid('Geçersiz durum.')
      moveOrder(call.service, tenant, order, status, { user: call.user, reason: call.body.text('reason', '') })
    }),
  ],
})
