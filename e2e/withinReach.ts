/*
 * Finds the visible content area and the visible, absolutely positioned buttons outside it, then
 * returns the start of the markup of those controls whose centre stays beneath such a button even
 * after scrolling.
 */
import type { Page } from 'playwright-core'

/** The page's controls that no scrolling brings out from under the floating buttons. */
export const controlsUnderButtons = (page: Page) =>
  page.evaluate(() => {
    const area = [...document.querySelectorAll('[data-content-area]')].find(main => main.checkVisibility())
    const isFloating = (button: Element) =>
      !area?.contains(button) && button.checkVisibility() && getComputedStyle(button).position === 'absolute'
    // Measured once, before any scrolling: the result relies on these buttons keeping their place
    // while the content moves.
    const floating = [...document.querySelectorAll('button')].filter(isFloating).map(one => one.getBoundingClientRect())
    const isCovered = (control: Element) => {
      const { left, width, top, height } = control.getBoundingClientRect()
      const [x, y] = [left + width / 2, top + height / 2]
      // Only the centre counts: a control from 80 to 140 has its centre at 110, which a button
      // from 100 to 150 covers if the heights match too.
      return floating.some(box => x > box.left && x < box.right && y > box.top && y < box.bottom)
    }
    const found = [...(area?.querySelectorAll('a, button, input, select, textarea') ?? [])].filter(control => {
      if (!control.checkVisibility() || !isCovered(control)) return false
      control.scrollIntoView({ block: 'center' })
      return isCovered(control)
    })
    return found.map(control => control.outerHTML.slice(0, 200))
  })
