import type { ReactNode } from 'react'
import { PeriodFilter } from '@/ui/PeriodFilter'
import type { DayRange } from '@/utils/days'

interface ReportPeriodProps {
  period: DayRange
  onChange: (period: DayRange) => void
  /** Beside the two days. */
  children?: ReactNode
}

export const ReportPeriod = ({ period, onChange, children }: ReportPeriodProps) => (
  <div className="flex flex-wrap items-end gap-3">
    <PeriodFilter
      className="w-44"
      list={{ filters: period, setFilters: change => onChange({ ...period, ...change }) }}
    />
    {children}
  </div>
)
