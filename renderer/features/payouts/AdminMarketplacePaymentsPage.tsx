/*
 * Holds the marketplace payments screen together: four tabs, one payments list and a single
 * payment dialog that two of the tabs can open. The list hook runs here rather than inside its
 * tab, so its filters outlive a tab switch, and the business filtered there is what the refunds
 * and balances tabs receive. The balances tab can send control back the other way, by setting that
 * filter and switching to the payments tab.
 */
import { useState } from 'react'
import { useSearchParams } from 'react-router'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { BalancesTab } from './balances/BalancesTab'
import { JobsTab } from './JobsTab'
import { PaymentDialog } from './payments/PaymentDialog'
import { PaymentsTab } from './payments/PaymentsTab'
import { usePaymentsList } from './payments/usePaymentsList'
import { RefundRequestsTab } from './refunds/RefundRequestsTab'

const TABS = [
  { key: 'payments', label: 'Ödemeler' },
  { key: 'refunds', label: 'İade Talepleri' },
  { key: 'adjustments', label: 'Mahsup Bakiyeleri' },
  { key: 'jobs', label: 'Arka Plan İşleri' },
] as const

export default function AdminMarketplacePaymentsPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('payments')
  const [openedId, setOpenedId] = useState<string | null>(null)
  // The address is read for the initial state only: a later change of its parameters leaves the
  // filters alone while the page stays mounted.
  const [address] = useSearchParams()
  // Other pages link here with the business to show.
  const [linked] = useState({ tenantId: address.get('tenantId') ?? '', tenantName: address.get('tenantName') ?? '' })
  const list = usePaymentsList(linked, tab === 'payments')
  const { tenantId, tenantName } = list.filters
  // The clear comes first, so that it cannot undo the filter set right after it.
  const showPaymentsOf = (id: string, name: string) => {
    list.clear()
    list.setFilters({ tenantId: id, tenantName: name })
    setTab('payments')
  }
  return (
    <>
      <PageHeader
        title="Pazaryeri Ödemeleri"
        subtitle="PayTR Pazaryeri tahsilat defteri, satıcı aktarımları, iadeler ve mahsup (borç) bakiyeleri"
      />
      <div className="mb-4">
        <TabBar ariaLabel="Pazaryeri ödemeleri" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'payments' && <PaymentsTab list={list} onOpen={setOpenedId} />}
      {tab === 'refunds' && <RefundRequestsTab tenant={{ tenantId, tenantName }} onOpenPayment={setOpenedId} />}
      {tab === 'adjustments' && <BalancesTab tenant={{ tenantId, tenantName }} onShowPayments={showPaymentsOf} />}
      {tab === 'jobs' && <JobsTab />}
      {openedId && <PaymentDialog paymentId={openedId} onClose={() => setOpenedId(null)} />}
    </>
  )
}
