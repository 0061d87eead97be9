import { appendFileSync } from 'node:fs'
import type { ConsoleMessage, Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { wait } from '../renderer/utils/wait'

const PRESSES = ['click', 'tap', 'check', 'uncheck', 'dragTo'] as const

/** The time in which quick people see a control and press it. */
const REACTION_MS = 450

const COUNTED = 'This press has counted.'

/** Presses once, and returns whether the press counted. */
async function pressOnce(control: Locator, press: () => Promise<void>) {
  const page = control.page()
  let isIgnored = false
  const note = (message: ConsoleMessage) => {
    const text = message.text()
    // If the control moves away at the last moment, Playwright itself presses again.
    isIgnored = text.startsWith('[pressGuard]') || (isIgnored && text !== COUNTED)
  }
  await wait(REACTION_MS)
  page.on('console', note)
  // An ignored `check` fails, because the box hasn't changed.
  await press().catch(error => {
    if (!isIgnored) throw error
  })
  page.off('console', note)
  const story = expect.getState().currentTestName
  if (process.env.PRESS_LOG) appendFileSync(process.env.PRESS_LOG, isIgnored ? `${control} in "${story}"\n` : '\n')
  return !isIgnored
}

/**
 * Stories press as quick people do: a moment after the control is there, and once more if it shakes its head. To press at
 * another speed, use `page.mouse`.
 */
export function pressUnhurried(page: Page) {
  const locators: Locator = Object.getPrototypeOf(page.locator('body'))
  if (Object.hasOwn(locators, 'isUnhurried')) return
  Object.defineProperty(locators, 'isUnhurried', { value: true })
  for (const name of PRESSES) {
    const press: (this: Locator, ...details: never[]) => Promise<void> = locators[name]
    locators[name] = async function (this: Locator, ...details: never[]) {
      await this.waitFor()
      // People scroll first, and see the control before they press it.
      await this.evaluate((control, counted) => {
        control.scrollIntoView({ block: 'nearest' })
        control.addEventListener('click', () => console.debug(counted), { capture: true, once: true })
      }, COUNTED)
      const pressThis = () => press.call(this, ...details)
      if (!(await pressOnce(this, pressThis))) await pressOnce(this, pressThis)
    }
  }
}
