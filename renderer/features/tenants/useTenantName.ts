import { useQuery } from '@tanstack/react-query'
import { useLocation } from 'react-router'
import { tenantDetailQuery } from '@/services/api/tenants'
import { isRecord } from '@/utils/foreignData'

/** The business's page passes its name along, so that the next page shows it without loading. */
export function useTenantName(id: string): string {
  const state: unknown = useLocation().state
  const passedName = isRecord(state) && typeof state.tenantName === 'string' ? state.tenantName : ''
  const { data: tenant } = useQuery({ ...tenantDetailQuery(id), enabled: id !== '' && !passedName })
  return tenant?.name || passedName || 'İşletme'
}
