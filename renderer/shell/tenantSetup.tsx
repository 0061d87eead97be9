import { createContext, type ReactNode, useContext } from 'react'
import { TenantScopeFrame } from './tenantScope'

/** The business that an administrator sets up without signing in to it. */
export interface TenantSetup {
  tenantId: string
  tenantName: string
  /** Null until they are loaded. */
  restrictedModuleKeys: ReadonlySet<string> | null
}

/** The parts of a business that an administrator can set up. */
type SetupSection = 'menu' | 'tables' | 'qr-menu' | 'custom-template'

export const tenantSetupPath = (tenantId: string, section: SetupSection) =>
  `/tenants/${encodeURIComponent(tenantId)}/setup/${section === 'custom-template' ? 'qr-menu/custom-template' : section}`

const Setup = createContext<TenantSetup | null>(null)

/** Null while users work in their own business. */
export const useTenantSetupContext = () => useContext(Setup)

/**
 * Lets the screens of a business work for a foreign one. Needs the tenant's id as its `key`: otherwise values typed for
 * one business could be saved for the next.
 */
export const TenantSetupProvider = ({ children, ...setup }: TenantSetup & { children: ReactNode }) => (
  <TenantScopeFrame tenantId={setup.tenantId} mode="setup">
    <Setup value={setup}>{children}</Setup>
  </TenantScopeFrame>
)
