import { queryOptions } from '@tanstack/react-query'
import { getList, path, post } from '../http/calls'

/** An outside marketplace on which the business sells. */
export interface MarketplaceConnection {
  id: string
  platform: string | number
  displayName?: string | null
  isActive: boolean
}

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
  offset: number
  limit: number
  /** False: only the marketplaces get the new prices. */
  applyToExistingProducts: boolean
}

interface RepriceAnswer {
  /** Of all products; 0 while the server doesn't know it. */
  total: number
  pricedCount: number
  /** How many new prices the marketplaces took, and how many they refused. */
  succeeded: number
  failed: number
  failedItems?: { productName: string; sku?: string | null; reason: string }[]
  hasMore: boolean
}

export const marketplaceApi = {
  getConnections: () => getList<MarketplaceConnection>('/marketplace/connections'),
  pushProductUpdate: (productId: string) =>
    post<MarketplacePushResult>(path`/marketplace/products/${productId}/push-update`),
  bulkPriceAndPush: (data: RepriceRequest) => post<RepriceAnswer>('/marketplace/bulk-price-and-push', data),
}

export const activeConnectionsQuery = queryOptions({
  queryKey: ['marketplaceConnections', 'active'],
  queryFn: async () => (await marketplaceApi.getConnections()).filter(({ isActive }) => isActive),
  meta: { shows: ['settings'] },
})
