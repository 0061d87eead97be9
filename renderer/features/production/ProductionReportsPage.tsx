/*
 * Shows the production figures of a chosen period, spread over tabs. The period filter feeds the
 * query, `reportFigures` turns the fetched orders into figures, and the same figures go to
 * whichever tab is open. Changing the tab therefore doesn't change the query, while changing the
 * period does.
 */
import { useQuery } from '@tanstack/react-query'
import { BadgeCheck, ChartColumn, Cog, Wallet } from 'lucide-react'
import { useState } from 'react'
import { periodOrdersQuery } from '@/services/api/production'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { monthToDateRange } from '@/utils/days'
import { CostTab } from './reports/CostTab'
import { reportFigures } from './reports/figures'
import { MachinesTab } from './reports/MachinesTab'
import { QualityTab } from './reports/QualityTab'
import { SummaryTab } from './reports/SummaryTab'

/**
 * The order here is the order of the tabs. `as const` keeps the keys as literal types, so the tab
 * state accepts no other key.
 */
const TABS = [
  { key: 'summary', label: 'Üretim Özeti', icon: ChartColumn, Content: SummaryTab },
  { key: 'machines', label: 'Makine Kullanımı', icon: Cog, Content: MachinesTab },
  { key: 'quality', label: 'Kalite Raporu', icon: BadgeCheck, Content: QualityTab },
  { key: 'cost', label: 'Maliyet Analizi', icon: Wallet, Content: CostTab },
] as const

export default function ProductionReportsPage() {
  const period = useCalendarFilters(monthToDateRange)
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('summary')
  // `select` shapes the result for this page and leaves the orders in the query cache as they were
  // fetched.
  const report = useQuery({ ...periodOrdersQuery(period.filters), select: reportFigures })
  return (
    <>
      <PageHeader title="Üretim Raporları" subtitle="Üretim performansı ve analizler">
        <PeriodFilter between="-" list={period} />
      </PageHeader>
      <div className="mb-4">
        <TabBar ariaLabel="Raporlar" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <QueryView query={report} loading={<PageLoader />} errorText="Rapor yüklenemedi">
        {figures => TABS.map(({ key, Content }) => key === tab && <Content key={key} figures={figures} />)}
      </QueryView>
    </>
  )
}
