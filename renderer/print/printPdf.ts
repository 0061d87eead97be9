/** The viewer reads the document after the window has opened, and again to print it. */
const ADDRESS_LIFE_MS = 60_000

/** Shows a PDF in a window of its own, with the print dialog; false when the window was refused. */
export function printPdf(pdf: Blob): boolean {
  const address = URL.createObjectURL(pdf)
  setTimeout(() => URL.revokeObjectURL(address), ADDRESS_LIFE_MS)
  const view = window.open(address, '_blank')
  view?.addEventListener('load', () => {
    view.focus()
    view.print()
  })
  return view !== null
}
