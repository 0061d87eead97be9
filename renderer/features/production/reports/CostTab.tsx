import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { ShareBar } from '@/ui/ShareBar'
import { formatMoney, sumMoney } from '@/utils/money'
import { Tiles } from '../Tiles'
import type { ReportFigures } from './figures'

const formatCost = (lira: number) => formatMoney(lira, { unit: 'TL' })

export function CostTab({ figures }: { figures: ReportFigures }) {
  const { estimatedCost, actualCost } = figures
  const parts = [
    ['Malzeme Maliyeti', figures.material, 'bg-blue'],
    ['İşçilik Maliyeti', figures.labor, 'bg-green'],
    ['Genel Giderler', figures.overhead, 'bg-purple'],
  ] as const
  return (
    <>
      <Tiles>
        <KpiTile label="Tahmini Maliyet" value={formatCost(estimatedCost)} tone="info" />
        <KpiTile label="Gerçek Maliyet" value={formatCost(actualCost)} tone="special" />
        <KpiTile
          label="Fark"
          value={formatCost(sumMoney([estimatedCost, -actualCost]))}
          tone={actualCost <= estimatedCost ? 'positive' : 'negative'}
        />
        <KpiTile label="Birim Başı Maliyet" value={formatCost(figures.costPerUnit)} tone="positive" />
      </Tiles>
      <Panel title="Maliyet Dağılımı">
        <ul className="space-y-4">
          {parts.map(([label, { cost, percent }, tone]) => (
            <li key={label}>
              <p className="flex gap-3">
                <span className="mr-auto">{label}</span>
                <strong className="tabular-nums">{formatCost(cost)}</strong>
                <span className="w-12 text-right text-faint">%{percent}</span>
              </p>
              <ShareBar percent={percent} tone={tone} />
            </li>
          ))}
        </ul>
        <p className="mt-4 flex justify-between border-line border-t pt-3 font-semibold">
          Toplam <span className="tabular-nums">{formatCost(actualCost)}</span>
        </p>
      </Panel>
    </>
  )
}
