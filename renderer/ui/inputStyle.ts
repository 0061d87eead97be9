import { useFieldProps } from './FormField'

export interface InputOwnProps {
  id?: string
  className?: string
  'aria-label'?: string
  /** Anything that counts as true turns the border red; the message itself stands in the field around it. */
  error?: unknown
}

/** The look that every field shares. */
export const inputClass = (hasError: boolean) =>
  `w-full rounded-md border bg-surface px-3 text-ink outline-offset-0 placeholder:text-faint focus:outline-2 disabled:cursor-not-allowed disabled:bg-sunken disabled:text-faint ${
    hasError
      ? 'border-red-ink focus:outline-red-ink/40'
      : 'border-line-strong focus:border-focus focus:outline-focus/40'
  }`

export function useInputProps({ className = '', ...own }: InputOwnProps) {
  const { id, noteId, hasError } = useFieldProps(own)
  return {
    id,
    'aria-label': own['aria-label'],
    'aria-describedby': noteId,
    'aria-invalid': hasError || undefined,
    className: `${inputClass(hasError)} ${className}`,
  }
}
