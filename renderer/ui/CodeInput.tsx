import { TextInput } from './TextInput'

interface CodeInputProps {
  value: string
  onValueChange: (value: string) => void
  placeholder?: string
  maxLength?: number
  className?: string
}

/** A code in capitals. Not by the Turkish rules: there, i becomes I. */
export const CodeInput = ({ onValueChange, ...rest }: CodeInputProps) => (
  <TextInput onChange={event => onValueChange(event.target.value.toUpperCase())} {...rest} />
)
