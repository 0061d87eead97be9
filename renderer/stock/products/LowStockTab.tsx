/*
 * Shows the products that are low on stock in a table with the current stock, the minimum and the
 * shortage. The shortage arrives as a field of each row; nothing is computed here beyond
 * formatting.
 */
import { useQuery } from '@tanstack/react-query'
import { type LowStockItem, lowStockQuery } from '@/services/api/products'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { formatStock } from './stockTexts'

const RED_FIGURE = 'money font-semibold text-red-ink'

const COLUMNS: Column<LowStockItem>[] = [
  {
    header: 'Ürün',
    // A missing or empty barcode renders nothing, so the name then stands alone without a second
    // line.
    cell: ({ name, barcode }) => (
      <>
        <span className="font-medium">{name}</span>
        {barcode && <span className="block text-faint text-xs">Barkod: {barcode}</span>}
      </>
    ),
  },
  { header: 'Kategori', from: 'md', cell: ({ categoryName }) => categoryName || '-' },
  { header: 'Mevcut Stok', className: RED_FIGURE, cell: ({ currentStock, unit }) => formatStock(currentStock, unit) },
  {
    header: 'Min. Stok',
    from: 'sm',
    className: 'money',
    cell: ({ minStockLevel, unit }) => formatStock(minStockLevel, unit),
  },
  { header: 'Eksik', className: RED_FIGURE, cell: ({ shortage, unit }) => formatStock(shortage, unit) },
]

export function LowStockTab() {
  // The tab bar in ProductsPage reads the same query without fetching, so the request made here
  // also gives that bar its count.
  const lowStock = useQuery(lowStockQuery())
  return (
    <QueryView
      query={lowStock}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="Düşük stoklu ürünler yüklenemedi"
      empty="Düşük stoklu ürün bulunmuyor."
    >
      {items => <DataTable label="Düşük stoklu ürünler" rows={items} columns={COLUMNS} />}
    </QueryView>
  )
}
