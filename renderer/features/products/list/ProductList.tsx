import { Inbox } from 'lucide-react'
import { useState } from 'react'
import { type Product, productsApi } from '@/services/api/products'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EmptyState } from '@/ui/EmptyState'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { rowFacts } from '@/ui/seenFacts'
import { OnlineApprovalSummaryBanner, useOnlineApprovalSummary } from '../ApprovalWidgets'
import { approvalFilterToStatus, type OnlineApprovalFilter } from '../listingApproval'
import { EditProductDialog } from './EditProductDialog'
import { ProductFilters, type ProductListState } from './ProductFilters'
import { ProductTable } from './ProductTable'

export function ProductList({ list }: { list: ProductListState }) {
  const [editing, setEditing] = useState<Product | null>(null)
  const [toDelete, setToDelete] = useState<Product | null>(null)
  const summary = useOnlineApprovalSummary('product')
  const { query, filters, setFilters } = list
  const hasApprovals =
    summary !== null ||
    (query.data?.items ?? []).some(({ onlineApprovalStatus }) => typeof onlineApprovalStatus === 'number')
  return (
    <>
      <OnlineApprovalSummaryBanner
        summary={summary}
        kind="product"
        onSelectFilter={approval => setFilters({ approval })}
      />
      <ProductFilters list={list} hasApprovals={hasApprovals} />
      <QueryView query={query} errorText="Ürünler yüklenemedi" empty={emptyText(list)}>
        {({ items }) => {
          const products = items.filter(matchesApproval(filters.approval))
          if (products.length === 0) return <EmptyState icon={Inbox} title={emptyText(list)} />
          return (
            <ProductTable
              products={products}
              sort={filters.sort}
              onSort={sort => setFilters({ sort })}
              onEdit={setEditing}
              onDelete={setToDelete}
            />
          )
        }}
      </QueryView>
      <Pagination {...list.pager} />
      {editing && (
        <EditProductDialog productId={editing.id} hasApprovals={hasApprovals} onClose={() => setEditing(null)} />
      )}
      {toDelete && (
        <ConfirmWrite
          title="Ürünü Sil"
          message={`"${toDelete.name}" ürününü silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => productsApi.delete(toDelete.id)}
          seen={rowFacts(list.queryKey, toDelete, ({ name, currentStock }) => [name, currentStock])}
          changes={['products']}
          done="Ürün başarıyla silindi"
          failed="Ürün silinirken bir hata oluştu"
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}

/** Applies the filter to the page's rows again, because some servers ignore it. */
const matchesApproval = (filter: OnlineApprovalFilter) => {
  const status = approvalFilterToStatus(filter)
  return (product: Product) => status === undefined || product.onlineApprovalStatus === status
}

const emptyText = ({ filters, search }: ProductListState) => {
  if (filters.approval !== 'all') return 'Seçili online onay durumunda ürün yok.'
  return search || filters.categoryId ? 'Aramanıza uyan ürün yok' : 'Henüz ürün yok. "Yeni Ürün" ile ilk ürünü ekleyin.'
}
