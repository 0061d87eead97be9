import { Trash2 } from 'lucide-react'
import { Numbered } from '@/features/documentParts/documentTable'
import { formatStock } from '@/features/products/stockTexts'
import type { Product } from '@/services/api/products'
import type { StockDocumentLineInput } from '@/services/api/stock'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { lineAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'

/** A line before it is sent. */
export interface StockDraftLine extends StockDocumentLineInput {
  productName: string
}

interface DraftLinesProps {
  lines: readonly StockDraftLine[]
  products: readonly Product[]
  onRemove: (line: StockDraftLine) => void
}

export function DraftLines({ lines, products, onRemove }: DraftLinesProps) {
  const columns: Column<StockDraftLine>[] = [
    { header: 'Ürün', cell: line => <Numbered no={lines.indexOf(line) + 1}>{line.productName}</Numbered> },
    {
      header: 'Mevcut Stok',
      from: 'md',
      className: 'money',
      cell({ productId }) {
        const product = products.find(({ id }) => id === productId)
        return product ? formatStock(product.currentStock) : '-'
      },
    },
    { header: 'Miktar', className: 'money', cell: ({ quantity }) => formatStock(quantity) },
    { header: 'Birim Fiyat', className: 'money', cell: ({ unitPrice }) => formatMoney(unitPrice) },
    { header: 'İsk. %', from: 'md', className: 'money', cell: ({ discountRate }) => formatPercent(discountRate) },
    { header: 'KDV %', from: 'md', className: 'money', cell: ({ vatRate }) => formatPercent(vatRate) },
    { header: 'Toplam', className: 'money', cell: line => formatMoney(lineAmounts(line).total) },
    {
      header: '',
      isActions: true,
      cell: line => <IconButton icon={Trash2} label={`Sil: ${line.productName}`} onClick={() => onRemove(line)} />,
    },
  ]
  return <DataTable label="Eklenen ürünler" rows={lines} columns={columns} />
}
