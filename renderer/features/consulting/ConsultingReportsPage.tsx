/*
 * Shows one consulting report at a time under a row of tabs. The TABS table drives both parts:
 * TabBar draws its entries and hands back the picked key, the key is kept in state, and the page
 * renders the Content component of the entry with that key.
 */
import { ChartColumn, Filter, HandCoins, Users } from 'lucide-react'
import { useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { PipelineReportTab } from './reports/PipelineReportTab'
import { RevenueReportTab } from './reports/RevenueReportTab'
import { StaffPerformanceReportTab } from './reports/StaffPerformanceReportTab'
import { SummaryReportTab } from './reports/SummaryReportTab'

const TABS = [
  { key: 'summary', label: 'Özet', icon: ChartColumn, Content: SummaryReportTab },
  { key: 'pipeline', label: 'Pipeline', icon: Filter, Content: PipelineReportTab },
  { key: 'staff', label: 'Personel Performansı', icon: Users, Content: StaffPerformanceReportTab },
  { key: 'revenue', label: 'Gelir', icon: HandCoins, Content: RevenueReportTab },
] as const

export default function ConsultingReportsPage() {
  const [tabKey, setTabKey] = useState<(typeof TABS)[number]['key']>('summary')
  // Only the open tab's component is mounted, so leaving a tab drops its local state. The fallback
  // to the first entry covers the undefined that find may return as far as TypeScript knows.
  const { Content } = TABS.find(({ key }) => key === tabKey) ?? TABS[0]
  return (
    <>
      <PageHeader title="Danışmanlık Raporları" subtitle="Özet, pipeline, personel performansı ve gelir analizi" />
      <TabBar ariaLabel="Rapor" tabs={TABS} activeTab={tabKey} onSelect={setTabKey} />
      <div className="mt-4 space-y-4">
        <Content />
      </div>
    </>
  )
}
