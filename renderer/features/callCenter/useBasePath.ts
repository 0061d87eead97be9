import { useLocation } from 'react-router'
import { callCenterBasePath } from '@/services/roles'

/** Agents and administrators see the same pages below different paths, and links must stay below the current one. */
export function useBasePath() {
  const base = callCenterBasePath(useLocation().pathname)
  return { base, cardPath: (tenantId: string) => `${base}/tenants/${tenantId}` }
}
