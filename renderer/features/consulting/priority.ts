import { ConsultingPriority } from '@/services/enums/consulting'
import type { BadgeTone } from '@/ui/ToneBadge'

export const PRIORITY_TONES: Record<ConsultingPriority, BadgeTone> = {
  [ConsultingPriority.Low]: 'gray',
  [ConsultingPriority.Normal]: 'blue',
  [ConsultingPriority.High]: 'orange',
  [ConsultingPriority.Urgent]: 'red',
}

/** Days left until a deadline. With more than three days left, the priority decides about the colour. */
export function deadlineBadge(daysRemaining: number, priority: ConsultingPriority): { tone: BadgeTone; text: string } {
  if (daysRemaining < 0) return { tone: 'red', text: `${-daysRemaining} gün gecikti` }
  if (daysRemaining === 0) return { tone: 'amber', text: 'Bugün' }
  return {
    tone: daysRemaining <= 3 ? 'amber' : (PRIORITY_TONES[priority] ?? 'gray'),
    text: `${daysRemaining} gün kaldı`,
  }
}
