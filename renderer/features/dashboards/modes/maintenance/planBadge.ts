import type { DuePlan } from '@/services/api/maintenance'
import type { BadgeTone } from '@/ui/ToneBadge'

const SOON_DAYS = 7

type Due = Pick<DuePlan, 'isOverdue' | 'isDueSoon' | 'daysUntilDue'>

/** How soon a maintenance is due. A week ahead it stands out, whenever the customer is reminded. */
export function planBadge({ isOverdue, isDueSoon, daysUntilDue }: Due): { tone: BadgeTone; text: string } {
  if (isOverdue) return { tone: 'red', text: `${Math.abs(daysUntilDue)} gün gecikti` }
  return { tone: isDueSoon || daysUntilDue <= SOON_DAYS ? 'amber' : 'gray', text: `${daysUntilDue} gün kaldı` }
}
