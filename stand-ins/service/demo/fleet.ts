/*
 * Seeds a reseller's courier fleet and the deliveries it makes for two businesses. Couriers and
 * fee settings come first, because past deliveries look up the fee and both past and open ones are
 * shared out among the online couriers. Past deliveries are written as finished rows, whereas open
 * orders go through the order and fleet functions until they reach the wanted state.
 */
import { CourierOrderStatus, CourierPaymentMethod, CourierStatus, CourierVehicleType } from '@/services/enums/courier'
import { daysAgo, minutesAgo } from '../days'
import { feature } from '../feature'
import { addOrder, courierOrders, type DemoCourierOrder, moveOrder } from '../features/courier/orderProgress'
import { type FleetCourier, fleetCouriers } from '../features/fleet/fleetCouriers'
import { courierFees, feeFor } from '../features/fleet/fleetFees'
import { assignFleetCourier } from '../features/fleet/fleetOrders'
import { type DemoReseller, resellerOf, tenantsOf } from '../features/resellers/resellers'
import type { Tenant } from '../people'
import type { Service } from '../service'

const { Motorcycle, Bicycle, Car, OnFoot, Scooter } = CourierVehicleType
const { Cash, CardAtDoor, Online } = CourierPaymentMethod

/**
 * Only the three couriers marked as online receive deliveries below; the others show the remaining
 * states.
 */
const COURIERS: [fullName: string, details: Partial<FleetCourier>][] = [
  ['Yusuf Kılıç', { isOnline: true, earlierDeliveries: 1480, email: 'yusuf@kadikoykurye.test' }],
  ['Hülya Şen', { isOnline: true, vehicleType: Scooter, earlierDeliveries: 964 }],
  ['Berkay Öz', { isOnline: true, vehicleType: Bicycle, earlierDeliveries: 402 }],
  ['Levent Acar', { vehicleType: Car, status: CourierStatus.OnLeave, earlierDeliveries: 711 }],
  ['Gizem Toprak', { vehicleType: OnFoot, status: CourierStatus.AwaitingApproval }],
  ['Rıfat Uçar', { vehicleType: Motorcycle, status: CourierStatus.Suspended, earlierDeliveries: 58 }],
  ['Derya Koç', { vehicleType: Scooter, status: CourierStatus.Passive, earlierDeliveries: 233 }],
]

const GUESTS = [
  ['Melike Tan', '05320007101', 'Bağdat Caddesi No: 210 Daire: 8, Kadıköy'],
  ['Arda Kurt', '05320007102', 'Acıbadem Caddesi No: 64, Kadıköy'],
  ['Nazan İpek', '05320007103', 'Fahrettin Kerim Gökay Caddesi No: 31, Kadıköy'],
  ['Cihan Er', '05320007104', 'Feyzullah Caddesi No: 12 Daire: 3, Maltepe'],
] as const

/**
 * Derives the guest and the distance from the number, so each run gives the same data. Distances
 * lie between 1 and 9.4 km: number 7 gives 91 % 85 = 6 and so 1.6 km.
 */
const orderOf = (number: number): Partial<DemoCourierOrder> => {
  const [customerName, customerPhone, customerAddress] = GUESTS[number % GUESTS.length] ?? GUESTS[0]
  return {
    isManual: true,
    customerName,
    customerPhone,
    customerAddress,
    packageDescription: '1 paket',
    distanceKm: 1 + ((number * 13) % 85) / 10,
  }
}

/** A month of deliveries: the older half is paid and settled. */
function seedPast(fleet: DemoReseller, tenant: Tenant, couriers: FleetCourier[], isMostlyCash: boolean) {
  // The setting is stored under the tenant's id and must exist before this runs. A missing or
  // inactive one leads to the flat fee of 55 below, whatever its baseFee.
  const setting = courierFees(fleet).find(tenant.id)
  for (let number = 0; number < 45; number++) {
    // Three deliveries fall on every two days: numbers 0 and 1 are 1 day old, 2 is 2 days old and
    // 44 is 30 days old.
    const days = Math.floor(number / 1.5) + 1
    const createdAt = daysAgo(days)
    const details = orderOf(number)
    const totalAmount = 180 + ((number * 65) % 320)
    // Written directly as delivered, with dispatch, pickup and delivery 5, 15 and 35 minutes after
    // creation. In the mostly cash business three of four orders are cash and the fourth is
    // online, as multiples of 4 are even; the other business alternates between online and card.
    // Orders from number 23 on are older than 15 days and paid to the courier, those from number
    // 30 on are older than 20 days and settled too.
    courierOrders(tenant).add({
      ...details,
      orderNo: `PK-${260 - number}`,
      subTotal: totalAmount,
      totalAmount,
      courierFee: setting?.isActive ? feeFor(setting, details.distanceKm ?? null) : 55,
      paymentMethod: isMostlyCash && number % 4 ? Cash : [Online, CardAtDoor][number % 2],
      createdAt,
      status: CourierOrderStatus.Delivered,
      actualPickupTime: new Date(Date.parse(createdAt) + 15 * 60_000).toISOString(),
      actualDeliveryTime: new Date(Date.parse(createdAt) + 35 * 60_000).toISOString(),
      fleet: {
        resellerId: fleet.id,
        hasFixedFee: setting?.isActive ?? false,
        courier: couriers[number % couriers.length] ?? null,
        dispatchedAt: new Date(Date.parse(createdAt) + 5 * 60_000).toISOString(),
        isPaidToCourier: days > 15,
        isSettled: days > 20,
      },
    })
  }
}

/** An open order in each state from the search for a courier to the customer's street. */
function seedOpen(service: Service, businesses: Tenant[], couriers: FleetCourier[]) {
  // Relies on the numeric order of the states: the loop runs from the search up to, but not
  // including, delivery.
  for (let status = CourierOrderStatus.SearchingCourier; status < CourierOrderStatus.Delivered; status++) {
    const tenant = businesses[status % businesses.length]
    const courier = couriers[status % couriers.length]
    if (!tenant || !courier) continue
    // The further an order has come, the older it is, at 6 minutes per status value.
    const order = addOrder(tenant, {
      ...orderOf(status),
      createdAt: minutesAgo(status * 6),
      totalAmount: 240 + status * 15,
    })
    // Each order starts with the search, and a courier is assigned only after that. Later states
    // are then set in one move, in the courier's name.
    moveOrder(service, tenant, order, CourierOrderStatus.SearchingCourier)
    if (status === CourierOrderStatus.SearchingCourier) continue
    assignFleetCourier(service, tenant, order, courier)
    if (status > CourierOrderStatus.CourierAssigned) moveOrder(service, tenant, order, status, { by: courier.fullName })
  }
}

feature({
  seed({ service, people }) {
    const fleet = resellerOf(service, people.reseller)
    if (!fleet) return
    const known = COURIERS.map(([fullName, details], index) =>
      fleetCouriers(fleet).add({ fullName, phone: `0539 000 41 ${10 + index}`, ...details }),
    )
    const couriers = known.filter(({ isOnline }) => isOnline)
    // The businesses are matched by their exact name. If one is missing, the couriers stay but no
    // fees or deliveries are added.
    const served = (name: string) => tenantsOf(service, fleet).filter(tenant => tenant.name === name)
    const [pastry] = served('Kestane Pastanesi')
    const [kitchen] = served('Reyhan Ev Yemekleri')
    if (!pastry || !kitchen) return
    // Limits rise from tier to tier, and the null in the last one leaves it open-ended. The
    // distances above reach all three.
    const tiers = [
      { upToKm: 3, fee: 40 },
      { upToKm: 7.5, fee: 60 },
      { upToKm: null, fee: 90 },
    ]
    courierFees(fleet).add({ id: pastry.id, isActive: true, baseFee: 50, tiers })
    courierFees(fleet).add({ id: kitchen.id, isActive: false, baseFee: 65 })
    seedPast(fleet, pastry, couriers, false)
    seedPast(fleet, kitchen, couriers, true)
    seedOpen(service, [pastry, kitchen], couriers)
  },
})
