import type { ComponentProps } from 'react'
import { TextInput } from '@/ui/TextInput'

interface NumberInputProps extends Omit<ComponentProps<typeof TextInput>, 'type' | 'value' | 'onChange'> {
  value: number | null
  /** Gets null for an emptied field. */
  onValueChange: (value: number | null) => void
}

/** For years, counts and percentages: the form isn't sent while they break `min`, `max` or `step`. */
export const NumberInput = ({ value, onValueChange, ...rest }: NumberInputProps) => (
  <TextInput
    type="number"
    value={value ?? ''}
    onChange={({ target }) => onValueChange(target.value === '' ? null : Number(target.value))}
    {...rest}
  />
)
