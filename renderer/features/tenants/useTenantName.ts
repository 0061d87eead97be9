import { useQuery } from '@tanstack/react-query'
import { useLocation } from 'react-router'
import { tenantDetailQuery } from '@/services/api/tenants'
import { isRecord } from '@/utils/foreignData'

/** Known already to whoever comes from the business's page. */
export function useTenantName(id: string): string {
  const state: unknown = useLocation().state
  const passedName = isRecord(state) && typeof state.tenantName === 'string' ? state.tenantName : ''
  const { data: tenant } = useQuery({ ...tenantDetailQuery(id), enabled: id !== '' && !passedName })
  return tenant?.name || passedName || 'İşletme'
}
