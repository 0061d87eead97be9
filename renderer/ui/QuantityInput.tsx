import { useState } from 'react'
import { readQuantity } from '@/utils/numbers'
import { TextInput } from './TextInput'

interface QuantityInputProps {
  label: string
  value: number
  onValueChange: (quantity: number) => void
}

/** A whole number from 1. While somebody types, the field shows the typed text as it is, even an empty one. */
export function QuantityInput({ label, value, onValueChange }: QuantityInputProps) {
  const [typed, setTyped] = useState<string | null>(null)
  return (
    <TextInput
      inputMode="numeric"
      aria-label={label}
      placeholder="Miktar"
      className="w-20! text-right"
      value={typed ?? value}
      onChange={({ target }) => {
        setTyped(target.value)
        onValueChange(readQuantity(target.value))
      }}
      onBlur={() => setTyped(null)}
    />
  )
}
