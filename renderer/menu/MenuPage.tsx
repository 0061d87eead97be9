import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ApprovalSummaryBanner, useApprovalSummary } from '@/common/approval/ApprovalWidgets'
import type { ApprovalFilter } from '@/common/approval/listingApproval'
import { useTenantSetupContext } from '@/common/tenantSetup'
import { type MenuItem, menuCategoriesQuery, menuItemsQuery } from '@/services/api/menu'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { CategoryPanel } from './catalogue/CategoryPanel'
import { ItemPane } from './catalogue/ItemPane'

const NO_ITEMS: MenuItem[] = []

export default function MenuPage() {
  const isSetup = useTenantSetupContext() !== null
  const [categoryId, selectCategory] = useState<string | null>(null)
  const [filter, setFilter] = useState<ApprovalFilter>('all')
  const categories = useQuery(menuCategoriesQuery())
  const { data: items = NO_ITEMS, isPending } = useQuery(menuItemsQuery())
  const summary = useApprovalSummary('menu_item', !isSetup)
  const hasApprovals =
    !isSetup && (summary !== null || items.some(({ onlineApprovalStatus }) => typeof onlineApprovalStatus === 'number'))

  if (!categories.data) {
    if (categories.isError)
      return <ErrorState message="Kategoriler yüklenirken hata oluştu" onRetry={() => categories.refetch()} />
    if (isPending) return <PageLoader />
  }
  return (
    <>
      <PageHeader title="Menü Yönetimi" />
      {!isSetup && <ApprovalSummaryBanner summary={summary} kind="menu_item" onSelectFilter={setFilter} />}
      <div className="grid gap-6 cw-lg:grid-cols-[20rem_minmax(0,1fr)]">
        <CategoryPanel
          categories={categories.data ?? []}
          items={items}
          selectedId={categoryId}
          onSelect={selectCategory}
        />
        <ItemPane
          category={categories.data?.find(({ id }) => id === categoryId)}
          filter={filter}
          onFilter={setFilter}
          hasApprovals={hasApprovals}
        />
      </div>
    </>
  )
}
