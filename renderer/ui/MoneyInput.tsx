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
  allowsMinus?: boolean
}

/** A field for amounts and quantities that takes "1.500", "1.500,00" and "1,500.00" alike. */
export function MoneyInput({
  value,
  onValueChange,
  emptyWhenZero = false,
  decimals = 2,
  allowsMinus = false,
  autoComplete = 'off',
  ...rest
}: MoneyInputProps) {
  const ownText = emptyWhenZero && !value ? '' : formatDecimalInput(value, decimals)
  const own = { ...shownAmount(ownText.replace('-', '')), minus: ownText.startsWith('-') ? '-' : '' }
  const [typed, setTyped] = useState(own)
  const read = ({ minus, text }: typeof own) => {
    const amount = parseDecimalInput(text, decimals)
    return minus && amount ? -amount : amount
  }
  // What was typed stays as long as it says the same as the value: "12," on the way to "12,5".
  const isCurrent = (read(typed) ?? 0) === roundTo(value ?? 0, decimals)
  const shown = isCurrent ? typed : own
  return (
    <TextInput
      inputMode="decimal"
      autoComplete={autoComplete}
      value={shown.minus + shown.text}
      onChange={({ target }) => {
        const minus = allowsMinus && target.value.startsWith('-') ? '-' : ''
        const next = { ...typeAmount(shown, target.value.replace('-', ''), decimals), minus }
        setTyped(next)
        onValueChange(read(next))
      }}
      {...rest}
    />
  )
}
