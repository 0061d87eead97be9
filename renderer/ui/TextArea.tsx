/*
 * Draws a textarea with the shared input props, then spreads the remaining props, which win over
 * the hook's.
 */
import type { ComponentProps } from 'react'
import { type InputOwnProps, useInputProps } from './inputStyle'

export function TextArea({
  id,
  error,
  className,
  'aria-label': label,
  ...rest
}: ComponentProps<'textarea'> & InputOwnProps) {
  const own = useInputProps({ id, error, className: `min-h-20 py-2 ${className ?? ''}`, 'aria-label': label })
  return <textarea {...own} {...rest} />
}
