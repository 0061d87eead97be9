import { Banknote, CreditCard, Landmark, Trash2, WalletCards } from 'lucide-react'
import { PAYMENT_METHODS, PaymentMethod } from '@/services/enums/payments'
import { IconButton } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { MoneyHolderChoice } from './MoneyHolderChoice'
import { type PaymentRow, withMethod } from './paymentRows'

const ICONS = new Map([
  [PaymentMethod.Cash, Banknote],
  [PaymentMethod.CreditCard, CreditCard],
  [PaymentMethod.DebitCard, WalletCards],
  [PaymentMethod.BankTransfer, Landmark],
])
const METHOD_OPTIONS = Array.from(ICONS.keys(), method => ({
  value: String(method),
  label: PAYMENT_METHODS[method].label,
}))

interface PaymentRowFieldsProps {
  row: PaymentRow
  onChange: (row: PaymentRow) => void
  /** Undefined while there is only one row. */
  onRemove?: () => void
}

export function PaymentRowFields({ row, onChange, onRemove }: PaymentRowFieldsProps) {
  const change = (changed: Partial<PaymentRow>) => onChange({ ...row, ...changed })
  const Icon = ICONS.get(row.method) ?? Banknote
  return (
    <li className="space-y-3 rounded-md bg-sunken p-3">
      <div className="flex items-end gap-3">
        <FormField label="Yöntem" className="min-w-0 flex-1">
          <div className="relative">
            <Icon size={16} aria-hidden className="absolute top-3 left-3 text-faint" />
            <SelectInput
              className="pl-9"
              options={METHOD_OPTIONS}
              value={row.method}
              onChange={event => onChange(withMethod(row, Number(event.target.value)))}
            />
          </div>
        </FormField>
        <FormField label="Tutar (TL)" className="min-w-0 flex-1">
          <MoneyInput
            data-first-field
            placeholder="0,00"
            value={row.amount}
            onValueChange={amount => change({ amount })}
          />
        </FormField>
        {onRemove && <IconButton icon={Trash2} label="Ödemeyi kaldır" className="mb-1" onClick={onRemove} />}
      </div>
      {row.method === PaymentMethod.BankTransfer && (
        <FormField label="Dekont No (opsiyonel)">
          <TextInput
            placeholder="Dekont numarası"
            value={row.reference}
            onChange={event => change({ reference: event.target.value })}
          />
        </FormField>
      )}
      <MoneyHolderChoice
        isCash={row.method === PaymentMethod.Cash}
        needsAccount={Boolean(row.amount)}
        value={row}
        onChange={change}
      />
    </li>
  )
}
