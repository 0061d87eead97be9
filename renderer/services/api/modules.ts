import { queryOptions } from '@tanstack/react-query'
import { alertGateRequestOptions } from '../alertQueries'
import { type CallOptions, getList, path, put } from '../http/calls'

/** Whether a business uses a module. */
export interface ModuleSetting {
  id?: string
  moduleKey: string
  moduleName?: string
  isEnabled: boolean
  /** True if only the platform's administrator can switch the module on or off. */
  isAdminControlled?: boolean
  isAlwaysEnabled?: boolean
}

export const moduleSettingsApi = {
  getAll: (options?: CallOptions) => getList<ModuleSetting>('/settings/modules', undefined, options),
  /** Modules that aren't sent keep their state. */
  update: (modules: readonly Pick<ModuleSetting, 'id' | 'isEnabled'>[]) => put('/settings/modules', modules),
}

/** All modules, including those that the business has switched off. */
export const moduleSettingsQuery = () =>
  queryOptions({
    queryKey: ['moduleSettings'],
    queryFn: context => moduleSettingsApi.getAll(alertGateRequestOptions(context)),
    meta: { shows: ['settings'] },
    staleTime: 5 * 60_000,
  })

/** Whether the platform offers a module at all. */
export interface GlobalModuleSetting {
  moduleKey: string
  isVisible: boolean
  isAlwaysVisible?: boolean
}

export interface TenantModuleSetting {
  moduleKey: string
  moduleName?: string
  isRestricted: boolean
  isGloballyHidden: boolean
  isAlwaysVisible?: boolean
}

export const moduleAdminApi = {
  getGlobalModules: () => getList<GlobalModuleSetting>('/admin/config/modules'),
  updateGlobalModules: (data: Pick<GlobalModuleSetting, 'moduleKey' | 'isVisible'>[]) =>
    put('/admin/config/modules', data),
  getTenantModules: (tenantId: string) => getList<TenantModuleSetting>(path`/tenants/${tenantId}/modules`),
  updateTenantModules: (tenantId: string, data: Pick<TenantModuleSetting, 'moduleKey' | 'isRestricted'>[]) =>
    put(path`/tenants/${tenantId}/modules`, data),
}

export const globalModulesQuery = () =>
  queryOptions({
    queryKey: ['admin-global-modules'],
    queryFn: moduleAdminApi.getGlobalModules,
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

export const tenantModulesQuery = (tenantId: string) =>
  queryOptions({
    queryKey: ['tenant-modules', tenantId],
    queryFn: () => moduleAdminApi.getTenantModules(tenantId),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })
