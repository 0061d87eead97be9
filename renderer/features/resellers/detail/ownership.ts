import type { TenantListItem } from '@/services/api/tenants'
import type { BadgeTone } from '@/ui/ToneBadge'

interface Ownership {
  label: string
  tone: BadgeTone
  /** "blocked" if the business belongs to another reseller, "done" if it belongs to this one already. */
  assigning: 'possible' | 'blocked' | 'done'
}

/** Tells whether a business belongs to this reseller, to another one, or to none. */
export function ownershipOf(
  { resellerId, resellerName }: Pick<TenantListItem, 'resellerId' | 'resellerName'>,
  ownId: string,
): Ownership {
  if (!resellerId) return { label: 'Merkez', tone: 'gray', assigning: 'possible' }
  if (resellerId === ownId) return { label: 'Bu bayide', tone: 'blue', assigning: 'done' }
  return { label: resellerName ? `Bayi: ${resellerName}` : 'Diğer bayi', tone: 'amber', assigning: 'blocked' }
}
