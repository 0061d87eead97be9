/*
 * Sums up the current selection as one line that unfolds to a table for each supplier. All figures
 * are recomputed from the comparison and the selection at each render, so they follow clicks and
 * typed quantities before anything is saved.
 */
import { Numbered } from '@/features/documentParts/documentTable'
import type { QuoteComparison } from '@/services/api/quoteRequests'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { type Selection, summarizeSelection } from './selection'

interface OfferSelectionSummaryProps {
  comparison: QuoteComparison
  selection: Selection
}

/** Totals of the selected offers, folded to one line. */
export function OfferSelectionSummary({ comparison, selection }: OfferSelectionSummaryProps) {
  // An empty quantity counts as the requested one. The average is weighted by quantity: 10 pieces
  // at 5 and 30 at 7 give a total of 260 and an average of 260 / 40 = 6.5, not 6.
  const { groups, count, total, averagePrice } = summarizeSelection(comparison, selection)
  // Also the case if offers are selected but all their quantities are 0.
  if (count === 0) return null
  return (
    <details className="mt-4 rounded-lg border border-line px-4 py-3">
      <summary className="font-medium">
        📦 Seçim Özeti ({count} kalem, {groups.length} tedarikçi){' '}
        <strong className="float-right tabular-nums">{formatMoney(total)}</strong>
      </summary>
      <p className="my-3 flex flex-wrap gap-x-8 tabular-nums">
        <span>Toplam Tutar: {formatMoney(total)}</span>
        <span>Ortalama B.Fiyat: {formatMoney(averagePrice)}</span>
      </p>
      {groups.map(({ supplierName, subtotal, lines }) => (
        <section key={supplierName} className="mt-4">
          <h4 className="mb-2 flex justify-between gap-4 font-medium">
            {supplierName} <span className="tabular-nums">{formatMoney(subtotal)}</span>
          </h4>
          <DataTable label={supplierName} rows={lines} rowKey={({ lineId }) => lineId} columns={columnsOf(lines)} />
        </section>
      ))}
    </details>
  )
}

/**
 * Derived from the function's result, because `selection` doesn't export the type of its lines.
 */
type Line = ReturnType<typeof summarizeSelection>['groups'][number]['lines'][number]

/**
 * Takes the lines in order to number them from 1. `indexOf` compares by identity, so the table's
 * rows must be these same objects, not copies.
 */
const columnsOf = (lines: readonly Line[]): Column<Line>[] => [
  { header: 'Ürün', cell: line => <Numbered no={lines.indexOf(line) + 1}>{line.productName}</Numbered> },
  {
    header: 'Miktar',
    className: 'money',
    cell: ({ quantity, unit }) => `${formatNumber(quantity, [0, 3])} ${unit}`,
  },
  { header: 'B.Fiyat', className: 'money', cell: ({ unitPrice }) => formatMoney(unitPrice) },
  { header: 'Toplam', className: 'money', cell: ({ total }) => formatMoney(total) },
  { header: 'Teslimat', from: 'sm', cell: ({ deliveryDays }) => (deliveryDays > 0 ? `${deliveryDays} gün` : '-') },
]
