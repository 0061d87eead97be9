import { useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { PosSettings } from './PosSettings'
import { TransactionList, useTransactionList } from './TransactionList'

const TABS = [
  { key: 'transactions', label: 'İşlemler' },
  { key: 'settings', label: 'POS Ayarları' },
] as const

/** Card payments over the internet, and the providers that carry them out. */
export default function VirtualPosPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('transactions')
  // Held here, so that page and filter stay while the other tab is open.
  const transactions = useTransactionList(tab === 'transactions')
  return (
    <>
      <PageHeader title="Sanal POS Yönetimi" />
      <div className="mb-4">
        <TabBar ariaLabel="Sanal POS" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'transactions' ? <TransactionList list={transactions} /> : <PosSettings />}
    </>
  )
}
