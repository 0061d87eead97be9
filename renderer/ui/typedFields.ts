type Field = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement | HTMLButtonElement

/** A list to choose from tells by `data-value` what is chosen. Searches and filters only change what is shown. */
const FIELDS = ['input:not([type=search])', 'textarea', 'select', 'button[data-value]']
  .map(field => `${field}:not([data-loses-nothing], [data-loses-nothing] *)`)
  .join()

const contentOf = (field: Field) =>
  field instanceof HTMLInputElement && /^(checkbox|radio)$/.test(field.type)
    ? field.checked
    : (field.dataset.value ?? field.value)

/** Knows what somebody types, ticks or picks, whoever holds the state. */
export function createTypedFields() {
  const before = new Map<Field, unknown>()
  const used = new Set<Field>()
  let root: HTMLElement | undefined
  /** Of the control that was used last. */
  let lastForm: HTMLFormElement | null = null

  const fields = () => [...(root?.querySelectorAll<Field>(FIELDS) ?? [])]
  /** Before the press or the key reaches a field. */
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
    /** Answers how to end that. */
    watch(element: HTMLElement) {
      root = element
      const stop = new AbortController()
      const options = { capture: true, signal: stop.signal }
      for (const type of ['pointerdown', 'focusin']) element.addEventListener(type, remember, options)
      for (const type of ['input', 'change', 'click']) element.addEventListener(type, note, options)
      return () => stop.abort()
    },
    areChanged: () => [...used].some(field => field.isConnected && contentOf(field) !== before.get(field)),
    /** What the form holds now is on its way to the server. Answers what to call once it has arrived. */
    send() {
      const sent = fields()
        .filter(({ form }) => form === lastForm)
        .map(field => [field, contentOf(field)] as const)
      return () => {
        for (const [field, content] of sent) {
          // Whatever the program shows there next, nobody has typed it. What was typed since the form was sent stays.
          if (contentOf(field) === content) used.delete(field)
          before.set(field, content)
        }
      }
    },
  }
}

export type TypedFields = ReturnType<typeof createTypedFields>
