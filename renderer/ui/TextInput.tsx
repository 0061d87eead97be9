import type { ComponentProps } from 'react'
import { type InputOwnProps, useInputProps } from './inputStyle'

export function TextInput({
  id,
  error,
  className,
  'aria-label': label,
  ...rest
}: ComponentProps<'input'> & InputOwnProps) {
  const own = useInputProps({ id, error, className: `min-h-10 ${className ?? ''}`, 'aria-label': label })
  return <input {...own} {...rest} />
}
