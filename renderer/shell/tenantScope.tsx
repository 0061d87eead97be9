import { QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect, useState } from 'react'
import { acquireTenantScope, type TenantScope } from '@/services/http/scope'
import { createQueryClient, registerForeignClient } from '@/services/queryCache'
import { PageLoader } from '@/ui/loading'

/** How long loaded data counts as fresh. */
const FRESH_MS = { setup: 30_000, readonly: 60_000 } satisfies Record<TenantScope['mode'], number>

const refuseWrite = () => {
  throw new Error('Bu işletme için artık değişiklik yapılamaz')
}

/**
 * Lets screens work for a foreign business, or only read its data. None of that data gets into the administrator's own
 * cache. Needs the tenant's id as its `key`: otherwise values typed for one business could be saved for the next.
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
      // A save in several steps goes on after its screen has closed. Its next request would be sent for the business
      // that the page works for by then, so it must fail.
      writes.config = { onMutate: refuseWrite }
      release()
      forgetClient()
      setScoped(false)
      queryClient.clear()
    }
  }, [tenantId, mode, queryClient])
  // Rendered any earlier, the screens would fetch data of the administrator's own business.
  if (!isScoped) return <PageLoader />
  return <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
}
