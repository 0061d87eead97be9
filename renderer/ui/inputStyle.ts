import { useFieldProps } from './FormField'

export interface InputLook {
  id?: string
  className?: string
  'aria-label'?: string
  /** Any truthy value turns the border red. The `FormField` around the control shows the message itself. */
  error?: unknown
}

/** The look that every field shares. */
export const inputClass = (hasError: boolean) =>
  `w-full rounded-md border bg-surface px-3 text-ink placeholder:text-faint focus:outline-2 focus:outline-offset-0 disabled:cursor-not-allowed disabled:bg-sunken disabled:text-faint ${
    hasError
      ? 'border-red-ink focus:outline-red-ink/40'
      : 'border-line-strong focus:border-focus focus:outline-focus/40'
  }`

export function useInputProps<Props extends InputLook>({ id, error, className = '', ...rest }: Props, shape: string) {
  const field = useFieldProps({ id, error, 'aria-label': rest['aria-label'] })
  return {
    id: field.id,
    required: field.required,
    'aria-describedby': field.noteId,
    'aria-invalid': field.hasError || undefined,
    className: `${inputClass(field.hasError)} ${shape} ${className}`,
    ...rest,
  }
}
