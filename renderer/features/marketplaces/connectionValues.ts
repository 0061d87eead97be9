import type {
  MarketplaceConnection,
  MarketplaceConnectionInput,
  MarketplacePlatformDescriptor,
} from '@/services/api/marketplace'
import { MarketplacePlatform } from '@/services/enums/marketplaces'

export interface ConnectionValues extends MarketplaceConnectionInput {
  /** A `MarketplacePlatform`, as lists hold it. */
  platform: string
}

/** The stored access data comes masked; the server keeps what goes back so. */
export const toConnectionValues = (connection?: MarketplaceConnection): ConnectionValues => ({
  platform: String(connection?.platform ?? MarketplacePlatform.Trendyol),
  displayName: connection?.displayName ?? '',
  isActive: connection?.isActive ?? true,
  isSandbox: connection?.isSandbox ?? false,
  credentials: connection?.maskedCredentials ?? {},
})

/** Of a new connection only the chosen platform's fields: what was typed for another one is nobody's business there. */
export const toConnectionRequest = (
  { platform: _, credentials, ...fields }: ConnectionValues,
  newOn?: MarketplacePlatformDescriptor,
): MarketplaceConnectionInput => ({
  ...fields,
  credentials: newOn
    ? Object.fromEntries(newOn.fields.flatMap(({ key }) => (credentials[key] ? [[key, credentials[key]]] : [])))
    : credentials,
})
