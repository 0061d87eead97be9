const EDGE = 8
const GAP = 4
const LEAST_HEIGHT = 120

type Box = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>

interface Size {
  width: number
  height: number
}

/** Under its trigger with the right edges aligned, or above it where that gives more room. Always inside the window. */
export function menuPlace(trigger: Box, menu: Size, window: Size) {
  const roomBelow = window.height - trigger.bottom - EDGE - GAP
  const roomAbove = trigger.top - EDGE - GAP
  const opensUp = menu.height > roomBelow && roomAbove > roomBelow
  const maxHeight = Math.max(opensUp ? roomAbove : roomBelow, LEAST_HEIGHT)

  const alignedRight = trigger.right - menu.width
  const wanted = alignedRight < EDGE ? trigger.left : alignedRight
  return {
    left: Math.max(EDGE, Math.min(wanted, window.width - EDGE - menu.width)),
    top: opensUp ? Math.max(EDGE, trigger.top - GAP - Math.min(menu.height, maxHeight)) : trigger.bottom + GAP,
    maxHeight,
  }
}
