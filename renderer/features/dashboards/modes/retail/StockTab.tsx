/*
 * Shows what a shop's stock is worth, which categories hold most of that value and which products
 * run low. The tiles and the chart read one stock report, so they share its loading and error
 * state. The list of low products has its own query and appears only with the products module.
 * Without that module the chart stands alone.
 */
import { useQuery } from '@tanstack/react-query'
import { Boxes, Coins, Tag, TriangleAlert } from 'lucide-react'
import { Bar, BarChart, CartesianGrid, Tooltip, XAxis, YAxis } from 'recharts'
import { lowStockProductsQuery } from '@/services/api/dashboard'
import { stockReportQuery } from '@/services/api/reports'
import { ChartCard } from '@/ui/ChartCard'
import { chartTheme, moneyTooltipAs } from '@/ui/chartTheme'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatCompactAxisNumber, formatCompactLira, formatMoney } from '@/utils/money'
import { finiteOrZero, formatNumber } from '@/utils/numbers'
import { everyFiveMinutes, stateOf } from '../../queryState'
import { ListEntry, SideBySide, Tiles } from '../layout'

/**
 * Limits the chart and is named in its subtitle.
 */
const MOST_CATEGORIES = 8

export function StockTab({ moduleKeys }: { moduleKeys: ReadonlySet<string> }) {
  const report = useQuery({ ...stockReportQuery(), ...everyFiveMinutes })
  // The empty object stands in until the report arrives, so the figures are undefined at first.
  // The counts then appear as 0. One sold-out product is enough for the negative tone: 3 / 0 is a
  // warning, 3 / 1 is negative.
  const { totalStockValue, totalSaleValue, potentialProfit, lowStockCount, outOfStockCount, activeCount } =
    report.data ?? {}
  // The four tiles have the link and the query state in common. It is spread last, so it would win
  // over a tile's own `to`.
  const shared = { to: '/products', ...stateOf(report) }
  // The order of steps matters. map comes first and makes a new array, so the sort, which works in
  // place, leaves the cached report alone. It also replaces unusable values, as a NaN in the
  // comparison would make the order unreliable. Cutting comes last, so the highest values remain:
  // of ten categories the two lowest are dropped, not gathered into a remainder.
  const categories = (report.data?.categoryBreakdown ?? [])
    .map(({ name, value }) => ({ name: name || 'Kategorisiz', value: finiteOrZero(value) }))
    .sort((a, b) => b.value - a.value)
    .slice(0, MOST_CATEGORIES)
  return (
    <>
      <Tiles>
        <KpiTile
          label="Stok Maliyeti"
          value={formatCompactLira(totalStockValue)}
          hint={formatMoney(totalStockValue)}
          icon={Boxes}
          {...shared}
        />
        <KpiTile
          label="Satış Değeri"
          value={formatCompactLira(totalSaleValue)}
          hint={formatMoney(totalSaleValue)}
          tone="info"
          icon={Tag}
          {...shared}
        />
        <KpiTile
          label="Potansiyel Kâr"
          value={formatCompactLira(potentialProfit)}
          hint="Satış değeri − stok maliyeti"
          tone="positive"
          icon={Coins}
          {...shared}
        />
        <KpiTile
          label="Kritik / Tükenen"
          value={`${lowStockCount ?? 0} / ${outOfStockCount ?? 0}`}
          hint={`${activeCount ?? 0} aktif ürün`}
          tone={outOfStockCount ? 'negative' : 'warning'}
          icon={TriangleAlert}
          {...shared}
        />
      </Tiles>
      <SideBySide>
        <ChartCard
          title="Kategori Bazında Stok Değeri"
          subtitle={`En yüksek ${MOST_CATEGORIES} kategori (maliyet)`}
          errorText="Stok raporu yüklenemedi."
          isEmpty={categories.length === 0}
          {...stateOf(report)}
        >
          <BarChart data={categories} layout="vertical">
            <CartesianGrid strokeDasharray="3 3" horizontal={false} {...chartTheme.grid} />
            <XAxis type="number" tickFormatter={formatCompactAxisNumber} {...chartTheme.axis} />
            <YAxis type="category" dataKey="name" width={110} {...chartTheme.axis} />
            <Tooltip formatter={moneyTooltipAs('Stok değeri')} {...chartTheme.tooltip} />
            <Bar dataKey="value" name="Stok değeri" fill={chartTheme.colors[0]} />
          </BarChart>
        </ChartCard>
        {moduleKeys.has('products') && <LowStock />}
      </SideBySide>
    </>
  )
}

/**
 * Used for both the current stock and the minimum, so the two numbers in an entry are written
 * alike and can be compared.
 */
const quantity = (value: unknown) => formatNumber(value, [0, 2])

/**
 * Kept apart from StockTab so that its query runs only when the list is mounted. The stock tab
 * also opens with stock_movements alone, and then this request isn't made. A product without a
 * unit shows just the number, and one without a category is listed as Kategorisiz.
 */
function LowStock() {
  const low = useQuery({ ...lowStockProductsQuery(), ...everyFiveMinutes })
  return (
    <ModeListCard
      title="Kritik Stok"
      errorText="Kritik stok listesi yüklenemedi."
      isEmpty={low.data?.length === 0}
      emptyText="Kritik seviyede ürün yok."
      {...stateOf(low)}
    >
      {low.data?.map(({ id, name, currentStock, unit, categoryName, minStockLevel }) => (
        <ListEntry
          key={id}
          title={name}
          aside={<ToneBadge tone="amber">{`${quantity(currentStock)} ${unit ?? ''}`}</ToneBadge>}
          note={`${categoryName || 'Kategorisiz'} · min ${quantity(minStockLevel)} ${unit ?? ''}`}
          to="/products"
        />
      ))}
    </ModeListCard>
  )
}
