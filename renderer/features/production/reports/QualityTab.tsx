/*
 * Shows how many completed orders passed or failed their quality check, as tiles, and compares the
 * pass rate with the waste rate as bars.
 */
import { BadgeCheck, CircleCheck, CircleX } from 'lucide-react'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { ShareBar } from '@/ui/ShareBar'
import { Tiles } from '../Tiles'
import type { ReportFigures } from './figures'

export function QualityTab({ figures }: { figures: ReportFigures }) {
  // The two rates have different bases: the first counts completed orders, the second compares
  // quantities. They are not complements, so 95 and 12 can stand side by side without adding up to
  // 100.
  const bars = [
    ['Geçiş Oranı', figures.qualityPercent, 'bg-green'],
    ['Fire Oranı', figures.wastePercent, 'bg-red'],
  ] as const
  return (
    <>
      <Tiles>
        <KpiTile label="Kalite Geçiş Oranı" value={`%${figures.qualityPercent}`} icon={BadgeCheck} tone="positive" />
        <KpiTile label="Geçen Sipariş" value={figures.passed} icon={CircleCheck} tone="info" />
        <KpiTile label="Kalan Sipariş" value={figures.failed} icon={CircleX} tone="negative" />
      </Tiles>
      <Panel title="Kalite Metrikleri">
        <ul className="space-y-4">
          {bars.map(([label, percent, tone]) => (
            <li key={label}>
              <p className="flex justify-between">
                {label} <strong>%{percent}</strong>
              </p>
              <ShareBar percent={percent} tone={tone} />
            </li>
          ))}
        </ul>
      </Panel>
    </>
  )
}
