/*
 * Lays out a monthly maintenance report: revenue, cost and profit on top, then counts of receipts
 * and appointments, then three rankings. The figures arrive finished in the report, and the code
 * here only formats them. Each ranking first turns its entries into pairs of a name and a ready
 * text, so that one component can draw jobs, parts and equipment types alike.
 */
import type { MonthlyReport } from '@/services/api/maintenance'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { AppointmentCounts } from '../AppointmentCounts'
import { Figure, Figures } from '../Figures'

/**
 * A profit of 0 gets the positive tone, as only a value below 0 counts as a loss. Part quantities
 * are formatted with their own digit range, unlike the job counts, because parts can be used in
 * fractions such as 1.5.
 */
export const MonthReport = ({ report }: { report: MonthlyReport }) => (
  <div className="space-y-4">
    <div className="grid gap-4 cw-sm:grid-cols-3">
      <KpiTile label="Ciro" value={formatMoney(report.revenue)} />
      <KpiTile label="Maliyet" value={formatMoney(report.cost)} />
      <KpiTile label="Kâr" value={formatMoney(report.profit)} tone={report.profit < 0 ? 'negative' : 'positive'} />
    </div>
    <div className="grid gap-4 cw-lg:grid-cols-2">
      <Panel title="Fiş İstatistikleri">
        <Figures>
          <Figure label="Tamamlanan" value={report.completedReceiptCount} tone="text-green-ink" />
          <Figure label="Taslak" value={report.draftReceiptCount} tone="text-gray-ink" />
          <Figure label="İptal" value={report.cancelledReceiptCount} tone="text-red-ink" />
          <Figure label="Faturalanan" value={report.invoicedReceiptCount} tone="text-purple-ink" />
        </Figures>
      </Panel>
      <Panel title="Randevu İstatistikleri">
        <AppointmentCounts {...report} />
      </Panel>
    </div>
    <div className="grid items-start gap-4 cw-lg:grid-cols-3">
      <Ranking
        title="En Çok Yapılan İşler"
        rows={report.topJobs.map(({ description, count, total }) => ({
          name: description,
          figures: `${formatNumber(count)}x • ${formatMoney(total)}`,
        }))}
      />
      <Ranking
        title="En Çok Kullanılan Parçalar"
        rows={report.topParts.map(({ productName, quantity, total }) => ({
          name: productName,
          figures: `${formatNumber(quantity, [0, 2])} adet • ${formatMoney(total)}`,
        }))}
      />
      <Ranking
        title="Ekipman Türü Kırılımı"
        rows={report.equipmentTypeBreakdown.map(({ equipmentTypeName, receiptCount, revenue }) => ({
          name: equipmentTypeName,
          figures: `${receiptCount} fiş • ${formatMoney(revenue)}`,
        }))}
      />
    </div>
  </div>
)

/**
 * Keeps the order of the rows it is given and neither sorts nor shortens the list, so the ranking
 * is the report's own. An empty list passes "Veri yok" to the panel, otherwise empty is false.
 * Long names are cut off on screen, and the title attribute holds the full name.
 */
const Ranking = ({ title, rows }: { title: string; rows: { name: string; figures: string }[] }) => (
  <Panel title={title} empty={rows.length === 0 && 'Veri yok'}>
    <ul className="divide-y divide-line">
      {rows.map(({ name, figures }, index) => (
        // Two products may have the same name.
        <li key={index} className="flex justify-between gap-3 py-2">
          <span className="truncate" title={name}>
            {name}
          </span>
          <span className="whitespace-nowrap text-muted text-sm tabular-nums">{figures}</span>
        </li>
      ))}
    </ul>
  </Panel>
)
