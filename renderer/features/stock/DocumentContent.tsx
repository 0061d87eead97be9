import { formatStock } from '@/features/products/stockTexts'
import type { StockDocument, StockDocumentLine } from '@/services/api/stock'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { DocumentStatusBadges, DocumentTypeBadge } from './DocumentBadges'
import { DocumentTotals, foreignPriceColumns, productColumn } from './documentTable'

/** A stock document to read. */
export function DocumentContent({ document }: { document: StockDocument }) {
  const lines = document.lines ?? []
  return (
    <>
      <p className="flex flex-wrap items-center gap-3">
        <strong className="text-lg">{document.documentNo}</strong>
        <span className="text-muted">{formatIsoDateDotted(document.documentDate)}</span>
        <DocumentTypeBadge document={document} />
        <DocumentStatusBadges document={document} />
      </p>
      <Facts document={document} />
      <section>
        <h3 className="mb-2 font-semibold">Ürünler ({lines.length} kalem)</h3>
        <DataTable label="Ürünler" rows={lines} columns={COLUMNS} />
      </section>
      <DocumentTotals totals={document} sumLabel="Toplam" />
    </>
  )
}

function Facts({
  document: { supplierName, customerName, warehouseName, referenceNo, description },
}: {
  document: StockDocument
}) {
  const facts = [
    ['Tedarikçi', supplierName],
    ['Müşteri', customerName],
    ['Depo', warehouseName],
    ['Referans No', referenceNo],
    ['Açıklama', description],
  ].filter(([, value]) => value)
  return (
    <dl className="flex flex-wrap gap-x-8 gap-y-2">
      {facts.map(([label, value]) => (
        <div key={label} className="flex gap-2">
          <dt className="text-faint">{label}:</dt>
          <dd className="wrap-anywhere">{value}</dd>
        </div>
      ))}
    </dl>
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
  { header: 'İsk. %', from: 'md', className: 'money', cell: ({ discountRate = 0 }) => `%${discountRate}` },
  { header: 'KDV %', from: 'md', className: 'money', cell: ({ vatRate = 0 }) => `%${vatRate}` },
  { header: 'Toplam', className: 'money', cell: ({ lineTotal }) => formatMoney(lineTotal) },
  ...foreignPriceColumns(),
  {
    header: 'Stok Değişimi',
    from: 'sm',
    className: 'money',
    cell: ({ stockBefore, stockAfter }) => `${formatStock(stockBefore)} → ${formatStock(stockAfter)}`,
  },
]
