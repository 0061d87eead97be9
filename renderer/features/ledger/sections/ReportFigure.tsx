import { FigureCard } from '@/ui/FigureCard'
import { formatReportAmount } from '../amounts'

interface ReportFigureProps {
  label: string
  amount?: number
  /** Class for the colour of the amount. */
  tone: string
}

export const ReportFigure = ({ label, amount, tone }: ReportFigureProps) => (
  <FigureCard label={label} value={<span className={tone}>{formatReportAmount(amount)}</span>} />
)
