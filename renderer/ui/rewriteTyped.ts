/**
 * Shows and answers another text than was typed, such as capitals. The caret stays where somebody corrects a letter: left
 * to the next rendering it would jump to the end.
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
