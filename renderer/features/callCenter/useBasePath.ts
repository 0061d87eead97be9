import { useLocation } from 'react-router'
import { callCenterBasePath } from '@/services/roles'

/** Agents and administrators see the same pages in places of their own, and stay there. */
export function useBasePath() {
  const base = callCenterBasePath(useLocation().pathname)
  return { base, cardPath: (tenantId: string) => `${base}/tenants/${tenantId}` }
}
