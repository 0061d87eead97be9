/*
 * Gives the first look at a period: tiles with the main numbers, a list of order counts and
 * quantities, and a ring for the yield. Everything is read from `figures`, so the same value can
 * appear in a tile, a row and beside the ring without being computed twice. Quantities pass
 * through `formatStock`, while order counts are shown as they are.
 */
import { CircleCheck, ClipboardList, Package, Trash2 } from 'lucide-react'
import { formatStock } from '@/features/products/stockTexts'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { Tiles } from '../Tiles'
import { UsageRing } from '../UsageRing'
import type { ReportFigures } from './figures'

export function SummaryTab({ figures }: { figures: ReportFigures }) {
  const { total, completed, produced, isOnTarget } = figures
  // The third entry is an optional text colour; rows without one fall back to an empty class when
  // they are unpacked below. The three status rows need not add up to the total, because draft,
  // planned and paused orders are counted in `total` alone.
  const rows = [
    ['Toplam İş Emri', total],
    ['Tamamlanan', completed, 'text-green-ink'],
    ['Devam Eden', figures.inProgress, 'text-amber-ink'],
    ['İptal Edilen', figures.cancelled, 'text-red-ink'],
    ['Planlanan Miktar', formatStock(figures.planned)],
    ['Üretilen Miktar', formatStock(produced)],
    ['Fire Miktarı', formatStock(figures.waste), 'text-red-ink'],
  ] as const
  // The ring's colour follows `isOnTarget`, which compares the raw quantities, and not the
  // percentage printed in it. Yield is measured against the plan and waste from produced and
  // wasted quantities, so the two boxes under the ring are independent of each other.
  return (
    <>
      <Tiles>
        <KpiTile label="Toplam İş Emri" value={total} icon={ClipboardList} tone="info" />
        <KpiTile label="Tamamlanan" value={completed} icon={CircleCheck} tone="positive" />
        <KpiTile label="Toplam Üretilen" value={formatStock(produced)} icon={Package} tone="special" />
        <KpiTile label="Fire Oranı" value={`%${figures.wastePercent}`} icon={Trash2} tone="negative" />
      </Tiles>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <Panel title="Üretim Özeti">
          <dl className="divide-y divide-line">
            {rows.map(([label, value, ink = '']) => (
              <div key={label} className="flex justify-between gap-4 py-2">
                <dt className="text-muted">{label}</dt>
                <dd className={`font-semibold tabular-nums ${ink}`}>{value}</dd>
              </div>
            ))}
          </dl>
        </Panel>
        <Panel title="Verim Göstergesi">
          <div className="flex flex-col items-center gap-4">
            <UsageRing
              percent={figures.yieldPercent}
              label="Verim"
              tone={isOnTarget ? 'stroke-green' : 'stroke-amber'}
            />
            <dl className="grid w-full grid-cols-2 gap-2 text-center">
              <div className="rounded-md bg-green-soft p-2 text-green-ink">
                <dt className="text-sm">Üretim Verimi</dt>
                <dd className="font-semibold text-lg">%{figures.yieldPercent}</dd>
              </div>
              <div className="rounded-md bg-red-soft p-2 text-red-ink">
                <dt className="text-sm">Fire Oranı</dt>
                <dd className="font-semibold text-lg">%{figures.wastePercent}</dd>
              </div>
            </dl>
          </div>
        </Panel>
      </div>
    </>
  )
}
