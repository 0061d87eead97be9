function bringKeyboard({ currentTarget: field }: Event) {
  if (field instanceof HTMLInputElement) field.inputMode = ''
}

/**
 * Focuses a search without the on-screen keyboard, which Windows would open over the lower part of the screen. A tap on
 * the search itself still brings it.
 */
export function focusQuietly(search: HTMLInputElement | null | undefined) {
  if (!search) return
  search.inputMode = 'none'
  search.addEventListener('pointerdown', bringKeyboard, { once: true })
  search.focus()
}
