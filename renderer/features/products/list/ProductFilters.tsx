import { useQuery } from '@tanstack/react-query'
import { globalCategoriesQuery } from '@/services/api/globalCatalog'
import { type Product, type ProductSort, productsApi } from '@/services/api/products'
import { Checkbox } from '@/ui/Checkbox'
import type { TableSort } from '@/ui/DataTable'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { OnlineApprovalStatusSelect } from '../ApprovalWidgets'
import { approvalFilterToStatus, type OnlineApprovalFilter } from '../listingApproval'

interface Filters {
  categoryId: string
  withPassive: boolean
  approval: OnlineApprovalFilter
  sort: TableSort
}

const isProductSort = (name: string): name is ProductSort =>
  ['name', 'category', 'purchasePrice', 'salePrice', 'stock', 'status'].includes(name)

export const useProductList = () =>
  usePagedList<Product, Filters>({
    queryKey: ['products', 'list'],
    shows: ['products', 'stock'],
    load: ({ pageNumber, pageSize, search, categoryId, withPassive, approval, sort }) =>
      productsApi.getAll({
        page: pageNumber,
        pageSize,
        searchTerm: search,
        categoryId: categoryId || undefined,
        isActive: withPassive ? undefined : true,
        sortBy: isProductSort(sort.by) ? sort.by : undefined,
        sortDir: sort.isDescending ? 'desc' : 'asc',
        onlineApprovalStatus: approvalFilterToStatus(approval),
      }),
    initialFilters: { categoryId: '', withPassive: false, approval: 'all', sort: { by: 'name', isDescending: false } },
    searchDelayMs: 150,
  })

export type ProductListState = ReturnType<typeof useProductList>

export function ProductFilters({ list, hasApprovals }: { list: ProductListState; hasApprovals: boolean }) {
  const { data: categories = [] } = useQuery(globalCategoriesQuery())
  const { filters, setFilters } = list
  return (
    <div className="mb-4 flex flex-wrap items-center gap-3">
      <TextInput
        type="search"
        aria-label="Ürün ara"
        placeholder="Ara (isim, barkod, SKU)"
        className="min-w-56 flex-1"
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
      <SelectInput
        aria-label="Kategori"
        placeholder="Tüm Kategoriler"
        className="w-52!"
        options={categories.map(({ id, name }) => ({ value: id, label: name }))}
        value={filters.categoryId}
        onChange={event => setFilters({ categoryId: event.target.value })}
      />
      {(hasApprovals || filters.approval !== 'all') && (
        <div className="w-52">
          <OnlineApprovalStatusSelect value={filters.approval} onChange={approval => setFilters({ approval })} />
        </div>
      )}
      <Checkbox checked={filters.withPassive} onChange={event => setFilters({ withPassive: event.target.checked })}>
        Pasifleri Göster
      </Checkbox>
    </div>
  )
}
