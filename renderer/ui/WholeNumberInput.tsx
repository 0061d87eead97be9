import { type ComponentProps, useState } from 'react'
import { MoneyInput } from './MoneyInput'

interface WholeNumberInputProps extends Omit<ComponentProps<typeof MoneyInput>, 'value' | 'onValueChange'> {
  value: number
  /** What an empty field counts as; it shows once the field is left. */
  whenEmpty?: number
  onValueChange: (value: number) => void
}

/** Counts the whole part of what is typed: 12 for "12,9". */
export function WholeNumberInput({ value, whenEmpty = 0, onValueChange, ...rest }: WholeNumberInputProps) {
  // The caller may count something else, such as 30 for a 0 that is only on the way to 60.
  const [typed, setTyped] = useState<number | null>(null)
  return (
    <MoneyInput
      decimals={0}
      allowsMinus={rest.min === undefined}
      whenEmpty={whenEmpty}
      value={typed ?? value}
      onValueChange={number => {
        setTyped(number ?? whenEmpty)
        onValueChange(number ?? whenEmpty)
      }}
      onBlur={() => setTyped(null)}
      {...rest}
    />
  )
}
