/*
 * Simulates the product side of a marketplace account: what is listed there, and which listing
 * belongs to which product of the business. Connecting an account fills `listings` through
 * `offerGoods`; the routes then page through those listings, propose or save matches, and can turn
 * unknown listings into products. Both tables are held per tenant and mix the rows of its
 * accounts, so the helpers filter by `connectionId`. This module and `connections` import each
 * other, which works because each uses the other's exports inside functions, after both have
 * loaded.
 */
import type { MatchConfidence } from '@/services/enums/marketplaces'
import { StockDocumentType } from '@/services/enums/stock'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { awaitingReview } from '../products/onlineApproval'
import { addProduct, type DemoProduct, products } from '../products/products'
import { bookDocument } from '../stock/stockBooking'
import { connections } from './connections'

/** Products that the business offers on the marketplaces. `stock` is the marketplace's own figure. */
export const listings = table({ connectionId: '', title: '', barcode: '', stockCode: '', stock: 0 })
export type Listing = RowOf<typeof listings>

/** Links a listing to the business's product. `platformProductId` is the listing's id. */
const mappings = table({
  connectionId: '',
  productId: '',
  platformProductId: '',
  platformBarcode: null as string | null,
  platformStockCode: null as string | null,
  lastSyncedStock: null as number | null,
  lastSyncedAt: null as string | null,
})
export type Mapping = RowOf<typeof mappings>

/**
 * Size of a new account's catalogue. At most half of it, 130 listings, comes from the business's
 * own products, so there are goods to match as well as goods to create.
 */
const MOST_GOODS = 260
const KINDS =
  'Kahve Fincanı,Çay Süzgeci,Baharat Seti,Ahşap Tepsi,Cam Kavanoz,Pamuklu Havlu,Mum,Masa Örtüsü,Defter Kabı,Ekmek Sepeti'.split(
    ',',
  )
const COLORS = 'Mavi,Beyaz,Yeşil,Kırmızı,Gri'.split(',')

/**
 * Creates the listings of a newly connected account: products that the business keeps, and others that it doesn't know
 * yet.
 */
export function offerGoods(tenant: Tenant, connectionId: string) {
  // Ids continue after the listings of all the tenant's accounts: the first account gets 500001 to
  // 500260, and a second one connected right after it starts at 500261. The numbering counts rows,
  // so it relies on listings not being removed.
  let number = 500_000 + listings(tenant).all.length
  const add = (listing: Partial<Listing>) => listings(tenant).add({ id: String(++number), connectionId, ...listing })
  const own = products(tenant)
    .all.filter(({ isActive }) => isActive)
    .slice(0, MOST_GOODS / 2)
  // Index 3, 7, 11 and so on lose their barcode. Stock runs from 5 to 11, so none of these
  // listings is sold out.
  for (const [index, { name, barcode, sku }] of own.entries()) {
    // Some listings have no barcode, so only their stock code can match them.
    const hasBarcode = barcode !== '' && index % 4 !== 3
    add({ title: name, barcode: hasBarcode ? barcode : '', stockCode: sku, stock: 5 + (index % 7) })
  }
  // Starting at `own.length` keeps the total at 260 even when the business has few products or
  // none.
  for (let index = own.length; index < MOST_GOODS; index++) {
    // Colour and kind together repeat after ten goods, so the index keeps the titles distinct: 131
    // gives "Beyaz Çay Süzgeci No 131".
    const title = `${COLORS[index % COLORS.length]} ${KINDS[index % KINDS.length]} No ${index}`
    // Index 131 gives 8691000001441, while 130 leaves the remainder 4 and gets no barcode.
    const barcode = index % 9 === 4 ? '' : String(8_691_000_000_000 + index * 11)
    // Stock runs from 0 to 11 here, so some goods are sold out, such as index 132.
    add({ title, barcode, stockCode: `PZ-${1000 + index}`, stock: index % 12 })
  }
}

const listingsOf = (tenant: Tenant, connectionId: string) =>
  listings(tenant).all.filter(listing => listing.connectionId === connectionId)

/** Mappings whose product still exists, in the order of their creation. */
export const mappingsOf = (tenant: Tenant, connectionId: string) =>
  mappings(tenant).all.filter(
    mapping => mapping.connectionId === connectionId && products(tenant).find(mapping.productId),
  )

/** Returns a function that finds a listing's product by its barcode, or else by its stock code. */
export function matcher(tenant: Tenant) {
  // The indexes are built once, so that matching a whole page doesn't search all products for each
  // listing. Products added later aren't found; build a new matcher for them.
  const active = products(tenant).all.filter(({ isActive }) => isActive)
  // Products without the code are left out, or else a listing without a barcode would match a
  // product without one. If two products share a code, the later one wins.
  const by = (field: 'barcode' | 'sku') =>
    new Map(active.flatMap(product => (product[field] ? [[product[field], product]] : [])))
  const [byBarcode, bySku] = [by('barcode'), by('sku')]
  return ({
    barcode,
    stockCode,
  }: Pick<Listing, 'barcode' | 'stockCode'>): {
    matchConfidence: MatchConfidence
    product?: DemoProduct
  } => {
    // The barcode decides even when the stock code belongs to another product.
    const sameBarcode = byBarcode.get(barcode)
    if (sameBarcode) return { matchConfidence: 'exact-barcode', product: sameBarcode }
    const sameCode = bySku.get(stockCode)
    return sameCode ? { matchConfidence: 'sku-match', product: sameCode } : { matchConfidence: 'none' }
  }
}

/**
 * Indexes the account's mappings by listing id. A mapping whose product was deleted is absent, so
 * its listing counts as unmapped and can be matched again.
 */
const byListing = (tenant: Tenant, connectionId: string) =>
  new Map(mappingsOf(tenant, connectionId).map(mapping => [mapping.platformProductId, mapping]))

/** One page of the account's listings. Pages count from 0. */
function pageOfListings({ tenant, query }: Call, connectionId: string) {
  connections(tenant).get(connectionId)
  const all = listingsOf(tenant, connectionId)
  // A missing page number reads as 0, and a missing or zero page size becomes 100.
  const [page, size] = [Number(query.get('page')), Number(query.get('pageSize')) || 100]
  // With 260 listings and a size of 100, page 2 holds the last 60, and `hasMore` is false because
  // 300 isn't below 260.
  const rows = all.slice(page * size, (page + 1) * size)
  return { all, page, size, rows, hasMore: (page + 1) * size < all.length }
}

/**
 * Prepares a page for the user to check and saves nothing, although its route is a POST. A saved
 * mapping takes precedence over the matcher's suggestion, while `matchConfidence` still describes
 * what the matcher found.
 */
function importPage(call: Call, connectionId: string) {
  const { all, page, size, rows, hasMore } = pageOfListings(call, connectionId)
  const match = matcher(call.tenant)
  const known = byListing(call.tenant, connectionId)
  return {
    items: rows.map(listing => {
      const { matchConfidence, product } = match(listing)
      return {
        marketplaceProductId: listing.id,
        marketplaceTitle: listing.title,
        marketplaceBarcode: listing.barcode || null,
        marketplaceStockCode: listing.stockCode || null,
        marketplaceStock: listing.stock,
        matchConfidence,
        suggestedOurProductId: known.get(listing.id)?.productId ?? product?.id ?? null,
        existingMappingId: known.get(listing.id)?.id ?? null,
      }
    }),
    page,
    hasMore,
    totalPages: Math.ceil(all.length / size),
    totalElements: all.length,
  }
}

/**
 * Adds a row without looking for an existing mapping of the listing, so that check is up to the
 * caller. Empty codes are stored as null.
 */
export const mapListing = (tenant: Tenant, listing: Listing, productId: string) =>
  mappings(tenant).add({
    connectionId: listing.connectionId,
    productId,
    platformProductId: listing.id,
    platformBarcode: listing.barcode || null,
    platformStockCode: listing.stockCode || null,
  })

/** Maps the listings of a page to products. Listings that are mapped already keep their product. */
function matchAll(call: Call, connectionId: string) {
  const { tenant } = call
  const { all, rows, hasMore } = pageOfListings(call, connectionId)
  const match = matcher(tenant)
  const known = byListing(tenant, connectionId)
  let saved = 0
  for (const listing of rows) {
    const { product } = match(listing)
    if (!product && !known.has(listing.id)) continue
    // Counts the listings of the page that have a mapping afterwards, including those mapped
    // before. It isn't the number of new mappings.
    saved++
    if (product && !known.has(listing.id)) mapListing(tenant, listing, product.id)
  }
  return { total: all.length, processed: rows.length, saved, hasMore }
}

/**
 * Shared by the bulk and the single save, so both take the same four fields. The connection isn't
 * among them: it comes from the path.
 */
const readMapping = (tenant: Tenant, item: Fields) => ({
  productId: products(tenant).get(item.text('productId')).id,
  platformProductId: item.text('platformProductId', ''),
  platformBarcode: item.textOrNull('platformBarcode'),
  platformStockCode: item.textOrNull('platformStockCode'),
})

function saveMappings({ tenant, body }: Call, connectionId: string) {
  connections(tenant).get(connectionId)
  const known = byListing(tenant, connectionId)
  const counts = { createdCount: 0, updatedCount: 0, errors: [] as string[] }
  for (const item of body.items()) {
    const entry = readMapping(tenant, item)
    // Each listing has one mapping, and a colleague may have added it meanwhile.
    const before = known.get(entry.platformProductId)
    if (before) {
      Object.assign(before, entry)
      counts.updatedCount++
    } else {
      // The new mapping goes into `known` at once, so a second item for the same listing updates
      // it. Two such items give one created and one updated.
      known.set(entry.platformProductId, mappings(tenant).add({ ...entry, connectionId }))
      counts.createdCount++
    }
  }
  return counts
}

/** Adds listed products that the business doesn't keep yet. The marketplace's stock becomes their first stock. */
function createProducts({ tenant, body }: Call, connectionId: string) {
  connections(tenant).get(connectionId)
  const counts = { productsCreated: 0, mappingsCreated: 0, skipped: 0, errors: [] as string[] }
  const all = products(tenant).all
  // Barcodes and stock codes share one set, and inactive products count, too. Empty codes are
  // dropped, or else each listing that lacks a code could seem to exist already.
  const codes = new Set(all.flatMap(({ barcode, sku }) => [barcode, sku]).filter(Boolean))
  for (const item of body.items('items')) {
    const listing = listings(tenant).get(item.text('platformProductId'))
    const [barcode, sku] = [item.text('platformBarcode', ''), item.text('platformStockCode', '')]
    const name = item.text('marketplaceTitle', '').trim()
    // This comes before the name check, so a known product with an empty name counts as skipped
    // and not as an error.
    if ([barcode, sku].some(code => codes.has(code))) {
      counts.skipped++
      continue
    }
    if (!name) {
      counts.errors.push(`${listing.id}: ürün adı boş`)
      continue
    }
    // Reserves the codes for the rest of the request, so a later item with the same barcode or
    // stock code is skipped.
    for (const code of [barcode, sku]) if (code) codes.add(code)
    const { id } = addProduct(tenant, { name, barcode, sku, categoryId: 'food', ...awaitingReview(tenant) })
    const quantity = item.number('initialStock', 0)
    // Without a positive quantity there is nothing to book, and the product starts without a stock
    // document.
    if (quantity > 0)
      bookDocument(tenant, {
        documentType: StockDocumentType.AdjustmentIn,
        description: 'Pazaryerinden ilk stok',
        lines: [{ productId: id, quantity, unitPrice: 0 }],
      })
    mapListing(tenant, listing, id)
    counts.productsCreated++
    counts.mappingsCreated++
  }
  return counts
}

/**
 * Finds a mapping for the routes that change or delete one. Mappings of all the tenant's accounts
 * share a table, so an id alone could reach a mapping of another connection.
 */
const mappingOf = ({ tenant }: Call, connectionId: string, id: string) => {
  const mapping = mappings(tenant).get(id)
  if (mapping.connectionId !== connectionId) throw invalid('Eşleştirme başka bir bağlantının.')
  return mapping
}

feature({
  module: 'marketplace_integrations',
  routes: [
    get('/marketplace/connections/:id/mappings', ({ tenant, query }, id) => {
      // The page is cut first, so product names are looked up just for the rows that are returned.
      // `mappingsOf` has already left out mappings whose product is gone.
      const page = pageOf(mappingsOf(tenant, id), query)
      const items = page.items.map(mapping => {
        const { name: productName, barcode: productBarcode } = products(tenant).get(mapping.productId)
        return { ...mapping, productName, productBarcode }
      })
      return { ...page, items }
    }),
    put('/marketplace/connections/:id/mappings/:mapping', (call, id, mapping) => {
      Object.assign(mappingOf(call, id, mapping), readMapping(call.tenant, call.body))
    }),
    del('/marketplace/connections/:id/mappings/:mapping', (call, id, mapping) =>
      mappings(call.tenant).remove(mappingOf(call, id, mapping).id),
    ),
    post('/marketplace/connections/:id/mappings/import', importPage),
    post('/marketplace/connections/:id/mappings/match-all', matchAll),
    post('/marketplace/connections/:id/mappings/bulk', saveMappings),
    post('/marketplace/connections/:id/mappings/create-products', createProducts),
  ],
})
