import type { MarketplaceConnection, MarketplaceConnectionInput } from '@/services/api/marketplace'
import { MarketplacePlatform } from '@/services/enums/marketplaces'
import type { CredentialsByPlatform } from './CredentialFields'

export interface ConnectionValues extends Omit<MarketplaceConnectionInput, 'credentials'> {
  /** A `MarketplacePlatform` as text, for the select field. */
  platform: string
  credentials: CredentialsByPlatform
}

/** The server sends stored access data masked, and keeps values that come back masked. */
export function toConnectionValues(connection?: MarketplaceConnection): ConnectionValues {
  const platform = String(connection?.platform ?? MarketplacePlatform.Trendyol)
  return {
    platform,
    displayName: connection?.displayName ?? '',
    isActive: connection?.isActive ?? true,
    isSandbox: connection?.isSandbox ?? false,
    credentials: { [platform]: connection?.maskedCredentials ?? {} },
  }
}

export const toConnectionRequest = ({
  platform,
  credentials,
  ...fields
}: ConnectionValues): MarketplaceConnectionInput => ({ ...fields, credentials: credentials[platform] ?? {} })
