import type { KeyboardEvent } from 'react'

/** `data-takes-enter` marks a further button, such as the one that adds a line. */
const FIELDS = 'input, select, textarea, [aria-haspopup], [type="submit"], [data-takes-enter]'

/**
 * For a form whose record can't be corrected afterwards: Enter goes to the next field, and from the last one to the
 * button that sends it. Fields with an Enter of their own keep it.
 */
export function enterMovesOn(event: KeyboardEvent<HTMLElement>) {
  const { target, currentTarget } = event
  const isField = target instanceof HTMLInputElement || target instanceof HTMLSelectElement
  // React also passes on the keys of a dialog that was opened from inside this form.
  if (event.key !== 'Enter' || event.defaultPrevented || !isField || !currentTarget.contains(target)) return
  event.preventDefault()
  if (target.type === 'search') return
  const fields = [...(target.form ?? currentTarget).querySelectorAll<HTMLElement>(FIELDS)]
  const next = fields
    .slice(fields.indexOf(target) + 1)
    .find(field => !field.matches(':disabled') && field.checkVisibility())
  next?.focus()
  // As after Tab, the next key replaces the field's content.
  if (next instanceof HTMLInputElement) next.select()
}
