type Field = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement | HTMLButtonElement

/** Buttons that open a list have their value in `data-value`. Searches and filters hold nothing that could be lost. */
const FIELDS = ['input:not([type=search])', 'textarea', 'select', 'button[data-value]']
  .map(field => `${field}:not([data-loses-nothing], [data-loses-nothing] *)`)
  .join()

const contentOf = (field: Field) =>
  field instanceof HTMLInputElement && /^(checkbox|radio)$/.test(field.type)
    ? field.checked
    : (field.dataset.value ?? field.value)

/** Finds the fields that the user has changed, whichever component holds their values. */
export function createTypedFields() {
  const before = new Map<Field, unknown>()
  const used = new Set<Field>()
  let root: HTMLElement | undefined
  /** The form of the control that was used last. */
  let lastForm: HTMLFormElement | null = null

  const fields = () => [...(root?.querySelectorAll<Field>(FIELDS) ?? [])]
  /** Notes the values before the user changes them, so it must run before a press or a key reaches a field. */
  const remember = () => {
    for (const field of fields()) if (!before.has(field)) before.set(field, contentOf(field))
  }
  const note = ({ target }: Event) => {
    const control = target instanceof Element && target.closest<Field>('input, textarea, select, button')
    if (!control) return
    lastForm = control.form
    if (control.matches(FIELDS)) used.add(control)
  }

  return {
    /** Returns the function that stops watching. */
    watch(element: HTMLElement) {
      root = element
      const stop = new AbortController()
      const options = { capture: true, signal: stop.signal }
      for (const type of ['pointerdown', 'focusin']) element.addEventListener(type, remember, options)
      for (const type of ['input', 'change', 'click']) element.addEventListener(type, note, options)
      return () => stop.abort()
    },
    areChanged: () => [...used].some(field => field.isConnected && contentOf(field) !== before.get(field)),
    /** Notes the values that are being sent. Returns the function to call once they are saved. */
    send() {
      const sent = fields()
        .filter(({ form }) => form === lastForm)
        .map(field => [field, contentOf(field)] as const)
      return () => {
        for (const [field, content] of sent) {
          // The field's next value comes from the program, not from the user. Text typed since sending stays a change.
          if (contentOf(field) === content) used.delete(field)
          before.set(field, content)
        }
      }
    },
  }
}

export type TypedFields = ReturnType<typeof createTypedFields>
