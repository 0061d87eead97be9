import { type SyntheticEvent, useEffect, useRef } from 'react'

const FIELDS = 'input, select, textarea, button[aria-haspopup]'

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement | HTMLButtonElement

const isEmpty = (field: Field) =>
  field instanceof HTMLButtonElement
    ? field.dataset.value === '' && 'required' in field.dataset
    : field.required && (field.validity.valueMissing || !field.value.trim())

const isAtFault = (field: Field) => !field.disabled && (field.getAttribute('aria-invalid') === 'true' || isEmpty(field))

/** Leads from a refused form to its first field that is marked, or lacks what it must have. */
export function useFaultFocus() {
  const form = useRef<HTMLFormElement | null>(null)
  const isRefused = useRef(false)
  // After each drawing: the marks are there only then, and what was locked while it was sent may still be.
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
