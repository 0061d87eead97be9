/*
 * Text fields, selects and checkboxes with one shared look. The first three components pass their
 * props through `useInputProps`, which asks the surrounding `FormField` for id, note and error
 * state and turns them into attributes and classes. The checkbox goes its own way: it brings its
 * own label and takes nothing from the field.
 */
import type { ComponentProps, ReactNode } from 'react'
import { useFieldProps } from './FormField'

interface InputLook {
  id?: string
  className?: string
  'aria-label'?: string
  /** Anything that counts as true turns the border red; the message itself stands in the field around it. */
  error?: unknown
}

/** The look that every field shares. */
export const inputClass = (hasError: boolean) =>
  `w-full rounded-md border bg-surface px-3 text-ink placeholder:text-faint focus:outline-2 focus:outline-offset-0 disabled:cursor-not-allowed disabled:bg-sunken disabled:text-faint ${
    hasError
      ? 'border-red-ink focus:outline-red-ink/40'
      : 'border-line-strong focus:border-focus focus:outline-focus/40'
  }`

/**
 * `rest` is spread last, so a caller's own `aria-describedby` or `aria-invalid` wins over the
 * field's. `aria-label` is handed to the field and also stays in `rest`, which brings it to the
 * element. Without an error, `aria-invalid` is left out instead of being false.
 */
function useInputProps<Props extends InputLook>({ id, error, className = '', ...rest }: Props, shape: string) {
  const field = useFieldProps({ id, error, 'aria-label': rest['aria-label'] })
  return {
    id: field.id,
    'aria-describedby': field.noteId,
    'aria-invalid': field.hasError || undefined,
    className: `${inputClass(field.hasError)} ${shape} ${className}`,
    ...rest,
  }
}

export const TextInput = (props: ComponentProps<'input'> & InputLook) => <input {...useInputProps(props, 'min-h-10')} />

export const TextArea = (props: ComponentProps<'textarea'> & InputLook) => (
  <textarea {...useInputProps(props, 'min-h-20 py-2')} />
)

/**
 * `children` is left out because the entries come from `options`. Their values serve as keys and
 * must differ from each other.
 */
interface SelectInputProps extends Omit<ComponentProps<'select'>, 'children'>, InputLook {
  options: readonly { value: string; label: string }[]
  /** A first entry with the empty value. */
  placeholder?: string
}

export const SelectInput = ({ options, placeholder, ...rest }: SelectInputProps) => (
  <select {...useInputProps(rest, 'select-arrow min-h-10')}>
    {placeholder !== undefined && <option value="">{placeholder}</option>}
    {options.map(option => (
      <option key={option.value} value={option.value}>
        {option.label}
      </option>
    ))}
  </select>
)

/**
 * `type` can't be passed, since the spread props would otherwise replace "checkbox".
 */
interface CheckboxProps extends Omit<ComponentProps<'input'>, 'type'> {
  /** What is ticked, beside the box. */
  children: ReactNode
  hint?: string
}

/**
 * `className` styles the label, while the other props go to the box. The label wraps both, so a
 * click on the text or hint ticks it too.
 */
export const Checkbox = ({ children, hint, className = '', ...rest }: CheckboxProps) => (
  <label className={`flex cursor-pointer items-start gap-2 ${className}`}>
    <input type="checkbox" className="mt-0.5 size-4 shrink-0 accent-accent" {...rest} />
    <span>
      {children}
      {hint && <span className="block text-xs text-faint">{hint}</span>}
    </span>
  </label>
)
