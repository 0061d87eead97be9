import { Button } from '@/ui/Button'
import { PeriodFilter } from '@/ui/PeriodFilter'
import type { DayRange } from '@/utils/days'
import { presetReportRange, REPORT_PRESETS } from './period'

interface ReportPeriodProps {
  period: DayRange
  onChange: (period: DayRange) => void
}

/** Chooses the days that a report covers: a few months at once, or each end by itself. */
export const ReportPeriod = ({ period, onChange }: ReportPeriodProps) => (
  <div className="flex flex-wrap items-center gap-2">
    <fieldset aria-label="Hazır dönemler" className="flex gap-1">
      {REPORT_PRESETS.map(({ label, months }) => (
        <Button key={label} look="secondary" size="sm" onClick={() => onChange(presetReportRange(months))}>
          {label}
        </Button>
      ))}
    </fieldset>
    <PeriodFilter list={{ filters: period, setFilters: change => onChange({ ...period, ...change }) }} between="-" />
  </div>
)
