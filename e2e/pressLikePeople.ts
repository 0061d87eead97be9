import { appendFileSync } from 'node:fs'
import type { ConsoleMessage, Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { wait } from '../renderer/utils/wait'

const PRESSES = ['click', 'tap', 'check', 'uncheck', 'dragTo'] as const

/** How long after a control has appeared quick people press it. */
const REACTION_MS = 450

/** Logged by the page when the pressed control receives the click. */
const COUNTED = 'This press has counted.'

/** Presses once, and returns whether the press counted. */
async function pressOnce(control: Locator, press: () => Promise<void>) {
  const page = control.page()
  let isIgnored = false
  const note = (message: ConsoleMessage) => {
    const text = message.text()
    // The latest message decides: if the control moves away at the last moment, Playwright itself presses again.
    isIgnored = text.startsWith('[pressGuard]') || (isIgnored && text !== COUNTED)
  }
  await wait(REACTION_MS)
  page.on('console', note)
  // Playwright's `check` fails if the box hasn't changed, as after an ignored press.
  await press().catch(error => {
    if (!isIgnored) throw error
  })
  page.off('console', note)
  const story = expect.getState().currentTestName
  if (process.env.PRESS_LOG) appendFileSync(process.env.PRESS_LOG, isIgnored ? `${control} in "${story}"\n` : '\n')
  return !isIgnored
}

/**
 * Makes all locators press as quick people do: a moment after the control has appeared, and once more if the program has
 * ignored the press. To press at another speed, use `page.mouse`.
 */
export function pressLikePeople(page: Page) {
  const locators: Locator = Object.getPrototypeOf(page.locator('body'))
  if (Object.hasOwn(locators, 'pressesLikePeople')) return
  Object.defineProperty(locators, 'pressesLikePeople', { value: true })
  for (const name of PRESSES) {
    const press: (this: Locator, ...details: never[]) => Promise<void> = locators[name]
    locators[name] = async function (this: Locator, ...details: never[]) {
      await this.waitFor()
      // Scrolls first, as people do: they see the control before they press it.
      await this.evaluate((control, counted) => {
        control.scrollIntoView({ block: 'nearest' })
        control.addEventListener('click', () => console.debug(counted), { capture: true, once: true })
      }, COUNTED)
      const pressThis = () => press.call(this, ...details)
      if (!(await pressOnce(this, pressThis))) await pressOnce(this, pressThis)
    }
  }
}
