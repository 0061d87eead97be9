import { Button } from '@/ui/Button'
import { PeriodFilter, type PeriodList } from '@/ui/PeriodFilter'
import { presetReportRange, REPORT_PRESETS } from './period'

/** Chooses the period of a report: the last months by one click, or its first and last day. */
export const ReportPeriod = ({ period }: { period: PeriodList }) => (
  <div className="flex flex-wrap items-center gap-2">
    <fieldset aria-label="Hazır dönemler" className="flex gap-1">
      {REPORT_PRESETS.map(({ label, months }) => (
        <Button key={label} look="secondary" size="sm" onClick={() => period.setFilters(presetReportRange(months))}>
          {label}
        </Button>
      ))}
    </fieldset>
    <PeriodFilter list={period} between="-" />
  </div>
)
