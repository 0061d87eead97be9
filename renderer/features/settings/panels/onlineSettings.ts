import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { menuSiteSettingsQuery } from '@/features/menu/menuSite'
import type { OnlineSalesFlags } from '@/services/api/menuSite'
import { useAuthStore } from '@/services/session'

/** The user's own business's settings for online booking, the online shop and the public menu. */
export const onlineSettingsQuery = () => menuSiteSettingsQuery(null)

const UNREADABLE =
  'Güncel online satış ayarı okunamadı; değişikliklerin başka bir ayarı ezmemesi için kayıt iptal edildi. Lütfen tekrar deneyin.'

/**
 * Whether the shop is open now. Writes of other fields must send this flag along: an old value would open or close the
 * shop again. Fails if the flag can't be read; then nothing must be written.
 */
export async function readOnlineSalesFlag(client: QueryClient): Promise<boolean> {
  const settings = await client.fetchQuery({ ...onlineSettingsQuery(), staleTime: 0 }).catch(() => null)
  if (typeof settings?.isOnlineSalesEnabled === 'boolean') return settings.isOnlineSalesEnabled
  // With a status: an error without one would count as a lost answer.
  throw Object.assign(new Error('The record is unreadable'), { status: 409, serverMessage: UNREADABLE })
}

/** Passes the server's new flags to the settings cards, the menu and the alarm at once, without a refetch. */
export function useShowOnlineSales() {
  const client = useQueryClient()
  return (flags: OnlineSalesFlags) => {
    client.setQueryData(onlineSettingsQuery().queryKey, settings => settings && { ...settings, ...flags })
    const { tenant, syncTenantOnlineSales } = useAuthStore.getState()
    if (tenant && flags.isOnlineSalesEnabled !== undefined) syncTenantOnlineSales(tenant.id, flags.isOnlineSalesEnabled)
  }
}

/** The text that is shared with a link: "Ihlamur Lokantası online mağazası:". */
export const shareTextOf = (businessName: string | undefined, subject: string) =>
  `${businessName ?? ''} ${subject}:`.trim()
