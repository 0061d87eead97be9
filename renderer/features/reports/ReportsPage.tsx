/*
 * Shows the reports page: a header with the branch and period controls, a tab bar, and the report
 * of the chosen tab. The page holds the tab key, the period and the branch as state and hands the
 * last two to the active tab as its date range and branch filter, so a choice made on one tab
 * still holds on the next. The raw branch choice becomes a request filter through
 * toReportBranchFilter on each render. The tab then builds its own query from these props.
 */
import { useQuery } from '@tanstack/react-query'
import {
  FileText,
  GitBranch,
  type LucideIcon,
  Package,
  Scissors,
  ShoppingBag,
  ShoppingCart,
  Table2,
  TrendingUp,
  UserCog,
  Users,
} from 'lucide-react'
import { type ComponentType, useState } from 'react'
import { allBranchesQuery } from '@/services/api/branches'
import { PageHeader } from '@/ui/PageHeader'
import { SelectInput } from '@/ui/SelectInput'
import { TabBar } from '@/ui/TabBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { CustomerReportTab } from './CustomerReportTab'
import { InvoicesReportTab } from './InvoicesReportTab'
import { defaultReportRange, toReportBranchFilter, UNASSIGNED } from './period'
import { StockPivotReportTab } from './pivot/StockPivotReportTab'
import { ReportPeriod } from './ReportPeriod'
import { RevenueReportTab } from './RevenueReportTab'
import type { ReportPeriodFilter } from './reportPeriodFilter'
import { ServicePopularityReportTab } from './ServicePopularityReportTab'
import { StaffPerformanceReportTab } from './StaffPerformanceReportTab'
import { StockReportTab } from './StockReportTab'
import { PurchasesReportTab, SalesReportTab } from './TradeReport'

/**
 * One entry of the tab bar together with the component that it opens.
 */
interface ReportTab {
  key: string
  label: string
  icon: LucideIcon
  /**
   * Rendered with the page's date range and branch filter, whether or not the component reads
   * them.
   */
  Content: ComponentType<ReportPeriodFilter>
}

/**
 * The array order is the order handed to the tab bar. Two keys are also written as literals in
 * ReportsPage: 'revenue' is the tab open at the start, and 'stock' hides the branch and period
 * controls. Renaming either here means changing it there too.
 */
const REPORT_TABS: readonly ReportTab[] = [
  { key: 'revenue', label: 'Genel', icon: TrendingUp, Content: RevenueReportTab },
  { key: 'sales', label: 'Satış', icon: ShoppingCart, Content: SalesReportTab },
  { key: 'purchases', label: 'Alış', icon: ShoppingBag, Content: PurchasesReportTab },
  { key: 'invoices', label: 'Faturalar', icon: FileText, Content: InvoicesReportTab },
  { key: 'stock', label: 'Stok', icon: Package, Content: StockReportTab },
  { key: 'staff', label: 'Personel', icon: UserCog, Content: StaffPerformanceReportTab },
  { key: 'services', label: 'Hizmetler', icon: Scissors, Content: ServicePopularityReportTab },
  { key: 'customers', label: 'Müşteriler', icon: Users, Content: CustomerReportTab },
  { key: 'stock-pivot', label: 'Alım/Satım Pivot', icon: Table2, Content: StockPivotReportTab },
]

export default function ReportsPage() {
  const [tabKey, setTabKey] = useState('revenue')
  const period = useCalendarFilters(defaultReportRange)
  const [branch, setBranch] = useState('')
  // A key that is not in REPORT_TABS gives undefined, and then the page shows its header and tabs
  // with no report below.
  const tab = REPORT_TABS.find(({ key }) => key === tabKey)
  return (
    <>
      <PageHeader title="Raporlar" subtitle="Finansal analiz ve performans">
        {/* The stock report has neither branches nor a period: it shows today's stock of all branches. */}
        {tabKey !== 'stock' && (
          <div className="flex flex-wrap items-center gap-2">
            <BranchSelect value={branch} onChange={setBranch} />
            <ReportPeriod period={period} />
          </div>
        )}
      </PageHeader>
      <TabBar ariaLabel="Raporlar" tabs={REPORT_TABS} activeTab={tabKey} onSelect={setTabKey} />
      <div className="mt-4">
        {tab && <tab.Content dateRange={period.filters} branchFilter={toReportBranchFilter(branch)} />}
      </div>
    </>
  )
}

/** Only shown to businesses with more than one branch. */
function BranchSelect({ value, onChange }: { value: string; onChange: (branch: string) => void }) {
  // Until the list has arrived it counts as empty, so the select stays hidden. The page's initial
  // choice "" then leaves the reports unfiltered by branch.
  const { data: branches = [] } = useQuery(allBranchesQuery())
  if (branches.length < 2) return null
  return (
    <div className="flex items-center gap-2">
      <GitBranch size={18} aria-hidden className="text-faint" />
      <SelectInput
        aria-label="Şube"
        className="w-52!"
        placeholder="Tüm Şubeler"
        options={[
          ...branches.map(({ id, name }) => ({ value: id, label: name })),
          { value: UNASSIGNED, label: 'Atanmamış' },
        ]}
        value={value}
        onChange={event => onChange(event.target.value)}
      />
    </div>
  )
}
