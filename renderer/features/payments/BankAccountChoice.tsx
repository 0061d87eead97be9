import { useQuery } from '@tanstack/react-query'
import { activeBankAccountsQuery } from '@/services/api/moneyHolders'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { withSelectedOption } from '@/utils/lists'
import { formatMoney } from '@/utils/money'

const TEXTS = { label: 'Banka Hesabı', none: 'Banka hesabı seçiniz' }

interface BankAccountChoiceProps {
  value: string
  onChange: (bankAccountId: string) => void
  /** Name of the account in a stored record. That account may be inactive by now, and so missing in the list. */
  chosenName?: string | null
  texts?: typeof TEXTS
  /** Shown behind balances in lira. */
  unit?: string
  /** False for users who may take money, but needn't know the balances. */
  showsBalance?: boolean
  required?: boolean
  disabled?: boolean
}

/** The account that takes a card payment or a transfer. None is chosen until the user picks one. */
export function BankAccountChoice({
  value,
  onChange,
  chosenName,
  texts = TEXTS,
  unit = 'TL',
  showsBalance = true,
  required,
  disabled,
}: BankAccountChoiceProps) {
  const { data: accounts = [] } = useQuery(activeBankAccountsQuery())
  const options = accounts.map(({ id, bankName, accountName, isDefault, balance, currency = 'TRY' }) => {
    const name = `${bankName} - ${accountName}${isDefault ? ' (Varsayılan)' : ''}`
    const money = formatMoney(balance, { unit: currency === 'TRY' ? unit : currency, decimals: [0, 3] })
    return { value: id, label: showsBalance ? `${name} - ${money}` : name }
  })
  return (
    <FormField label={texts.label} required={required}>
      <SelectInput
        placeholder={texts.none}
        options={chosenName ? withSelectedOption(options, value, chosenName) : options}
        value={value}
        disabled={disabled}
        onChange={event => onChange(event.target.value)}
      />
    </FormField>
  )
}
