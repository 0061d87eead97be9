import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query'
import { type MenuSiteSettings, menuSetupApi, onlineBookingSettingsApi } from '@/services/api/menuSite'
import { getTenantScope } from '@/services/http/scope'
import { useIsOwner } from '@/services/session'
import { type TenantSetup, useTenantSetupContext } from '@/shell/tenantSetup'
import { isRecord } from '@/utils/foreignData'

type Setup = Pick<TenantSetup, 'tenantId'> | null

/** Query key of the settings: for the user's own business, or for the business that is being set up. */
const menuSiteSettingsKey = (setup: Setup) =>
  setup ? ['managedTenantSetup', setup.tenantId, 'menuSetup'] : ['onlineBookingSettings']

function readSetup({ tenantId }: Pick<TenantSetup, 'tenantId'>) {
  const scope = getTenantScope()
  // The request goes to the business in the client's tenant scope, which may be another one than `tenantId`.
  if (scope?.mode !== 'setup' || scope.tenantId !== tenantId)
    throw new Error('Yönetimli kurulum bağlamı bu işletmeye kurulu değil')
  return menuSetupApi.get()
}

export const menuSiteSettingsQuery = (setup: Setup) =>
  queryOptions({
    queryKey: menuSiteSettingsKey(setup),
    queryFn: async (): Promise<MenuSiteSettings | null> => {
      const settings = await (setup ? readSetup(setup) : onlineBookingSettingsApi.get())
      return isRecord(settings) ? settings : null
    },
    meta: { shows: ['store'] },
  })

export const useMenuSiteSettings = (options: { enabled?: boolean; staleTime?: number } = {}) =>
  useQuery({ ...menuSiteSettingsQuery(useTenantSetupContext()), ...options })

/** Whether the user may change how the public menu looks. */
export function useCanManageMenuSite() {
  const isOwner = useIsOwner()
  return useTenantSetupContext() !== null || isOwner
}

/** Shows a newly chosen template on every screen at once, then refetches the settings. */
export function setCachedMenuTemplate(queryClient: QueryClient, setup: Setup, menuTemplate: string) {
  const { queryKey } = menuSiteSettingsQuery(setup)
  queryClient.setQueryData(queryKey, settings => settings && { ...settings, menuTemplate })
  return queryClient.invalidateQueries({ queryKey })
}
