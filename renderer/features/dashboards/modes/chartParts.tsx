import { CartesianGrid, Tooltip, XAxis, YAxis } from 'recharts'
import { chartTheme, moneyTooltip } from '@/ui/chartTheme'
import { formatCompactAxisNumber } from '@/utils/money'

interface AxesProps {
  shows: 'money' | 'counts'
  /** Labels of the horizontal axis. Days are skipped where there is no room; names are all shown. */
  over?: 'days' | 'names'
  tooltip?: (value: unknown, seriesName?: unknown) => [value: string, seriesName: string]
}

/** Grid, axes and tooltip of all dashboard charts. Each row of the data needs a `label`. */
export const Axes = ({ shows, over = 'days', tooltip = shows === 'money' ? moneyTooltip : undefined }: AxesProps) => (
  <>
    <CartesianGrid strokeDasharray="3 3" {...chartTheme.grid} />
    <XAxis
      dataKey="label"
      {...(over === 'days' ? { minTickGap: 18 } : { interval: 0, angle: -20, textAnchor: 'end', height: 64 })}
      {...chartTheme.axis}
    />
    {shows === 'money' ? (
      <YAxis tickFormatter={formatCompactAxisNumber} {...chartTheme.axis} />
    ) : (
      <YAxis allowDecimals={false} {...chartTheme.axis} />
    )}
    <Tooltip formatter={tooltip} {...chartTheme.tooltip} />
  </>
)

/** Lets an area's colour fade towards the axis: `fill="url(#fade-income)"`. */
export const Fade = ({ id, color }: { id: string; color: string | undefined }) => (
  <defs>
    <linearGradient id={id} x1="0" y1="0" x2="0" y2="1">
      <stop offset="0%" stopColor={color} stopOpacity={0.5} />
      <stop offset="100%" stopColor={color} stopOpacity={0} />
    </linearGradient>
  </defs>
)
