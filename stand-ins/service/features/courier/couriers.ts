/*
 * Keeps the restaurant's couriers and their vehicles, and books what couriers earn. The routes
 * change the two tables, while payCourier and takeEarningBack are called from outside when a
 * delivery ends or is undone. Both post to the account under the courier's id, with the order as
 * source. The courier's row holds only the state and the count of deliveries; the money lives in
 * the ledger.
 */
import {
  CourierEmploymentType,
  CourierStatus,
  CourierType,
  CourierVehicleFuelType,
  CourierVehicleStatus,
  CourierVehicleType,
} from '@/services/enums/courier'
import { roundMoney } from '@/utils/money'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { postAccountMovement } from '../../ledger'
import { selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { overlay, type RowOf, table } from '../../tables'

/**
 * The values are the defaults of a new courier: off shift, without an order, and paid by
 * commission at a rate of 0 until a rate is set.
 */
export const couriers = table({
  firstName: '',
  lastName: '',
  email: '',
  phone: '',
  courierType: CourierType.Staff,
  employmentType: CourierEmploymentType.Commission,
  status: CourierStatus.Active,
  isOnline: false,
  /** The order that the courier is delivering; null while there is none. */
  currentOrderId: null as string | null,
  currentLatitude: null as number | null,
  currentLongitude: null as number | null,
  lastLocationAt: null as string | null,
  vehicleType: CourierVehicleType.Motorcycle,
  vehiclePlate: '',
  vehicleModel: '',
  rating: 5,
  totalDeliveries: 0,
  commissionRate: 0,
  monthlySalary: 0,
  perDeliveryFee: 0,
  identityNumber: '',
  licenseNumber: '',
  bankIBAN: '',
  createdAt: '',
})
export type DemoCourier = RowOf<typeof couriers>

/**
 * Hides identity number, licence and IBAN from clients. `isAvailable` is worked out on each call
 * instead of stored, so it can't disagree with the three facts behind it. The list searches these
 * views, because fullName exists only here.
 */
const view = ({ identityNumber: _, licenseNumber: _license, bankIBAN: _iban, ...courier }: DemoCourier) => ({
  ...courier,
  fullName: fullName(courier),
  isAvailable: courier.isOnline && courier.status === CourierStatus.Active && !courier.currentOrderId,
})

/** Reasons for movements of a courier's account. */
export const EarningType = { Delivery: 1, Reversal: 2, FuelAllowance: 3, Payout: 4 } as const

/** The courier's earning for a delivery, in lira. */
function earningFor({ employmentType, perDeliveryFee, commissionRate }: DemoCourier, order: EarnedOrder) {
  // A fee on the order itself beats every agreement with the courier, whatever the type of
  // employment.
  if (order.courierFee > 0) return order.courierFee
  if (employmentType === CourierEmploymentType.PerDelivery) return perDeliveryFee
  // A commission of 10 percent on 450.10 gives 45.01. Other types of employment, such as a fixed
  // salary, earn nothing for a single delivery.
  return employmentType === CourierEmploymentType.Commission
    ? roundMoney((order.totalAmount * commissionRate) / 100)
    : 0
}

/**
 * Just the fields that booking an earning needs, so callers can pass a whole order or a small
 * object.
 */
interface EarnedOrder {
  id: string
  orderNo: string
  totalAmount: number
  courierFee: number
  actualDeliveryTime?: string | null
}

/** Books the earning of a finished delivery, and frees the courier. Returns the amount. */
export function payCourier(tenant: Tenant, courier: DemoCourier, order: EarnedOrder) {
  const earned = earningFor(courier, order)
  const transactionDate = order.actualDeliveryTime ?? new Date().toISOString()
  const details = { type: EarningType.Delivery, description: `${order.orderNo} teslimatı`, transactionDate }
  // An earning of 0 leaves no movement in the account, but the delivery still counts below. The
  // caller needs the returned amount to take exactly this earning back later.
  if (earned > 0) postAccountMovement(tenant, courier.id, earned, { ...details, sourceId: order.id })
  courier.totalDeliveries++
  return earned
}

/**
 * Takes the amount that was booked instead of working it out anew. If the courier's rate has
 * changed since, the reversal still cancels the old movement to the kuruş.
 */
export function takeEarningBack(tenant: Tenant, courierId: string, earned: number, { id, orderNo }: EarnedOrder) {
  const details = { type: EarningType.Reversal, description: `${orderNo} hakediş iptali`, sourceId: id }
  if (earned > 0) postAccountMovement(tenant, courierId, -earned, details)
}

function create({ tenant, body }: Call) {
  // The password is split off before the draft is made, so it can't end up in the courier's row.
  // The empty default keeps this working when the body has none.
  const { password: _, ...fields } = { password: '', ...(body.raw as object) }
  const draft = couriers(tenant).draft(fields)
  // Names or addresses made of spaces count as missing. All checks come before the row is added,
  // so a refusal leaves the table as it was.
  if (!draft.firstName.trim() || !draft.lastName.trim() || !draft.email.trim())
    throw invalid('Ad, soyad ve e-posta zorunludur.')
  if (body.text('password').length < 8) throw invalid('Şifre en az 8 karakter olmalıdır.')
  if (couriers(tenant).all.some(({ email }) => email === draft.email))
    throw conflict('Bu e-posta adresiyle kayıtlı bir kurye var.')
  // The time is set after the draft's fields, so a createdAt sent by the client is overwritten.
  return { value: view(couriers(tenant).add({ ...draft, createdAt: new Date().toISOString() })) }
}

/**
 * Vehicles stand on their own: `courierName` is plain text, not the id of a courier, and nothing
 * here copies the plate or type to the courier's row.
 */
export const courierVehicles = table({
  plate: '',
  model: '',
  vehicleType: CourierVehicleType.Motorcycle,
  fuelType: CourierVehicleFuelType.Petrol,
  year: null as number | null,
  color: null as string | null,
  insuranceExpiry: null as string | null,
  navigationDevice: null as string | null,
  navigationDeviceSerial: null as string | null,
  status: CourierVehicleStatus.Free,
  courierName: null as string | null,
})

feature({
  module: 'courier',
  routes: [
    get('/courier/couriers', ({ tenant, query }) => ({
      items: selectRows(couriers(tenant).all.map(view), query, { search: ['fullName', 'phone', 'vehiclePlate'] }),
    })),
    get('/courier/couriers/:id', ({ tenant }, id) => ({ data: view(couriers(tenant).get(id)) })),
    post('/courier/couriers', create),
    put('/courier/couriers/:id/status', ({ tenant, body }, id) => {
      const courier = couriers(tenant).get(id)
      courier.status = body.number('status')
      // A courier who isn't active can't stay on shift. Becoming active again doesn't undo this:
      // the courier remains offline.
      if (courier.status !== CourierStatus.Active) courier.isOnline = false
    }),
    get('/courier/vehicles', ({ tenant }) => ({ value: courierVehicles(tenant).all })),
    post('/courier/vehicles', ({ tenant, body }) => {
      const draft = courierVehicles(tenant).draft(body.raw)
      // Compares the draft's plate, the value that would be stored. The plate must be new before
      // the vehicle is added.
      if (courierVehicles(tenant).all.some(({ plate }) => plate === draft.plate))
        throw conflict('Bu plakayla kayıtlı bir araç var.')
      return courierVehicles(tenant).add(draft)
    }),
    put('/courier/vehicles/:id', ({ tenant, body }, id) => {
      overlay(courierVehicles(tenant).get(id), courierVehicles(tenant).blank, body.raw)
    }),
    del('/courier/vehicles/:id', ({ tenant }, id) => {
      // A vehicle in use must first get another status. An unknown id is looked up here too,
      // before anything is removed.
      if (courierVehicles(tenant).get(id).status === CourierVehicleStatus.InUse)
        throw conflict('Kullanımdaki araç silinemez.')
      courierVehicles(tenant).remove(id)
    }),
  ],
})
