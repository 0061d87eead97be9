/*
 * Works out sale prices from purchase prices and reports how each marketplace takes the products.
 * `refusalOf` decides whether a connection accepts a product, `push` asks it for the connections
 * concerned, and both routes build their counts from those results. Nothing is written to a
 * listing here; the one lasting change is the price and VAT rate that `reprice` may store on a
 * product.
 */
import { MarketplacePlatform } from '@/services/enums/marketplaces'
import { roundMoney } from '@/utils/money'
import type { Call } from '../../call'
import { DEMO_PRODUCT_IDS } from '../../demo/products'
import { feature, post } from '../../feature'
import { type DemoProduct, products } from '../products/products'
import { type Connection, connections } from './connections'

/** Why the marketplace refuses a product; undefined when it accepts the product. */
export const refusalOf = ({ platform }: Connection, { id }: DemoProduct) =>
  platform === MarketplacePlatform.N11 && id === DEMO_PRODUCT_IDS.refused
    ? 'Kategori zorunlu özellikleri eksik'
    : undefined

/**
 * With a `connectionId`, that connection is asked even if it is inactive; with null, the active
 * ones are. No match gives an empty list, hence neither success nor failure.
 */
function push(call: Call, product: DemoProduct, connectionId: string | null) {
  const targets = connections(call.tenant).all.filter(({ id, isActive }) =>
    connectionId ? id === connectionId : isActive,
  )
  return targets.map(connection => ({
    marketplaceName: connection.displayName,
    success: !refusalOf(connection, product),
    message: refusalOf(connection, product),
  }))
}

/** Products without a purchase price can't be priced: they keep their price and are reported. */
function reprice(call: Call) {
  const { tenant, body } = call
  const [offset, limit] = [body.number('offset'), body.number('limit')]
  const active = products(tenant).all.filter(({ isActive }) => isActive)
  // Pages run over the active products, as does `total`. Switching a product on or off between two
  // calls shifts the later pages.
  const page = active.slice(offset, offset + limit)
  const answer = { total: active.length, pricedCount: 0, succeeded: 0, failed: 0 }
  const failedItems = page.flatMap(product => {
    const { name: productName, sku, purchasePrice, desi } = product
    if (purchasePrice <= 0) {
      answer.failed++
      return { productName, sku, reason: 'Alış fiyatı yok' }
    }
    answer.pricedCount++
    // A purchase price of 100, 20 % profit, 2 desi and 5 per desi give 100 × 1.2 + 2 × 5 = 130. A
    // product without desi bears no shipping.
    const salePrice = roundMoney(
      purchasePrice * (1 + body.number('profitPercent') / 100) + (desi ?? 0) * body.number('shippingPerDesi'),
    )
    // Without the flag the run still counts and pushes the product, but its stored price stays.
    if (body.flag('applyToExistingProducts')) Object.assign(product, { salePrice, vatRate: body.number('vatRate') })
    const results = push(call, product, body.textOrNull('connectionId'))
    // Counted per connection: one product on three marketplaces adds 3 to these two counters, but
    // 1 to `pricedCount`.
    answer.succeeded += results.filter(({ success }) => success).length
    answer.failed += results.filter(({ success }) => !success).length
    return results.flatMap(({ message }) => (message ? { productName, sku, reason: message } : []))
  })
  return { ...answer, failedItems, hasMore: offset + limit < active.length }
}

feature({
  routes: post('/marketplace/products/:id/push-update', (call, id) => {
    // Null addresses the connections that are active.
    const results = push(call, products(call.tenant).get(id), null)
    const successCount = results.filter(({ success }) => success).length
    return { successCount, failureCount: results.length - successCount, results }
  }),
})

feature({ for: ['SalonOwner'], routes: post('/marketplace/bulk-price-and-push', reprice) })
