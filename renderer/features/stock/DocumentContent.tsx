import { DocumentFacts } from '@/features/documentParts/DocumentFacts'
import { DocumentTotals, foreignPriceColumns, productColumn } from '@/features/documentParts/documentTable'
import { formatStock } from '@/features/products/stockTexts'
import type { StockDocument, StockDocumentLine } from '@/services/api/stock'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatTurkeyDay } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { DocumentStatusBadges, DocumentTypeBadge } from './DocumentBadges'

export function DocumentContent({ document }: { document: StockDocument }) {
  const lines = document.lines ?? []
  return (
    <>
      <p className="flex flex-wrap items-center gap-3">
        <strong className="text-lg">{document.documentNo}</strong>
        <span className="text-muted">{formatTurkeyDay(document.documentDate)}</span>
        <DocumentTypeBadge document={document} />
        <DocumentStatusBadges document={document} />
      </p>
      <dl className="flex flex-wrap gap-x-8 gap-y-2">
        <DocumentFacts
          facts={[
            ['Tedarikçi', document.supplierName],
            ['Müşteri', document.customerName],
            ['Depo', document.warehouseName],
            ['Referans No', document.referenceNo],
            ['Açıklama', document.description],
          ]}
        />
      </dl>
      <section>
        <h3 className="mb-2 font-semibold">Ürünler ({lines.length} kalem)</h3>
        <DataTable label="Ürünler" rows={lines} columns={COLUMNS} />
      </section>
      <DocumentTotals totals={document} sumLabel="Toplam" />
    </>
  )
}

const COLUMNS: Column<StockDocumentLine>[] = [
  productColumn,
  {
    header: 'Miktar',
    className: 'money',
    cell: ({ quantity, productUnit }) => formatStock(quantity, productUnit ?? ''),
  },
  { header: 'Birim Fiyat', className: 'money', cell: ({ unitPrice }) => formatMoney(unitPrice) },
  { header: 'İsk. %', from: 'md', className: 'money', cell: ({ discountRate }) => formatPercent(discountRate) },
  { header: 'KDV %', from: 'md', className: 'money', cell: ({ vatRate }) => formatPercent(vatRate) },
  { header: 'Toplam', className: 'money', cell: ({ lineTotal }) => formatMoney(lineTotal) },
  ...foreignPriceColumns(),
  {
    header: 'Stok Değişimi',
    from: 'sm',
    className: 'money',
    cell: ({ stockBefore, stockAfter }) => `${formatStock(stockBefore)} → ${formatStock(stockAfter)}`,
  },
]
