import { TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import type { OpenPeriod } from '@/services/api/courierPayments'
import type { AppliedWindow } from '@/services/api/courierReports'
import { Button } from '@/ui/Button'
import { PeriodFilter, type PeriodList } from '@/ui/PeriodFilter'
import { defaultReportWindow, windowOf } from './appliedWindow'

interface ReportPeriodProps {
  list: PeriodList
  children?: ReactNode
}

/** Period of a report, with a button back to the last 30 days. */
export const ReportPeriod = ({ list, children }: ReportPeriodProps) => (
  <div className="mb-4 flex flex-wrap items-end gap-3">
    <PeriodFilter list={list} />
    {children}
    <Button look="quiet" onClick={() => list.setFilters(defaultReportWindow())}>
      Son 30 güne dön
    </Button>
  </div>
)

/** Says which days the figures below belong to: the server cuts long periods. */
export function AppliedWindowNotice({ report, asked }: { report: AppliedWindow; asked: OpenPeriod }) {
  const window = windowOf(report, asked)
  if (!window) return null
  const { start, end, isClipped } = window
  return (
    <p role="status" className={`mb-4 flex items-center gap-2 text-sm ${isClipped ? 'text-amber-ink' : 'text-faint'}`}>
      {isClipped && <TriangleAlert size={16} aria-hidden className="shrink-0" />}
      <span>
        Aşağıdaki rakamlar <strong>{start}</strong> – <strong>{end}</strong> aralığına aittir.
        {isClipped && ' Seçtiğiniz aralık sunucunun azami penceresine (366 gün) kırpıldı.'}
      </span>
    </p>
  )
}

/** Explains in a blue box how a report is computed. */
export const ReportExplanation = ({ children }: { children: ReactNode }) => (
  <div className="mb-4 space-y-2 rounded-lg bg-blue-soft px-4 py-3 text-blue-ink">{children}</div>
)
