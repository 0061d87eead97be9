import type { ComponentProps } from 'react'
import { type InputLook, useInputProps } from './inputStyle'

interface SelectInputProps extends Omit<ComponentProps<'select'>, 'children'>, InputLook {
  options: readonly { value: string; label: string }[]
  /** A first entry with the empty value. */
  placeholder?: string
}

export const SelectInput = ({ options, placeholder, ...rest }: SelectInputProps) => (
  <select {...useInputProps(rest, 'select-arrow min-h-10 truncate pr-9')}>
    {placeholder !== undefined && <option value="">{placeholder}</option>}
    {options.map(option => (
      <option key={option.value} value={option.value}>
        {option.label}
      </option>
    ))}
  </select>
)
