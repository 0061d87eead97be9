import { type ComponentProps, useState } from 'react'
import { roundTo } from '@/utils/numbers'
import { formatDecimalInput, parseDecimalInput, shownAmount, typeAmount } from '@/utils/typedAmounts'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'

interface MoneyInputProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'type'>, InputLook {
  value: number | null | undefined
  /** Gets null for an empty or unreadable text. */
  onValueChange: (value: number | null) => void
  /** For fields in which 0 means "nothing entered yet". */
  emptyWhenZero?: boolean
  /** Two unless given: foreign prices take four, pieces none. */
  decimals?: number
}

/** A field for amounts and quantities that takes "1.500", "1.500,00" and "1,500.00" alike. */
export function MoneyInput({
  value,
  onValueChange,
  emptyWhenZero = false,
  decimals = 2,
  autoComplete = 'off',
  ...rest
}: MoneyInputProps) {
  const ownText = emptyWhenZero && !value ? '' : formatDecimalInput(value, decimals)
  const [typed, setTyped] = useState(() => shownAmount(ownText))
  // What was typed stays as long as it says the same as the value: "12," on the way to "12,5".
  const isCurrent = (parseDecimalInput(typed.text, decimals) ?? 0) === roundTo(value ?? 0, decimals)
  const shown = isCurrent ? typed : shownAmount(ownText)
  return (
    <TextInput
      inputMode="decimal"
      autoComplete={autoComplete}
      value={shown.text}
      onChange={event => {
        const next = typeAmount(shown, event.target.value, decimals)
        setTyped(next)
        onValueChange(parseDecimalInput(next.text, decimals))
      }}
      {...rest}
    />
  )
}
