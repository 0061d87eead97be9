import type { Page } from 'playwright-core'
import { vi } from 'vitest'

const MARK = 'first render'

/** Records which scripts a page has loaded at its first render. Must be called before the page opens. */
export const watchFirstRender = (page: Page) =>
  page.addInitScript(mark => {
    const watch = new MutationObserver(() => {
      if (!document.querySelector('#root > *')) return
      watch.disconnect()
      const sizes = performance
        .getEntriesByType('resource')
        .filter(({ name }) => name.endsWith('.js'))
        .map(entry => (entry instanceof PerformanceResourceTiming ? entry.decodedBodySize : 0))
      const kilobytes = sizes.reduce((sum, size) => sum + size, 0) / 1024
      performance.mark(mark, { detail: { files: sizes.length, kilobytes } })
    })
    watch.observe(document, { childList: true, subtree: true })
  }, MARK)

export const scriptsAtFirstRender = (page: Page) =>
  page.evaluate((mark): { files: number; kilobytes: number } => {
    const [entry] = performance.getEntriesByName(mark)
    if (!(entry instanceof PerformanceMark)) throw new Error('The page has rendered nothing')
    return entry.detail
  }, MARK)

const QUIET_MS = 2000

/** Resolves once a newly opened page has loaded all its files, which it does while it is idle. */
export async function allFilesRead(page: Page) {
  let lastAsked = performance.now()
  page.on('request', request => {
    if (request.resourceType() === 'script') lastAsked = performance.now()
  })
  await vi.waitUntil(() => performance.now() - lastAsked > QUIET_MS, { timeout: 60_000 })
}
