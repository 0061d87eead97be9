import type { MarketplaceConnection, MarketplaceConnectionInput } from '@/services/api/marketplace'
import { MarketplacePlatform } from '@/services/enums/marketplaces'
import type { CredentialsByPlatform } from './CredentialFields'

export interface ConnectionValues extends Omit<MarketplaceConnectionInput, 'credentials'> {
  /** A `MarketplacePlatform`, as lists hold it. */
  platform: string
  credentials: CredentialsByPlatform
}

/** The stored access data comes masked; the server keeps what goes back so. */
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
