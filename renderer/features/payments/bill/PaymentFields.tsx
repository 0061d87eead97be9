import { ArrowLeftRight, Banknote, CreditCard, type LucideIcon } from 'lucide-react'
import { MONEY_METHODS, type MoneyMethod, PAYMENT_METHODS, PaymentMethod } from '@/services/enums/payments'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { joined } from '@/utils/text'
import type { usePaymentChoice } from '../usePaymentChoice'

const ICONS = {
  [PaymentMethod.Cash]: Banknote,
  [PaymentMethod.CreditCard]: CreditCard,
  [PaymentMethod.DebitCard]: CreditCard,
  [PaymentMethod.BankTransfer]: ArrowLeftRight,
} satisfies Record<MoneyMethod, LucideIcon>

const METHODS = MONEY_METHODS.map(value => ({ value, icon: ICONS[value], label: PAYMENT_METHODS[value].label }))

const TEXTS = { method: 'Ödeme Türü', register: 'Kasa' }

interface PaymentFieldsProps {
  choice: ReturnType<typeof usePaymentChoice>
  texts?: typeof TEXTS
}

const withDefault = (name: string, isDefault: boolean) => (isDefault ? `${name} - Varsayılan` : name)

/** Fields for the method of a payment, and for its register or bank account. */
export function PaymentFields({ choice: { value, registers, accounts, choose }, texts = TEXTS }: PaymentFieldsProps) {
  return (
    <div className="space-y-3">
      <ChoiceButtons
        isLarge
        label={texts.method}
        options={METHODS}
        value={value.method}
        onChange={method => choose({ method })}
      />
      {value.method === PaymentMethod.Cash ? (
        <FormField label={texts.register}>
          <SelectInput
            className="min-h-11"
            placeholder={registers.length === 0 ? 'Kasa seçin...' : undefined}
            options={registers.map(({ id, name, code, isDefault }) => ({
              value: id,
              label: withDefault(`${name} (${code})`, isDefault),
            }))}
            value={value.cashRegisterId}
            onChange={event => choose({ cashRegisterId: event.target.value })}
          />
        </FormField>
      ) : (
        <FormField label="Banka Hesabı">
          <SelectInput
            className="min-h-11"
            placeholder={accounts.length === 0 ? 'Hesap seçin...' : undefined}
            options={accounts.map(({ id, accountName, bankName, isDefault }) => ({
              value: id,
              label: withDefault(joined(' - ', accountName, bankName), isDefault),
            }))}
            value={value.bankAccountId}
            onChange={event => choose({ bankAccountId: event.target.value })}
          />
        </FormField>
      )}
    </div>
  )
}
