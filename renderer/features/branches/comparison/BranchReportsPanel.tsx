import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { defaultReportRange } from '@/features/reports/period'
import { ReportPeriod } from '@/features/reports/ReportPeriod'
import { branchReportQuery } from '@/services/api/branchReports'
import { LoadingState } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import type { DayRange } from '@/utils/days'
import { REVERSALS_ON_REFUND_DAY_NOTE } from '@/utils/incomeSummary'
import { ComparisonTable } from './ComparisonTable'
import { REPORT_TABLES, type ReportTable } from './reportTables'

/** Compares the branches and their head office by the figures of their own reports. */
export function BranchReportsPanel() {
  const [key, setKey] = useState('revenue')
  const period = useCalendarFilters(defaultReportRange)
  const table = REPORT_TABLES.find(one => one.key === key)
  if (!table) return null
  const { hasPeriod = true } = table
  return (
    <Panel title="Şube Karşılaştırma Raporları" actions={hasPeriod && <ReportPeriod period={period} />}>
      <div className="mb-4">
        <TabBar ariaLabel="Şube raporları" tabs={REPORT_TABLES} activeTab={key} onSelect={setKey} />
      </div>
      <Comparison key={key} table={table} period={hasPeriod ? period.filters : undefined} />
    </Panel>
  )
}

function Comparison({ table, period }: { table: ReportTable; period?: DayRange }) {
  const report = useQuery(branchReportQuery(table.key, period))
  return (
    <QueryView
      query={report}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="Şube raporu yüklenemedi."
      empty="Şube verisi bulunamadı"
    >
      {rows => (
        <>
          <ComparisonTable table={table} rows={rows} />
          {rows.some(({ reportData }) => table.columns.some(({ reversals }) => (reversals?.(reportData) ?? 0) > 0)) && (
            <p className="mt-2 text-faint text-sm">{REVERSALS_ON_REFUND_DAY_NOTE}</p>
          )}
        </>
      )}
    </QueryView>
  )
}
