import { type ComponentProps, useState } from 'react'
import { roundTo } from '@/utils/numbers'
import { formatDecimalInput, parseDecimalInput, typeAmount } from '@/utils/typedAmounts'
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
  /** For forms that refuse an amount below 0 aloud. Elsewhere a typed minus is dropped, and "-3" counts 3. */
  keepsMinus?: boolean
}

/** A field for amounts and quantities that takes "1.234,50" and "1,234.50" alike. */
export function MoneyInput({
  value,
  onValueChange,
  emptyWhenZero = false,
  decimals = 2,
  keepsMinus = false,
  autoComplete = 'off',
  ...rest
}: MoneyInputProps) {
  const parse = (text: string) => {
    const amount = parseDecimalInput(text, decimals)
    return amount && text.startsWith('-') ? -amount : amount
  }
  const ownText = emptyWhenZero && !value ? '' : formatDecimalInput(value, decimals)
  const [typed, setTyped] = useState({ keys: ownText, text: ownText })
  // What was typed stays as long as it says the same as the value: "12," on the way to "12,5".
  const isCurrent = (parse(typed.text) ?? 0) === roundTo(value ?? 0, decimals)
  const shown = isCurrent ? typed : { keys: ownText, text: ownText }
  return (
    <TextInput
      inputMode="decimal"
      autoComplete={autoComplete}
      value={shown.text}
      onChange={event => {
        const { keys, text } = typeAmount(shown, event.target.value, decimals)
        const next = { keys, text: keepsMinus && /^\s*-/.test(keys) ? `-${text}` : text }
        setTyped(next)
        onValueChange(parse(next.text))
      }}
      {...rest}
    />
  )
}
