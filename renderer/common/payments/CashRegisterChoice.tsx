/*
 * Renders a foldable picker for the cash register, with the choice held by the parent: value comes
 * in, and a selection goes out through onChange as the register's id. The queried registers supply
 * both the options with their balances and the name that the folded line shows.
 */
import { useQuery } from '@tanstack/react-query'
import { activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { formatMoney } from '@/utils/money'

const TEXTS = {
  title: 'Kasa Seçimi',
  /** While folded and nothing is chosen. */
  folded: '(Varsayılan: Ana Kasa)',
  none: 'Varsayılan (Ana Kasa)',
}

interface CashRegisterChoiceProps {
  /** Empty for the default register. */
  value: string
  onChange: (cashRegisterId: string) => void
  /**
   * Replaces the default wording as a whole, so a caller has to give all of its texts.
   */
  texts?: typeof TEXTS
  unit?: string
}

/** Where cash goes: folded, because nearly always it is the default register. */
export function CashRegisterChoice({ value, onChange, texts = TEXTS, unit = 'TL' }: CashRegisterChoiceProps) {
  const { data: registers = [] } = useQuery(activeCashRegistersQuery())
  // Undefined for the empty value and until the list has arrived, so the folded line shows the
  // default text until then even when a register is chosen.
  const chosen = registers.find(({ id }) => id === value)
  return (
    <details className="group rounded-md border border-line px-3 py-2">
      <summary className="text-sm">
        <span className="font-medium">{texts.title}</span>{' '}
        <span className="text-faint group-open:hidden">{chosen ? `(${chosen.name})` : texts.folded}</span>
      </summary>
      <FormField label="Kasa" className="mt-3 mb-1">
        <SelectInput
          placeholder={texts.none}
          options={registers.map(({ id, name, isDefault, balance }) => ({
            value: id,
            label: `${name}${isDefault ? ' (Varsayılan)' : ''} - ${formatMoney(balance, { unit, decimals: [0, 3] })}`,
          }))}
          value={value}
          onChange={event => onChange(event.target.value)}
        />
      </FormField>
    </details>
  )
}
