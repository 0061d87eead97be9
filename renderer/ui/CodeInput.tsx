import type { InputEventHandler } from 'react'
import { rewriteTyped } from './rewriteTyped'
import { TextInput } from './TextInput'

interface CodeInputProps {
  value: string
  onValueChange: (value: string) => void
  placeholder?: string
  maxLength?: number
  className?: string
  onBeforeInput?: InputEventHandler<HTMLInputElement>
}

/** A code in capitals. An i becomes I, and not İ as in Turkish words. */
export const CodeInput = ({ onValueChange, ...rest }: CodeInputProps) => (
  <TextInput
    autoComplete="off"
    onChange={event => onValueChange(rewriteTyped(event.target, text => text.toUpperCase()))}
    {...rest}
  />
)
