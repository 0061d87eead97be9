import type { Locator, Page } from 'playwright-core'
import { vi } from 'vitest'

/** A usual laptop on which everything is drawn a quarter larger, less its taskbar and the window's title. */
export const ZOOMED_TILL = { width: 1093, height: 543 }

const TILLS = [{ width: 1024, height: 768 }, ZOOMED_TILL]

/** Whether the whole control can be seen and pressed without scrolling. */
export const isInSight = (control: Locator) =>
  control.evaluate(element => {
    const { left, right, top, bottom } = element.getBoundingClientRect()
    const reachesIt = (y: number) => element.contains(document.elementFromPoint((left + right) / 2, y))
    return reachesIt(top + 1) && reachesIt(bottom - 1)
  })

/** Faults that users would notice on a small screen, such as a control under a floating button or beside the window. */
export async function faultsOnSmallTills(page: Page) {
  const usual = page.viewportSize()
  const faults: string[] = []
  for (const till of TILLS) {
    await page.setViewportSize(till)
    // Parts that depend on the width are rendered a moment later.
    const isWhole = async () => (await page.evaluate(findFaults)).length === 0
    await vi.waitUntil(isWhole, { timeout: 2000 }).catch(() => {})
    for (const fault of await page.evaluate(findFaults)) faults.push(`at ${till.width} × ${till.height}: ${fault}`)
  }
  if (usual) await page.setViewportSize(usual)
  return faults
}

/** Runs in the page, so it can't use anything else from this file. */
function findFaults() {
  const area = [...document.querySelectorAll('[data-content-area]')].find(main => main.checkVisibility())
  if (!area) return []
  const nameOf = (element: Element) => element.outerHTML.slice(0, 200)
  // The columns of the floating buttons. The page scrolls under them, so that any element in a column gets covered.
  const columns = [...document.querySelectorAll('button')]
    .filter(one => !area.contains(one) && one.checkVisibility() && getComputedStyle(one).position === 'absolute')
    .map(one => one.getBoundingClientRect())
    // Leaves out the buttons in the tabs above the page.
    .filter(({ top }) => top >= area.getBoundingClientRect().top)
  const isCovered = (element: Element) => {
    const { left, right, width } = element.getBoundingClientRect()
    // Elements for screen readers only are one pixel wide.
    return width > 1 && columns.some(column => left < column.right - 1 && right > column.left)
  }
  // A map's tiles reach beyond its frame, which cuts them.
  const covered = [...area.querySelectorAll(':not(.leaflet-pane *)')].filter(
    one => one.checkVisibility() && isCovered(one),
  )
  const cut = [...area.querySelectorAll('table[aria-label]')].filter(
    ({ parentElement: frame }) => frame && frame.scrollWidth > frame.clientWidth,
  )
  return [
    ...covered.slice(0, 3).map(one => `lies under a floating button: ${nameOf(one)}`),
    ...cut.map(table => `a table scrolls sideways: ${table.getAttribute('aria-label')}`),
    ...(area.scrollWidth > area.clientWidth ? ['scrolls sideways'] : []),
  ]
}
