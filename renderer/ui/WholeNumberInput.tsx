/*
 * Wraps `MoneyInput` without decimals for callers that need a plain number: a null or undefined
 * value is reported as `whenEmpty`, which is 0 unless given.
 */
import type { ComponentProps } from 'react'
import { MoneyInput } from './MoneyInput'

interface WholeNumberInputProps extends Omit<ComponentProps<typeof MoneyInput>, 'value' | 'onValueChange'> {
  value: number
  onValueChange: (value: number) => void
}

/** Reports the whole part of the typed number: 12 for "12,9". */
export const WholeNumberInput = ({ whenEmpty = 0, onValueChange, ...rest }: WholeNumberInputProps) => (
  <MoneyInput decimals={0} whenEmpty={whenEmpty} onValueChange={value => onValueChange(value ?? whenEmpty)} {...rest} />
)
