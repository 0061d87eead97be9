/**
 * Shows a whole page in a window of its own and opens the print dialog once its pictures are there. The window stays until
 * the user closes it; null when it was refused. Texts from outside go through `escapeHtml`.
 */
export function printHtml(html: string, { width, height }: { width: number; height: number }): Window | null {
  const view = window.open('', '_blank', `width=${width},height=${height}`)
  if (!view) return null
  view.document.open()
  view.document.write(html)
  // The page's own scripts would not run: it inherits the program's content policy.
  view.addEventListener('load', () => view.print())
  view.document.close()
  view.focus()
  return view
}
