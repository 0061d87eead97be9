import { useQuery } from '@tanstack/react-query'
import { type LowStockItem, lowStockQuery } from '@/services/api/products'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { formatStock } from '../stockTexts'

const RedFigure = ({ children }: { children: string }) => <span className="font-semibold text-red-ink">{children}</span>

const COLUMNS: Column<LowStockItem>[] = [
  {
    header: 'Ürün',
    cell: ({ name, barcode }) => (
      <>
        <span className="font-medium">{name}</span>
        {barcode && <span className="block text-faint text-xs">Barkod: {barcode}</span>}
      </>
    ),
  },
  { header: 'Kategori', from: 'md', cell: ({ categoryName }) => categoryName || '-' },
  {
    header: 'Mevcut Stok',
    className: 'money',
    cell: ({ currentStock, unit }) => <RedFigure>{formatStock(currentStock, unit)}</RedFigure>,
  },
  {
    header: 'Min. Stok',
    from: 'sm',
    className: 'money',
    cell: ({ minStockLevel, unit }) => formatStock(minStockLevel, unit),
  },
  {
    header: 'Eksik',
    className: 'money',
    cell: ({ shortage, unit }) => <RedFigure>{formatStock(shortage, unit)}</RedFigure>,
  },
]

export function LowStockTab() {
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
