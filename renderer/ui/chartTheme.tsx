import type { ReactNode } from 'react'
import { formatMoney } from '@/utils/money'
import { formatNumber, formatPercent } from '@/utils/numbers'

/**
 * Props that give a chart's parts the look of the screen around them: `<XAxis dataKey="day" {...chartTheme.axis} />`,
 * `<Bar fill={chartTheme.colors[0]} />`. The values are colours of `tokens.css`, so a chart follows the look by itself.
 */
export const chartTheme = {
  /** Of the series, in order. */
  colors: Array.from({ length: 8 }, (_, index) => `var(--chart-${index + 1})`),
  axis: { stroke: 'var(--chart-axis)', tick: { fill: 'var(--chart-tick)', fontSize: 11 } },
  grid: { stroke: 'var(--chart-grid)' },
  tooltip: {
    contentStyle: {
      background: 'var(--chart-tooltip)',
      border: '1px solid var(--chart-tooltip-line)',
      borderRadius: 12,
      boxShadow: 'var(--chart-tooltip-shadow)',
      color: 'var(--chart-tooltip-ink)',
      fontSize: 12,
    },
    labelStyle: { color: 'var(--chart-tooltip-label)', fontWeight: 600, marginBottom: 4 },
    itemStyle: { color: 'var(--chart-tooltip-ink)' },
    cursor: { fill: 'var(--chart-hover)', stroke: 'none' },
  },
  legend: {
    // Null keeps the order of the series in the chart. Unless given, the legend sorts them by name.
    itemSorter: null,
    wrapperStyle: { color: 'var(--chart-legend)', fontSize: 12 },
    formatter: (text: ReactNode) => <span style={{ color: 'var(--chart-legend-item)' }}>{text}</span>,
  },
}

type TooltipTexts = [value: string, seriesName: string]

// For a chart's `formatter`: the tooltip's texts for one value.
export const moneyTooltip = (value: unknown, seriesName?: unknown): TooltipTexts => [
  formatMoney(value),
  String(seriesName ?? ''),
]
export const moneyTooltipAs = (seriesName: string) => (value: unknown) => moneyTooltip(value, seriesName)
export const percentTooltipAs =
  (seriesName: string) =>
  (value: unknown): TooltipTexts => [formatPercent(value), seriesName]
export const unitTooltipAs =
  (unit: string, seriesName: string) =>
  (value: unknown): TooltipTexts => [`${formatNumber(value, [0, 3])} ${unit}`, seriesName]
