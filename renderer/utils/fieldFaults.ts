import { installOnce } from './installOnce'

const NOT_WHOLE: Partial<Record<string, string>> = {
  date: 'Geçerli bir tarih girin.',
  'datetime-local': 'Geçerli bir tarih girin.',
  month: 'Geçerli bir tarih girin.',
  time: 'Geçerli bir saat girin.',
  number: 'Geçerli bir sayı girin.',
}

/** Such a field has no value, or one from the first thousand years: on the way to 2026 it says 0002, 0020 and 0202. */
export const isHalfTyped = ({ validity, value }: HTMLInputElement) => validity.badInput || /^0\d{3}-/.test(value)

/** "2026-12-24T18:00" as "24.12.2026 18:00". */
const written = (bound: string) =>
  bound
    .split('T')
    .map(part => part.split('-').reverse().join('.'))
    .join(' ')

/** Why what stands in a date, time or number field can't be sent. An empty one is right. */
export function fieldFault(field: unknown): string | undefined {
  if (!(field instanceof HTMLInputElement && field.willValidate)) return
  const { type, validity, min, max } = field
  const notWhole = NOT_WHOLE[type]
  if (notWhole && isHalfTyped(field)) return notWhole
  // A number field of our own says by itself that it holds no number.
  if (validity.customError) return field.validationMessage
  if (!notWhole || type === 'number') return
  if (validity.rangeOverflow) return `En geç ${written(max)} olabilir.`
  if (validity.rangeUnderflow) return `En erken ${written(min)} olabilir.`
}

/** In the browser's bubble, which takes its text from the field. The field is right again once somebody goes on with it. */
function showInBubble(field: HTMLInputElement, fault: string) {
  const clear = () => field.setCustomValidity('')
  field.setCustomValidity(fault)
  field.reportValidity()
  for (const event of ['input', 'blur']) field.addEventListener(event, clear, { once: true })
}

/** Half a date would be sent as none. With this no form is sent with one, whether the browser checks it or not. */
export function installFieldFaultGuard(): () => void {
  return installOnce(window, 'korvanta.fieldFaultGuard', '[fieldFaults] kurulamadı:', () => {
    const onSubmit = (event: SubmitEvent) => {
      const fields = event.target instanceof HTMLFormElement ? [...event.target.elements] : []
      for (const field of fields) {
        const fault = fieldFault(field)
        if (!fault || !(field instanceof HTMLInputElement)) continue
        event.preventDefault()
        event.stopImmediatePropagation()
        // A `FormField` answers that it shows the fault itself.
        const isShown = !field.dispatchEvent(new Event('invalid', { cancelable: true }))
        if (!isShown) showInBubble(field, fault)
        return
      }
    }
    window.addEventListener('submit', onSubmit, { capture: true })
    return () => window.removeEventListener('submit', onSubmit, { capture: true })
  })
}
