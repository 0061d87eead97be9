/**
 * Shows one report value above its label; the reversed column keeps the label first in the markup.
 */
interface ReportFigureProps {
  label: string
  value: number
  /** Class for the colour of the value. */
  tone?: string
}

export const ReportFigure = ({ label, value, tone = '' }: ReportFigureProps) => (
  <div className="flex flex-col-reverse text-center">
    <dt className="text-faint text-sm">{label}</dt>
    <dd className={`font-bold text-2xl tabular-nums ${tone}`}>{value}</dd>
  </div>
)
