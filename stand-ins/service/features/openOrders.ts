import { feature, get } from '../feature'
import type { Tenant } from '../people'
import type { Service } from '../service'
import { type RowOf, table } from '../tables'

const IN_KITCHEN = 1

/** Orders that aren't paid yet. */
export const openOrders = table({
  documentNo: '',
  tableNo: '',
  /** 1 in the kitchen, 2 ready, 3 at the cash desk. */
  status: IN_KITCHEN,
  createdByUserId: '',
  totalAmount: 0,
})

/** Continues the numbers of the business's documents. */
export function addOpenOrder(tenant: Tenant, order: Partial<RowOf<typeof openOrders>>) {
  const number = 1041 + openOrders(tenant).all.length
  return openOrders(tenant).add({ documentNo: `MS-${number}`, ...order })
}

/** An order that somebody has sent to the kitchen. */
export function sendToKitchen(service: Service, tenant: Tenant, order: Partial<RowOf<typeof openOrders>>) {
  const sent = addOpenOrder(tenant, order)
  const { id, documentNo, tableNo, createdByUserId } = sent
  const event = { type: 'resto_order', orderId: id, orderNo: documentNo, tableName: tableNo, createdByUserId }
  service.push('RestoAlert', event, tenant)
  return sent
}

feature({
  module: 'pos',
  routes: get('/pos/orders', ({ tenant, query }) => {
    const wanted = [...query.getAll('status'), ...query.getAll('statuses')].map(Number)
    return openOrders(tenant).all.filter(({ status }) => wanted.length === 0 || wanted.includes(status))
  }),
  seed({ restaurant, people }) {
    addOpenOrder(restaurant, { tableNo: 'Bahçe 3', createdByUserId: people.staff.id, totalAmount: 640 })
    addOpenOrder(restaurant, { tableNo: 'Salon 7', createdByUserId: people.staff.id, totalAmount: 1285 })
  },
})
