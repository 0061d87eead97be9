import { installOnce } from './installOnce'

/** Why the content of a number, date or time field can't be sent. Undefined for a valid or an empty field. */
export function fieldFault(field: unknown): string | undefined {
  if (!(field instanceof HTMLInputElement && field.willValidate)) return
  if (field.type === 'number' && field.validity.badInput) return 'Geçerli bir sayı girin.'
  // The kit's fields for amounts, dates and times mark themselves as invalid.
  if (field.validity.customError) return field.validationMessage
}

/** Stops every form with such a field, even if the browser doesn't: its content would be sent as empty. */
export function installFieldFaultGuard(): () => void {
  return installOnce(window, 'korvanta.fieldFaultGuard', '[fieldFaults] kurulamadı:', () => {
    const onSubmit = (event: SubmitEvent) => {
      const fields = event.target instanceof HTMLFormElement ? [...event.target.elements] : []
      const faulty = fields.find(field => fieldFault(field))
      if (!(faulty instanceof HTMLInputElement)) return
      event.preventDefault()
      event.stopImmediatePropagation()
      // Shows the browser's bubble, unless a `FormField` shows the fault itself.
      faulty.reportValidity()
    }
    window.addEventListener('submit', onSubmit, { capture: true })
    return () => window.removeEventListener('submit', onSubmit, { capture: true })
  })
}
