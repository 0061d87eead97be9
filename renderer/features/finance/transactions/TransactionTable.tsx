/*
 * Lists income and expense transactions in a table whose columns are fixed at module level. The
 * type of a row decides its badge, colour and sign. The category and register columns disappear in
 * narrow containers, and the description cell then shows their content, so the two places must use
 * the same width steps.
 */
import type { IncomeExpenseTransaction } from '@/services/api/transactions'
import { TransactionType } from '@/services/enums/salon'
import { HIDDEN_FROM } from '@/ui/containerWidth'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'

/**
 * Any type other than income counts as an expense in the badge, the colour and the sign.
 */
const isIncome = ({ type }: IncomeExpenseTransaction) => type === TransactionType.Income

/**
 * The cells can name holderChip and describe before their definitions because function
 * declarations are hoisted. The "from" widths of category (md) and register (sm) must match the
 * HIDDEN_FROM classes in describe, or a badge would show twice or not at all.
 */
const COLUMNS: Column<IncomeExpenseTransaction>[] = [
  {
    header: 'Tarih',
    className: 'whitespace-nowrap',
    cell: ({ transactionDate }) => formatTime(transactionDate, 'd MMM yyyy'),
  },
  {
    header: 'Tür',
    cell: row => <ToneBadge tone={isIncome(row) ? 'green' : 'red'}>{isIncome(row) ? 'Gelir' : 'Gider'}</ToneBadge>,
  },
  { header: 'Kategori', from: 'md', hasNote: false, cell: ({ categoryName }) => categoryName || '-' },
  { header: 'Kasa/Banka', from: 'sm', hasNote: false, cell: holderChip },
  { header: 'Açıklama', cell: describe },
  {
    header: 'Tutar',
    className: 'money',
    // The sign comes from the type and not from the amount: an expense with amount 50 shows "-"
    // before the formatted 50.
    cell: row => (
      <span className={`font-medium ${isIncome(row) ? 'text-green-ink' : 'text-red-ink'}`}>
        {isIncome(row) ? '+' : '-'}
        {formatMoney(row.amount, { place: 'before', decimals: [0, 3] })}
      </span>
    ),
  },
]

/**
 * The register wins if a row names both a register and an account; a row with neither gets "-".
 * Both the column and the description cell use it.
 */
function holderChip({ cashRegisterName, bankAccountName }: IncomeExpenseTransaction) {
  if (cashRegisterName) return <ToneBadge tone="indigo">💵 {cashRegisterName}</ToneBadge>
  return bankAccountName ? <ToneBadge tone="blue">🏦 {bankAccountName}</ToneBadge> : '-'
}

/** In a narrow table, the badges of the hidden columns stand under the description. */
function describe(row: IncomeExpenseTransaction) {
  const { description, categoryName } = row
  return (
    <>
      {description || '-'}
      <div className="flex flex-wrap gap-1">
        {categoryName && (
          <ToneBadge tone="gray" className={HIDDEN_FROM.md}>
            {categoryName}
          </ToneBadge>
        )}
        <span className={HIDDEN_FROM.sm}>{holderChip(row)}</span>
      </div>
    </>
  )
}

export const TransactionTable = ({ rows }: { rows: readonly IncomeExpenseTransaction[] }) => (
  <DataTable label="İşlemler" rows={rows} columns={COLUMNS} />
)
