/*
 * Derives the badges of a queue row and tells whether work remains for the business. Candidates
 * stand in display order, with false or undefined where a condition fails, and the gaps are
 * filtered out at the end. The check for remaining work reads the row itself, not the badges, so a
 * new kind of open work belongs in both.
 */
import type { QueueTenant } from '@/services/api/callCenter'
import type { BadgeTone } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import { dueBadge } from '../badges'

interface TenantBadge {
  label: string
  tone: BadgeTone
}

/**
 * dueBadge decides first. Only if it gives nothing and a date exists does the grey badge show that
 * date, so a business gets at most one callback badge.
 */
function nextCallBadge({ nextCallbackAt, hasOverdueCallback }: QueueTenant, now: Date): TenantBadge | undefined {
  const badge = dueBadge(nextCallbackAt, hasOverdueCallback, now)
  if (badge || !nextCallbackAt) return badge
  return { label: `Tekrar: ${formatIstanbulDateTime(nextCallbackAt)}`, tone: 'gray' }
}

/** The facts that an agent must know about a business before calling it. */
export function queueTenantBadges(tenant: QueueTenant, now = new Date()): TenantBadge[] {
  // Trimmed, so a name of only spaces counts as no caller.
  const caller = tenant.inProgressByAgentName?.trim()
  const badges: (TenantBadge | false | undefined)[] = [
    Boolean(caller) && { label: `${caller} arıyor`, tone: 'blue' },
    tenant.doNotCall && { label: 'Aranmasın', tone: 'red' },
    nextCallBadge(tenant, now),
    !tenant.callCount && { label: 'Hiç aranmadı', tone: 'blue' },
    tenant.openComplaintCount > 0 && { label: `${tenant.openComplaintCount} açık şikayet`, tone: 'red' },
    tenant.openRequestCount > 0 && { label: `${tenant.openRequestCount} açık talep`, tone: 'purple' },
  ]
  // The gaps are false or undefined, never null, so the typeof test keeps exactly the badges.
  return badges.filter(badge => typeof badge === 'object')
}

/** Whether the agents have nothing left to do for a business. */
export const isSettled = (tenant: QueueTenant) =>
  tenant.callCount > 0 &&
  !tenant.doNotCall &&
  !tenant.nextCallbackAt &&
  tenant.openComplaintCount + tenant.openRequestCount === 0
