import { useQuery } from '@tanstack/react-query'
import { activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { FoldedSelect } from '@/ui/FoldedSelect'
import { formatMoney } from '@/utils/money'

const TEXTS = {
  title: 'Kasa Seçimi',
  /** While folded and nothing is chosen. */
  folded: 'Varsayılan: Ana Kasa',
  none: 'Varsayılan (Ana Kasa)',
}

interface CashRegisterChoiceProps {
  /** Empty for the default register. */
  value: string
  onChange: (cashRegisterId: string) => void
  texts?: typeof TEXTS
  unit?: string
  disabled?: boolean
}

/** Where cash goes. */
export function CashRegisterChoice({ value, onChange, texts = TEXTS, unit = 'TL', disabled }: CashRegisterChoiceProps) {
  const { data: registers = [] } = useQuery(activeCashRegistersQuery())
  return (
    <FoldedSelect
      title={texts.title}
      label="Kasa"
      defaultName={texts.folded}
      defaultLabel={texts.none}
      options={registers.map(({ id, name, isDefault, balance }) => ({
        value: id,
        name,
        label: `${name}${isDefault ? ' (Varsayılan)' : ''} - ${formatMoney(balance, { unit, decimals: [0, 3] })}`,
      }))}
      value={value}
      onChange={onChange}
      disabled={disabled}
    />
  )
}
