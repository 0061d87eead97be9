import { queryOptions } from '@tanstack/react-query'
import { get, put, withLists } from '../http/calls'

/** Whether the business has accepted the platform's fees for card payments. */
export interface MarketplaceFeeAck {
  accepted?: boolean
  currentVersion?: string | null
  acceptedAt?: string | null
  /** Undefined counts as true. */
  required?: boolean | null
}

/** How guests order from the business's menu in the web. */
export interface MenuOrderingSettings {
  enabled: boolean
  deliveryEnabled: boolean
  pickupEnabled: boolean
  tableEnabled: boolean
  tableRequiresLogin: boolean
  chatEnabled: boolean
  respectWorkingHours: boolean
  /** In lira; null for no limit. */
  minAmount: number | null
  /** In lira; null for free. */
  deliveryFee: number | null
  paymentMethods: string[]
  availablePaymentMethods: string[]
  payTRConfigured?: boolean
  /** Between two orders of one customer; 0 for no limit. */
  cooldownSeconds: number
  /** Per customer; 0 for no limit. */
  maxOpenOrders: number
  /** Undefined, as are the three fields below, if the restaurants' marketplace isn't offered. */
  dulmaroListed?: boolean
  dulmaroCuisines?: string[]
  availableCuisines?: { key: string; label: string }[]
  dulmaroUrl?: string | null
  marketplaceFeeAck?: MarketplaceFeeAck | null
}

/** Only the changed settings. To clear an amount, set its `clear…` flag. */
export type MenuOrderingPatch = Partial<
  Omit<MenuOrderingSettings, 'availablePaymentMethods' | 'availableCuisines' | 'marketplaceFeeAck'>
> & {
  clearMinAmount?: true
  clearDeliveryFee?: true
  acceptMarketplaceFeeDisclosureVersion?: string
}

export const menuOrderingSettingsApi = {
  get: () =>
    withLists(get<MenuOrderingSettings>('/settings/menu-ordering'), 'paymentMethods', 'availablePaymentMethods'),
  update: (data: MenuOrderingPatch) => put<MenuOrderingSettings>('/settings/menu-ordering', data),
}

export const menuOrderingSettingsQuery = () =>
  queryOptions({
    queryKey: ['settings', 'menu-ordering'],
    queryFn: () => menuOrderingSettingsApi.get(),
    meta: { shows: ['settings'] },
    staleTime: 30_000,
  })
