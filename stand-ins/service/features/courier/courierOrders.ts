import { daysAgo } from '../../days'
import { feature, get } from '../../feature'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

/** Orders that are delivered to the customer's door. */
export const courierOrders = table({
  orderNo: '',
  customerName: '',
  totalAmount: 0,
  platformLabel: '',
  createdAt: '',
  status: 'new' as 'new' | 'delivered' | 'cancelled',
  /** The receipt that a computer of the business is to print by itself. */
  print: null as object | null,
})

export function receiveCourierOrder(service: Service, tenant: Tenant, details: Partial<RowOf<typeof courierOrders>>) {
  const order = courierOrders(tenant).add({ createdAt: new Date().toISOString(), ...details })
  service.push('RestoAlert', { type: 'courier_order', ...alertOf(order) }, tenant)
  return order
}

const alertOf = (order: RowOf<typeof courierOrders>) => ({
  ...order,
  orderId: order.id,
  autoPrint: order.print !== null,
})

feature({
  module: 'courier',
  routes: get('/courier/orders/alert-feed', ({ tenant, query }) => {
    const known = new Set(query.getAll('knownOrderIds'))
    return courierOrders(tenant)
      .all.filter(({ id, status }) => status === 'new' && !known.has(id))
      .map(alertOf)
  }),
  seed({ restaurant }) {
    for (let number = 0; number < 60; number++)
      courierOrders(restaurant).add({
        orderNo: `PK-${260 - number}`,
        customerName: number % 2 ? 'Burcu Aksoy' : 'Tolga Er',
        platformLabel: number % 3 ? 'QR Menü' : 'Telefon',
        totalAmount: 240 + ((number * 85) % 410),
        createdAt: daysAgo(Math.floor(number / 2)),
        status: number % 9 === 4 ? 'cancelled' : 'delivered',
      })
  },
})
