import { type ComponentProps, useState } from 'react'
import { MoneyInput } from './MoneyInput'

interface WholeNumberInputProps extends Omit<ComponentProps<typeof MoneyInput>, 'value' | 'onValueChange'> {
  value: number
  onValueChange: (value: number) => void
}

/** Counts the whole part of what is typed: 12 for "12,9". */
export function WholeNumberInput({ value, whenEmpty = 0, onValueChange, onBlur, ...rest }: WholeNumberInputProps) {
  // While somebody types, the caller may count something else: 30 for the 0 that is on its way to 60.
  const [typed, setTyped] = useState<number | null>(null)
  return (
    <MoneyInput
      decimals={0}
      whenEmpty={whenEmpty}
      value={typed ?? value}
      onValueChange={number => {
        setTyped(number ?? whenEmpty)
        onValueChange(number ?? whenEmpty)
      }}
      onBlur={event => {
        setTyped(null)
        onBlur?.(event)
      }}
      {...rest}
    />
  )
}
