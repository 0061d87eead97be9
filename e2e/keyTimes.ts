import type { Page } from 'playwright-core'

/** The browser doesn't report keys that took less time from the press to the next paint. */
const LEAST_REPORTED_MS = 104

/** Milliseconds from a key press to the next paint, for the slowest key while `type` runs. */
export async function slowestKey(page: Page, type: () => Promise<unknown>) {
  await page.evaluate(() => {
    document.body.dataset.slowest = '0'
    new PerformanceObserver(list => {
      for (const { duration } of list.getEntries())
        document.body.dataset.slowest = String(Math.max(Number(document.body.dataset.slowest), duration))
    }).observe({ type: 'event' })
  })
  await type()
  return Math.max(LEAST_REPORTED_MS, Number(await page.evaluate(() => document.body.dataset.slowest)))
}
