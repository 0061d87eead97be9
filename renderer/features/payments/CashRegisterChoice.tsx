import { useQuery } from '@tanstack/react-query'
import { activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { FoldedSelect } from '@/ui/FoldedSelect'
import { withSelectedOption } from '@/utils/lists'
import { formatMoney } from '@/utils/money'

const TEXTS = {
  title: 'Kasa Seçimi',
  /** Shown while the choice is folded and empty. */
  folded: 'Varsayılan: Ana Kasa',
  none: 'Varsayılan (Ana Kasa)',
}

interface CashRegisterChoiceProps {
  /** Empty for the default register. */
  value: string
  onChange: (cashRegisterId: string) => void
  /** Name of the register in a stored record. That register may be inactive by now, and so missing in the list. */
  chosenName?: string | null
  texts?: typeof TEXTS
  unit?: string
  showsBalance?: boolean
  disabled?: boolean
}

/** Chooses the register for a cash payment. */
export function CashRegisterChoice({
  value,
  onChange,
  chosenName,
  texts = TEXTS,
  unit = 'TL',
  showsBalance = true,
  disabled,
}: CashRegisterChoiceProps) {
  const { data: registers = [] } = useQuery(activeCashRegistersQuery())
  const options = registers.map(({ id, name, isDefault, balance }) => {
    const label = `${name}${isDefault ? ' (Varsayılan)' : ''}`
    const money = formatMoney(balance, { unit, decimals: [0, 3] })
    return { value: id, name, label: showsBalance ? `${label} - ${money}` : label }
  })
  return (
    <FoldedSelect
      title={texts.title}
      label="Kasa"
      defaultName={texts.folded}
      defaultLabel={texts.none}
      options={chosenName ? withSelectedOption(options, value, chosenName) : options}
      value={value}
      onChange={onChange}
      disabled={disabled}
    />
  )
}
