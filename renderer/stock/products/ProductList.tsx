/*
 * Lists products page by page with search, filters and sorting, and offers to edit or delete each
 * one. The list's state lives in the hook `useProductList`, which the page calls and hands down as
 * `list`; the table and the filter row both read it and change it through its setters. Filters and
 * sorting go to the service with the request, and the approval filter is applied once more to the
 * rows that arrive. The product chosen for editing or deleting is local state and also decides
 * whether its dialog is shown.
 */
import { useQuery } from '@tanstack/react-query'
import { ImageIcon, Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import {
  ApprovalBadge,
  ApprovalRejectionNote,
  ApprovalStatusSelect,
  ApprovalSummaryBanner,
  useApprovalSummary,
} from '@/common/approval/ApprovalWidgets'
import { type ApprovalFilter, approvalFilterStatus } from '@/common/approval/listingApproval'
import { globalCategoriesQuery } from '@/services/api/globalCatalog'
import { PRODUCT_QUERIES, type Product, type ProductSort, productsApi } from '@/services/api/products'
import { IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable, type TableSort } from '@/ui/DataTable'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { useFilePreview } from '@/ui/storedFiles'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatMoney } from '@/utils/money'
import { formatStock } from '../stockTexts'
import { EditProductDialog } from './EditProductDialog'

interface Filters {
  categoryId: string
  withPassive: boolean
  approval: ApprovalFilter
  /**
   * Sorting is kept among the filters, so the table header changes it through `setFilters` and it
   * reaches `load` in the same way.
   */
  sort: TableSort
}

/**
 * Narrows the table's column name to one that the request accepts. The names must match the
 * `sortKey` values in COLUMNS: a column whose key is missing here would send no `sortBy`, only a
 * direction.
 */
const isProductSort = (name: string): name is ProductSort =>
  ['name', 'category', 'purchasePrice', 'salePrice', 'stock', 'status'].includes(name)

export const useProductList = () =>
  usePagedList<Product, Filters>({
    queryKey: ['products', 'list'],
    // Values that mean "no restriction" become undefined. An empty category must not go out as the
    // id '', and with `withPassive` the `isActive` field is left open so that both kinds are asked
    // for, while without it only active products are.
    load: ({ pageNumber, pageSize, search, categoryId, withPassive, approval, sort }) =>
      productsApi.getAll({
        page: pageNumber,
        pageSize,
        searchTerm: search,
        categoryId: categoryId || undefined,
        isActive: withPassive ? undefined : true,
        sortBy: isProductSort(sort.by) ? sort.by : undefined,
        sortDir: sort.isDescending ? 'desc' : 'asc',
        onlineApprovalStatus: approvalFilterStatus(approval),
      }),
    initialFilters: { categoryId: '', withPassive: false, approval: 'all', sort: { by: 'name', isDescending: false } },
    searchDelayMs: 150,
  })

type List = ReturnType<typeof useProductList>

export function ProductList({ list }: { list: List }) {
  // Null means that no dialog is open. The edit dialog gets just the id, while the delete question
  // also uses the name from the row as it was when the button was pressed.
  const [editing, setEditing] = useState<Product | null>(null)
  const [leaving, setLeaving] = useState<Product | null>(null)
  const summary = useApprovalSummary('product')
  const { query, filters, setFilters } = list
  // True as soon as there is a summary or one loaded row has a numeric status, which includes 0.
  // Before the first answer `query.data` is undefined and so can be the whole expression, hence
  // the `?? false` where it is passed on.
  const hasApprovals =
    summary !== null || query.data?.items.some(({ onlineApprovalStatus }) => typeof onlineApprovalStatus === 'number')
  return (
    <>
      <ApprovalSummaryBanner summary={summary} kind="product" onSelectFilter={approval => setFilters({ approval })} />
      <ProductFilters list={list} hasApprovals={hasApprovals ?? false} />
      <QueryView query={query} errorText="Ürünler yüklenemedi" empty={emptyText(list)}>
        {({ items }) => (
          <DataTable
            label="Ürünler"
            rows={items.filter(matchesApproval(filters.approval))}
            columns={[...COLUMNS, actionColumn(setEditing, setLeaving)]}
            rowClass={({ isLowStock }) => (isLowStock ? 'bg-red-soft/50' : '')}
            sort={filters.sort}
            onSort={sort => setFilters({ sort })}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {editing && (
        <EditProductDialog
          productId={editing.id}
          hasApprovals={hasApprovals ?? false}
          onClose={() => setEditing(null)}
        />
      )}
      {leaving && (
        <ConfirmWrite
          title="Ürünü Sil"
          message={`"${leaving.name}" ürününü silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => productsApi.delete(leaving.id)}
          refreshes={PRODUCT_QUERIES}
          done="Ürün başarıyla silindi"
          failed="Ürün silinirken bir hata oluştu"
          onClose={() => setLeaving(null)}
        />
      )}
    </>
  )
}

/** Not every server knows this filter. */
const matchesApproval = (filter: ApprovalFilter) => {
  // An undefined status stands for no restriction and lets every row through. Otherwise the rows
  // are compared again, so that a server that ignores the parameter doesn't bring products of
  // another status onto the screen. This happens after paging: if 3 of 20 loaded rows match, the
  // page shows 3.
  const status = approvalFilterStatus(filter)
  return (product: Product) => status === undefined || product.onlineApprovalStatus === status
}

/**
 * The approval filter is checked first, so its text also appears when a search or a category is
 * set as well.
 */
const emptyText = ({ filters, search }: List) => {
  if (filters.approval !== 'all') return 'Seçili online onay durumunda ürün yok.'
  return search || filters.categoryId ? 'Aramanıza uyan ürün yok' : 'Henüz ürün yok. "Yeni Ürün" ile ilk ürünü ekleyin.'
}

/**
 * The approval select also stays while its own filter is set. Otherwise a choice that leaves no
 * rows could make `hasApprovals` false and take away the very control that resets it.
 */
function ProductFilters({ list, hasApprovals }: { list: List; hasApprovals: boolean }) {
  // Until the categories have arrived, or if they can't be loaded, the select has no options but
  // its placeholder, and the other filters work regardless.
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
          <ApprovalStatusSelect value={filters.approval} onChange={approval => setFilters({ approval })} />
        </div>
      )}
      <Checkbox checked={filters.withPassive} onChange={event => setFilters({ withPassive: event.target.checked })}>
        Pasifleri Göster
      </Checkbox>
    </div>
  )
}

/**
 * In the first column, `relative` makes the cell the frame for the absolutely placed thumbnail,
 * and the left padding keeps the texts clear of it. With Tailwind's default spacing the picture
 * starts at 1rem and is 2.5rem wide, so it ends at 3.5rem, and the texts begin at 4.25rem. Change
 * these sizes together with those in Thumbnail.
 */
const COLUMNS: Column<Product>[] = [
  { header: 'Ürün', sortKey: 'name', className: 'relative pl-17!', cell: product => <ProductCell product={product} /> },
  { header: 'Kategori', sortKey: 'category', from: 'md', cell: ({ categoryName }) => categoryName || '-' },
  {
    header: 'Alış Fiyatı',
    sortKey: 'purchasePrice',
    from: 'lg',
    className: 'money',
    cell: ({ purchasePrice }) => formatMoney(purchasePrice),
  },
  { header: 'Satış Fiyatı', sortKey: 'salePrice', className: 'money', cell: ({ salePrice }) => formatMoney(salePrice) },
  {
    header: 'Stok',
    sortKey: 'stock',
    from: 'sm',
    className: 'money',
    cell: product => <StockCell product={product} />,
  },
  {
    header: 'Durum',
    sortKey: 'status',
    from: 'md',
    cell: ({ isActive }) => <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>,
  },
]

/**
 * Built during rendering, unlike COLUMNS, because its buttons need the setters of the component's
 * state.
 */
const actionColumn = (onEdit: (product: Product) => void, onDelete: (product: Product) => void): Column<Product> => ({
  header: 'İşlemler',
  cell: product => (
    <span className="flex">
      <IconButton icon={Pencil} label="Düzenle" onClick={() => onEdit(product)} />
      <IconButton icon={Trash2} label="Sil" onClick={() => onDelete(product)} />
    </span>
  ),
})

function ProductCell({ product }: { product: Product }) {
  const { id, name, barcode, sku, images, onlineApprovalStatus, onlineApprovalReason } = product
  // Empty codes are dropped before joining, so the separator stands only between two: "Barkod: 869
  // | SKU: A1" with both, "SKU: A1" without a barcode.
  const codes = [barcode && `Barkod: ${barcode}`, sku && `SKU: ${sku}`].filter(Boolean)
  return (
    <>
      <Thumbnail objectName={images?.[0]} />
      <p className="flex flex-wrap items-center gap-2">
        <span className="font-medium">{name}</span>
        <ApprovalBadge status={onlineApprovalStatus} />
      </p>
      <p className="text-faint text-xs">{codes.join(' | ')}</p>
      <ApprovalRejectionNote
        compact
        status={onlineApprovalStatus}
        name={name}
        reason={onlineApprovalReason}
        itemId={id}
      />
    </>
  )
}

/** In the cell's left edge, so that all its texts stand below one another. */
function Thumbnail({ objectName }: { objectName?: string }) {
  // The icon fills the place while there is no address, be it that the product has no image or
  // that its preview isn't there yet. The image has an empty `alt` because the name stands beside
  // it.
  const address = useFilePreview(objectName)
  return (
    <span className="absolute top-3 left-4 flex size-10 items-center justify-center overflow-hidden rounded-md bg-sunken text-faint">
      {address ? <img src={address} alt="" className="size-full object-cover" /> : <ImageIcon size={18} aria-hidden />}
    </span>
  )
}

/**
 * The available amount appears only when it is known and differs from the current stock: with 10
 * in stock and 7 available there is a second line, with 10 and 10 there is none. An available
 * amount of 0 is still shown, since only null and undefined are left out. The minimum appears just
 * for products whose stock is tracked.
 */
function StockCell({ product }: { product: Product }) {
  const { currentStock, availableStock, unit, isLowStock, trackStock, minStockLevel } = product
  return (
    <span className="inline-block">
      <span className={isLowStock ? 'font-semibold text-red-ink' : ''}>{formatStock(currentStock, unit)}</span>
      {availableStock != null && availableStock !== currentStock && (
        <span className="block text-muted text-xs">Kull: {formatStock(availableStock, unit)}</span>
      )}
      {trackStock && <span className="block text-faint text-xs">Min: {formatStock(minStockLevel)}</span>}
    </span>
  )
}
