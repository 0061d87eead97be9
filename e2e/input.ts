import type { Locator, Page } from 'playwright-core'
import { wait } from '../renderer/utils/wait'

// Each event carries its own time: on a busy machine, events arrive too far apart to count as a double click or a scan.

export const BETWEEN_MS = 200

interface Presses {
  times?: number
  /** How many pixels further to the right each press is. */
  right?: number
  /** The time of the first press, in the past or the future. Now unless given. */
  start?: number
}

/** Presses a real pointer in quick succession. */
export async function pressQuickly(page: Page, target: Locator, { times = 2, right = 0, start }: Presses = {}) {
  // Scrolls the target to the middle of the screen: at the edge, a dialog's buttons may cover a part of it.
  await target.evaluate(element => element.scrollIntoView({ block: 'center' }))
  const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {}
  const pointer = await page.context().newCDPSession(page)
  const first = start ?? Date.now()
  for (let press = 0; press < times; press++) {
    const at = first + press * BETWEEN_MS
    await wait(at - Date.now())
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      await pointer.send('Input.dispatchMouseEvent', {
        type,
        x: x + width / 2 + press * right,
        y: y + height / 2,
        button: 'left',
        clickCount: 1,
        timestamp: at / 1000,
      })
  }
  await pointer.detach()
}

/** Types like a barcode scanner. */
export async function scan(page: Page, code: string) {
  const keyboard = await page.context().newCDPSession(page)
  const start = Date.now()
  for (const [index, key] of [...code, 'Enter'].entries()) {
    const press = { key, timestamp: (start + index * 10) / 1000 }
    await keyboard.send('Input.dispatchKeyEvent', { type: 'keyDown', text: key === 'Enter' ? '\r' : key, ...press })
    await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', ...press })
  }
  await keyboard.detach()
}

/** Waits until the visible elements that match the selector begin with these texts, and returns the time. */
export async function timeOf(page: Page, selector: string, ...texts: string[]) {
  const time = await page.waitForFunction(
    ([selector, texts]) => {
      const shown = [...document.querySelectorAll(selector)].filter(element => element.checkVisibility())
      return texts.every((text, index) => shown[index]?.textContent.startsWith(text)) && Date.now()
    },
    [selector, texts] as const,
    { polling: 'raf' },
  )
  return Number(await time.jsonValue())
}
