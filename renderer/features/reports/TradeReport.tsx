/*
 * Shows the sales report and the purchases report with one shared layout. Each tab passes Trade
 * three things: its query, a function that brings the report's own field names into a common
 * shape, and a set of texts and colours. Trade reads the fields that both reports share directly
 * and gets the rest through that function. It then hands the daily amounts, the products and the
 * customers or suppliers to their panels. A change to Trade or its panels therefore affects both
 * tabs.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { FileText, Layers, Percent, ShoppingBag, ShoppingCart } from 'lucide-react'
import { formatStock } from '@/features/products/stockTexts'
import {
  type PurchasesReport,
  purchasesQuery,
  type SalesReport,
  salesQuery,
  type TradedParty,
} from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { ShareBar } from '@/ui/ShareBar'
import { formatDayShortMonth } from '@/utils/days'
import { REVERSALS_ON_SALE_DAY_NOTE } from '@/utils/incomeSummary'
import { finiteOrZero } from '@/utils/numbers'
import { barPercent, reportAmount } from './amounts'
import { Cards, NO_DATA, ReportView } from './ReportView'
import type { ReportPeriodFilter } from './reportPeriodFilter'

/** Sales and purchases share one report, each with its own texts and colour. */
const SALES = {
  note: REVERSALS_ON_SALE_DAY_NOTE,
  total: 'Toplam Satış',
  icon: ShoppingCart,
  tone: 'positive',
  ink: 'text-green-ink',
  bar: 'bg-green',
  days: 'Günlük Satışlar',
  products: 'En Çok Satan Ürünler',
  parties: 'En Çok Alışveriş Yapan Müşteriler',
  party: 'Müşteri',
} as const

/**
 * Has the same keys as SALES, since the shared components read them without knowing which set they
 * have. With no note, the paragraph above the tiles is left out. The colours are complete class
 * names because Tailwind finds classes by scanning the source text.
 */
const PURCHASES = {
  note: undefined,
  total: 'Toplam Alış',
  icon: ShoppingBag,
  tone: 'warning',
  ink: 'text-orange-ink',
  bar: 'bg-orange',
  days: 'Günlük Alışlar',
  products: 'En Çok Alınan Ürünler',
  parties: 'En Çok Alım Yapılan Tedarikçiler',
  party: 'Tedarikçi',
} as const

type Words = typeof SALES | typeof PURCHASES

/**
 * Its return type is also the shape that TradeProps demands of every parts function, so a field
 * added here must be added to purchasesParts as well. The lists default to [], which lets the
 * panels read their length without a check.
 */
const salesParts = (report: SalesReport) => ({
  amount: report.totalSalesAmount,
  days: report.dailySales ?? [],
  parties: report.topCustomers ?? [],
})

/**
 * Suppliers take the place of customers under the same key, parties.
 */
const purchasesParts = (report: PurchasesReport) => ({
  amount: report.totalPurchaseAmount,
  days: report.dailyPurchases ?? [],
  parties: report.topSuppliers ?? [],
})

export const SalesReportTab = ({ dateRange, branchFilter }: ReportPeriodFilter) => (
  <Trade query={useQuery(salesQuery(dateRange, branchFilter))} parts={salesParts} words={SALES} />
)

export const PurchasesReportTab = ({ dateRange, branchFilter }: ReportPeriodFilter) => (
  <Trade query={useQuery(purchasesQuery(dateRange, branchFilter))} parts={purchasesParts} words={PURCHASES} />
)

/**
 * The type parameter ties the query to the parts function, so that both deal with the same kind of
 * report.
 */
interface TradeProps<Report> {
  query: UseQueryResult<Report>
  parts: (report: Report) => ReturnType<typeof salesParts>
  words: Words
}

/**
 * VAT, the two document counts and the top products have the same names in both reports and are
 * read from the report itself. In the table of parties the key is the customer's id, else the
 * supplier's, and the row's index if there is neither.
 */
const Trade = <Report extends SalesReport | PurchasesReport>({ query, parts, words }: TradeProps<Report>) => (
  <ReportView query={query}>
    {report => {
      const { amount, days, parties } = parts(report)
      return (
        <>
          {words.note && <p className="text-faint text-sm">{words.note}</p>}
          <Cards>
            <KpiTile label={words.total} icon={words.icon} tone={words.tone} value={reportAmount(amount)} />
            <KpiTile label="KDV" icon={Percent} value={reportAmount(report.totalVat)} />
            <KpiTile label="Fatura Sayısı" icon={FileText} tone="info" value={report.invoiceCount ?? 0} />
            <KpiTile label="Stok Fişi Sayısı" icon={Layers} tone="special" value={report.stockDocumentCount ?? 0} />
          </Cards>
          <div className="grid items-start gap-4 cw-lg:grid-cols-2">
            <Days words={words} days={days} />
            <Products words={words} products={report.topProducts ?? []} />
          </div>
          <Panel title={words.parties} empty={parties.length === 0 && NO_DATA}>
            <DataTable
              label={words.parties}
              rows={parties}
              rowKey={(party, index) => party.customerId ?? party.supplierId ?? index}
              columns={partyColumns(words, parties)}
            />
          </Panel>
        </>
      )
    }}
  </ReportView>
)

function Days({ words, days }: { words: Words; days: ReturnType<typeof salesParts>['days'] }) {
  // The longest bar belongs to the highest day, wherever it stands in the list. Amounts of 500,
  // 250 and -100 give bars of 100, 50 and 0 percent, while the text beside the last one still
  // shows the negative amount. The 1 replaces a highest amount of 0 to avoid dividing by zero.
  const most = Math.max(...days.map(({ amount }) => finiteOrZero(amount))) || 1
  return (
    <Panel title={words.days} empty={days.length === 0 && NO_DATA}>
      <ul className="max-h-96 space-y-2 overflow-y-auto">
        {days.map(({ date, amount }) => (
          <li key={date} className="flex items-center gap-3">
            <span className="w-14 shrink-0 text-muted text-sm">{formatDayShortMonth(date)}</span>
            <span className="flex-1">
              <ShareBar percent={barPercent(amount, most)} tone={words.bar} />
            </span>
            <span className="w-28 shrink-0 text-right tabular-nums">{reportAmount(amount)}</span>
          </li>
        ))}
      </ul>
    </Panel>
  )
}

/**
 * The rank is simply the position in the delivered list; nothing is sorted here. Unlike the days,
 * the products have no bars, so the order does not affect any length.
 */
const Products = ({ words, products }: { words: Words; products: NonNullable<SalesReport['topProducts']> }) => (
  <Panel title={words.products} empty={products.length === 0 && NO_DATA}>
    <ol className="space-y-3">
      {products.map(({ productId, name, quantity, amount }, index) => (
        <li key={productId} className="flex items-center gap-3">
          <span className="w-8 shrink-0 font-bold text-2xl text-faint tabular-nums">{index + 1}</span>
          <span className="min-w-0 flex-1 wrap-anywhere">
            {name}
            <span className="block text-faint text-sm">{formatStock(quantity, 'adet')}</span>
          </span>
          <span className={`tabular-nums ${words.ink}`}>{reportAmount(amount)}</span>
        </li>
      ))}
    </ol>
  </Panel>
)

/**
 * A function rather than a constant, because the heading and the colour depend on the kind of
 * report and the number on the list. The number is found by object identity, so parties must be
 * the same array that the table gets as its rows.
 */
const partyColumns = (words: Words, parties: readonly TradedParty[]): Column<TradedParty>[] => [
  { header: '#', cell: party => parties.indexOf(party) + 1 },
  { header: words.party, isMain: true, cell: ({ name }) => name || '-' },
  { header: 'İşlem Sayısı', className: 'money', cell: ({ count }) => count },
  {
    header: 'Toplam Tutar',
    className: 'money',
    cell: ({ amount }) => <span className={words.ink}>{reportAmount(amount)}</span>,
  },
]
