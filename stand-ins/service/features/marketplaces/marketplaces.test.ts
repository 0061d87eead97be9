/*
 * Plays the marketplace features through from outside: an order's way into stock and cargo and
 * back, an order too large for the stock, masked credentials and the product export. The tests
 * share one service and its demo restaurant, so what one changes is still there for the next. Each
 * therefore makes its own connection and compares with values that it has read itself. The
 * customer's and the marketplace's side are played by calling `customerBuys` and `orderEnds`
 * directly, the owner's mostly through the routes.
 */
import { expect, test } from 'vitest'
import { stockOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf } from '../../testClient'
import { products } from '../products/products'
import { listings, mappingsOf } from './catalogue'
import { connections } from './connections'
import { customerBuys, orderEnds, pullOrders } from './orders'

const service = createService()
const { restaurant, people } = service.demo
const owner = clientOf(service, people.owner)

/**
 * Returns the stored row for the helpers that are called directly, and its address for the routes.
 */
async function connect(platform: number, credentials: Record<string, string> = {}) {
  const connection = { platform, displayName: 'Yeni Mağaza', isActive: true, isSandbox: false, credentials }
  const { id } = (await owner.post('/marketplace/connections', connection)).data
  return { connection: connections(restaurant).get(id), at: `/marketplace/connections/${id}` }
}

test('an order, its parcel, our stock and that of the marketplace agree to the piece', async () => {
  const { connection, at } = await connect(6)
  for (const page of [0, 1, 2]) await owner.post(`${at}/mappings/match-all?page=${page}&pageSize=100`)
  // More than 20 pieces leave room for the sale of 2. If the sale couldn't be booked, the order
  // would be kept without a document and the stock wouldn't fall.
  const mapping = mappingsOf(restaurant, connection.id).find(({ productId }) => stockOf(restaurant, productId) > 20)
  if (!mapping) throw new Error('Nothing is mapped')
  const { productId } = mapping
  const stock = () => stockOf(restaurant, productId)
  const before = stock()
  const listing = listings(restaurant).get(mapping.platformProductId)
  const order = customerBuys(restaurant, connection, [{ listing, quantity: 2, unitPrice: 33.35 }])

  const pull = async () => (await owner.post(`${at}/sync-orders`)).data.newOrders
  // 2 × 33.35 = 66.70.
  expect(await pull()).toMatchObject([{ id: order.id, totalAmount: 66.7 }])
  // The elements are evaluated from left to right, so the stock is read after the second pull: an
  // order must be taken off only once.
  expect([await pull(), stock()]).toEqual([[], before - 2])
  const read = async () => (await owner.get(`/marketplace/orders/${order.id}`)).data
  expect(await read()).toMatchObject({ status: 'Yeni', stockApplied: true, totalAmount: 66.7 })

  const push = async () => (await owner.post(`/marketplace/orders/${order.id}/push-to-cargo`)).status
  // The order still has a live shipment at the second push, hence the conflict.
  expect([await push(), await push()]).toEqual([204, 409])
  const [shipment] = (await owner.get('/cargo/shipments?page=1&pageSize=1')).data.data
  expect(shipment).toMatchObject({ id: (await read()).cargoShipmentId, referenceNo: order.orderNumber, status: 0 })
  await owner.post(`/cargo/shipments/${shipment.id}/cancel`)
  // A cancelled shipment no longer counts, which takes the order back to its first status.
  expect(await read()).toMatchObject({ status: 'Yeni', cargoShipmentId: null })

  const { items } = (await owner.get(`${at}/sync-preview?page=1&pageSize=100`)).data
  const row = items.find((item: { productId: string }) => item.productId === productId)
  // Whole pieces, without the reserved ones.
  const willSend = Math.floor(before - 2 - products(restaurant).get(productId).reserved)
  expect(row).toMatchObject({ ourStock: before - 2, willSend, willChange: true })
  await owner.post(`${at}/sync-stock/selected`, { productIds: [productId] })
  // `listing` is the row that the purchase lowered by 2; sending our stock overwrites that figure.
  expect(listing.stock).toBe(willSend)
  orderEnds(restaurant, order, 'İptal')
  expect(stock()).toBe(before)
})

test('orders for more than the books hold are pulled all the same', async () => {
  const { connection, at } = await connect(6)
  await owner.post(`${at}/mappings/match-all?page=0&pageSize=100`)
  const [mapping] = mappingsOf(restaurant, connection.id)
  const listing = listings(restaurant).get(mapping?.platformProductId ?? '')
  customerBuys(restaurant, connection, [{ listing, quantity: 100_000, unitPrice: 1 }])
  // The line is matched, but its booking is refused, and the order must arrive nevertheless.
  expect(pullOrders(service, restaurant, connection).newOrders).toMatchObject([{ stockApplied: false }])
})

test('stored access data comes back masked, and stays when it does', async () => {
  const { connection, at } = await connect(1, { sellerId: '204518', apiSecret: 'cok-gizli-anahtar' })
  const answer = await owner.get('/marketplace/connections')
  expect(JSON.stringify(answer.data)).not.toMatch(/204518|gizli/)
  const { maskedCredentials } = answer.data.at(-1)
  // Only `sellerId` gets a new value. `apiSecret` goes back in its masked form, which must not
  // replace the stored one.
  const credentials = { ...maskedCredentials, sellerId: '300' }
  await owner.put(at, { displayName: 'Mağaza', isActive: true, isSandbox: false, credentials })
  expect(connection.credentials).toEqual({ sellerId: '300', apiSecret: 'cok-gizli-anahtar' })
})

test('an export sends exactly the ready products, and a second one updates those that the first created', async () => {
  const { at } = await connect(1)
  await owner.post(`${at}/category-mappings/auto`)
  // Drinks are suggested for category 121, which requires attribute 1 alone; 10 is one of the
  // values that it allows.
  const item = { ourCategoryId: 'drinks', attributeId: 1, valueMode: 0, attributeValueIds: [10], customValue: null }
  await owner.post(`${at}/category-attribute-values`, { items: [item] })
  const { ready } = (await owner.get(`${at}/export-readiness`)).data
  const send = async () => {
    const batch = { offset: 0, limit: 10_000, cargoCompanyId: 10, deliveryDuration: 3 }
    const { created, updated, failed, unverified } = (await owner.post(`${at}/products/create-or-update`, batch)).data
    // Adds up all four results, so that a product sent without being ready would show in the
    // total.
    return { created, updated, sent: created + updated + failed + unverified }
  }
  expect(ready).toBeGreaterThan(0)
  expect(await send()).toEqual({ created: ready, updated: 0, sent: ready })
  expect(await send()).toEqual({ created: 0, updated: ready, sent: ready })
})
