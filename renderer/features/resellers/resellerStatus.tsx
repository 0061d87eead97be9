/*
 * Decides whether a reseller counts as active and shows the result as a badge; the comparison is
 * exact, so "active" or a missing status gives the red one.
 */
import type { Reseller } from '@/services/api/resellers'
import { ToneBadge } from '@/ui/ToneBadge'

/** Any other status counts as suspended. */
export const isResellerActive = ({ status }: Pick<Reseller, 'status'>) => status === 'Active'

export const ResellerStatusBadge = ({ reseller }: { reseller: Pick<Reseller, 'status'> }) =>
  isResellerActive(reseller) ? <ToneBadge tone="green">Aktif</ToneBadge> : <ToneBadge tone="red">Askıda</ToneBadge>
