import type { ReactNode } from 'react'
import { PeriodFilter } from '@/ui/PeriodFilter'
import type { Period } from './period'

interface ReportPeriodProps {
  period: Period
  onChange: (period: Period) => void
  /** Beside the two days. */
  children?: ReactNode
}

export const ReportPeriod = ({ period, onChange, children }: ReportPeriodProps) => (
  <div className="flex flex-wrap items-end gap-3">
    <PeriodFilter
      list={{ filters: period, setFilters: change => onChange({ ...period, ...change }) }}
      className="w-44"
    />
    {children}
  </div>
)
