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
