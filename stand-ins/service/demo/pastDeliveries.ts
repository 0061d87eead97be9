/*
 * Builds a tenant's delivery history, one order per call of deliver. A running number picks the
 * destination, dish, hour, price and cancellations by remainder, so the mix is repeatable, and an
 * extra call in the middle shifts the values of all later orders. An order that isn't cancelled
 * then gets a courier, pay if it is recent enough, and a commission booking. Couriers, customers
 * and dishes are read from the tenant, so they should be there before this runs.
 */
import { CourierOrderStatus, ExternalPlatform, PublicOrderType } from '@/services/enums/courier'
import { roundMoney } from '@/utils/money'
import { daysAgo } from '../days'
import { couriers, payCourier } from '../features/courier/couriers'
import { deliveryZones } from '../features/courier/deliveryZones'
import { placeOf } from '../features/courier/orderPlace'
import { courierOrders, type DemoCourierOrder } from '../features/courier/orderProgress'
import { bookCommission } from '../features/courierFinance/courierLedger'
import { customers } from '../features/customers/customers'
import { dishNamed } from '../features/menu/menu'
import { fullName, type Tenant } from '../people'

/** For each kind of customer, how many days ago they ordered. */
const HABITS = {
  loyal: [4, 18, 33, 50, 71, 200],
  returning: [12, 41],
  new: [3],
  gone: [46, 80],
}

const GUESTS: Record<keyof typeof HABITS, readonly string[]> = {
  loyal: ['Burcu Aksoy', 'Kerem Uslu', 'Aslı Tekin', 'Murat Koç'],
  returning: [
    'Deniz Arı',
    'Hale Özkan',
    'Volkan Er',
    'İpek Kılıç',
    'Alp Doğan',
    'Selma Bulut',
    'Oya Yalçın',
    'Ebru Sarı',
    'Tuna Işık',
  ],
  new: [
    'Can Polat',
    'Yağmur Eren',
    'Barış Şahin',
    'Nazlı Çetin',
    'Umut Acar',
    'Gül Toprak',
    'Efe Yıldız',
    'Lale Duman',
  ],
  gone: ['Şule Korkmaz', 'Cenk Aslan', 'Figen Uçar', 'Ömer Tan', 'Melis Kara', 'Rıza Bal'],
}

/**
 * Guests listed here keep a fixed number and always order through the second source; the others
 * get a computed number and take the sources in turn.
 */
const PHONES: Partial<Record<string, string>> = { 'Burcu Aksoy': '05350007733', 'Kerem Uslu': '05370001180' }

type Details = Partial<DemoCourierOrder>

const web = (publicChannel: string): Details => ({
  externalPlatform: ExternalPlatform.PublicChannel,
  publicChannel,
  publicOrderType: PublicOrderType.Delivery,
})

/**
 * Each entry turns a phone number into the order fields of one channel. For 05320001274 the third
 * one yields "0850 *** ** 74" and "ty-1274", so repeat orders of a guest still share an id.
 */
const SOURCES: ((phone: string) => Details)[] = [
  customerPhone => ({ customerPhone, isManual: true, externalPlatform: ExternalPlatform.Phone }),
  customerPhone => ({ customerPhone, ...web('lorvik') }),
  // The platform hides the phone number, but sends an id for the customer.
  phone => ({
    customerPhone: `0850 *** ** ${phone.slice(-2)}`,
    platformCustomerId: `ty-${phone.slice(-4)}`,
    externalPlatform: ExternalPlatform.Trendyol,
    platformLabel: 'Trendyol Yemek',
    connectionId: 'trendyol',
  }),
  customerPhone => ({ customerPhone, ...web('dulmaro') }),
]

/** At the farthest address, the courier costs more than small orders bring. */
const DESTINATIONS: (Details & { minutes: number })[] = [
  {
    customerAddress: 'Moda Mahallesi, Ferit Tek Sokak No: 14, Kadıköy',
    deliveryLatitude: 40.985,
    deliveryLongitude: 29.025,
    minutes: 24,
  },
  {
    customerAddress: 'Osmanağa Mahallesi, Kuşdili Caddesi No: 3, Kadıköy',
    deliveryLatitude: 40.995,
    deliveryLongitude: 29.037,
    minutes: 33,
  },
  {
    customerAddress: 'Bostancı Mahallesi, Çatalçeşme Sokak No: 40, Kadıköy',
    deliveryLatitude: 40.955,
    deliveryLongitude: 29.095,
    minutes: 48,
  },
  {
    customerAddress: 'Fenerbahçe Mahallesi, Fener Kalamış Caddesi No: 8, Kadıköy',
    deliveryLatitude: 40.975,
    deliveryLongitude: 29.045,
    courierFee: 165,
    totalAmount: 150,
    deliveryFee: 35.5,
    minutes: 51,
  },
  { customerAddress: 'Moda Caddesi No: 21, Kadıköy', minutes: 28 },
  { customerAddress: '', minutes: 30 },
]

const DISHES = ['Izgara Köfte', 'Adana Kebap', 'Tavuk Şiş', 'Mercimek Çorbası']

/** A year of deliveries, some of them to returning customers. */
export function seedPastDeliveries(tenant: Tenant) {
  // GeoJSON puts longitude before latitude and needs a closed ring, hence the repeated first
  // corner. The rectangle contains the third destination, at 29.095, 40.955.
  const corners = [
    [29.08, 40.95],
    [29.11, 40.95],
    [29.11, 40.96],
    [29.08, 40.96],
    [29.08, 40.95],
  ]
  const former = deliveryZones(tenant).add({
    name: 'Bostancı',
    geoJson: JSON.stringify({ type: 'Polygon', coordinates: [corners] }),
  })
  const team = couriers(tenant).all.slice(0, 6)
  const carried = [0, 0]
  let number = 0
  const deliver = (daysBack: number, details: Details) => {
    number++
    // Takes minutes out of the destination, because it only serves to compute the delivery time
    // and must not end up as a field of the order.
    const { minutes, ...destination } = DESTINATIONS[number % DESTINATIONS.length] ?? { minutes: 30 }
    const createdAt = daysAgo(daysBack, 12 + (number % 8))
    const isCancelled = number % 11 === 4
    const dish = DISHES[number % DISHES.length] ?? ''
    // A destination's own total wins; otherwise the totals cycle between 240 and 649. Delivery 16
    // gives 240 + 1360 % 410 = 370. The subtotal and the commission use the same figure.
    const totalAmount = destination.totalAmount ?? 240 + ((number * 85) % 410)
    // Only orders that came through a connection can have a recorded cost, and of those only each
    // fourth number. For delivery 16, with a total of 370, the commission is 59.20.
    const hasKnownCost = details.connectionId && number % 4 === 0
    // The order of the spreads matters: a destination may replace the default courier fee of 45,
    // the channel's details come after it, and the creation time and status stand last so that
    // nothing overrides them.
    const order = courierOrders(tenant).add({
      orderNo: `PK-${1000 - number}`,
      courierFee: 45,
      subTotal: totalAmount,
      totalAmount,
      discountAmount: number % 7 ? 0 : 25,
      items: [
        {
          name: dish,
          quantity: 1 + (number % 2),
          price: dishNamed(tenant, dish)?.price ?? 0,
          level: 0,
          type: 'product',
        },
      ],
      ...destination,
      ...details,
      ...placeOf(tenant, destination),
      createdAt,
      status: isCancelled ? CourierOrderStatus.Cancelled : CourierOrderStatus.Delivered,
      actualDeliveryTime: isCancelled ? null : new Date(Date.parse(createdAt) + minutes * 60_000).toISOString(),
      costRecordedAt: hasKnownCost ? createdAt : null,
      platformCommissionAmount: hasKnownCost ? roundMoney(totalAmount * 0.16) : 0,
    })
    if (isCancelled) return
    // Shares each month's deliveries among the couriers, so that all of them have earnings last month as well as this
    // one.
    const month = daysBack > 31 ? 0 : 1
    // Each of the two periods has its own counter, so with six couriers the seventh delivery of a
    // period returns to the first courier. Without couriers the index is NaN, and the order stays
    // unassigned.
    const courier = team[(carried[month] ?? 0) % team.length]
    carried[month] = (carried[month] ?? 0) + 1
    if (!courier) return
    order.assignedCourierId = courier.id
    // Older orders keep their courier but get no earnings here, while the commission below is
    // booked for them too.
    if (daysBack <= 60) order.earned = payCourier(tenant, courier, order)
    bookCommission(tenant, order, order.actualDeliveryTime ?? undefined)
  }
  let guest = 0
  for (const habit of ['loyal', 'returning', 'new', 'gone'] as const)
    for (const [index, customerName] of GUESTS[habit].entries()) {
      // Guest 2 gets 05320001274. The last four digits grow by 37 per guest, so no two computed
      // numbers are equal.
      const phone = PHONES[customerName] ?? `053${guest % 10}000${1200 + guest * 37}`
      const source = PHONES[customerName] ? SOURCES[1] : SOURCES[guest % SOURCES.length]
      guest++
      // Adding the guest's place in the list spreads the orders out: the first loyal guest ordered
      // 4 days ago, the fourth 7 days ago.
      for (const days of HABITS[habit]) deliver(days + index, { customerName, ...source?.(phone) })
    }
  // Gives the first customer already on file two phone orders, with the number reduced to its
  // digits like those of the guests.
  const [known] = customers(tenant).all
  if (known)
    for (const days of [9, 35])
      deliver(days, { customerName: fullName(known), ...SOURCES[0]?.(known.phone.replace(/\D/g, '')) })
  // Two customers with one phone number, and a platform that mostly sends nothing about the customer.
  for (let week = 1; week <= 3; week++)
    deliver(week * 7, { customerName: week % 2 ? 'Tolga Er' : 'Nihan Er', ...SOURCES[0]?.('05360004412') })
  // The days run 2, 7, 12 and so on up to 57. A changed start or step could miss day 12, the only
  // one whose order carries a customer id.
  for (let day = 2; day <= 60; day += 5)
    deliver(day, {
      customerName: 'Getir Müşterisi',
      platformCustomerId: day === 12 ? `getir-${day}` : null,
      externalPlatform: ExternalPlatform.Getir,
      platformLabel: 'Getir Yemek',
      connectionId: 'getir',
    })
  // Removed only after the last delivery, so that the zone is in the tenant's list while the
  // orders are being placed.
  deliveryZones(tenant).remove(former.id)
}
