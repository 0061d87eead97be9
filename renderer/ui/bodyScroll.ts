let holders = 0
let overflowBefore = ''

/** Keeps the page from scrolling until every caller has called the function that it got. */
export function lockBodyScroll() {
  if (typeof document === 'undefined') return () => {}
  const { style } = document.body
  if (holders === 0) {
    overflowBefore = style.overflow
    style.overflow = 'hidden'
  }
  holders++
  let holds = true
  return () => {
    if (!holds) return
    holds = false
    holders--
    if (holders === 0) style.overflow = overflowBefore
  }
}
