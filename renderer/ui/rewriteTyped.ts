import type { InputEvent } from 'react'

/**
 * Replaces the typed text, for example by capitals, and returns the new text. It changes the field at once: if the next
 * render did, the caret would jump to the end while the user corrects a letter in the middle.
 */
export function rewriteTyped(field: HTMLInputElement, rewrite: (typed: string) => string): string {
  const typed = field.value
  const text = rewrite(typed)
  if (text === typed) return text
  const caret = rewrite(typed.slice(0, field.selectionStart ?? typed.length)).length
  field.value = text
  field.setSelectionRange(caret, caret)
  return text
}

/**
 * For `onBeforeInput`. Replaces a typed, pasted or dropped text before the field receives it, so that the field's
 * `maxLength` counts the new text, and Ctrl+Z takes it back. After `rewriteTyped`, Ctrl+Z moves the caret instead.
 */
export const rewriteInserted = (rewrite: (inserted: string) => string) => (event: InputEvent<HTMLInputElement>) => {
  const text = rewrite(event.data)
  if (text === event.data) return
  event.preventDefault()
  // A dropped text arrives before the field has the focus.
  event.currentTarget.focus()
  // Deprecated, but the only way that keeps the field's undo history and its `maxLength`.
  document.execCommand('insertText', false, text)
}

export const withoutBlanks = (text: string) => text.replace(/\s/g, '')

/** For `onBeforeInput`. */
export const dropBlanks = rewriteInserted(withoutBlanks)

/** For `onBeforeInput`. Drops "IBAN:" and blanks in front of a pasted number. */
export const dropIbanLabel = rewriteInserted(pasted => pasted.replace(/^\s*(IBAN:?\s*)?(?=\S)/i, ''))
