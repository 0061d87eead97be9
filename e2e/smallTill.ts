import type { Page } from 'playwright-core'

/** What nobody can reach on the screen of a usual till: the page's controls that stay under the floating buttons. */
export async function faultsOnSmallTill(page: Page) {
  const usual = page.viewportSize()
  await page.setViewportSize({ width: 1024, height: 768 })
  const faults = await page.evaluate(() => {
    const area = [...document.querySelectorAll('[data-content-area]')].find(main => main.checkVisibility())
    if (!area) return []
    const floating = [...document.querySelectorAll('button')]
      .filter(one => !area.contains(one) && one.checkVisibility() && getComputedStyle(one).position === 'absolute')
      .map(one => one.getBoundingClientRect())
    const isCovered = (control: Element) => {
      const { left, width, top, height } = control.getBoundingClientRect()
      const [x, y] = [left + width / 2, top + height / 2]
      return floating.some(box => x > box.left && x < box.right && y > box.top && y < box.bottom)
    }
    const hidden = [...area.querySelectorAll('a, button, input, select, textarea')].filter(control => {
      if (!control.checkVisibility() || !isCovered(control)) return false
      control.scrollIntoView({ block: 'center' })
      return isCovered(control)
    })
    return [
      ...hidden.map(
        control => `can't be scrolled out from under a floating button: ${control.outerHTML.slice(0, 200)}`,
      ),
      ...(area.scrollWidth > area.clientWidth ? ['scrolls sideways'] : []),
    ]
  })
  if (usual) await page.setViewportSize(usual)
  return faults
}
