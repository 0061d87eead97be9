/*
 * Connects the demo restaurant to several marketplaces and plays through 45 orders from two of
 * them. Brands are given out first, then each connection is stored and goods are offered on it.
 * Listings that match a product are mapped, customers buy from them, and the orders are pulled in
 * account by account. Only then do the orders move on to cargo, delivery, cancellation or return.
 * Listings are tied to their connection by its id, which is how the later steps find them again.
 */
import { MarketplacePlatform, MarketplaceOrderStatus as Status } from '@/services/enums/marketplaces'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { listings, mapListing, matcher, offerGoods } from '../features/marketplaces/catalogue'
import { type Connection, connections } from '../features/marketplaces/connections'
import { brandMappings } from '../features/marketplaces/export'
import {
  customerBuys,
  type MarketplaceOrder,
  orderEnds,
  pullOrders,
  pushToCargo,
} from '../features/marketplaces/orders'
import { sendStock } from '../features/marketplaces/stockSync'
import { products } from '../features/products/products'
import { stockOf } from '../ledger'
import type { Tenant } from '../people'
import type { Demo } from './businesses'
// Seeds the firms that take the orders, and the goods that are sold.
import './cargo'
import './stock'

/** One of the brands has two spellings, as happens in shops. */
const BRANDS = ['Bolu Yayla', 'Ege Bahçe', 'BOLU YAYLA', 'Pırıl']

function seedBrands(tenant: Tenant) {
  // The list is made before any brand is set, so the positions don't shift. Positions 0, 3, 6 and
  // 9 get the four spellings in turn, and 12 starts again; the goods between them stay without a
  // brand.
  const goods = products(tenant).all.filter(({ brand, isActive }) => isActive && !brand)
  for (const [index, product] of goods.entries())
    if (index % 3 === 0) product.brand = BRANDS[(index / 3) % BRANDS.length] ?? null
}

/**
 * The connection is stored first because offerGoods needs its id. Use this only for shops that
 * should have listings.
 */
function connect(
  tenant: Tenant,
  platform: MarketplacePlatform,
  displayName: string,
  details: Partial<Connection> = {},
) {
  const connection = connections(tenant).add({ platform, displayName, ...details })
  offerGoods(tenant, connection.id)
  return connection
}

const offers = (tenant: Tenant, { id }: Connection) =>
  listings(tenant).all.filter(({ connectionId }) => connectionId === id)

/**
 * Returns the pairs it has mapped, so that orders can be placed for exactly those. Listings
 * without a matching product are dropped before the limit is applied, so `most` counts matches and
 * not listings.
 */
function mapKnownGoods(tenant: Tenant, connection: Connection, most = Number.POSITIVE_INFINITY) {
  const match = matcher(tenant)
  const known = offers(tenant, connection).flatMap(listing => {
    const { product } = match(listing)
    return product ? [{ listing, product }] : []
  })
  for (const { listing, product } of known.slice(0, most)) mapListing(tenant, listing, product.id)
  return known.slice(0, most)
}

const CUSTOMERS = ['Ece Vural', 'Umut Şen', 'Nalan Kaya', 'Barış Önal', 'Işıl Çetin', 'Deniz Ak']
const PLACES = ['İzmir Bornova', 'Ankara Çankaya', 'Bursa Nilüfer', 'Antalya Muratpaşa']
const ORDERS = 45

/** Orders in every state, some of them with missing data such as an unknown product. */
function seedOrders({ service, restaurant }: Demo, accounts: readonly Connection[]) {
  const placed: MarketplaceOrder[] = []
  for (const [account, connection] of accounts.entries()) {
    // Only products with plenty of stock: none runs out because of these orders.
    const goods = mapKnownGoods(restaurant, connection).filter(({ product }) => stockOf(restaurant, product.id) >= 30)
    // The last listing offered here serves as the odd line in some orders. It is undefined if
    // nothing was offered.
    const unknown = offers(restaurant, connection).at(-1)
    // The accounts take turns: of two, the first gets 0, 2 up to 44, which is 23 orders, and the
    // second gets 1, 3 up to 43, which is 22.
    for (let index = account; index < ORDERS; index += accounts.length) {
      const { listing, product } = goods[index % goods.length] ?? {}
      // Without goods the index above is NaN and finds nothing. This leaves the whole function, so
      // orders that were already placed keep their state too.
      if (!listing || !unknown) return
      const inEuros = index === 7
      const lines = [{ listing, quantity: 1, unitPrice: inEuros ? 4.25 : (product?.salePrice ?? 0) }]
      // Orders 5, 14, 23, 32 and 41 get this second line.
      if (index % 9 === 5) lines.push({ listing: unknown, quantity: 2, unitPrice: 64.9 })
      const [customerCity, customerDistrict] = (PLACES[index % PLACES.length] ?? '').split(' ')
      placed.push(
        customerBuys(restaurant, connection, lines, {
          orderDate: daysAgo(1 + Math.floor(index / 3), 9 + (index % 9)),
          customerName: CUSTOMERS[(index * 7) % CUSTOMERS.length],
          customerCity,
          customerDistrict,
          ...(inEuros && { currency: 'EUR' }),
          ...(index === 4 && { orderNumber: null }),
          ...(index % 10 === 6 && { customerPhone: '' }),
        }),
      )
    }
    pullOrders(service, restaurant, connection)
  }
  // This index is the place in `placed`, not the number used above, because all orders of the
  // first account come before those of the second. The order in euros, number 7 of the second
  // account, stands at 26 and so goes to cargo.
  for (const [index, order] of placed.entries()) {
    if (index % 5 === 1) pushToCargo(restaurant, order.id)
    // A cycle of five: 0 stays as pulled, 1 goes to cargo above, and 2, 3 and 4 end as delivered,
    // cancelled and returned. That makes nine orders of each.
    const outcome = [undefined, undefined, Status.Delivered, Status.Cancelled, Status.Returned][index % 5]
    if (outcome) orderEnds(restaurant, order, outcome)
  }
}

feature({
  seed(demo) {
    const { restaurant } = demo
    seedBrands(restaurant)
    const key = 'ihlamur-2026'
    const credentials = { sellerId: '204518', apiKey: key, apiSecret: key, appKey: key, appSecret: key }
    const square = connect(restaurant, MarketplacePlatform.Trendyol, 'Pazar Meydanı', { credentials })
    const cart = connect(restaurant, MarketplacePlatform.N11, 'Sepetim', { credentials })
    // A former shop, in which nothing is offered any more.
    connections(restaurant).add({
      platform: MarketplacePlatform.Hepsiburada,
      displayName: 'Eski Mağaza',
      isActive: false,
    })
    const trial = connect(restaurant, MarketplacePlatform.Demo, 'Deneme Mağazası')
    // One mapping at most, so the other listings of this shop stay unmapped.
    mapKnownGoods(restaurant, trial, 1)
    seedOrders(demo, [square, cart])
    // The marketplace refuses one of the products.
    sendStock(restaurant, cart)
    brandMappings(restaurant).add({
      connectionId: square.id,
      ourBrandName: 'Yamaç',
      marketplaceBrandId: 7001,
      marketplaceBrandName: 'Yamaç',
    })
  },
})
