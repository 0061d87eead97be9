/*
 * Switches between the accounting report and the employees' current accounts. Only the open tab is
 * mounted.
 */
import { type Key, useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { monthToDateRange } from '@/utils/days'
import { StaffCurrentAccountTab } from './StaffCurrentAccountTab'
import { StaffReport } from './StaffReport'

const TABS = [
  { key: 'report', label: 'Muhasebe Raporu' },
  { key: 'accounts', label: 'Personel Cari' },
] as const

export default function StaffAccountingPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('report')
  // The period and the open rows live here, not in the report, so they are still there when the
  // user comes back from the other tab. The accounts tab keeps its own state, which is lost on a
  // switch.
  const period = useCalendarFilters(monthToDateRange)
  const openRows = useState<readonly Key[]>([])
  return (
    <>
      <PageHeader title="Personel Muhasebesi" subtitle="Personel verimlilik, maaş ve cari hesap yönetimi" />
      <div className="mb-4">
        <TabBar ariaLabel="Personel muhasebesi" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'report' ? <StaffReport period={period} openRows={openRows} /> : <StaffCurrentAccountTab />}
    </>
  )
}
