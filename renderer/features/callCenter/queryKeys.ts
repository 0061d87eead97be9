/**
 * Builds the query keys of the call centre as tuples that run from general to specific. The two
 * helpers supply beginnings that longer keys spread, so the key of one business also covers its
 * calls and notes. The singular "tenant" and the plural "tenants" are separate branches:
 * refreshing a business's card doesn't touch the queue.
 */
const tenant = (id: string) => ['call-center', 'tenant', id] as const
const admin = (list: 'agents' | 'calls' | 'notes' | 'performance') => ['call-center', 'admin', list] as const

/** What the agents and their administrators load. A shorter key stands for every longer one that begins with it. */
export const CALL_CENTER_QUERY_KEYS = {
  me: ['call-center', 'me'] as const,
  summary: ['call-center', 'my-summary'] as const,
  tenantsRoot: ['call-center', 'tenants'] as const,
  // React Query compares keys by content, so a newly built params object with equal values finds
  // the same entry.
  tenants: (params: object) => ['call-center', 'tenants', params] as const,
  tenant,
  tenantCallsRoot: (id: string) => [...tenant(id), 'calls'] as const,
  tenantCalls: (id: string, page: number) => [...tenant(id), 'calls', page] as const,
  // The type stands before the page, so the pages of one note type share a beginning.
  tenantNotes: (id: string, type: string, page: number) => [...tenant(id), 'notes', type, page] as const,
  callbacksRoot: ['call-center', 'callbacks'] as const,
  callbacks: (params: object) => ['call-center', 'callbacks', params] as const,
  adminAgentsRoot: admin('agents'),
  adminAgents: (includesInactive: boolean) => [...admin('agents'), includesInactive] as const,
  adminCallsRoot: admin('calls'),
  adminCalls: (params: object) => [...admin('calls'), params] as const,
  adminNotesRoot: admin('notes'),
  adminNotes: (params: object) => [...admin('notes'), params] as const,
  adminPerformanceRoot: admin('performance'),
  adminPerformance: (params: object) => [...admin('performance'), params] as const,
  usageReport: ['call-center-usage-report'] as const,
  netsantralConfig: ['netsantralConfig'] as const,
}
