/*
 * Shows the summary cards above a zone report, computed from one set of totals: gross turnover,
 * costs, net profit and average delivery time. Costs are summed here from discount, commission and
 * courier cost, while net profit is taken from the totals as it comes.
 */
import type { ZoneMetrics } from '@/services/api/courierReports'
import { FigureCard } from '@/ui/FigureCard'
import { formatMoney, sumMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'

/**
 * `== null` catches both null and undefined, so a missing average gives a dash while a real 0
 * still gives "0 dk".
 */
export const formatMinutes = (minutes: number | null | undefined) =>
  minutes == null ? '—' : `${formatNumber(minutes, [0, 1])} dk`

/** All deliveries of the period together. */
export function ZoneFigures({ totals }: { totals: ZoneMetrics }) {
  // These defaults replace undefined only. They let the comparisons below work: a missing profit
  // counts as 0 and gets the green tone, and a missing sample count leads to the note that no
  // order has a delivery time.
  const { discount, platformCommission, courierCost, netProfit = 0, deliveryTimeSampleCount = 0 } = totals
  // Kept positive here and negated for display: 10, 20 and 30 make 60, shown as minus 60.
  const costs = sumMoney([discount, platformCommission, courierCost])
  return (
    <div className="grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
      <FigureCard
        label="Brüt ciro (teslim edilen)"
        value={formatMoney(totals.gross)}
        note={`${formatNumber(totals.deliveredOrderCount)} teslim / ${formatNumber(totals.orderCount)} sipariş`}
      />
      <FigureCard
        label="Maliyetler"
        value={<span className="text-red-ink">{formatMoney(-costs)}</span>}
        note={`İndirim ${formatNumber(discount, 2)} · Komisyon ${formatNumber(platformCommission, 2)} · Kurye ${formatNumber(courierCost, 2)}`}
      />
      <FigureCard
        label="Net kâr"
        tone={netProfit < 0 ? 'red' : 'green'}
        isTinted
        value={formatMoney(netProfit)}
        note={`Ortalama sepet ${formatMoney(totals.averageBasket)}`}
      />
      <FigureCard
        label="Ortalama teslim süresi"
        value={formatMinutes(totals.averageDeliveryMinutes)}
        note={
          deliveryTimeSampleCount > 0
            ? `${formatNumber(deliveryTimeSampleCount)} siparişten hesaplandı`
            : 'Teslim zamanı damgalanmış sipariş yok'
        }
      />
    </div>
  )
}
