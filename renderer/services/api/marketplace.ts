/*
 * Sends the requests for the business's accounts on outside marketplaces: connections, product
 * mappings, stock, orders, prices and the categories and brands needed for export. Most addresses
 * start with `connectionPath`, and requests that may keep the server busy add `takesLong`. Large
 * jobs run in pieces: the caller passes a page or an offset and repeats while the answer's
 * `hasMore` is true. `marketplaceApi` does no caching; the query functions at the end add keys and
 * lifetimes for the few reads that are cached here.
 */
import { queryOptions } from '@tanstack/react-query'
import type { MatchConfidence } from '../enums/marketplaces'
import { get, getList, getPage, once, path, post, put, remove, takesLong, withLists } from '../http/calls'
import type {
  BrandMapping,
  CategoryAttributes,
  CategoryAttributeValue,
  CategoryMapping,
  CategorySuggestion,
  ExportBatch,
  ExportBatchResult,
  ExportReadiness,
  MappingSaveResult,
  MarketplaceCategoryNode,
  MarketplaceOption,
  TaxonomyStatus,
} from './marketplaceExport'
import type { ConnectionTestResult, Credentials, PlatformDescriptor, SyncLog, SyncState } from './platformAccounts'

/** An account of the business on an outside marketplace. */
export interface MarketplaceConnection extends SyncState {
  id: string
  /** A `MarketplacePlatform`, or the number of a newer platform. */
  platform: number
  platformName?: string | null
  displayName: string
  /** True if the server synchronises the connection automatically. */
  isActive: boolean
  /** True to use the marketplace's test environment, if it has one. */
  isSandbox?: boolean
  /** Secret parts are masked. The server keeps the stored value when its masked form is sent back. */
  maskedCredentials?: Credentials | null
}

/**
 * Used for creating and updating. The platform isn't included because it is chosen once, when
 * `createConnection` adds it. Credentials are required in both cases, so an edit form sends back
 * the masked ones that the user left alone.
 */
export interface MarketplaceConnectionInput {
  displayName: string
  isActive: boolean
  isSandbox: boolean
  credentials: Credentials
}

export interface MarketplaceOrder {
  id: string
  /**
   * May be missing, unlike `marketplaceOrderId`, so code that shows or searches for a number needs
   * the latter to fall back on.
   */
  orderNumber?: string | null
  marketplaceOrderId: string
  marketplaceName?: string | null
  orderDate: string
  /** See `MarketplaceOrderStatus`. */
  status: string
  customerName?: string | null
  customerCity?: string | null
  totalAmount?: number | null
  /** Lira when empty. */
  currency?: string | null
  lineCount: number
  /** Null until the order is handed over to the carrier. */
  cargoShipmentId?: string | null
}

export interface MarketplaceOrderLine {
  id: string
  productName: string
  platformBarcode?: string | null
  platformStockCode?: string | null
  quantity: number
  unitPrice: number
  /** Null if the line isn't one of the business's own products. */
  matchedProductId?: string | null
}

export interface MarketplaceOrderDetail extends MarketplaceOrder {
  customerPhone?: string | null
  customerDistrict?: string | null
  customerAddress?: string | null
  /** True if the order's goods were deducted from the business's stock. */
  stockApplied?: boolean
  lines: MarketplaceOrderLine[]
}

/**
 * New orders come in a short form without `lineCount` or `cargoShipmentId`, so they can't stand in
 * for rows of `listOrders`.
 */
export interface MarketplaceOrderPullResult {
  newOrders: Pick<
    MarketplaceOrder,
    'id' | 'orderNumber' | 'marketplaceOrderId' | 'customerName' | 'totalAmount' | 'currency' | 'status' | 'orderDate'
  >[]
  log: { recordsProcessed: number }
}

interface MarketplaceOrderFilter {
  connectionId?: string
  status?: string
  fromDate?: string
  toDate?: string
  search?: string
  page?: number
  pageSize?: number
}

/** Links a product of the marketplace to one of the business's own. */
export interface MarketplaceProductMapping {
  id: string
  productId: string
  productName: string
  productBarcode?: string | null
  platformProductId?: string | null
  platformBarcode?: string | null
  platformStockCode?: string | null
  /** The stock that the last synchronisation sent. */
  lastSyncedStock?: number | null
  lastSyncedAt?: string | null
}

/**
 * The identifiers are nullable but not optional: a caller has to state each one, and leaving one
 * out by accident is a type error.
 */
interface MappingInput {
  productId: string
  platformProductId: string | null
  platformBarcode: string | null
  platformStockCode: string | null
}

/**
 * A product as the marketplace lists it, with a proposal for the link. Both
 * `suggestedOurProductId` and `existingMappingId` can be empty, so a row may need the user to
 * choose a product before it can become a `MappingUpsert`, which requires `productId`.
 */
export interface MarketplaceImportItem {
  marketplaceProductId: string
  marketplaceTitle: string
  marketplaceBarcode?: string | null
  marketplaceStockCode?: string | null
  marketplaceStock?: number | null
  matchConfidence: MatchConfidence
  suggestedOurProductId?: string | null
  existingMappingId?: string | null
}

export interface MarketplaceImportPage {
  items: MarketplaceImportItem[]
  /** From 0. */
  page: number
  /**
   * Decides whether to go on, because both totals may be missing. Pages count from 0, so page 0
   * with `hasMore` true is followed by page 1.
   */
  hasMore: boolean
  totalPages?: number | null
  totalElements?: number | null
}

/** `id` is null for a mapping that doesn't exist yet. */
export type MappingUpsert = MappingInput & { id: string | null }

export interface NewMarketplaceProduct {
  platformProductId: string
  platformBarcode: string | null
  platformStockCode: string | null
  marketplaceTitle: string
  initialStock: number
}

/**
 * One request can end in a mixture: some products created, some skipped and some with errors. A
 * successful response therefore doesn't mean that each item was created.
 */
interface CreatedProducts {
  productsCreated: number
  mappingsCreated: number
  /** Products whose barcode or code is already in use. */
  skipped: number
  errors?: string[] | null
}

export interface StockSyncPreviewItem {
  mappingId: string
  productId: string
  productName: string
  /** Barcode or code. */
  identifier?: string | null
  ourStock: number
  /** Null unless the marketplace's stock was fetched. */
  marketplaceStock?: number | null
  willSend: number
  willChange: boolean
}

export interface StockSyncPreview {
  totalMappings: number
  changeCount: number
  totalPages?: number | null
  marketplaceStockAvailable?: boolean
  items: StockSyncPreviewItem[]
}

export interface StockSyncFailure {
  productId: string
  productName: string
  sku?: string | null
  reason: string
}

interface StockSyncSelectedResult {
  succeeded: number
  failed: number
  failedItems?: StockSyncFailure[] | null
}

/**
 * Adds the progress of a run in pieces to the counts that a selected synchronisation returns. The
 * counts belong to one answer, so a caller that shows a final result has to add them up.
 */
interface StockSyncBatchResult extends StockSyncSelectedResult {
  total: number
  processed: number
  hasMore: boolean
}

/**
 * `processed` and `saved` are separate because a product can be looked at without a mapping being
 * stored for it.
 */
interface MatchAllResult {
  total?: number | null
  processed: number
  saved: number
  hasMore: boolean
}

/**
 * Success is reported for each marketplace, so one push can succeed in one place and fail in
 * another. Callers need to look at `failureCount` even when the request itself went through.
 */
interface MarketplacePushResult {
  successCount: number
  failureCount: number
  results?: { marketplaceName: string; success: boolean; message?: string | null }[]
}

interface RepriceRequest {
  profitPercent: number
  vatRate: number
  /** Lira for each desi. */
  shippingPerDesi: number
  /** Null for all active connections. */
  connectionId: string | null
  /**
   * Products are priced in slices. With a limit of 100, the calls use the offsets 0, 100, 200 and
   * so on, with the other fields unchanged so that the whole run follows the same rule.
   */
  offset: number
  limit: number
  /** If false, only the marketplaces get the new prices. */
  applyToExistingProducts: boolean
}

interface RepriceAnswer {
  /** Products in the whole run; 0 until the server has counted them. */
  total: number
  /**
   * Progress can't be worked out as a share of `total` while that is still 0. `hasMore`, not a
   * comparison with `total`, tells whether another slice follows.
   */
  pricedCount: number
  /** New prices that the marketplaces accepted. `failed` counts the rejected ones. */
  succeeded: number
  failed: number
  failedItems?: { productName: string; sku?: string | null; reason: string }[]
  hasMore: boolean
}

/**
 * The result is a finished address, so fixed endings are added with ordinary template strings.
 * Where another id follows, just that new piece goes through `path`, which keeps this part from
 * being passed through the tag twice.
 */
const connectionPath = (connectionId: string) => path`/marketplace/connections/${connectionId}`

/**
 * Drops undefined and empty strings: `{ status: '', search: 'A12' }` becomes `{ search: 'A12' }`.
 * The test is for truthiness, which suits strings, as "0" is kept. A number 0 would be lost, so
 * page numbers must be added after this call.
 */
const withoutEmpty = (filter: Record<string, string | undefined>) =>
  Object.fromEntries(Object.entries(filter).filter(([, value]) => value))

export const marketplaceApi = {
  getPlatforms: () => getList<PlatformDescriptor>('/marketplace/platforms'),
  getConnections: () => getList<MarketplaceConnection>('/marketplace/connections'),
  createConnection: (data: MarketplaceConnectionInput & { platform: number }, idempotencyKey: string) =>
    post('/marketplace/connections', data, once(idempotencyKey)),
  updateConnection: (connectionId: string, data: MarketplaceConnectionInput) => put(connectionPath(connectionId), data),
  deleteConnection: (connectionId: string) => remove(connectionPath(connectionId)),
  // The marketplace's verdict comes back in the answer's body, so a fulfilled promise alone
  // doesn't prove that the connection works.
  testConnection: (connectionId: string) =>
    post<ConnectionTestResult>(`${connectionPath(connectionId)}/test`, undefined, takesLong),
  // Asks for 50 entries unless told otherwise. `syncLogsQuery` relies on this default and has no
  // limit in its key.
  getLogs: (connectionId: string, limit = 50) => getList<SyncLog>(`${connectionPath(connectionId)}/logs`, { limit }),

  // The previews and the list of mappings count their pages from 1, the import and the matching from 0.
  getSyncPreview: (connectionId: string, page = 1, pageSize = 100) =>
    withLists(
      get<StockSyncPreview>(`${connectionPath(connectionId)}/sync-preview`, { page, pageSize }, takesLong),
      'items',
    ),
  /** Includes the marketplace's current stock. */
  getSyncPreviewMarketplaceStock: (connectionId: string, page = 1, pageSize = 100) =>
    withLists(
      get<StockSyncPreview>(
        `${connectionPath(connectionId)}/sync-preview/marketplace-stock`,
        { page, pageSize },
        takesLong,
      ),
      'items',
    ),
  // Sends the range only if both values are given; one alone is ignored, and the request then has
  // no range. The comparison with undefined matters because an offset of 0 is the valid start of
  // the first piece.
  syncStock: (connectionId: string, offset?: number, limit?: number) =>
    post<StockSyncBatchResult>(`${connectionPath(connectionId)}/sync-stock`, undefined, {
      params: offset === undefined || limit === undefined ? undefined : { offset, limit },
      ...takesLong,
    }),
  // For chosen products, named by the business's own product ids and not by mapping ids. It isn't
  // split into pieces, so its answer has no `hasMore`.
  syncStockSelected: (connectionId: string, productIds: readonly string[]) =>
    post<StockSyncSelectedResult>(`${connectionPath(connectionId)}/sync-stock/selected`, { productIds }, takesLong),

  listMappings: (connectionId: string, page = 1, pageSize = 50) =>
    getPage<MarketplaceProductMapping>(`${connectionPath(connectionId)}/mappings`, { page, pageSize }),
  // The prefix is joined with `+` so that `path` handles only the mapping's id.
  updateMapping: (connectionId: string, mappingId: string, data: MappingInput) =>
    put(connectionPath(connectionId) + path`/mappings/${mappingId}`, data),
  deleteMapping: (connectionId: string, mappingId: string) =>
    remove(connectionPath(connectionId) + path`/mappings/${mappingId}`),
  // A POST without a body: the page goes into the query parameters. It returns candidates for the
  // user to look through, and `bulkUpsertMappings` stores the chosen links.
  importProducts: (connectionId: string, page = 0, pageSize = 100) =>
    withLists(
      post<MarketplaceImportPage>(`${connectionPath(connectionId)}/mappings/import`, undefined, {
        params: { page, pageSize },
        ...takesLong,
      }),
      'items',
    ),
  // The body is the bare array, unlike the other bulk requests here, which wrap theirs in `items`.
  // New and existing mappings can be mixed, since each entry's `id` tells which it is.
  bulkUpsertMappings: (connectionId: string, data: readonly MappingUpsert[], idempotencyKey: string) =>
    post<MappingSaveResult>(`${connectionPath(connectionId)}/mappings/bulk`, data, once(idempotencyKey)),
  // Does on the server what import and bulk saving do with a user in between, one page at a time.
  // The answer has counts but no rows, so lists of mappings have to be loaded again to show the
  // result.
  matchAll: (connectionId: string, page = 0, pageSize = 100) =>
    post<MatchAllResult>(`${connectionPath(connectionId)}/mappings/match-all`, undefined, {
      params: { page, pageSize },
      ...takesLong,
    }),
  // Needs both options: the key, because a repeated request could create the products twice, and
  // the longer wait, because many products may be sent at once.
  bulkCreateProductsFromMarketplace: (
    connectionId: string,
    items: readonly NewMarketplaceProduct[],
    idempotencyKey: string,
  ) =>
    post<CreatedProducts>(
      `${connectionPath(connectionId)}/mappings/create-products`,
      { items },
      { ...once(idempotencyKey), ...takesLong },
    ),

  syncOrders: (connectionId: string, idempotencyKey: string) =>
    withLists(
      post<MarketplaceOrderPullResult>(`${connectionPath(connectionId)}/sync-orders`, undefined, {
        ...once(idempotencyKey),
        ...takesLong,
      }),
      'newOrders',
    ),
  // Page and size are separated first because `withoutEmpty` takes strings. For `{ status: '',
  // search: 'A12', page: 2 }` the request has `search` "A12", `page` 2 and `pageSize` 50. Called
  // with nothing, it asks for the first page of all orders.
  listOrders: ({ page = 1, pageSize = 50, ...filter }: MarketplaceOrderFilter = {}) =>
    getPage<MarketplaceOrder>('/marketplace/orders', { ...withoutEmpty(filter), page, pageSize }),
  getOrder: (orderId: string) => get<MarketplaceOrderDetail>(path`/marketplace/orders/${orderId}`),
  // Hands the order to a carrier outside the program, so a retry has to reuse its key or the order
  // could be handed over twice.
  pushOrderToCargo: (orderId: string, idempotencyKey: string) =>
    post(path`/marketplace/orders/${orderId}/push-to-cargo`, undefined, { ...once(idempotencyKey), ...takesLong }),

  pushProductUpdate: (productId: string) =>
    post<MarketplacePushResult>(path`/marketplace/products/${productId}/push-update`, undefined, takesLong),
  bulkPriceAndPush: (data: RepriceRequest) => post<RepriceAnswer>('/marketplace/bulk-price-and-push', data, takesLong),

  getTrendyolCategories: (connectionId: string) =>
    getList<MarketplaceCategoryNode>(`${connectionPath(connectionId)}/trendyol/categories`, undefined, takesLong),
  // Typed as unknown because the answer's structure isn't assumed here: a caller has to check it
  // before reading any field.
  getTrendyolCategoryAttributes: (connectionId: string, categoryId: number) =>
    get<unknown>(
      connectionPath(connectionId) + path`/trendyol/categories/${categoryId}/attributes`,
      undefined,
      takesLong,
    ),
  // An empty name is dropped, which asks for brands without a filter. `page` is added after
  // `withoutEmpty`, so that page 0 survives. The size parameter is called `size` here, not
  // `pageSize` as in the other requests.
  searchTrendyolBrands: (connectionId: string, name = '', page = 0, size = 1000) =>
    getList<MarketplaceOption>(
      `${connectionPath(connectionId)}/trendyol/brands`,
      { ...withoutEmpty({ name }), page, size },
      takesLong,
    ),
  getTrendyolCargoProviders: (connectionId: string) =>
    getList<MarketplaceOption>(`${connectionPath(connectionId)}/trendyol/cargo-providers`, undefined, takesLong),

  getTaxonomyStatus: () => get<TaxonomyStatus>('/marketplace/taxonomy-status'),
  // `success` is part of the body, so a caller has to read it and can't treat every answer as a
  // finished update.
  syncTaxonomy: (connectionId: string) =>
    post<{ success: boolean; message?: string | null; categoryCount?: number }>(
      `${connectionPath(connectionId)}/sync-taxonomy`,
      undefined,
      takesLong,
    ),
  getCategoryMappings: (connectionId: string) =>
    getList<CategoryMapping>(`${connectionPath(connectionId)}/category-mappings`),
  saveCategoryMappings: (connectionId: string, items: readonly CategoryMapping[]) =>
    post<MappingSaveResult>(`${connectionPath(connectionId)}/category-mappings`, { items }),
  // Just reads proposals. They take effect when `saveCategoryMappings` sends them, whereas
  // `autoMapCategories` applies matches directly and answers with their number.
  suggestCategoryMappings: (connectionId: string) =>
    getList<CategorySuggestion>(`${connectionPath(connectionId)}/category-mappings/suggest`),
  autoMapCategories: (connectionId: string, minConfidence?: number) =>
    post<{ message?: string | null; appliedCount: number }>(
      `${connectionPath(connectionId)}/category-mappings/auto`,
      undefined,
      { params: { minConfidence }, ...takesLong },
    ),
  /** `categoryId` is the business's own category. */
  getRequiredAttributes: (connectionId: string, categoryId: string) =>
    withLists(
      get<CategoryAttributes>(
        connectionPath(connectionId) + path`/category-mappings/${categoryId}/required-attributes`,
        undefined,
        takesLong,
      ),
      'attributes',
    ),
  saveCategoryAttributeValues: (connectionId: string, items: readonly CategoryAttributeValue[]) =>
    post<MappingSaveResult>(`${connectionPath(connectionId)}/category-attribute-values`, { items }),
  getBrandMappings: (connectionId: string) => getList<BrandMapping>(`${connectionPath(connectionId)}/brand-mappings`),
  saveBrandMappings: (connectionId: string, items: readonly BrandMapping[]) =>
    post<MappingSaveResult>(`${connectionPath(connectionId)}/brand-mappings`, { items }),

  getExportReadiness: (connectionId: string) =>
    get<ExportReadiness>(`${connectionPath(connectionId)}/export-readiness`),
  // The body is one batch, and no idempotency key goes with it. The address covers both creating
  // and updating, so the caller doesn't have to sort the products beforehand.
  createOrUpdateProducts: (connectionId: string, data: ExportBatch) =>
    post<ExportBatchResult>(`${connectionPath(connectionId)}/products/create-or-update`, data, takesLong),
}

/**
 * One hour: 60 times 60,000 ms is 3,600,000 ms. Within it, screens that open reuse the cached
 * platforms without a request.
 */
const PLATFORMS_FRESH_MS = 60 * 60_000

export const platformsQuery = () =>
  queryOptions({
    queryKey: ['marketplace', 'platforms'],
    queryFn: () => marketplaceApi.getPlatforms(),
    meta: { shows: [] },
    staleTime: PLATFORMS_FRESH_MS,
  })

export const connectionsQuery = () =>
  queryOptions({
    queryKey: ['marketplace', 'connections'],
    queryFn: () => marketplaceApi.getConnections(),
    meta: { shows: ['store'] },
  })

/**
 * Kept outside the query function so that its identity stays the same. An inline function would be
 * new at each render, and the filter would run again each time.
 */
const onlyActive = (connections: MarketplaceConnection[]) => connections.filter(({ isActive }) => isActive)

/**
 * Takes over the key of `connectionsQuery`, so both share one request and one cache entry. The
 * cache holds the full list, and `select` filters it for each reader; code that reads the cache
 * directly also gets inactive connections.
 */
export const activeConnectionsQuery = () => queryOptions({ ...connectionsQuery(), select: onlyActive })

export const syncLogsQuery = (connectionId: string) =>
  queryOptions({
    queryKey: ['marketplace', 'logs', connectionId],
    queryFn: () => marketplaceApi.getLogs(connectionId),
    meta: { shows: ['store'] },
    staleTime: 0,
  })

/** No write refreshes the preview: a synchronisation's result is shown beside the stock from before it. */
export const syncPreviewQuery = (connectionId: string, page: number) =>
  queryOptions({
    queryKey: ['marketplace', 'sync-preview', connectionId, page],
    // Uses the preview without the marketplace's stock, so `marketplaceStock` is null in its rows.
    // The page is part of the key, and each page is fetched separately.
    queryFn: () => marketplaceApi.getSyncPreview(connectionId, page),
    meta: { shows: [] },
    staleTime: 0,
    gcTime: 0,
  })

/**
 * The key starts with 'marketplace-order', which is a different first part from 'marketplace'.
 * Invalidating `['marketplace']` therefore doesn't reach an open order.
 */
export const marketplaceOrderQuery = (orderId: string) =>
  queryOptions({
    queryKey: ['marketplace-order', orderId],
    queryFn: () => marketplaceApi.getOrder(orderId),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })
