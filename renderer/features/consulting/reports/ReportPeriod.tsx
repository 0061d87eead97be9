/*
 * Places the date filter of a report and any extra controls in one row that wraps when space is
 * short.
 */
import type { ReactNode } from 'react'
import { PeriodFilter, type PeriodList } from '@/ui/PeriodFilter'

interface ReportPeriodProps {
  period: PeriodList
  /** Shown beside the two date fields. */
  children?: ReactNode
}

export const ReportPeriod = ({ period, children }: ReportPeriodProps) => (
  <div className="flex flex-wrap items-end gap-3">
    <PeriodFilter className="w-44" list={period} />
    {children}
  </div>
)
