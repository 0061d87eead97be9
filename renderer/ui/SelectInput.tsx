import type { ComponentProps } from 'react'
import { type InputOwnProps, useInputProps } from './inputStyle'

interface SelectInputProps extends Omit<ComponentProps<'select'>, 'children'>, InputOwnProps {
  options: readonly { value: string; label: string }[]
  /** A first entry with the empty value. */
  placeholder?: string
}

export function SelectInput({
  options,
  placeholder,
  id,
  error,
  className,
  'aria-label': label,
  ...rest
}: SelectInputProps) {
  const own = useInputProps({ id, error, className: `select-arrow min-h-10 ${className ?? ''}`, 'aria-label': label })
  return (
    <select {...own} {...rest}>
      {placeholder !== undefined && <option value="">{placeholder}</option>}
      {options.map(option => (
        <option key={option.value} value={option.value}>
          {option.label}
        </option>
      ))}
    </select>
  )
}
