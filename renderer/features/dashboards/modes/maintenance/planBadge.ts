import type { DueMaintenancePlan } from '@/services/api/maintenance'
import type { BadgeTone } from '@/ui/ToneBadge'

const SOON_DAYS = 7

type Due = Pick<DueMaintenancePlan, 'isOverdue' | 'isDueSoon' | 'daysUntilDue'>

/**
 * Days until a maintenance is due. The badge stands out from a week before, or earlier if the customer is reminded
 * earlier.
 */
export function planBadge({ isOverdue, isDueSoon, daysUntilDue }: Due): { tone: BadgeTone; text: string } {
  if (isOverdue) return { tone: 'red', text: `${Math.abs(daysUntilDue)} gün gecikti` }
  return { tone: isDueSoon || daysUntilDue <= SOON_DAYS ? 'amber' : 'gray', text: `${daysUntilDue} gün kaldı` }
}
