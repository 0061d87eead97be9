/*
 * Adds up the amount, paid and remaining fields of the given payments and shows one card for each
 * field, with a line for each currency.
 */
import type { ListedPayment } from '@/services/api/consulting'
import { groupBy } from '@/utils/lists'
import { formatMoney, sumMoney } from '@/utils/money'

/**
 * The literal types from "as const" let row[field] be typed as one of these three fields.
 */
const CARDS = [
  { label: 'Sayfa Toplamı', field: 'amount', tone: '' },
  { label: 'Tahsil Edilen', field: 'paidAmount', tone: 'text-green-ink' },
  { label: 'Kalan', field: 'remainingAmount', tone: 'text-orange-ink' },
] as const

/** Totals of the rows on this page, one for each currency. */
export function PageTotals({ payments }: { payments: readonly ListedPayment[] }) {
  // Sums of different currencies must not be mixed, hence the groups. A payment without a currency
  // counts as TRY. With no payments there are no groups, and the cards show only their labels.
  const currencies = [...groupBy(payments, ({ currency }) => currency || 'TRY')]
  return (
    <dl className="mb-4 grid gap-4 cw-sm:grid-cols-3">
      {CARDS.map(({ label, field, tone }) => (
        <div key={label} className="rounded-lg border border-line bg-surface p-4">
          <dt className="text-faint text-sm">{label}</dt>
          {currencies.map(([currency, rows]) => (
            <dd key={currency} className={`font-bold text-xl tabular-nums ${tone}`}>
              {formatMoney(sumMoney(rows.map(row => row[field])), { unit: currency })}
            </dd>
          ))}
        </div>
      ))}
    </dl>
  )
}
