import { QueryClientProvider } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react'
import { acquireSetupTenantScope } from '@/services/http/scope'
import { createQueryClient } from '@/services/queryCache'
import { PageLoader } from '@/ui/loading'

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

const FRESH_MS = 30_000

/**
 * A save in several steps goes on after its screen was left. Its next request would reach whichever business is worked for
 * by then, so it has to fail.
 */
const refuseWrite = () => {
  throw new Error('Yönetimli kurulum kapandı')
}

/**
 * The business's own screens, working for a foreign business. Nothing that they load reaches the administrator's own cache.
 * Give it the tenant's id as its `key`.
 */
export function TenantSetupProvider({ children, ...setup }: TenantSetup & { children: ReactNode }) {
  const { tenantId } = setup
  const [queryClient] = useState(() => createQueryClient(FRESH_MS))
  const [isScoped, setScoped] = useState(false)
  useEffect(() => {
    const release = acquireSetupTenantScope(tenantId)
    const writes = queryClient.getMutationCache()
    writes.config = {}
    setScoped(true)
    return () => {
      writes.config = { onMutate: refuseWrite }
      release()
      setScoped(false)
      queryClient.clear()
    }
  }, [tenantId, queryClient])
  // Rendered any earlier, the screens would ask for the administrator's own business.
  if (!isScoped) return <PageLoader />
  return (
    <QueryClientProvider client={queryClient}>
      <Setup value={setup}>{children}</Setup>
    </QueryClientProvider>
  )
}
