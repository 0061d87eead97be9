import { type SyntheticEvent, useEffect, useRef } from 'react'

const FIELDS = 'input, select, textarea, button[aria-haspopup]'

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement | HTMLButtonElement

const isEmpty = (field: Field) =>
  field instanceof HTMLButtonElement
    ? field.dataset.value === '' && 'required' in field.dataset
    : field.required && (field.validity.valueMissing || !field.value.trim())

const isAtFault = (field: Field) => !field.disabled && (field.getAttribute('aria-invalid') === 'true' || isEmpty(field))

/** After a refusal, focuses the form's first field that is marked as invalid, or that is required and empty. */
export function useFaultFocus() {
  const form = useRef<HTMLFormElement | null>(null)
  const isRefused = useRef(false)
  // Runs after every render: the marks appear only then, and fields may still be disabled from sending.
  useEffect(() => {
    if (!isRefused.current) return
    const fields = form.current?.querySelectorAll<Field>(FIELDS) ?? []
    const fault = [...fields].find(field => field.checkVisibility() && isAtFault(field))
    if (fault?.matches(':disabled')) return
    isRefused.current = false
    fault?.focus()
  })
  return {
    /** Called with each try to send the form. */
    begin(event?: SyntheticEvent) {
      isRefused.current = false
      if (event?.currentTarget instanceof HTMLFormElement) form.current = event.currentTarget
    },
    refuse() {
      isRefused.current = true
    },
  }
}
