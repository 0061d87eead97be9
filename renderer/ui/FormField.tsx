import { CircleAlert } from 'lucide-react'
import { createContext, type ReactNode, type SyntheticEvent, useContext, useEffect, useId, useState } from 'react'
import { fieldFault } from '@/utils/fieldFaults'

interface FieldContext {
  id: string
  labelId: string
  noteId?: string
  hasError: boolean
  required: boolean
}

const Field = createContext<FieldContext | null>(null)

interface FormFieldProps {
  label: string
  /** Leaves the label to screen readers only. */
  hidesLabel?: boolean
  /** Marks the label and the control: the browser won't send the form without it, unless the form is `noValidate`. */
  required?: boolean
  /** Shown while there is no error. */
  hint?: ReactNode
  error?: string
  /** At the end of the label's line, such as "Yeni Ürün" beside a list of products. */
  action?: ReactNode
  className?: string
  /** One control of the kit, which gets its label, its note and its red border from this field. */
  children: ReactNode
}

export function FormField({
  label,
  hidesLabel = false,
  required = false,
  hint,
  error: givenError,
  action,
  className = '',
  children,
}: FormFieldProps) {
  const id = useId()
  const { fault, ...watch } = useFault()
  const error = fault ?? givenError
  const labelId = `${id}-label`
  const noteId = error || hint ? `${id}-note` : undefined
  return (
    <div className={className} {...watch}>
      <div className={hidesLabel ? 'sr-only' : 'mb-1 flex items-center justify-between gap-2'}>
        <label id={labelId} htmlFor={id} className="text-sm font-medium text-ink">
          {label}
          {required && (
            <span aria-hidden className="ml-0.5 text-red-ink">
              *
            </span>
          )}
        </label>
        {action}
      </div>
      <Field value={{ id, labelId, noteId, hasError: Boolean(error), required }}>{children}</Field>
      {error ? (
        <p id={noteId} className="mt-1 flex items-center gap-1 text-xs text-red-ink">
          <CircleAlert size={12} aria-hidden className="shrink-0" />
          {error}
        </p>
      ) : (
        hint && (
          <p id={noteId} className="mt-1 text-xs text-faint">
            {hint}
          </p>
        )
      )}
    </div>
  )
}

/** The reason why the form can't be sent with the present content of this field's control. */
function useFault() {
  const [held, setHeld] = useState<{ input: HTMLInputElement; fault: string }>()
  // The screen may have corrected the value, or changed the range that the field allows.
  useEffect(() => {
    if (held && !fieldFault(held.input)) setHeld(undefined)
  })
  return {
    fault: held?.fault,
    onInvalid(event: SyntheticEvent<HTMLElement>) {
      const { currentTarget, target: input } = event
      const fault = fieldFault(input)
      // React also passes on the events of a dialog that was opened from inside this field.
      if (!fault || !(input instanceof HTMLInputElement) || !currentTarget.contains(input)) return
      // The text under the field replaces the browser's bubble.
      event.preventDefault()
      setHeld({ input, fault })
      // The browser fires this event for each invalid field. Only the first one gets the focus.
      if ([...(input.form?.elements ?? [])].find(fieldFault) === input) input.focus()
    },
    onInput: () => setHeld(undefined),
  }
}

interface OwnProps {
  id?: string
  'aria-label'?: string
  error?: unknown
}

/** The props that a control gets from the `FormField` around it. A control with its own `id` or name gets none. */
export function useFieldProps({ id, error, 'aria-label': ownName }: OwnProps) {
  const field = useContext(Field)
  const hasError = Boolean(error ?? field?.hasError)
  if (!field || id || ownName) return { id, hasError }
  return { id: field.id, labelId: field.labelId, noteId: field.noteId, required: field.required, hasError }
}
