import { installOnce } from './installOnce'

const NOT_WHOLE: Partial<Record<string, string>> = {
  date: 'Geçerli bir tarih girin.',
  'datetime-local': 'Geçerli bir tarih girin.',
  month: 'Geçerli bir tarih girin.',
  time: 'Geçerli bir saat girin.',
  number: 'Geçerli bir sayı girin.',
}

/** A half-typed date has no value, or a year below 1000: while 2026 is typed, the year is 0002, 0020 and 0202. */
export const isHalfTyped = ({ validity, value }: HTMLInputElement) => validity.badInput || /^0\d{3}-/.test(value)

/** "2026-12-24T18:00" as "24.12.2026 18:00". */
const formatBound = (bound: string) =>
  bound
    .split('T')
    .map(part => part.split('-').reverse().join('.'))
    .join(' ')

/** Why the content of a date, time or number field can't be sent. Undefined for a valid or an empty field. */
export function fieldFault(field: unknown): string | undefined {
  if (!(field instanceof HTMLInputElement && field.willValidate)) return
  const { type, validity, min, max } = field
  const notWhole = NOT_WHOLE[type]
  if (notWhole && isHalfTyped(field)) return notWhole
  // The kit's number fields mark themselves as invalid when they hold no number.
  if (validity.customError) return field.validationMessage
  if (!notWhole || type === 'number') return
  if (validity.rangeOverflow) return `En geç ${formatBound(max)} olabilir.`
  if (validity.rangeUnderflow) return `En erken ${formatBound(min)} olabilir.`
}

/** The browser's bubble takes its text from the field. Typing or leaving the field makes it valid again. */
function showInBubble(field: HTMLInputElement, fault: string) {
  const clear = () => field.setCustomValidity('')
  field.setCustomValidity(fault)
  field.reportValidity()
  for (const event of ['input', 'blur']) field.addEventListener(event, clear, { once: true })
}

/** Stops every form with a half-typed date, even if the browser doesn't: the date would be sent as empty. */
export function installFieldFaultGuard(): () => void {
  return installOnce(window, 'korvanta.fieldFaultGuard', '[fieldFaults] kurulamadı:', () => {
    const onSubmit = (event: SubmitEvent) => {
      const fields = event.target instanceof HTMLFormElement ? [...event.target.elements] : []
      for (const field of fields) {
        const fault = fieldFault(field)
        if (!fault || !(field instanceof HTMLInputElement)) continue
        event.preventDefault()
        event.stopImmediatePropagation()
        // A `FormField` cancels the event when it shows the fault itself.
        const isShown = !field.dispatchEvent(new Event('invalid', { cancelable: true }))
        if (!isShown) showInBubble(field, fault)
        return
      }
    }
    window.addEventListener('submit', onSubmit, { capture: true })
    return () => window.removeEventListener('submit', onSubmit, { capture: true })
  })
}
