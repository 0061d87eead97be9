import { useState } from 'react'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { BalanceTab } from './BalanceTab'
import { CostComparisonTab } from './CostComparisonTab'
import { PayoutsTab } from './PayoutsTab'
import { TransactionsTab } from './TransactionsTab'

const TABS = [
  { key: 'balance', label: 'Genel Bakiye' },
  { key: 'transactions', label: 'Islemler' },
  { key: 'payments', label: 'Kurye Odemeleri' },
  { key: 'comparison', label: 'Maliyet Karsilastirma' },
] as const

const CONTENTS = {
  balance: BalanceTab,
  transactions: TransactionsTab,
  payments: PayoutsTab,
  comparison: CostComparisonTab,
}

/** Costs and income of deliveries, and the couriers' open balances. */
export default function CourierAccountingPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('balance')
  const Content = CONTENTS[tab]
  return (
    <>
      <PageHeader title="Muhasebe" />
      <div className="mb-4">
        <TabBar ariaLabel="Kurye muhasebesi" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <Content />
    </>
  )
}
