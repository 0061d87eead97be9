import { queryOptions } from '@tanstack/react-query'
import { get, getList, once, path, post, put, remove, unwrapped } from '../http/calls'

/** Links a product to a supplier that sells it, with the supplier's own code and name for the product. */
export interface ProductSupplierMapping {
  id: string
  productId: string
  supplierId: string
  supplierName: string
  supplierProductCode?: string | null
  supplierProductName?: string | null
  /** Paid at the last purchase, in lira. */
  lastPrice?: number | null
  isPreferred: boolean
  notes?: string | null
}

export interface MappingInput {
  productId: string
  supplierId: string
  supplierProductCode: string
  supplierProductName: string
  isPreferred: boolean
  notes: string
}

/** The price of one purchase of a product. */
export interface PriceHistoryEntry {
  date?: string | null
  supplierName?: string | null
  /** In lira. */
  unitPrice?: number | null
  eurUnitPrice?: number | null
  usdUnitPrice?: number | null
  eurExchangeRate?: number | null
  usdExchangeRate?: number | null
  quantity?: number | null
  referenceNo?: string | null
}

type Figure = 'averagePrice' | 'minPrice' | 'maxPrice' | 'lastPrice'

/** One supplier's prices in the period, in lira, euro and dollar. */
export type SupplierPriceSummary = { supplierName: string; purchaseCount: number } & Partial<
  Record<Figure | `eur${Capitalize<Figure>}` | `usd${Capitalize<Figure>}`, number | null>
>

export interface ProductPriceAnalysis {
  priceHistory: PriceHistoryEntry[]
  supplierComparison: SupplierPriceSummary[]
}

interface PriceAnalysisFilter {
  productId: string
  /** Undefined for all suppliers that sell the product. */
  supplierId?: string
  startDate: string
  endDate: string
}

const mappingPath = (id: string) => path`/supplier-quotes/product-mappings/${id}`

export const productSupplierMappingsApi = {
  getByProduct: (productId: string) =>
    getList<ProductSupplierMapping>('/supplier-quotes/product-mappings', { productId }),
  getBySupplier: (supplierId: string) =>
    getList<ProductSupplierMapping>('/supplier-quotes/product-mappings/by-supplier', { supplierId }),
  create: (data: MappingInput, idempotencyKey: string) =>
    post('/supplier-quotes/product-mappings', data, once(idempotencyKey)),
  update: (id: string, data: MappingInput) => put(mappingPath(id), data),
  delete: (id: string) => remove(mappingPath(id)),
  async getPriceAnalysis(filter: PriceAnalysisFilter): Promise<ProductPriceAnalysis> {
    const answer = await unwrapped(
      get<Partial<ProductPriceAnalysis>>('/supplier-quotes/product-price-analysis', filter),
    )
    return { priceHistory: answer.priceHistory ?? [], supplierComparison: answer.supplierComparison ?? [] }
  },
}

export const productMappingsQuery = (productId: string) =>
  queryOptions({
    queryKey: ['productSupplierMappings', productId],
    queryFn: () => productSupplierMappingsApi.getByProduct(productId),
    // Purchases change `lastPrice`, hence "documents".
    meta: { shows: ['products', 'suppliers', 'documents'] },
    staleTime: 0,
  })
