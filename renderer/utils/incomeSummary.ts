import { formatDayShortMonth } from './days'
import { roundMoney, sumMoney } from './money'
import { finiteOrZero, positiveOrZero } from './numbers'

// The server deducts cancelled and refunded receipts from the income and reports their sum beside it. All screens
// explain that with these texts.

export const REVERSALS_LABEL = 'İptal/İade'
export const REVERSALS_DEDUCTED_NOTE = 'Fiş iptal/iade ve tahsilat iptalleri gelirden düşüldü (gider sayılmaz)'
export const REVERSALS_ON_REFUND_DAY_NOTE = 'İptal/iadeler iade günü gösterilir.'
export const REVERSALS_ON_SALE_DAY_NOTE = 'İptal/iade edilen fişler satış gününden düşülür.'

/** The line under an income figure, in the screen's own money format; null when nothing was reversed. */
export function reversalHint(amount: unknown, format: (amount: number) => string): string | null {
  const reversed = positiveOrZero(amount)
  return reversed > 0 ? `${REVERSALS_LABEL}: −${format(reversed)}` : null
}

interface IncomeExpenseRow {
  date?: string
  income?: number | null
  expense?: number | null
  collectionReversals?: number | null
}

export function sumIncomeExpense(rows: readonly IncomeExpenseRow[] | null | undefined) {
  const days = rows ?? []
  const income = sumMoney(days.map(day => day.income))
  const expense = sumMoney(days.map(day => day.expense))
  const collectionReversals = sumMoney(days.map(day => positiveOrZero(day.collectionReversals)))
  return { income, expense, net: roundMoney(income - expense), collectionReversals }
}

/** A chart's row for each day. */
export const dailyIncomeExpenseRows = (rows: readonly IncomeExpenseRow[]) =>
  rows.map(row => {
    const [income, expense] = [finiteOrZero(row.income), finiteOrZero(row.expense)]
    return { date: row.date, label: formatDayShortMonth(row.date), income, expense, net: income - expense }
  })

const STAFF_EXPENSE_ACTIVITY = 51
const RECEIPT_REVERSAL_ACTIVITY = 172

/** Money that went out counts negative, whatever sign the activity log holds. */
export const signedActivityAmount = (activityType: number, amount: number) =>
  activityType === STAFF_EXPENSE_ACTIVITY || activityType === RECEIPT_REVERSAL_ACTIVITY ? -Math.abs(amount) : amount
