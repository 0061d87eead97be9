import { queryOptions } from '@tanstack/react-query'
import type { OnlineApprovalStatus } from '../enums/approval'
import { get, getList, getPage, once, path, post, put, quiet, remove, takesLong, unwrapped } from '../http/calls'
import { fetchAll, type RecordSource } from '../lists'

/** What the product form sends: always all of it. Amounts are in lira unless the name says otherwise. */
export interface ProductInput {
  name: string
  barcode: string
  /** Left empty, the server makes one up. */
  sku: string
  description: string
  categoryId: string
  purchasePrice: number
  salePrice: number
  /** Percent. */
  vatRate: number
  minStockLevel: number
  /** Short code of a unit: "Adet", "Kg". */
  unit: string
  trackStock: boolean
  isActive: boolean
  /** Object names of stored pictures; the first one stands in lists. */
  images: string[]
  /** Centimetres and kilograms, of the article and of its carton. */
  width: number | null
  height: number | null
  length: number | null
  grossWeight: number | null
  netWeight: number | null
  boxQuantity: number | null
  boxWidth: number | null
  boxHeight: number | null
  boxLength: number | null
  packageQuantity: number | null
  labelCount: number | null
  expiryDate: string | null
  eurPurchasePrice: number | null
  usdPurchasePrice: number | null
  eurSalePrice: number | null
  usdSalePrice: number | null
  brand: string | null
  /** Volumetric weight, by which parcels are charged. */
  desi: number | null
  supplierExternalId: string | null
  modelCode: string | null
  supplierBrandId: string | null
  supplierCategoryId: string | null
  supplierCategoryPath: string | null
  specCode: string | null
  currency: string | null
  isDomestic: boolean
  showOnHome: boolean
  inDiscount: boolean
  productUrl: string | null
  detailHtml: string | null
}

/** One article that the business buys, keeps in stock and sells. */
export interface Product extends Partial<ProductInput> {
  id: string
  name: string
  unit: string
  categoryName?: string
  /** On hand, in the product's unit. */
  currentStock: number
  /** Without what is promised already. */
  availableStock?: number
  isLowStock?: boolean
  /** Missing while the server runs no approvals. */
  onlineApprovalStatus?: OnlineApprovalStatus | null
  onlineApprovalReason?: string | null
  /** How many sell it to us. */
  supplierCount?: number
}

export interface LowStockItem {
  id: string
  name: string
  barcode?: string
  categoryName?: string
  currentStock: number
  minStockLevel: number
  unit: string
  /** What is missing to the minimum. */
  shortage: number
}

export type ProductSort = 'name' | 'category' | 'purchasePrice' | 'salePrice' | 'stock' | 'status'

interface ProductFilter {
  page?: number
  pageSize?: number
  searchTerm?: string
  categoryId?: string
  /** Left out, passive products come too. */
  isActive?: true
  sortBy?: ProductSort
  sortDir?: 'asc' | 'desc'
  onlineApprovalStatus?: OnlineApprovalStatus
}

/** Where a supplier's product feed holds what, in the server's notation. Members that the client doesn't know go back as they came. */
export type FeedMapping = Record<string, unknown> & { images?: string[] | null }

interface FeedSource {
  feedUrl?: string
  /** The whole feed as text. */
  fileContent?: string
}

export interface FeedAnalysis {
  mapping: FeedMapping
  mappingId: string
  /** A stored mapping was used again. */
  fromCache: boolean
  preview: {
    name: string
    barcode?: string | null
    salePrice?: number | null
    stock?: number | null
    vatRate?: number | null
    categoryLeaf?: string | null
  }[]
}

export interface FeedImportOptions {
  updateExisting: boolean
  updatePrices: boolean
  updateStock: boolean
  createStockDocuments: boolean
}

interface FeedImportStart {
  jobId: string
  total: number
  warning?: string | null
}

interface FeedImportFailure {
  productName: string
  sku?: string | null
  reason: string
}

interface FeedImportCounts {
  added: number
  updated: number
  skipped: number
  failed: number
  /** Of the whole feed so far. */
  totalProcessed: number
}

interface FeedImportChunk extends FeedImportCounts {
  total: number
  failedItems: FeedImportFailure[]
  hasMore: boolean
}

export type FeedImportTotals = FeedImportCounts

export const FEED_CHUNK_SIZE = 500

const feedPath = (step: string) => `/products/xml-import/${step}`

export const productsApi = {
  getAll: (filter?: ProductFilter) => getPage<Product>('/products', filter),
  getLowStock: () => getList<LowStockItem>('/products/low-stock'),
  getById: (id: string) => unwrapped(get<Product>(path`/products/${id}`)),
  getByBarcode: (barcode: string) => unwrapped(get<Product>(path`/products/barcode/${barcode}`)),
  create: (data: ProductInput, idempotencyKey?: string) =>
    unwrapped(post<unknown>('/products', data, once(idempotencyKey))),
  update: (id: string, data: ProductInput) => put(path`/products/${id}`, data),
  delete: (id: string) => remove(path`/products/${id}`),
  /** Makes every product passive. */
  deleteAll: (idempotencyKey?: string) =>
    post<{ deleted?: number }>('/products/delete-all', undefined, once(idempotencyKey)),
  analyzeXml: (data: FeedSource & { displayName?: string }) => post<FeedAnalysis>(feedPath('analyze'), data, takesLong),
  startXmlImport: (data: FeedSource & FeedImportOptions & { mappingId: string; mappingOverride: FeedMapping }) =>
    post<FeedImportStart>(feedPath('start'), data, takesLong),
  processXmlImportChunk: (jobId: string, offset: number) =>
    post<FeedImportChunk>(feedPath('process'), { jobId, offset, limit: FEED_CHUNK_SIZE }, takesLong),
  finalizeXmlImport: (jobId: string) => post<FeedImportTotals>(feedPath('finalize'), { jobId }, takesLong),
}

/** As it is now: for a form that sends all of it back. */
export const productQuery = (id: string) =>
  queryOptions({
    queryKey: ['product', id],
    queryFn: () => productsApi.getById(id),
    meta: { shows: ['products', 'stock'] },
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  })

const productSource = (key: string, isActive?: true): RecordSource<Product> => ({
  key,
  shows: ['products', 'stock'],
  find: (searchTerm, pageSize) => productsApi.getAll({ searchTerm: searchTerm || undefined, pageSize, isActive }),
  read: id => unwrapped(get<Product>(path`/products/${id}`, undefined, quiet)),
  keywords: ({ barcode, sku }) => [barcode, sku],
})

/** What can be bought and sold. */
export const activeProductSource = productSource('product-choices', true)
/** To look back, and for recipes: a passive product may stand in one. */
export const anyProductSource = productSource('any-product-choices')

const PICKER_FRESH_MS = 30_000

/** All active products, for those who need every one of them. */
export const allProductsQuery = () =>
  queryOptions({
    queryKey: [activeProductSource.key, 'list', 'all'],
    queryFn: () => fetchAll((page, pageSize) => productsApi.getAll({ page, pageSize, isActive: true })),
    meta: { shows: ['products', 'stock'] },
    staleTime: PICKER_FRESH_MS,
    refetchOnWindowFocus: false,
  })

export const lowStockQuery = () =>
  queryOptions({
    queryKey: ['lowStockProducts'],
    queryFn: () => productsApi.getLowStock(),
    meta: { shows: ['products', 'stock'] },
  })

/** What the business makes of a category of the shared catalogue, under the same id. */
export interface ProductCategory {
  id: string
  name: string
  description?: string | null
  displayOrder?: number | null
  isActive: boolean
  /** How many products the business has in it. */
  productCount?: number
  /** The marketplace's top category; null finds one by the name. */
  marketplaceCategoryKey?: string | null
}

export const productCategoriesApi = {
  getAll: (filter?: { isActive?: true }) => getList<ProductCategory>('/product-categories', filter),
  update: (id: string, data: Omit<ProductCategory, 'id' | 'productCount'>) =>
    put(path`/product-categories/${id}`, data),
  /** Nobody need hear of a failure: there are categories to choose from all the same. */
  getMarketplaceTaxonomy: () => getList<unknown>('/public/booking/marketplace/taxonomy', undefined, quiet),
}

export const productCategoriesQuery = () =>
  queryOptions({
    queryKey: ['productCategories', 'local'],
    queryFn: () => productCategoriesApi.getAll(),
    meta: { shows: ['products'] },
  })
