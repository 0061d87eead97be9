/*
 * Switches the support team's page between the ticket list and the report. Only the chosen one is
 * mounted, so the local state of the other is lost on a switch.
 */
import { useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { TicketList } from './list/TicketList'
import { TicketReport } from './report/TicketReport'

/**
 * `as const` keeps the keys literal, so the tab state can only be 'list' or 'report'.
 */
const TABS = [
  { key: 'list', label: 'Talepler' },
  { key: 'report', label: 'Rapor' },
] as const

export default function AdminSupportTicketsPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('list')
  return (
    <>
      <PageHeader
        title="Destek Talepleri"
        subtitle="Tüm işletmelerden gelen destek talepleri, yazışmalar ve raporlar"
      />
      <div className="mb-4">
        <TabBar ariaLabel="Destek talepleri" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'list' ? <TicketList admin /> : <TicketReport />}
    </>
  )
}
