/*
 * Draws a share ring around a percentage and its label, with the percent sign before the number,
 * as Turkish writes it.
 */
import { ShareRing } from '@/ui/ShareRing'

interface UsageRingProps {
  percent: number
  label: string
  tone?: string
}

export const UsageRing = ({ percent, label, tone = 'stroke-indigo' }: UsageRingProps) => (
  <ShareRing percent={percent} tone={tone}>
    <span className="font-bold text-2xl tabular-nums">%{percent}</span>
    <span className="text-faint text-sm">{label}</span>
  </ShareRing>
)
