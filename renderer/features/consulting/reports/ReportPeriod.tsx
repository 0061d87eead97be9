import type { ReactNode } from 'react'
import { PeriodFilter, type PeriodList } from '@/ui/PeriodFilter'

interface ReportPeriodProps {
  period: PeriodList
  /** Beside the two days. */
  children?: ReactNode
}

export const ReportPeriod = ({ period, children }: ReportPeriodProps) => (
  <div className="flex flex-wrap items-end gap-3">
    <PeriodFilter className="w-44" list={period} />
    {children}
  </div>
)
