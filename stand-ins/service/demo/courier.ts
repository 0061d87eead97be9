/*
 * Seeds the restaurant's deliveries: couriers with vehicles, zones on the map, past deliveries and
 * open orders. Couriers come first because the open orders are given to the first two of them. Two
 * exported functions play the customer: one places an online order through the receiving code,
 * with defaults that the caller may override, the other cancels it. Seeded open orders are instead
 * added directly and then moved to their state, so their age and source can be chosen freely.
 */
import type { CourierOrderItem } from '@/services/api/courierOrders'
import {
  CourierEmploymentType,
  CourierOrderStatus,
  CourierPaymentMethod,
  CourierStatus,
  CourierType,
  CourierVehicleFuelType,
  CourierVehicleStatus,
  CourierVehicleType,
  ExternalPlatform,
  OrderPaymentStatus,
  PublicOrderType,
} from '@/services/enums/courier'
import { daysAgo, minutesAgo } from '../days'
import { feature } from '../feature'
import { branches } from '../features/branches/branches'
import { receiveCourierOrder } from '../features/courier/courierOrders'
import { couriers, courierVehicles, type DemoCourier } from '../features/courier/couriers'
import { deliveryZones } from '../features/courier/deliveryZones'
import { addOrder, type DemoCourierOrder, moveOrder } from '../features/courier/orderProgress'
import { dishNamed } from '../features/menu/menu'
import type { Tenant } from '../people'
import type { Service } from '../service'
import type { Demo } from './businesses'
import type { Dishes } from './orders'
import { seedPastDeliveries } from './pastDeliveries'

const { Cancelled } = CourierOrderStatus
const { Motorcycle, Bicycle, Car, OnFoot, Scooter } = CourierVehicleType

/** Dishes of the menu as a platform sends them. */
const itemsOf = (tenant: Tenant, ordered: Dishes): CourierOrderItem[] =>
  Object.entries(ordered).map(([name, quantity]) => {
    // Price comes from the menu, and a name that isn't on it counts as 0. The cost is taken as 40
    // percent, rounded: a price of 45 gives 18.
    const price = dishNamed(tenant, name)?.price ?? 0
    return { name, quantity, price, cost: Math.round(price * 0.4), level: 0, type: 'product' }
  })

/** Acts as a customer who orders online, through a platform or the business's own menu. */
export const customerOrders = (
  service: Service,
  tenant: Tenant,
  ordered: Dishes = { 'Izgara Köfte': 1, AYRAN: 1 },
  details: Partial<DemoCourierOrder> = {},
) =>
  receiveCourierOrder(service, tenant, {
    externalPlatform: ExternalPlatform.PublicChannel,
    publicChannel: 'lorvik',
    publicOrderType: PublicOrderType.Delivery,
    customerName: 'Burcu Aksoy',
    customerPhone: '05350007733',
    customerAddress: 'Bahariye Caddesi No: 12 Daire: 5, Kadıköy',
    items: itemsOf(tenant, ordered),
    ...details,
  })

/**
 * Goes through the same move as any other change of state, with the customer named as the one who
 * acted.
 */
export const customerCancels = (service: Service, tenant: Tenant, order: DemoCourierOrder) =>
  moveOrder(service, tenant, order, Cancelled, { by: 'Müşteri', reason: 'Müşteri vazgeçti' })

function seedCouriers(tenant: Tenant) {
  // Offsets are thousandths of a degree from a fixed point: 2 north and 3 east give 40.989 and
  // 29.031. The last argument is the age of the position in minutes.
  const near = (north: number, east: number, minutes = 1) => ({
    currentLatitude: 40.987 + north / 1000,
    currentLongitude: 29.028 + east / 1000,
    lastLocationAt: minutesAgo(minutes),
  })
  // The count of couriers stored so far goes into the phone number, so each gets a different one.
  const add = (firstName: string, lastName: string, details: Partial<DemoCourier>) =>
    couriers(tenant).add({
      firstName,
      lastName,
      email: `${firstName.toLowerCase()}@kurye.test`,
      phone: `0538 000 ${20 + couriers(tenant).all.length} 10`,
      createdAt: daysAgo(200),
      ...details,
    })
  // Each form of pay has its own field: a fee per delivery, a monthly salary or a commission rate.
  const { PerDelivery, Salary, Commission } = CourierEmploymentType
  const online = { isOnline: true }
  // This courier and the next must stay first in the table, because the open orders take the first
  // two.
  add('Ozan', 'Demirci', {
    ...online,
    ...near(2, 3),
    employmentType: PerDelivery,
    perDeliveryFee: 45,
    vehiclePlate: '34 KRY 101',
    vehicleModel: 'Mondial 125',
    rating: 4.8,
    totalDeliveries: 812,
  })
  add('Sinem', 'Kurt', {
    ...online,
    ...near(-3, 5, 12),
    employmentType: Salary,
    monthlySalary: 32_000,
    vehicleType: Scooter,
    vehiclePlate: '34 KRY 102',
    rating: 4.9,
    totalDeliveries: 640,
  })
  // Not online and without a position; his car is the one in maintenance below.
  add('İsmail', 'Yavuz', {
    employmentType: Salary,
    monthlySalary: 30_000,
    vehicleType: Car,
    vehiclePlate: '34 KRY 103',
    rating: 4.4,
    totalDeliveries: 305,
  })
  // Online but without a position, a case that a map of couriers has to cope with.
  add('Ali', 'Yaylı', {
    ...online,
    employmentType: PerDelivery,
    perDeliveryFee: 40,
    vehicleType: OnFoot,
    rating: 4.2,
    totalDeliveries: 96,
  })
  // Shared by the three freelancers. The last of them still awaits approval and has made no
  // delivery.
  const freelance = { courierType: CourierType.Freelance, employmentType: Commission, commissionRate: 10 }
  add('Mert', 'Sönmez', {
    ...freelance,
    ...online,
    ...near(5, -4),
    vehicleType: Bicycle,
    rating: 4.6,
    totalDeliveries: 1204,
  })
  add('Gaye', 'Tuna', { ...freelance, vehicleType: Motorcycle, rating: 4.1, totalDeliveries: 77 })
  add('Cem', 'Avcı', { ...freelance, status: CourierStatus.AwaitingApproval, totalDeliveries: 0 })

  const { Free, InUse, InMaintenance } = CourierVehicleStatus
  // Common values of the two vehicles in use. The scooter replaces the model after the spread.
  const vehicle = { model: 'Mondial 125', year: 2023, color: 'Siyah', insuranceExpiry: '2027-05-14' }
  // Plate and courier name repeat the courier's row as plain text, so both places have to change
  // together.
  courierVehicles(tenant).add({
    ...vehicle,
    plate: '34 KRY 101',
    status: InUse,
    courierName: 'Ozan Demirci',
    navigationDevice: 'Teltonika FMB920',
    navigationDeviceSerial: '352625060111222',
  })
  courierVehicles(tenant).add({
    ...vehicle,
    plate: '34 KRY 102',
    model: 'Yamaha NMAX',
    vehicleType: Scooter,
    status: InUse,
    courierName: 'Sinem Kurt',
  })
  courierVehicles(tenant).add({
    plate: '34 KRY 103',
    model: 'Fiat Fiorino',
    vehicleType: Car,
    fuelType: CourierVehicleFuelType.Diesel,
    status: InMaintenance,
  })
  // The only free vehicle: it has no courier, and a bicycle needs the fuel type None.
  courierVehicles(tenant).add({
    plate: 'BSK-1',
    model: 'Bianchi',
    vehicleType: Bicycle,
    fuelType: CourierVehicleFuelType.None,
    status: Free,
  })
}

/**
 * East comes before north because GeoJSON puts longitude first. Swapping them would move the zones
 * to another part of the world.
 */
type Corner = [east: number, north: number]

/**
 * Repeats the first corner at the end, since GeoJSON requires closed rings: four corners become
 * five points. One ring gives a Polygon, several give a MultiPolygon with one polygon for each.
 */
const areaOf = (...rings: Corner[][]) => {
  const polygons = rings.map(ring => [[...ring, ring[0]]])
  return JSON.stringify(
    polygons.length === 1
      ? { type: 'Polygon', coordinates: polygons[0] }
      : { type: 'MultiPolygon', coordinates: polygons },
  )
}

/** Around the restaurant in Kadıköy. */
function seedZones(tenant: Tenant) {
  // Starts at the southwest corner and runs counterclockwise, as GeoJSON wants it for outer rings.
  // The size is in degrees for both directions, so on the ground the box is taller than wide.
  const box = (east: number, north: number, size: number): Corner[] => [
    [east, north],
    [east + size, north],
    [east + size, north + size],
    [east, north + size],
  ]
  const zones = deliveryZones(tenant)
  // Overlaps with the next zone between 29.02 and 29.034 east and 40.982 and 40.992 north. There
  // an address lies in both, and their priorities 10 and 5 differ.
  zones.add({
    name: 'Moda',
    geoJson: areaOf(box(29.02, 40.978, 0.014)),
    extraDeliveryFee: 0,
    estimatedDeliveryTime: 25,
    priority: 10,
  })
  zones.add({
    name: 'Kadıköy Merkez',
    geoJson: areaOf(box(29.02, 40.982, 0.02)),
    extraDeliveryFee: 20,
    minOrderAmount: 200,
    estimatedDeliveryTime: 35,
    priority: 5,
  })
  // Two separate boxes in one zone, which makes this the one MultiPolygon. It also leaves priority
  // and delivery time to the defaults.
  zones.add({
    name: 'Fenerbahçe ve Göztepe',
    geoJson: areaOf(box(29.04, 40.97, 0.01), box(29.055, 40.975, 0.01)),
    extraDeliveryFee: 35.5,
    minOrderAmount: 350,
  })
  zones.add({ name: 'Üsküdar', geoJson: areaOf(box(29.01, 41.01, 0.02)), isActive: false })
  // A zone that has a name but no area yet.
  zones.add({ name: 'Ataşehir' })
}

/** One open order in each state, from every source. */
function seedOpen({ service, restaurant }: Demo) {
  const guests = [
    ['Kerem Uslu', '05370001180', 'Caferağa Mahallesi, Dumlupınar Sokak No: 9, Kadıköy'],
    ['Burcu Aksoy', '05350007733', 'Bahariye Caddesi No: 12 Daire: 5, Kadıköy'],
    ['Sevgi Aktaş', '05390002244', 'Moda Caddesi No: 48, Kadıköy'],
    ['Onur Bilgin', '05310009051', 'Söğütlüçeşme Caddesi No: 77 Daire: 2, Kadıköy'],
  ] as const
  const branchId = branches(restaurant).all[0]?.id ?? null
  // The age in minutes also selects guest and place, so orders vary but are the same on every run.
  // Age 6 gives the third guest at 40.987 north and 29.025 east. The details come last and can
  // replace any of this.
  const order = (minutes: number, ordered: Dishes, details: Partial<DemoCourierOrder> = {}) => {
    const [customerName, customerPhone, customerAddress] = guests[minutes % guests.length] ?? guests[0]
    return addOrder(restaurant, {
      branchId,
      createdAt: minutesAgo(minutes),
      customerName,
      customerPhone,
      customerAddress,
      deliveryLatitude: (40_980 + ((minutes * 3) % 11)) / 1000,
      deliveryLongitude: (29_022 + ((minutes * 7) % 13)) / 1000,
      items: itemsOf(restaurant, ordered),
      ...details,
    })
  }
  // Clears the guest's phone number, so these orders have none. The note carries the platform's
  // label and an order number made from the id in capitals.
  const platform = (id: string, platformLabel: string, externalPlatform: ExternalPlatform) => ({
    connectionId: id,
    platformLabel,
    externalPlatform,
    customerPhone: '',
    note: `${platformLabel} (Moda) #${id.toUpperCase()}-4471`,
  })
  const web = (publicChannel: string, details: Partial<DemoCourierOrder> = {}) => ({
    externalPlatform: ExternalPlatform.PublicChannel,
    publicChannel,
    publicOrderType: PublicOrderType.Delivery,
    ...details,
  })
  // The route says whose online payment took the money, and the flag marks a payment that was only
  // a test.
  const paid = (onlinePaymentRoute: string, isTestPayment = false) => ({
    paymentMethod: CourierPaymentMethod.Online,
    paymentStatus: OrderPaymentStatus.Paid,
    onlinePaymentRoute,
    isTestPayment,
  })
  // One dish on level 0, followed by its choices on level 1: an option, an extra that costs 30 and
  // an ingredient left out. The lines must stay behind their dish.
  const wished = itemsOf(restaurant, { 'Izgara Köfte': 2 }).concat([
    { name: 'Acılı', quantity: 0, price: 0, level: 1, type: 'option' },
    { name: 'Közlenmiş biber', quantity: 1, price: 30, level: 1, type: 'extra' },
    { name: 'Soğan', quantity: 0, price: 0, level: 1, type: 'removed' },
  ])
  const trendyol = platform('trendyol', 'Trendyol Yemek', ExternalPlatform.Trendyol)
  const getir = platform('getir', 'Getir Yemek', ExternalPlatform.Getir)
  const byHand = { isManual: true, customerName: 'Nihan Er', customerPhone: '05360004412' }
  const soup = { 'Mercimek Çorbası': 1 }
  // This order and the next two are never moved, so they keep the state in which they were added.
  order(3, { 'Adana Kebap': 1 }, web('lorvik', paid('marketplace')))
  order(17, { Menemen: 1, ÇAY: 2 }, web('dulmaro', paid('tenant')))
  // Has no items, so description and total are given by hand.
  order(40, {}, { ...byHand, packageDescription: '2 porsiyon kuru fasulye', totalAmount: 480 })
  // The position in the list sets the state: the first entry gets 1, the tenth gets 10. Inserting
  // or reordering entries therefore changes the state of those after them.
  const open: [minutes: number, ordered: Dishes, details: Partial<DemoCourierOrder>][] = [
    [6, {}, { ...trendyol, items: wished, customerNote: 'Zili çalmayın' }],
    [12, { Pilav: 2 }, web('lorvik', paid('marketplace', true))],
    [14, soup, getir],
    [22, { 'Tavuk Şiş': 1 }, getir],
    [24, soup, { ...byHand, externalPlatform: ExternalPlatform.Phone }],
    [26, soup, trendyol],
    [28, { 'Tavuk Şiş': 1 }, web('dulmaro')],
    [29, soup, web('lorvik')],
    [31, { 'Adana Kebap': 1 }, { ...byHand, externalPlatform: ExternalPlatform.WalkIn, branchId: null }],
    [38, soup, trendyol],
  ]
  const busy = couriers(restaurant).all.slice(0, 2)
  for (const [index, [minutes, ordered, details]] of open.entries()) {
    const status = index + 1
    const opened = order(minutes, ordered, details)
    // False below CourierAssigned. From there on even states go to the first courier and odd ones
    // to the second.
    const courier = status >= CourierOrderStatus.CourierAssigned && busy[status % busy.length]
    if (courier) {
      // Order and courier point to each other, and both sides are set before the order moves on.
      opened.assignedCourierId = courier.id
      courier.currentOrderId = opened.id
    }
    // The order that stays at `CourierAssigned` got its courier before the kitchen got the order.
    if (status > CourierOrderStatus.CourierAssigned)
      moveOrder(service, restaurant, opened, CourierOrderStatus.Preparing)
    // Orders beyond CourierAssigned have passed through Preparing by now; the others go straight
    // to their state.
    moveOrder(service, restaurant, opened, status)
  }
}

feature({
  seed(demo) {
    seedCouriers(demo.restaurant)
    seedZones(demo.restaurant)
    seedPastDeliveries(demo.restaurant)
    seedOpen(demo)
  },
})
