import { QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect, useState } from 'react'
import { acquireTenantScope, type TenantScope } from '@/services/http/scope'
import { createQueryClient, registerForeignClient } from '@/services/queryCache'
import { PageLoader } from '@/ui/loading'

/** How long what was read counts as fresh. */
const FRESH_MS = { setup: 30_000, readonly: 60_000 } satisfies Record<TenantScope['mode'], number>

const refuseWrite = () => {
  throw new Error('Bu işletme için artık değişiklik yapılamaz')
}

/**
 * Screens that work for a foreign business, or only look into it. Nothing that they load reaches the administrator's own
 * cache. Give it the tenant's id as its `key`.
 */
export function TenantScopeFrame({ tenantId, mode, children }: TenantScope & { children: ReactNode }) {
  const [queryClient] = useState(() => createQueryClient(FRESH_MS[mode]))
  const [isScoped, setScoped] = useState(false)
  useEffect(() => {
    const release = acquireTenantScope(tenantId, mode)
    const forgetClient = registerForeignClient(queryClient)
    const writes = queryClient.getMutationCache()
    writes.config = mode === 'setup' ? {} : { onMutate: refuseWrite }
    setScoped(true)
    return () => {
      // A save in several steps goes on after its screen was left. Its next request would reach whichever business is
      // worked for by then, so it has to fail.
      writes.config = { onMutate: refuseWrite }
      release()
      forgetClient()
      setScoped(false)
      queryClient.clear()
    }
  }, [tenantId, mode, queryClient])
  // Rendered any earlier, the screens would ask for the administrator's own business.
  if (!isScoped) return <PageLoader />
  return <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
}
