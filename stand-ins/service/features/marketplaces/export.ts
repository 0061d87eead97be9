/*
 * Simulates sending the business's products to a marketplace. The user first maps categories,
 * required attributes and brands; `obstacles` reads these three tables and names what still holds
 * a product back. `readiness` reports this for all active products, and `createOrUpdate` sends
 * them group by group, where `sender` applies the same rules before it adds or changes a listing.
 * New listings are mapped at once, so the next export updates them. The result of each group goes
 * to the connection's log through `noteSync`.
 */
import type { CategoryAttributeValue, ExportItemResult, ExportReadiness } from '@/services/api/marketplaceExport'
import { AttributeValueMode, MarketplacePlatform, MarketplaceSyncType } from '@/services/enums/marketplaces'
import { groupBy } from '@/utils/lists'
import type { Call } from '../../call'
import { DEMO_PRODUCT_IDS } from '../../demo/products'
import { feature, get, post } from '../../feature'
import { searchable } from '../../lists'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { categoriesOf } from '../products/productCategories'
import { type DemoProduct, products } from '../products/products'
import { listings, mapListing, mappingsOf } from './catalogue'
import { connections, noteSync } from './connections'
import { sellableStock } from './stockSync'
import {
  attributesOf,
  CATEGORIES_BY_ID,
  MARKETPLACE_BRANDS,
  MARKETPLACE_CARRIERS,
  MARKETPLACE_CATEGORIES,
  SUGGESTIONS,
} from './taxonomy'

/**
 * Name and path are copies made when the category was mapped. A row with `isActive` false is
 * ignored by the checks here and counts as unmapped.
 */
const categoryMappings = table({
  connectionId: '',
  ourCategoryId: '',
  marketplaceCategoryId: 0,
  marketplaceCategoryName: '',
  marketplaceCategoryPath: '',
  isActive: true,
})
/**
 * One row per category of the business and attribute. The marketplace's category isn't part of the
 * key.
 */
export const attributeValues = table({
  connectionId: '',
  ourCategoryId: '',
  attributeId: 0,
  valueMode: AttributeValueMode.Listed,
  attributeValueIds: [] as number[],
  customValue: null as string | null,
})
/**
 * Keyed by the brand's name, because a product holds its brand as text.
 */
export const brandMappings = table({
  connectionId: '',
  ourBrandName: '',
  marketplaceBrandId: 0,
  marketplaceBrandName: '',
  isActive: true,
})
/** When the platform last copied the marketplace's categories. */
const taxonomy = table({ lastSyncedAt: null as string | null })

const ofConnection = <Row extends { connectionId: string }>(rows: Row[], id: string) =>
  rows.filter(({ connectionId }) => connectionId === id)

const activeProducts = (tenant: Tenant) => products(tenant).all.filter(({ isActive }) => isActive)

/**
 * A custom value must contain more than spaces; other modes need at least one chosen id. A row may
 * thus be saved and still leave its attribute missing.
 */
const isFilled = ({ valueMode, attributeValueIds, customValue }: RowOf<typeof attributeValues>) =>
  valueMode === AttributeValueMode.Custom ? Boolean(customValue?.trim()) : attributeValueIds.length > 0

/**
 * Returns a function that names the reason why a product can't be sent. `readiness` and `sender` share it, so that they
 * agree.
 */
function obstacles(tenant: Tenant, connectionId: string) {
  // The three indexes are read once per call, so a returned function doesn't notice mappings that
  // are saved later.
  const categories = new Map(
    ofConnection(categoryMappings(tenant).all, connectionId).flatMap(mapping =>
      mapping.isActive ? [[mapping.ourCategoryId, mapping.marketplaceCategoryId]] : [],
    ),
  )
  // The key joins both ids with a space, such as "food 12" for attribute 12 of the category
  // "food".
  const filled = new Set(
    ofConnection(attributeValues(tenant).all, connectionId).flatMap(value =>
      isFilled(value) ? `${value.ourCategoryId} ${value.attributeId}` : [],
    ),
  )
  const brands = new Set(
    ofConnection(brandMappings(tenant).all, connectionId).flatMap(mapping =>
      mapping.isActive ? mapping.ourBrandName.trim() : [],
    ),
  )
  // Returns the first obstacle, so each product falls into exactly one group. The category comes
  // first because the required attributes depend on it. A product that lacks both its category and
  // its brand mapping reports "category", and "brand" appears once that is solved.
  return ({ categoryId, brand }: DemoProduct) => {
    const category = categories.get(categoryId)
    if (category === undefined) return 'category'
    const isMissing = attributesOf(category).some(
      ({ required, attributeId }) => required && !filled.has(`${categoryId} ${attributeId}`),
    )
    if (isMissing) return 'attributes'
    // A product without a brand is sent under the marketplace's general brand.
    return brand?.trim() && !brands.has(brand.trim()) ? 'brand' : 'none'
  }
}

const OBSTACLE_REASONS = {
  category: 'Kategori eşleştirmesi yok',
  attributes: 'Zorunlu özellikler eksik',
  brand: 'Marka eşleştirmesi yok',
}
const SAMPLE_SIZE = 5

/**
 * The four counts add up to `totalActiveProducts`: of 10 products, 6 may be ready, 3 lack a
 * category and 1 a brand. A group that nobody falls into counts as 0 with an empty sample.
 */
function readiness({ tenant }: Call, connectionId: string): ExportReadiness {
  const connection = connections(tenant).get(connectionId)
  const all = activeProducts(tenant)
  const obstacleOf = obstacles(tenant, connectionId)
  const groups = groupBy(all, obstacleOf)
  const count = (kind: ReturnType<typeof obstacleOf>) => groups.get(kind)?.length ?? 0
  const sample = (kind: ReturnType<typeof obstacleOf>) =>
    (groups.get(kind) ?? [])
      .slice(0, SAMPLE_SIZE)
      .map(({ id: productId, name, barcode }) => ({ productId, name, barcode }))
  return {
    supported: connection.platform === MarketplacePlatform.Trendyol,
    totalActiveProducts: all.length,
    ready: count('none'),
    readySample: sample('none'),
    needCategoryMapping: count('category'),
    needCategoryMappingSample: sample('category'),
    needAttributes: count('attributes'),
    needAttributesSample: sample('attributes'),
    needBrandMapping: count('brand'),
    needBrandMappingSample: sample('brand'),
  }
}

/** Returns a function that lists a new product on the marketplace, or updates a product that is listed there. */
function sender(tenant: Tenant, connectionId: string) {
  const obstacleOf = obstacles(tenant, connectionId)
  // Leads from a product to its listing, the reverse of the index in `catalogue`. If a product has
  // several listings, the last one mapped is updated.
  const known = new Map(mappingsOf(tenant, connectionId).map(mapping => [mapping.productId, mapping.platformProductId]))
  return (product: DemoProduct): Pick<ExportItemResult, 'status' | 'reason'> => {
    const obstacle = obstacleOf(product)
    // Obstacles come before the fixed demo results below, so the two demo products are skipped
    // like others until their mappings are complete.
    if (obstacle !== 'none') return { status: 'skipped', reason: OBSTACLE_REASONS[obstacle] }
    // These two products have a set outcome so that each status can occur. They return before any
    // listing is touched.
    if (product.id === DEMO_PRODUCT_IDS.refused) return { status: 'failed', reason: 'Barkod zorunludur' }
    if (product.id === DEMO_PRODUCT_IDS.honey) return { status: 'unverified', reason: 'Pazaryeri henüz onaylamadı' }
    const { name: title, barcode, sku: stockCode } = product
    const listing = listings(tenant).find(known.get(product.id) ?? '')
    if (listing) {
      // The listing's stock stays as it is; an export changes just the title and the codes.
      Object.assign(listing, { title, barcode, stockCode })
      return { status: 'updated' }
    }
    // Only a new listing takes its stock from the business.
    const stock = sellableStock(tenant, product.id)
    mapListing(tenant, listings(tenant).add({ connectionId, title, barcode, stockCode, stock }), product.id)
    return { status: 'created' }
  }
}

function createOrUpdate({ tenant, body }: Call, connectionId: string) {
  const connection = connections(tenant).get(connectionId)
  // Both count active products, including those that turn out not to be ready. With 250 products
  // and a limit of 100, the offsets are 0, 100 and 200; the last group holds 50, and `hasMore` is
  // false.
  const [offset, limit] = [body.number('offset'), body.number('limit')]
  // Carrier and delivery time are checked before the first product is sent, so a refused request
  // changes no listings.
  if (!MARKETPLACE_CARRIERS.some(({ id }) => id === body.number('cargoCompanyId')))
    throw invalid('Kargo firması geçersiz.')
  if (body.number('deliveryDuration') < 1) throw invalid('Teslim süresi geçersiz.')
  const all = activeProducts(tenant)
  const group = all.slice(offset, offset + limit)
  const send = sender(tenant, connectionId)
  // `send` changes listings while this list is built, so it must run exactly once per product. The
  // counts below read the stored results.
  const items = group.map(product => {
    const { id: productId, name, barcode } = product
    return { productId, name, barcode, ...send(product) }
  })
  const count = (status: string) => items.filter(item => item.status === status).length
  const failed = count('failed')
  // One line per failed product. Without failures the text is empty, and `noteSync` stores null
  // for it.
  const message = items
    .flatMap(({ name, status, reason }) => (status === 'failed' ? `${name}: ${reason}` : []))
    .join('\n')
  // The log leaves out skipped products, while the answer's `processed` includes them: a group of
  // 100 with 30 skipped logs 70 and returns 100. Unverified products count as processed, not as
  // failed.
  const processed = group.length - count('skipped')
  // The first group begins a log entry and later groups add to it, so one export appears as one
  // entry.
  noteSync(tenant, connection, MarketplaceSyncType.Products, { processed, failed, message, continuesLog: offset > 0 })
  return {
    total: all.length,
    processed: group.length,
    hasMore: offset + limit < all.length,
    created: count('created'),
    updated: count('updated'),
    skippedNotReady: count('skipped'),
    failed,
    unverified: count('unverified'),
    items,
  }
}

/**
 * Name and path are taken from the taxonomy and not from the client. An unknown id leaves both
 * empty.
 */
const toMapping = (ourCategoryId: string, marketplaceCategoryId: number) => {
  const { name = '', path = '' } = CATEGORIES_BY_ID.get(marketplaceCategoryId) ?? {}
  return { ourCategoryId, marketplaceCategoryId, marketplaceCategoryName: name, marketplaceCategoryPath: path }
}

/** Replaces the entries that exist, adds the others, and returns how many there were of each. */
function saveEach<Row extends { id: string }, Item>(
  items: readonly Item[],
  { find, add }: { find: (item: Item) => Row | undefined; add: (item: Item) => unknown },
) {
  const counts = { createdCount: 0, updatedCount: 0, errors: [] as string[] }
  for (const item of items) {
    const known = find(item)
    if (known) {
      // Overwrites just the fields that the item has, so the row keeps its `id` and
      // `connectionId`.
      Object.assign(known, item)
      counts.updatedCount++
    } else {
      add(item)
      counts.createdCount++
    }
  }
  return counts
}

function saveCategories(tenant: Tenant, connectionId: string, items: readonly ReturnType<typeof toMapping>[]) {
  const known = ofConnection(categoryMappings(tenant).all, connectionId)
  return saveEach(items, {
    // An inactive mapping isn't revived: it stays as it is, and a new row is added beside it.
    find: item => known.find(({ ourCategoryId, isActive }) => isActive && ourCategoryId === item.ourCategoryId),
    add: item => categoryMappings(tenant).add({ ...item, connectionId }),
  })
}

/**
 * Offers suggestions for categories that have one and no active mapping yet. In the result, `id`
 * is the marketplace's category, which comes from the suggestion, and `ourCategoryId` is the
 * business's own.
 */
function unmappedCategories({ service, tenant }: Call, connectionId: string) {
  const mapped = new Set(
    ofConnection(categoryMappings(tenant).all, connectionId).flatMap(row => (row.isActive ? row.ourCategoryId : [])),
  )
  return categoriesOf(service, tenant).flatMap(({ id }) => {
    const suggestion = SUGGESTIONS[id]
    return suggestion && !mapped.has(id) ? [{ ourCategoryId: id, ...suggestion }] : []
  })
}

function requiredAttributes({ tenant }: Call, connectionId: string, ourCategoryId: string) {
  const mapping = ofConnection(categoryMappings(tenant).all, connectionId).find(
    row => row.isActive && row.ourCategoryId === ourCategoryId,
  )
  // Without a mapping it isn't known which attributes the marketplace asks for.
  if (!mapping) throw invalid('Kategori eşleştirilmemiş.')
  const saved = ofConnection(attributeValues(tenant).all, connectionId).filter(
    row => row.ourCategoryId === ourCategoryId,
  )
  return {
    marketplaceCategoryName: mapping.marketplaceCategoryName,
    attributes: attributesOf(mapping.marketplaceCategoryId).map(attribute => {
      // An attribute without a saved row keeps its three `saved` fields undefined, which marks it
      // as not filled in yet.
      const value = saved.find(({ attributeId }) => attributeId === attribute.attributeId)
      return {
        ...attribute,
        savedValueMode: value?.valueMode,
        savedAttributeValueIds: value?.attributeValueIds,
        savedCustomValue: value?.customValue,
      }
    }),
  }
}

function saveAttributes({ tenant, body }: Call, connectionId: string) {
  const known = ofConnection(attributeValues(tenant).all, connectionId)
  const items = body
    .items('items')
    .map((item): Omit<CategoryAttributeValue, 'attributeName' | 'selectedValueNames' | 'isRequired'> => {
      // Only the list of ids is taken from the draft; the other fields are read one by one below.
      const { attributeValueIds } = attributeValues(tenant).draft(item.raw)
      return {
        ourCategoryId: item.text('ourCategoryId'),
        attributeId: item.number('attributeId'),
        valueMode: item.number('valueMode'),
        attributeValueIds,
        customValue: item.textOrNull('customValue'),
      }
    })
  // Category and attribute together identify a row, so saving the same pair again replaces its
  // value.
  return saveEach(items, {
    find: item =>
      known.find(
        ({ ourCategoryId, attributeId }) => ourCategoryId === item.ourCategoryId && attributeId === item.attributeId,
      ),
    add: item => attributeValues(tenant).add({ ...item, connectionId }),
  })
}

function saveBrands({ tenant, body }: Call, connectionId: string) {
  const known = ofConnection(brandMappings(tenant).all, connectionId)
  // All items are read before the first is saved, so one unknown brand refuses the whole request.
  const items = body.items('items').map(item => {
    const brand = MARKETPLACE_BRANDS.find(({ id }) => id === item.number('marketplaceBrandId'))
    if (!brand) throw invalid('Marka geçersiz.')
    const ourBrandName = item.text('ourBrandName')
    // The name comes from the marketplace's list. `isActive` is set because the search below finds
    // inactive rows, too, and saving such a brand again makes it count.
    return { ourBrandName, marketplaceBrandId: brand.id, marketplaceBrandName: brand.name, isActive: true }
  })
  return saveEach(items, {
    find: item => known.find(({ ourBrandName }) => ourBrandName === item.ourBrandName),
    add: item => brandMappings(tenant).add({ ...item, connectionId }),
  })
}

const at = '/marketplace/connections/:id'

feature({
  module: 'marketplace_integrations',
  routes: [
    get('/marketplace/taxonomy-status', ({ service }) => ({
      categoryCount: CATEGORIES_BY_ID.size,
      lastSyncedAt: taxonomy(service).single.lastSyncedAt,
    })),
    get(`${at}/trendyol/categories`, () => MARKETPLACE_CATEGORIES),
    get(`${at}/trendyol/cargo-providers`, () => MARKETPLACE_CARRIERS),
    get(`${at}/trendyol/brands`, ({ query }) => {
      // Both sides go through `searchable`, so that they are compared in the same form.
      const wanted = searchable(query.get('name') ?? '').trim()
      const found = MARKETPLACE_BRANDS.filter(({ name }) => searchable(name).includes(wanted))
      const [page, size] = [Number(query.get('page')), Number(query.get('size')) || 1000]
      return found.slice(page * size, (page + 1) * size)
    }),
    get(`${at}/category-mappings`, ({ tenant }, id) => ofConnection(categoryMappings(tenant).all, id)),
    post(`${at}/category-mappings`, ({ tenant, body }, id) => {
      const items = body
        .items('items')
        .map(item => toMapping(item.text('ourCategoryId'), item.number('marketplaceCategoryId')))
      return saveCategories(tenant, id, items)
    }),
    post(`${at}/category-mappings/auto`, (call, id) => {
      // Applies the sure suggestions alone; the others are left to the user, who sees them through
      // the route `suggest`. Mapped categories are already filtered out, so this adds mappings and
      // replaces none.
      const sure = unmappedCategories(call, id).filter(({ isSure }) => isSure)
      saveCategories(
        call.tenant,
        id,
        sure.map(suggestion => toMapping(suggestion.ourCategoryId, suggestion.id)),
      )
      return { appliedCount: sure.length }
    }),
    get(`${at}/category-mappings/suggest`, (call, id) =>
      unmappedCategories(call, id).map(suggestion => {
        // Used here just to look up the name and path; nothing is saved.
        const category = toMapping(suggestion.ourCategoryId, suggestion.id)
        return {
          ourCategoryId: category.ourCategoryId,
          suggestedMarketplaceCategoryId: category.marketplaceCategoryId,
          suggestedMarketplaceCategoryName: category.marketplaceCategoryName,
          suggestedMarketplaceCategoryPath: category.marketplaceCategoryPath,
        }
      }),
    ),
    get(`${at}/category-mappings/:category/required-attributes`, requiredAttributes),
    post(`${at}/category-attribute-values`, saveAttributes),
    get(`${at}/brand-mappings`, ({ tenant }, id) => ofConnection(brandMappings(tenant).all, id)),
    post(`${at}/brand-mappings`, saveBrands),
    get(`${at}/export-readiness`, readiness),
    post(`${at}/products/create-or-update`, createOrUpdate),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: post(`${at}/sync-taxonomy`, ({ service }) => {
    // Notes the time alone: the categories are fixed, so the count is the same before and after.
    // The row belongs to the service and not to a tenant, so all businesses see the same date.
    taxonomy(service).single.lastSyncedAt = new Date().toISOString()
    return { success: true, categoryCount: CATEGORIES_BY_ID.size }
  }),
})
