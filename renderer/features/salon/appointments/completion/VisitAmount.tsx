import type { Customer } from '@/services/api/customers'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { formatTl } from '@/utils/money'
import { CustomerBalance } from '../CustomerBalance'
import { amountNote, type VisitBill } from './completion'

interface VisitAmountProps {
  customer: Customer | undefined
  bill: VisitBill
  value: number | null
  onValueChange: (amount: number | null) => void
}

/** The field for the amount paid, beside the price and the customer's prepaid amount or debt. */
export const VisitAmount = ({ customer, bill, ...amount }: VisitAmountProps) => (
  <>
    <div className="flex flex-wrap items-end gap-4">
      <FormField label="Toplam Tutar" required className="flex-1">
        <MoneyInput data-first-field placeholder="0,00" {...amount} />
      </FormField>
      <div className="text-right tabular-nums">
        <strong className="text-2xl">{formatTl(amount.value)}</strong>
        <p className="flex flex-wrap justify-end gap-x-4 text-sm">
          <span>Hizmetler: {formatTl(bill.price)}</span>
          <CustomerBalance customer={customer} />
        </p>
      </div>
    </div>
    {/* An empty note keeps its line: otherwise the buttons would move while the user types. */}
    <p className="mt-2 min-h-lh text-muted text-sm">{amountNote(amount.value, bill)}</p>
  </>
)
