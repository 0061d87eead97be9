import { type ComponentProps, useState } from 'react'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'

interface WholeNumberInputProps
  extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'onBlur' | 'type'>,
    InputLook {
  value: number
  /** What an empty field counts as; it shows once the field is left. */
  whenEmpty?: number
  onValueChange: (value: number) => void
}

/** Counts the whole number with which the typed text begins: 12 for "12.9". */
export function WholeNumberInput({ value, whenEmpty = 0, onValueChange, ...rest }: WholeNumberInputProps) {
  const [typed, setTyped] = useState<string | null>(null)
  return (
    <TextInput
      type="number"
      value={typed ?? value}
      onChange={({ target }) => {
        setTyped(target.value)
        const number = target.value === '' ? whenEmpty : Number.parseInt(target.value, 10)
        if (!Number.isNaN(number)) onValueChange(number)
      }}
      onBlur={() => setTyped(null)}
      {...rest}
    />
  )
}
