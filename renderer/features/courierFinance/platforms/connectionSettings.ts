/*
 * Converts between a stored courier connection, the state of its settings form and the bodies sent
 * to the server. connectionForm fills the form, and newConnection or connectionUpdate turns it
 * back into a request; both share settingsOf, so a setting added there reaches both.
 */
import type { CredentialsByPlatform } from '@/features/marketplaces/CredentialFields'
import type { ConnectionUpdate, NewConnection, PlatformConnection } from '@/services/api/courierIntegrations'
import type { PlatformDescriptor } from '@/services/api/platformAccounts'
import { IntegrationPlatform } from '@/services/enums/courier'

export interface ConnectionForm {
  platform: IntegrationPlatform
  displayName: string
  /**
   * Kept by platform, so switching platforms in the form needn't mix their fields. Only the entry
   * of the selected platform is sent.
   */
  credentials: CredentialsByPlatform
  /**
   * Null stands for an emptied field and is sent as 0, as is the courier fee.
   */
  commissionRate: number | null
  defaultCourierFee: number | null
  isSandbox: boolean
  autoAccept: boolean
  autoPrint: boolean
  isActive: boolean
}

export function connectionForm(platforms: readonly PlatformDescriptor[], edited?: PlatformConnection): ConnectionForm {
  // An edited connection keeps its platform. A new one starts with the first platform offered, or
  // with the fixed one if the list is empty.
  const platform = edited?.platform ?? platforms[0]?.platform ?? IntegrationPlatform.TrendyolYemek
  return {
    platform,
    displayName: edited?.displayName ?? '',
    credentials: { [platform]: edited?.maskedCredentials ?? {} },
    commissionRate: edited?.commissionRate ?? 0,
    defaultCourierFee: edited?.defaultCourierFee ?? 0,
    isSandbox: edited?.isSandbox ?? false,
    autoAccept: edited?.autoAccept ?? false,
    autoPrint: edited?.autoPrint ?? false,
    isActive: edited?.isActive ?? true,
  }
}

/** Credentials that weren't edited are sent back masked, as they were shown: the server then keeps the stored ones. */
function settingsOf({ platform, credentials, commissionRate, defaultCourierFee, ...form }: ConnectionForm) {
  return {
    displayName: form.displayName,
    isSandbox: form.isSandbox,
    credentials: credentials[platform] ?? {},
    commissionRate: commissionRate ?? 0,
    defaultCourierFee: defaultCourierFee ?? 0,
    autoAccept: form.autoAccept,
    autoPrint: form.autoPrint,
  }
}

export const newConnection = (form: ConnectionForm): NewConnection => ({ ...settingsOf(form), platform: form.platform })
/**
 * An update carries isActive but no platform; a new connection carries the platform but no
 * isActive.
 */
export const connectionUpdate = (form: ConnectionForm): ConnectionUpdate => ({
  ...settingsOf(form),
  isActive: form.isActive,
})
