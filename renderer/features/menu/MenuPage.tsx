/*
 * Lays out the menu management page: categories on the left, the dishes of the chosen one on the
 * right, and actions for the whole menu in the header. The page holds the chosen category and the
 * approval filter, because the panels that set them differ from those that read them. Only the
 * categories query decides between loader, error and content; the header and the banner stand
 * outside it and show in each case.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { OnlineApprovalSummaryBanner, useOnlineApprovalSummary } from '@/features/products/ApprovalWidgets'
import type { OnlineApprovalFilter } from '@/features/products/listingApproval'
import { menuCategoriesQuery, menuItemsQuery } from '@/services/api/menu'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { CategoryPanel } from './catalogue/CategoryPanel'
import { ItemPane } from './catalogue/ItemPane'
import { MenuActions } from './MenuActions'

export default function MenuPage() {
  // In setup the notice and the approval banner are left out, and `hasApprovals` is false whatever
  // the queries return.
  const isSetup = useTenantSetupContext() !== null
  // Holds the id, not the record, so a refreshed list brings the current data of the category.
  // Null stands for all categories; `find` then yields undefined for `ItemPane`.
  const [categoryId, selectCategory] = useState<string | null>(null)
  // Set from two places: the summary banner above the list and the item pane itself.
  const [filter, setFilter] = useState<OnlineApprovalFilter>('all')
  const categories = useQuery(menuCategoriesQuery())
  // Undefined until loaded, which `CategoryPanel` accepts, so the categories needn't wait for the
  // dishes.
  const { data: items } = useQuery(menuItemsQuery())
  const summary = useOnlineApprovalSummary('menu_item', !isSetup)
  // Where dishes need no approval for online sale, the server sends neither a summary nor a status with the items.
  const hasStatus = items?.some(({ onlineApprovalStatus }) => typeof onlineApprovalStatus === 'number') ?? false
  // Either sign is enough. The status is tested by type because 0 is a number too: a single dish
  // with status 0 counts, where a truthiness test would miss it.
  const hasApprovals = !isSetup && (summary !== null || hasStatus)

  return (
    <>
      <PageHeader title="Menü Yönetimi">
        <MenuActions hasApprovals={hasApprovals} />
      </PageHeader>
      {!isSetup && <MovedSettingsNotice />}
      {!isSetup && <OnlineApprovalSummaryBanner summary={summary} kind="menu_item" onSelectFilter={setFilter} />}
      <QueryView query={categories} loading={<PageLoader />} errorText="Kategoriler yüklenirken hata oluştu">
        {all => (
          <div className="grid gap-6 cw-lg:grid-cols-[20rem_minmax(0,1fr)]">
            <CategoryPanel categories={all} items={items} selectedId={categoryId} onSelect={selectCategory} />
            <ItemPane
              category={all.find(({ id }) => id === categoryId)}
              filter={filter}
              onFilter={setFilter}
              hasApprovals={hasApprovals}
            />
          </div>
        )}
      </QueryView>
    </>
  )
}

const MovedSettingsNotice = () => (
  <section className="mb-4 rounded-md border border-line bg-surface px-4 py-3 text-sm">
    <h2 className="font-semibold">Menü görselleri ve sipariş alma ayarları taşındı</h2>
    <p className="mt-1 text-muted">
      <strong>Menü Görselleri</strong> (kapak ve arka plan) artık <strong>QR Menü</strong> sayfasında (kapak görseli
      PDF/baskı çıktısında da kullanıldığı için yukarıdaki <strong>Menü Görselleri</strong> düğmesinden de
      düzenlenebilir), <strong>Sipariş Alma</strong> ayarları (QR menüden sipariş alma, sipariş tipleri, tutarlar, ödeme
      yöntemleri, sipariş saatleri ve limitleri, canlı destek, Dulmaro listelemesi) artık{' '}
      <strong>Paket Sipariş → Kurye ve Sipariş Ayarları → Sipariş Alma Ayarları</strong> sekmesindedir. Bu sayfa menü
      kataloğunu (kategoriler, ürünler, malzemeler) yönetmeye devam eder.
    </p>
  </section>
)
