interface PrintWindow {
  width: number
  height: number
  /** Closes by itself after printing. Otherwise it stays until the user closes it. */
  closes?: boolean
}

const CLOSE_DELAY_MS = 500

/**
 * Shows a whole page in a window of its own and opens the print dialog once its pictures are loaded. Null if the
 * browser blocked the window. The caller has to escape texts from outside with `escapeHtml`.
 */
export function printHtml(html: string, { width, height, closes = false }: PrintWindow): Window | null {
  const view = window.open('', '_blank', `width=${width},height=${height}`)
  if (!view) return null
  view.document.open()
  view.document.write(html)
  // The page's own scripts would not run: it inherits the program's content policy.
  view.addEventListener('load', () => view.print())
  if (closes) view.addEventListener('afterprint', () => setTimeout(() => view.close(), CLOSE_DELAY_MS))
  // A page without pictures has loaded, and printed, before this call returns.
  view.document.close()
  view.focus()
  return view
}
