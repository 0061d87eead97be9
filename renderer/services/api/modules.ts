import { type CallOptions, get, path, put } from '../http/calls'
import type { AnyList } from '../lists'

/** Whether a business uses a module. */
export interface ModuleSetting {
  id?: string
  moduleKey: string
  moduleName?: string
  isEnabled: boolean
  /** Only the platform's administrator switches it. */
  isAdminControlled?: boolean
  isAlwaysEnabled?: boolean
}

export const moduleSettingsApi = {
  getAll: (options?: CallOptions) => get<AnyList<ModuleSetting>>('/settings/modules', undefined, options),
  update: (data: unknown) => put('/settings/modules', data),
}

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
  getGlobalModules: () => get<AnyList<GlobalModuleSetting>>('/admin/config/modules'),
  updateGlobalModules: (data: Pick<GlobalModuleSetting, 'moduleKey' | 'isVisible'>[]) =>
    put('/admin/config/modules', data),
  getTenantModules: (tenantId: string) => get<AnyList<TenantModuleSetting>>(path`/tenants/${tenantId}/modules`),
  updateTenantModules: (tenantId: string, data: unknown) => put(path`/tenants/${tenantId}/modules`, data),
}
