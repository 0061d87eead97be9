import { ImageIcon } from 'lucide-react'
import type { Product } from '@/services/api/products'
import { type Column, DataTable, type TableSort } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { useFilePreview } from '@/ui/storedFiles'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import { OnlineApprovalBadge, OnlineApprovalRejectionNote } from '../ApprovalWidgets'
import { formatStock } from '../stockTexts'

interface ProductTableProps {
  products: readonly Product[]
  sort: TableSort
  onSort: (sort: TableSort) => void
  onEdit: (product: Product) => void
  onDelete: (product: Product) => void
}

export const ProductTable = ({ products, sort, onSort, onEdit, onDelete }: ProductTableProps) => (
  <DataTable
    label="Ürünler"
    rows={products}
    columns={[...COLUMNS, actionColumn(onEdit, onDelete)]}
    rowClass={({ isLowStock }) => (isLowStock ? 'bg-red-soft/50' : '')}
    sort={sort}
    onSort={onSort}
  />
)

const COLUMNS: Column<Product>[] = [
  { header: 'Ürün', sortKey: 'name', className: 'relative pl-17!', cell: product => <ProductCell product={product} /> },
  { header: 'Kategori', sortKey: 'category', from: 'md', cell: ({ categoryName }) => categoryName || '-' },
  {
    header: 'Alış Fiyatı',
    noteLabel: 'Alış',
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

const actionColumn = (onEdit: (product: Product) => void, onDelete: (product: Product) => void): Column<Product> => ({
  header: 'İşlemler',
  isActions: true,
  cell: product => <EditAndDelete onEdit={() => onEdit(product)} onDelete={() => onDelete(product)} />,
})

function ProductCell({ product }: { product: Product }) {
  const { id, name, barcode, sku, images, onlineApprovalStatus, onlineApprovalReason } = product
  const codes = [barcode && `Barkod: ${barcode}`, sku && `SKU: ${sku}`].filter(Boolean)
  return (
    <>
      <Thumbnail objectName={images?.[0]} />
      <p className="flex flex-wrap items-center gap-2">
        <span className="font-medium">{name}</span>
        <OnlineApprovalBadge status={onlineApprovalStatus} />
      </p>
      <p className="text-faint text-xs">{codes.join(' | ')}</p>
      <OnlineApprovalRejectionNote
        compact
        status={onlineApprovalStatus}
        name={name}
        reason={onlineApprovalReason}
        itemId={id}
      />
    </>
  )
}

/** At the cell's left edge, so that all texts of the cell line up beside it. */
function Thumbnail({ objectName }: { objectName?: string }) {
  const address = useFilePreview(objectName)
  return (
    <span className="absolute top-3 left-4 flex size-10 items-center justify-center overflow-hidden rounded-md bg-sunken text-faint">
      {address ? <img src={address} alt="" className="size-full object-cover" /> : <ImageIcon size={18} aria-hidden />}
    </span>
  )
}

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
