/*
 * Presents the cost side of the report: tiles for estimated, actual, difference and unit cost,
 * then a panel that splits the spending into material, labour and overhead. The sums and
 * percentages arrive ready in `figures`; the component derives just the difference and its colour,
 * and formats amounts for display.
 */
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { ShareBar } from '@/ui/ShareBar'
import { formatTlAmount, sumMoney } from '@/utils/money'
import { Tiles } from '../Tiles'
import type { ReportFigures } from './figures'

export function CostTab({ figures }: { figures: ReportFigures }) {
  // The difference tile is estimate minus actual: 100 estimated and 120 spent gives -20 in the
  // negative tone. Equal costs give 0 and count as positive.
  const { estimatedCost, actualCost } = figures
  // The percentages are shares of `actualCost`, not of the three parts together. If the parts
  // don't add up to it, neither do the bars to 100, and the total below still shows `actualCost`.
  const parts = [
    ['Malzeme Maliyeti', figures.material, 'bg-blue'],
    ['İşçilik Maliyeti', figures.labor, 'bg-green'],
    ['Genel Giderler', figures.overhead, 'bg-purple'],
  ] as const
  return (
    <>
      <Tiles>
        <KpiTile label="Tahmini Maliyet" value={formatTlAmount(estimatedCost)} tone="info" />
        <KpiTile label="Gerçek Maliyet" value={formatTlAmount(actualCost)} tone="special" />
        <KpiTile
          label="Fark"
          value={formatTlAmount(sumMoney([estimatedCost, -actualCost]))}
          tone={actualCost <= estimatedCost ? 'positive' : 'negative'}
        />
        <KpiTile label="Birim Başı Maliyet" value={formatTlAmount(figures.costPerUnit)} tone="positive" />
      </Tiles>
      <Panel title="Maliyet Dağılımı">
        <ul className="space-y-4">
          {parts.map(([label, { cost, percent }, tone]) => (
            <li key={label}>
              <p className="flex gap-3">
                <span className="mr-auto">{label}</span>
                <strong className="tabular-nums">{formatTlAmount(cost)}</strong>
                <span className="w-12 text-right text-faint">%{percent}</span>
              </p>
              <ShareBar percent={percent} tone={tone} />
            </li>
          ))}
        </ul>
        <p className="mt-4 flex justify-between border-line border-t pt-3 font-semibold">
          Toplam <span className="tabular-nums">{formatTlAmount(actualCost)}</span>
        </p>
      </Panel>
    </>
  )
}
