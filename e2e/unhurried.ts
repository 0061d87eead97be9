import type { ConsoleMessage, Locator, Page } from 'playwright-core'
import { wait } from '../renderer/utils/wait'

const PRESSES = ['click', 'tap', 'check', 'uncheck'] as const

/** The program may ignore a press this near to the last one, if the pressed control hasn't been there for this long. */
const READ_MS = 650
const NEARBY_PX = 30

declare global {
  interface Window {
    /** The time at which a part of the page last moved without a press, as in events. */
    movedAt?: number
  }
}

/** Runs in the page. Returns `movedAt` if that was long enough ago. */
function standsStillSince(ms: number) {
  // A story may have replaced the page's clock, but not the time of its events.
  const now = new Event('now').timeStamp
  if (window.movedAt === undefined) {
    window.movedAt = now
    new PerformanceObserver(list => {
      for (const entry of list.getEntries())
        if ('hadRecentInput' in entry && !entry.hadRecentInput) window.movedAt = entry.startTime
    }).observe({ type: 'layout-shift' })
  }
  return now - window.movedAt > ms && window.movedAt
}

/** Presses once the page stands still, and again if it has moved meanwhile and the program has ignored the press. */
async function pressWhileStill(page: Page, press: () => Promise<void>): Promise<void> {
  const still = await page.waitForFunction(standsStillSince, READ_MS, { polling: 50 })
  let isIgnored = false
  const note = (message: ConsoleMessage) => {
    isIgnored ||= message.text().startsWith('[secondPress]')
  }
  page.on('console', note)
  const pressed = press()
  await pressed.catch(() => {})
  page.off('console', note)
  const isMoved = isIgnored && (await page.evaluate(() => window.movedAt)) !== (await still.jsonValue())
  return isMoved ? pressWhileStill(page, press) : pressed
}

/**
 * Stories press faster than people, who see what a press or a colleague has changed before they press there. Only such
 * presses are delayed. To press hastily on purpose, use `page.mouse`.
 */
export function pressUnhurried(page: Page) {
  const locators: Locator = Object.getPrototypeOf(page.locator('body'))
  if (Object.hasOwn(locators, 'isUnhurried')) return
  Object.defineProperty(locators, 'isUnhurried', { value: true })
  const last = new WeakMap<Page, { x: number; y: number }>()
  for (const name of PRESSES) {
    const press: (this: Locator, options?: object) => Promise<void> = locators[name]
    locators[name] = async function (this: Locator, options) {
      const place = await this.evaluate(element => {
        element.scrollIntoView({ block: 'nearest', inline: 'nearest' })
        const { x, y, width, height } = element.getBoundingClientRect()
        const isAlert = element.closest('[role=alertdialog], [role=status]') !== null
        return { x: x + width / 2, y: y + height / 2, isAlert }
      })
      const before = last.get(this.page())
      const isNear = before && Math.hypot(place.x - before.x, place.y - before.y) < NEARBY_PX
      // An alert takes no press when it has just appeared.
      if (isNear || place.isAlert) await wait(READ_MS)
      await pressWhileStill(this.page(), () => press.call(this, options))
      last.set(this.page(), place)
    }
  }
}
