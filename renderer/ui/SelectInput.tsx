import { type ComponentProps, useState } from 'react'
import { type InputLook, useInputProps } from './inputStyle'

interface SelectInputProps extends Omit<ComponentProps<'select'>, 'children'>, InputLook {
  options: readonly { value: string; label: string }[]
  /** A first entry with the empty value. */
  placeholder?: string
}

/**
 * Keeps the chosen option after a colleague has removed its record from the list. Otherwise the field would show another
 * choice than the one that the form sends.
 */
export function useChosenKept<Option extends SelectInputProps['options'][number]>(
  options: readonly Option[],
  value: SelectInputProps['value'],
): readonly Option[] {
  const chosen = options.find(option => option.value === String(value))
  const [kept, keep] = useState(chosen)
  if (chosen && (chosen.value !== kept?.value || chosen.label !== kept.label)) keep(chosen)
  return chosen || kept?.value !== String(value) ? options : [kept, ...options]
}

export const SelectInput = ({ options, placeholder, ...rest }: SelectInputProps) => (
  <select {...useInputProps(rest, 'select-arrow min-h-10 truncate pr-9')}>
    {placeholder !== undefined && <option value="">{placeholder}</option>}
    {useChosenKept(options, rest.value).map(option => (
      <option key={option.value} value={option.value}>
        {option.label}
      </option>
    ))}
  </select>
)
