import { WholeNumberInput } from './WholeNumberInput'

interface QuantityInputProps {
  label: string
  value: number
  onValueChange: (quantity: number) => void
}

/** A whole number from 1. During typing, the field may be empty. */
export const QuantityInput = ({ label, value, onValueChange }: QuantityInputProps) => (
  <WholeNumberInput
    emptyWhenZero
    whenEmpty={1}
    aria-label={label}
    placeholder="Miktar"
    className="w-20! text-right"
    value={value}
    onValueChange={onValueChange}
  />
)
