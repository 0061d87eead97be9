import { FileCheck, FileInput, FileOutput } from 'lucide-react'
import { useState } from 'react'
import { useParams } from 'react-router'
import { ACCOUNTING_SECTIONS, AccountingSection } from '@/features/ledger/sections'
import { InvoiceType } from '@/services/enums/documents'
import { TenantScopeFrame } from '@/shell/tenantScope'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { BackHeader, backToTenant } from '../BackHeader'
import { useTenantName } from '../useTenantName'
import { TenantInvoiceList } from './TenantInvoiceList'

const INVOICE_TABS = [
  { key: 'purchase-invoices', label: 'Alış Faturaları', icon: FileInput, invoiceType: InvoiceType.Purchase },
  { key: 'sale-invoices', label: 'Satış Faturaları', icon: FileOutput, invoiceType: InvoiceType.Sale },
  /** Invoices of every type that were sent to the tax administration. */
  { key: 'einvoices', label: 'E-Fatura', icon: FileCheck, invoiceType: undefined },
] as const

const TABS = [...ACCOUNTING_SECTIONS, ...INVOICE_TABS]
type TabKey = (typeof TABS)[number]['key']

/** A look into a business's books, without signing in to it and without changing anything. */
export default function TenantAccountingPage() {
  const { id = '' } = useParams()
  const tenantName = useTenantName(id)
  const [tab, setTab] = useState<TabKey>(ACCOUNTING_SECTIONS[0].key)
  if (!id) return null
  return (
    <>
      <BackHeader back={backToTenant(id)} title="Muhasebe & Faturalar" subtitle={tenantName}>
        <ToneBadge tone="amber">Salt görüntüleme</ToneBadge>
      </BackHeader>
      <div className="mb-6 border-line border-b pb-2">
        <TabBar ariaLabel="Muhasebe ve faturalar" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <TenantScopeFrame key={id} tenantId={id} mode="readonly">
        <BooksTab tab={tab} />
      </TenantScopeFrame>
    </>
  )
}

function BooksTab({ tab }: { tab: TabKey }) {
  const invoices = INVOICE_TABS.find(({ key }) => key === tab)
  if (invoices) return <TenantInvoiceList key={tab} invoiceType={invoices.invoiceType} />
  const section = ACCOUNTING_SECTIONS.find(({ key }) => key === tab)
  return section && <AccountingSection readOnly section={section.key} />
}
