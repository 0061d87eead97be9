/*
 * Compares our stock with that of a marketplace and sends it there. `sellableStock` gives the
 * figure for both, so a preview announces what a sending would write. `sendStock` changes the
 * listing, which is the marketplace's side, and notes the same figure on the mapping, which the
 * ordinary preview compares with later. The routes send everything, in portions if asked, or just
 * selected products.
 */
import { MarketplaceSyncType } from '@/services/enums/marketplaces'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { stockOf } from '../../ledger'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import { products } from '../products/products'
import { listings, type Mapping, mappingsOf } from './catalogue'
import { type Connection, connections, noteSync } from './connections'
import { refusalOf } from './prices'

/** Whole pieces that aren't reserved: marketplaces accept no fractions. */
export const sellableStock = (tenant: Tenant, productId: string) =>
  Math.max(0, Math.floor(stockOf(tenant, productId) - products(tenant).get(productId).reserved))

/**
 * The changes that a synchronisation would make now. `isLive` compares with the marketplace's current stock, in place
 * of the stock that was sent last.
 */
function preview({ tenant, query }: Call, connectionId: string, isLive: boolean) {
  connections(tenant).get(connectionId)
  // Rows are built for all mappings, not just for the requested page, because `changeCount` covers
  // every page.
  const rows = mappingsOf(tenant, connectionId).map(mapping => {
    const { name: productName, barcode, sku } = products(tenant).get(mapping.productId)
    // Undefined if the listing is gone. In the live comparison that differs from any number, so
    // the row counts as a change.
    const there = listings(tenant).find(mapping.platformProductId)?.stock
    // A stock of 7.5 with 2 reserved gives 5; if more is reserved than there is, the result is 0.
    // `ourStock` below shows the 7.5 as it is.
    const willSend = sellableStock(tenant, mapping.productId)
    return {
      mappingId: mapping.id,
      productId: mapping.productId,
      productName,
      identifier: barcode || sku,
      ourStock: stockOf(tenant, mapping.productId),
      marketplaceStock: isLive ? there : undefined,
      willSend,
      willChange: willSend !== (isLive ? there : mapping.lastSyncedStock),
    }
  })
  const { items, totalPages, totalCount } = pageOf(rows, query)
  const changeCount = rows.filter(({ willChange }) => willChange).length
  return { totalMappings: totalCount, changeCount, totalPages, marketplaceStockAvailable: isLive, items }
}

/** Sends the stock of `group`, by default of all mapped products. */
export function sendStock(
  tenant: Tenant,
  connection: Connection,
  group: readonly Mapping[] = mappingsOf(tenant, connection.id),
  continuesLog = false,
) {
  // Sends one mapping after the other and collects the refusals. A refused product doesn't stop
  // the rest.
  const failedItems = group.flatMap(mapping => {
    const product = products(tenant).get(mapping.productId)
    const reason = refusalOf(connection, product)
    // Leaves before the mapping is touched: `lastSyncedStock` keeps its old value, and the preview
    // goes on comparing with that.
    if (reason) return { productId: product.id, productName: product.name, sku: product.sku, reason }
    const stock = sellableStock(tenant, product.id)
    const listing = listings(tenant).find(mapping.platformProductId)
    if (listing) listing.stock = stock
    // Has to be the figure that went to the listing, or the preview would report changes where
    // there are none.
    Object.assign(mapping, { lastSyncedStock: stock, lastSyncedAt: new Date().toISOString() })
    return []
  })
  const message = failedItems.map(({ productName, reason }) => `${productName}: ${reason}`).join('\n')
  const failed = failedItems.length
  // One entry for the whole group, with a line of the message for each refused product.
  // `continuesLog` marks a later portion of the same run.
  noteSync(tenant, connection, MarketplaceSyncType.Stock, { processed: group.length, failed, message, continuesLog })
  return { succeeded: group.length - failed, failed, failedItems }
}

feature({
  module: 'marketplace_integrations',
  routes: [
    get('/marketplace/connections/:id/sync-preview', (call, id) => preview(call, id, false)),
    get('/marketplace/connections/:id/sync-preview/marketplace-stock', (call, id) => preview(call, id, true)),
    post('/marketplace/connections/:id/sync-stock', (call, id) => {
      const all = mappingsOf(call.tenant, id)
      // A missing parameter is null, and `Number(null)` is 0: the run starts at the beginning.
      const offset = Number(call.query.get('offset'))
      // A limit that is missing or 0 means everything. With 250 mappings, offset 100 and limit 100
      // send those from 100 to 199, and `hasMore` is true because 200 < 250.
      const end = offset + (Number(call.query.get('limit')) || all.length)
      const group = all.slice(offset, end)
      // An offset above 0 means that an earlier portion has opened the log.
      const result = sendStock(call.tenant, connections(call.tenant).get(id), group, offset > 0)
      return { ...result, total: all.length, processed: group.length, hasMore: end < all.length }
    }),
    post('/marketplace/connections/:id/sync-stock/selected', (call, id) => {
      const wanted = new Set(call.body.texts('productIds'))
      // Products without a mapping on this connection are passed over, and an id that is sent
      // twice counts once.
      const group = mappingsOf(call.tenant, id).filter(({ productId }) => wanted.has(productId))
      return sendStock(call.tenant, connections(call.tenant).get(id), group)
    }),
  ],
})
