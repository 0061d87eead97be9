import type { Locator, Page } from 'playwright-core'
import { wait } from '../renderer/utils/wait'

const PRESSES = ['click', 'tap', 'check', 'uncheck'] as const

/** The program may ignore a press within this time and distance of the last one. */
const READ_MS = 650
const NEARBY_PX = 30

interface Press {
  at: number
  x: number
  y: number
}

/**
 * Stories press faster than people, who see the effect of one press before they press there again. Only such presses
 * are delayed. To press hastily on purpose, use `page.mouse`.
 */
export function pressUnhurried(page: Page) {
  const locators: Locator = Object.getPrototypeOf(page.locator('body'))
  if (Object.hasOwn(locators, 'isUnhurried')) return
  Object.defineProperty(locators, 'isUnhurried', { value: true })
  const last = new WeakMap<Page, Press>()
  for (const name of PRESSES) {
    const press: (this: Locator, options?: object) => Promise<void> = locators[name]
    locators[name] = async function (this: Locator, options) {
      const place = await this.evaluate(element => {
        element.scrollIntoView({ block: 'nearest', inline: 'nearest' })
        const { x, y, width, height } = element.getBoundingClientRect()
        return { x: x + width / 2, y: y + height / 2 }
      })
      const before = last.get(this.page())
      const isNear = before && Math.hypot(place.x - before.x, place.y - before.y) < NEARBY_PX
      if (isNear) await wait(before.at + READ_MS - Date.now())
      await press.call(this, options)
      last.set(this.page(), { at: Date.now(), ...place })
    }
  }
}
