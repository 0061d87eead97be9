import { useQuery } from '@tanstack/react-query'
import type { PaymentChoice } from '@/features/payments/usePaymentChoice'
import { activeCashRegistersQuery, type BankAccount, type CashRegister } from '@/services/api/moneyHolders'
import { MONEY_METHODS, type MoneyMethod, PaymentMethod } from '@/services/enums/payments'
import { SelectInput } from '@/ui/SelectInput'

const SHORT_NAMES = {
  [PaymentMethod.Cash]: 'Nakit',
  [PaymentMethod.CreditCard]: 'Kredi',
  [PaymentMethod.DebitCard]: 'Banka',
  [PaymentMethod.BankTransfer]: 'Havale',
} satisfies Record<MoneyMethod, string>

interface PaymentAreaProps {
  value: PaymentChoice
  onChange: (value: PaymentChoice) => void
  /** Like the accounts, undefined until they are loaded. */
  registers?: readonly CashRegister[]
  accounts?: readonly BankAccount[]
}

export function PaymentArea({ value, onChange, registers = [], accounts = [] }: PaymentAreaProps) {
  const isCash = value.method === PaymentMethod.Cash
  // Nearly every business has cash registers: without room for their field, their late answer would move the cart.
  const { isLoading } = useQuery(activeCashRegistersQuery())
  return (
    <fieldset className="space-y-2">
      <legend className="mb-1 font-medium text-sm">Ödeme Yöntemi</legend>
      <div className="grid grid-cols-4 gap-2">
        {MONEY_METHODS.map(method => (
          <button
            key={method}
            type="button"
            aria-pressed={method === value.method}
            className={`min-h-11 rounded-md border ${
              method === value.method
                ? 'border-accent bg-accent-soft text-accent-ink'
                : 'border-line-strong bg-surface hover:bg-sunken'
            }`}
            onClick={() => onChange({ ...value, method })}
          >
            {SHORT_NAMES[method]}
          </button>
        ))}
      </div>
      {isCash && (isLoading || registers.length > 0) && (
        <SelectInput
          aria-label="Kasa"
          className="min-h-11"
          placeholder="Varsayılan Kasa"
          options={registers.map(({ id, name }) => ({ value: id, label: name }))}
          value={value.cashRegisterId}
          onChange={event => onChange({ ...value, cashRegisterId: event.target.value })}
        />
      )}
      {!isCash && accounts.length > 0 && (
        <SelectInput
          aria-label="Banka hesabı"
          className="min-h-11"
          placeholder="Banka Hesabı Seçin"
          options={accounts.map(({ id, bankName, accountName }) => ({
            value: id,
            label: `${bankName} - ${accountName}`,
          }))}
          value={value.bankAccountId}
          onChange={event => onChange({ ...value, bankAccountId: event.target.value })}
        />
      )}
    </fieldset>
  )
}
