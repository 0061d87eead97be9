import { queryOptions } from '@tanstack/react-query'
import type { IntegrationPlatform } from '../enums/courier'
import { get, getList, path, post } from '../http/calls'

/** The business's account with a delivery platform. */
export interface CourierIntegrationConnection {
  id: string
  isActive: boolean
  displayName?: string | null
  platform?: IntegrationPlatform | null
  platformName: string
}

interface PlatformAnswer {
  /** False: the platform's menu can't be read at all. */
  supported: boolean
  platform: string
  /** Why the answer is empty. */
  diagnostic?: string | null
}

export interface PlatformMenuItem {
  externalId?: string | null
  name: string
  description?: string | null
  category?: string | null
  price: number | null
  /** It can be ordered there. */
  isActive: boolean
  existsInOurMenu: boolean
}

interface PlatformMenu extends PlatformAnswer {
  items: PlatformMenuItem[]
}

export type MenuMatchType = 'Exact' | 'Similar' | 'Missing' | 'PlatformOnly'

export interface MenuComparisonRow {
  /** Empty for what only the platform has. */
  ourName?: string | null
  category?: string | null
  ourPrice: number | null
  platformName?: string | null
  platformPrice: number | null
  priceEqual: boolean
  /** How much more the platform asks. */
  priceDiff: number | null
  matchType: MenuMatchType
}

interface MenuComparison extends PlatformAnswer {
  rows: MenuComparisonRow[]
}

export interface MenuImportRequest {
  names: string[]
  updateExistingPrices: boolean
  importImages: boolean
}

export interface PlatformImportResult {
  imported: number
  stockCardsCreated: number
  imagesImported: number
  imagesFailed: number
  categoriesCreated: number
  pricesUpdated: number
  skipped: number
}

const CONNECTIONS = '/courier/integrations/connections'

export const courierIntegrationsApi = {
  getConnections: () => getList<CourierIntegrationConnection>(CONNECTIONS),
  getPlatformMenu: (id: string) => get<PlatformMenu>(path`/courier/integrations/connections/${id}/menu`),
  getMenuComparison: (id: string) => get<MenuComparison>(path`/courier/integrations/connections/${id}/menu-comparison`),
  importPlatformMenu: (id: string, request: MenuImportRequest) =>
    post<PlatformImportResult>(path`/courier/integrations/connections/${id}/menu-import`, request),
}

export const courierConnectionsQuery = () =>
  queryOptions({
    queryKey: ['courier-integration-connections'],
    queryFn: () => courierIntegrationsApi.getConnections(),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })

export const platformMenuQuery = (connectionId: string) =>
  queryOptions({
    queryKey: ['platform-menu', connectionId],
    queryFn: () => courierIntegrationsApi.getPlatformMenu(connectionId),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

export const menuComparisonQuery = (connectionId: string) =>
  queryOptions({
    queryKey: ['menu-comparison', connectionId],
    queryFn: () => courierIntegrationsApi.getMenuComparison(connectionId),
    meta: { shows: ['products'] },
    staleTime: 0,
  })
