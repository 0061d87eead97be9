import { createContext, type ReactNode, useContext } from 'react'
import { TenantScopeFrame } from './tenantScope'

/** The business that an administrator sets up without signing in to it. */
export interface TenantSetup {
  tenantId: string
  tenantName: string
  /** Null while they aren't known. */
  restrictedModuleKeys: ReadonlySet<string> | null
}

/** What an administrator can set up. The page of the custom template lies below that of the QR menu. */
type SetupSection = 'menu' | 'tables' | 'qr-menu' | 'custom-template'

export const tenantSetupPath = (tenantId: string, section: SetupSection) =>
  `/tenants/${encodeURIComponent(tenantId)}/setup/${section === 'custom-template' ? 'qr-menu/custom-template' : section}`

const Setup = createContext<TenantSetup | null>(null)

/** Null in the business's own work. */
export const useTenantSetupContext = () => useContext(Setup)

/** The business's own screens, working for a foreign business. Give it the tenant's id as its `key`. */
export const TenantSetupProvider = ({ children, ...setup }: TenantSetup & { children: ReactNode }) => (
  <TenantScopeFrame tenantId={setup.tenantId} mode="setup">
    <Setup value={setup}>{children}</Setup>
  </TenantScopeFrame>
)
