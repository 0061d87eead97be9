/*
 * Draws the table of expected receivables, in which an account takes three lines: delivered,
 * cancelled and open orders. The accounts are flattened into lines first, and the columns are
 * built from the optional totals on each render, so one definition holds both the cells and the
 * total of a column. A line carries its own count and amount, but also its whole account, from
 * which the cells read names, commission and net amount.
 */
import type { PlatformReceivable, ReceivableTotals } from '@/services/api/courierReports'
import { HIDDEN_FROM } from '@/ui/containerWidth'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatTlAmount } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { formatDeduction } from '../lira'
import { CommissionSources } from './CommissionSources'

interface Line {
  key: string
  kind: 'receivable' | 'cancelled' | 'pending'
  of: PlatformReceivable
  count?: number
  amount?: number
}

/**
 * `satisfies` makes the compiler demand a label for each kind, so a new kind can't be added to
 * `Line` without one.
 */
const KINDS = {
  receivable: 'Teslim edilen (alacak)',
  cancelled: 'İptal / iade (alacağa dahil değil)',
  pending: 'Devam eden (alacağa dahil değil)',
} satisfies Record<Line['kind'], string>

/**
 * Lines of one account: the delivered orders, which the platform owes for, then the cancelled and open ones, which it
 * doesn't.
 */
const linesOf = (of: PlatformReceivable): Line[] => {
  // The three lines of an account share platform and connection, so the kind has to be in the key.
  // Keys stay distinct as long as a platform has at most one account without a connection id.
  const line = (kind: Line['kind'], count?: number, amount?: number) => ({
    key: `${of.platform}-${of.connectionId ?? 'none'}-${kind}`,
    kind,
    of,
    count,
    amount,
  })
  return [
    line('receivable', of.deliveredOrderCount, of.gross),
    line('cancelled', of.cancelledOrderCount, of.cancelledAmount),
    line('pending', of.pendingOrderCount, of.pendingAmount),
  ]
}

interface ReceivableTableProps {
  receivables: readonly PlatformReceivable[]
  totals?: ReceivableTotals | null
}

export const ReceivableTable = ({ receivables, totals }: ReceivableTableProps) => (
  <DataTable
    label="Beklenen alacak"
    rows={receivables.flatMap(linesOf)}
    columns={columnsFor(totals)}
    rowKey={({ key }) => key}
    rowClass={({ kind }) => (kind === 'receivable' ? '' : 'bg-sunken text-muted')}
  />
)

/**
 * Commission and net amount belong to the account as a whole, so they appear on its delivered line
 * alone. Repeating them on the other two would look like three debts.
 */
const whenOwed = (line: Line, text: string) => (line.kind === 'receivable' ? text : '—')

/**
 * Without totals, each `total` is undefined. The total of the order column counts delivered orders
 * only: lines of 10, 2 and 1 orders give 10, not 13.
 */
const columnsFor = (totals?: ReceivableTotals | null): Column<Line>[] => [
  {
    header: 'Platform / Bağlantı',
    // Names the account on its first line only. The kind is repeated here for narrow tables, since
    // the column "Kalem" only starts at `md`.
    cell: ({ kind, of }) => (
      <>
        {kind === 'receivable' && (
          <>
            <span className="block font-semibold">{of.connectionName}</span>
            <span className="block text-faint text-sm">{of.platformName}</span>
            <CommissionSources counts={of} rate={of.fallbackCommissionRate} />
          </>
        )}
        <span className={`block text-sm ${HIDDEN_FROM.md}`}>{KINDS[kind]}</span>
      </>
    ),
    total: totals ? 'Toplam' : undefined,
  },
  { header: 'Kalem', from: 'md', hasNote: false, cell: ({ kind }) => KINDS[kind] },
  {
    header: 'Sipariş',
    from: 'sm',
    className: 'money',
    cell: ({ count }) => formatNumber(count),
    total: totals ? formatNumber(totals.deliveredOrderCount) : undefined,
  },
  {
    header: 'Brüt',
    className: 'money',
    cell: ({ amount }) => formatTlAmount(amount),
    total: totals ? formatTlAmount(totals.gross) : undefined,
  },
  {
    header: 'Komisyon',
    className: 'money [td&]:text-red-ink',
    cell: line => whenOwed(line, formatDeduction(line.of.commission)),
    total: totals ? formatDeduction(totals.commission) : undefined,
  },
  {
    header: 'Net alacak',
    className: 'money [td&]:font-semibold [td&]:text-green-ink',
    cell: line => whenOwed(line, formatTlAmount(line.of.netReceivable)),
    total: totals ? formatTlAmount(totals.netReceivable) : undefined,
  },
]
