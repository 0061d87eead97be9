import type { ActivityLogType } from '@/services/enums/finance'
import { actor } from '../../actor'
import { fullName, type Tenant } from '../../people'
import { table } from '../../tables'

export const activityLog = table({
  activityType: 0,
  createdAt: '',
  description: '',
  customerId: null as string | null,
  staffId: null as string | null,
  performedByUserId: null as string | null,
  performedByUserName: null as string | null,
  /** In lira. */
  amount: null as number | null,
})

interface Activity {
  type: ActivityLogType
  description: string
  customerId?: string | null
  staffId?: string | null
  amount?: number
  /** A moment or a day, by default now. */
  at?: string
}

/**
 * Logs an event with the current user. Called by the rules and not by the routes, so that seeded records are logged,
 * too.
 */
export function logActivity(tenant: Tenant, { type, at, ...details }: Activity) {
  const user = actor.getStore()
  const isOwn = user?.tenantId === tenant.id
  const isDay = at?.length === 'yyyy-MM-dd'.length
  activityLog(tenant).add({
    ...details,
    activityType: type,
    createdAt: (isDay ? `${at}T09:00:00Z` : at) ?? new Date().toISOString(),
    performedByUserId: isOwn ? user.id : null,
    performedByUserName: isOwn ? fullName(user) : null,
  })
}
