/*
 * Shows the state of the stock: totals, products that run low, the value held in each category and
 * the most valuable items. A single query without period or branch delivers everything, and the
 * tab spreads its parts over three panels. Lists and counts may be missing from the report, so the
 * tab replaces them with [] or 0 before passing them on. The panels can therefore rely on getting
 * an array. All figures except the bar lengths and the row numbers come from the report as they
 * are.
 */
import { useQuery } from '@tanstack/react-query'
import { Boxes, Package, Tag, TriangleAlert } from 'lucide-react'
import { formatStock } from '@/features/products/stockTexts'
import { type StockReport, stockReportQuery } from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { ShareBar } from '@/ui/ShareBar'
import { finiteOrZero } from '@/utils/numbers'
import { barPercent, reportAmount } from './amounts'
import { Cards, NO_DATA, ReportView } from './ReportView'

/**
 * The three list types are taken from the report type, so they follow it when it changes.
 * NonNullable drops the undefined that the tab has already replaced with [].
 */
type LowStock = NonNullable<StockReport['lowStockProducts']>
type Categories = NonNullable<StockReport['categoryBreakdown']>
type Valuable = NonNullable<StockReport['topValueProducts']>

/**
 * Takes no props, which still fits the page's tab list because a component may ignore the props it
 * is given.
 */
export const StockReportTab = () => (
  <ReportView query={useQuery(stockReportQuery())}>
    {report => (
      <>
        <Cards>
          <KpiTile
            label="Toplam Ürün"
            icon={Package}
            value={report.totalProductCount ?? 0}
            hint={`Aktif: ${report.activeCount ?? 0}`}
          />
          <KpiTile label="Stok Değeri" icon={Boxes} tone="positive" value={reportAmount(report.totalStockValue)} />
          <KpiTile
            label="Satış Değeri"
            icon={Tag}
            tone="info"
            value={reportAmount(report.totalSaleValue)}
            hint={`Potansiyel Kar: ${reportAmount(report.potentialProfit)}`}
          />
          <KpiTile
            label="Düşük Stok"
            icon={TriangleAlert}
            tone="negative"
            value={report.lowStockCount ?? 0}
            hint={`Tükenen: ${report.outOfStockCount ?? 0}`}
          />
        </Cards>
        <div className="grid items-start gap-4 cw-lg:grid-cols-2">
          <LowStockPanel products={report.lowStockProducts ?? []} />
          <CategoryPanel categories={report.categoryBreakdown ?? []} />
        </div>
        <ValuablePanel products={report.topValueProducts ?? []} />
      </>
    )}
  </ReportView>
)

/**
 * Stock of zero or below is red, and anything above is orange: 0 and -2 are red, 3 is orange even
 * if the minimum is 10. The list is shown as delivered, and minStockLevel is only printed, not
 * compared here.
 */
const LowStockPanel = ({ products }: { products: LowStock }) => (
  <Panel
    title={
      <span className="flex items-center gap-2">
        <TriangleAlert size={18} aria-hidden className="text-red-ink" /> Düşük Stoklu Ürünler
      </span>
    }
    empty={products.length === 0 && 'Düşük stoklu ürün yok'}
  >
    <ul className="max-h-96 space-y-2 overflow-y-auto">
      {products.map(({ id, name, categoryName, barcode, currentStock, unit, minStockLevel }) => (
        <li key={id} className="flex items-center gap-3 rounded-md bg-red-soft px-3 py-2">
          <span className="min-w-0 flex-1 wrap-anywhere">
            <span className="font-medium">{name}</span>
            <span className="block text-muted text-sm">
              {categoryName} {barcode && `• ${barcode}`}
            </span>
          </span>
          <span className="text-right tabular-nums">
            <span className={`font-bold ${currentStock <= 0 ? 'text-red-ink' : 'text-orange-ink'}`}>
              {formatStock(currentStock, unit ?? '')}
            </span>
            <span className="block text-muted text-sm">Min: {formatStock(minStockLevel)}</span>
          </span>
        </li>
      ))}
    </ul>
  </Panel>
)

function CategoryPanel({ categories }: { categories: Categories }) {
  // The highest value is searched for, so the categories may come in any order. With values of 800
  // and 200 the bars are 100 and 25 percent. If the highest value is 0, the 1 takes its place,
  // because 0 / 0 would give NaN. An empty list yields -Infinity, which does no harm since there
  // is no row to draw a bar for.
  const most = Math.max(...categories.map(({ value }) => finiteOrZero(value))) || 1
  return (
    <Panel title="Kategori Bazlı Stok" empty={categories.length === 0 && NO_DATA}>
      <ul className="space-y-3">
        {categories.map(({ categoryId, name, count, value }) => (
          <li key={categoryId}>
            <p className="flex flex-wrap justify-between gap-x-3">
              <span>{name}</span>
              <span className="tabular-nums">
                <span className="text-faint text-sm">{count} ürün</span> {reportAmount(value)}
              </span>
            </p>
            <ShareBar percent={barPercent(value, most)} />
          </li>
        ))}
      </ul>
    </Panel>
  )
}

/**
 * The number column is added here because it needs the list itself. It looks up the position by
 * object identity, so the table must hand the cells the same objects that it got as rows; copies
 * would all be numbered 0.
 */
const ValuablePanel = ({ products }: { products: Valuable }) => (
  <Panel title="En Değerli Stok Kalemleri" empty={products.length === 0 && NO_DATA}>
    <DataTable
      label="En Değerli Stok Kalemleri"
      rows={products}
      columns={[{ header: '#', cell: product => products.indexOf(product) + 1 }, ...COLUMNS]}
    />
  </Panel>
)

/**
 * The columns that depend on the product alone. ValuablePanel puts the number column in front of
 * them.
 */
const COLUMNS: Column<Valuable[number]>[] = [
  { header: 'Ürün', isMain: true, cell: ({ name }) => name },
  { header: 'Stok', className: 'money', cell: ({ currentStock }) => formatStock(currentStock) },
  {
    header: 'Alış Fiyatı',
    from: 'lg',
    className: 'money',
    cell: ({ purchasePrice }) => reportAmount(purchasePrice),
  },
  { header: 'Satış Fiyatı', from: 'lg', className: 'money', cell: ({ salePrice }) => reportAmount(salePrice) },
  {
    header: 'Stok Değeri',
    className: 'money',
    // The value at hand and the possible sale value are separate fields of the report; neither is
    // multiplied out here from stock and price.
    cell: ({ stockValue }) => <strong>{reportAmount(stockValue)}</strong>,
  },
  {
    header: 'Satış Değeri',
    className: 'money',
    cell: ({ potentialSaleValue }) => <span className="text-green-ink">{reportAmount(potentialSaleValue)}</span>,
  },
]
