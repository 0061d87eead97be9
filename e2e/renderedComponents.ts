import type { Page } from 'playwright-core'

declare global {
  interface Window {
    renderedComponents: number
  }
}

interface Fiber {
  tag: number
  flags: number
  child: Fiber | null
  sibling: Fiber | null
  alternate: Fiber | null
}

/** Must run before the page loads. React reports its renders to this hook, as it does to its developer tools. */
function installCounter() {
  window.renderedComponents = 0
  // React's tags of function, class, `forwardRef` and both kinds of `memo` components, and its flag for rendered ones.
  const COMPONENT_TAGS = [0, 1, 11, 14, 15]
  const WAS_CALLED = 1
  const count = (fiber: Fiber) => {
    if (COMPONENT_TAGS.includes(fiber.tag) && fiber.flags & WAS_CALLED) window.renderedComponents++
    // When nothing below has changed, the old and the new tree share their child.
    if (fiber.child === fiber.alternate?.child) return
    for (let child = fiber.child; child; child = child.sibling) count(child)
  }
  const hook = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_renderer: number, root: { current: Fiber }) => count(root.current),
    onCommitFiberUnmount: () => {},
  }
  Object.assign(window, { __REACT_DEVTOOLS_GLOBAL_HOOK__: hook })
}

export const watchRenders = (page: Page) => page.addInitScript(installCounter)

/** How many components React renders while `act` runs. */
export async function rendersDuring(page: Page, act: () => Promise<unknown>) {
  const read = () => page.evaluate(() => window.renderedComponents)
  const before = await read()
  await act()
  // Waits for one frame only: renders that follow a server's answer don't count.
  await page.evaluate(() => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve))))
  return (await read()) - before
}
