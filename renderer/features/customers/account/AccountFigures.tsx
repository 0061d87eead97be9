/*
 * Turns an account summary into four figures, the first of which signals debt by sign and colour.
 * The stored balance is positive when the customer owes, so it is negated for display.
 */
import type { CustomerAccountSummary } from '@/services/api/customerAccounts'
import { FigureCard } from '@/ui/FigureCard'
import { toTrDateString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'

export function AccountFigures({ summary }: { summary: CustomerAccountSummary }) {
  const { balance, isOverDebtLimit } = summary
  // A balance of 250 shows as -250 in red text; zero or a credit is green.
  const owes = balance > 0
  // Applies only while something is owed: amber within the limit, red beyond it.
  const debtTone = isOverDebtLimit ? 'red' : 'amber'
  return (
    <div className="grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
      <FigureCard
        label="Mevcut Bakiye"
        // The balance from the customer's point of view: a debt is negative.
        value={<span className={owes ? 'text-red-ink' : 'text-green-ink'}>{formatMoney(-balance)}</span>}
        tone={owes ? debtTone : 'green'}
        isTinted
        note={isOverDebtLimit && 'Limit Aşımı!'}
      />
      <FigureCard label="Toplam Borç" value={formatMoney(summary.totalCharges)} />
      <FigureCard label="Toplam Ödeme" value={formatMoney(summary.totalPayments)} />
      <FigureCard label="Son İşlem" value={toTrDateString(summary.lastTransactionDate)} />
    </div>
  )
}
