/*
 * Shows a customer's points as a small badge, red when negative, or nothing when there is no whole
 * point.
 */
import { Gift } from 'lucide-react'
import { formatPoints } from '@/features/loyalty/ruleTexts'
import { ToneBadge } from '@/ui/ToneBadge'

export function LoyaltyPointsBadge({ points }: { points?: number | null }) {
  // Truncation drops fractions on both sides of zero: 0.6 and -0.6 show no badge, 1.2 and -1 do.
  if (!points || !Math.trunc(points)) return null
  const isNegative = points < 0
  return (
    <ToneBadge tone={isNegative ? 'red' : 'amber'} title={isNegative ? 'Sadakat puanı bakiyesi eksi' : 'Sadakat puanı'}>
      <Gift size={12} aria-hidden />
      {formatPoints(points)}
    </ToneBadge>
  )
}
