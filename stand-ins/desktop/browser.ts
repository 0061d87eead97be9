import { existsSync, mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Protocol } from '../../node_modules/playwright-core/types/protocol'
import { type Channel, Chromium, runChromium } from './chromium'

export interface Page {
  id: string
  channel: Channel
  /** Lets the page run its scripts. A page that another page opened waits for this until the host has checked it. */
  start: () => void
  closed: Promise<void>
}

interface WindowSize {
  width?: number
  height?: number
}

const PLACEHOLDER = 'data:text/html,<!--'

/** Whether this is the address of the blank page that a new window shows before the host loads one. */
export const isPlaceholder = (url: string) => url.startsWith(PLACEHOLDER)

/** Otherwise Chromium offers to save the password after each sign-in, and its question covers the window's buttons. */
function turnOffPasswordQuestion(profile: string) {
  const folder = join(profile, 'Default')
  const preferences = join(folder, 'Preferences')
  if (existsSync(preferences)) return
  mkdirSync(folder, { recursive: true, mode: 0o700 })
  writeFileSync(preferences, JSON.stringify({ credentials_enable_service: false }))
}

export type WindowState = 'normal' | 'minimized' | 'maximized' | 'fullscreen'

/** One storage partition: a Chromium that runs as long as it has windows. */
export class Browser {
  readonly #headless: boolean
  readonly #flags: string[]
  readonly #awaited = new Map<string, (page: Page) => void>()
  readonly #openers = new Map<string, (page: Page) => void>()
  readonly #closings = new Map<string, () => void>()
  #chromium?: Chromium
  #ended: Promise<void> = Promise.resolve()
  #windowsOpened = 0
  #lastPage?: Promise<Page>

  constructor(profile: string, headless: boolean, flags: string[] = []) {
    turnOffPasswordQuestion(profile)
    this.#headless = headless
    this.#flags = [`--user-data-dir=${profile}`, ...(headless ? ['--headless=new'] : []), ...flags]
  }

  async open({ width = 800, height = 600 }: WindowSize, background = 'white'): Promise<Page> {
    // The number makes the address unique: Chromium reports each new window by its address.
    const address = `${PLACEHOLDER}${++this.#windowsOpened}--><body style=background:${encodeURIComponent(background)}>`
    const opened = new Promise<Page>(resolve => this.#awaited.set(address, resolve))
    this.#lastPage = opened
    const flags = [...this.#flags, `--app=${address}`, `--window-size=${width},${height}`]
    if (!this.#chromium) {
      await this.#ended
      this.#start(flags)
    } else if (this.#headless) {
      await this.#chromium.browser.tell('Target.createTarget', { url: address, newWindow: true, width, height })
    } else {
      // Starting Chromium again opens the window in the running one. Its protocol can only open windows with an address
      // bar.
      runChromium(flags, 'ignore')
      await this.#setBounds(await opened, { width, height })
    }
    return opened
  }

  /** Calls `listener` for each page that `opener` opens. */
  whenPageOpens(opener: Page, listener: (page: Page) => void) {
    this.#openers.set(opener.id, listener)
  }

  async windowState(page: Page): Promise<WindowState> {
    const window = await this.#chromium?.browser.tell('Browser.getWindowForTarget', { targetId: page.id })
    return window?.bounds.windowState ?? 'normal'
  }

  async setWindowState(page: Page, windowState: WindowState) {
    // Chromium changes between minimised, maximised and full screen only through the normal state.
    if (windowState !== 'normal') await this.#setBounds(page, { windowState: 'normal' })
    await this.#setBounds(page, { windowState })
  }

  /** The cache can only be reached through a page. */
  async clearCache() {
    const page = await this.#lastPage
    await page?.channel.tell('Network.clearBrowserCache')
  }

  async setPermission(name: string, granted: boolean, origin: string) {
    const setting = granted ? 'granted' : 'denied'
    await this.#chromium?.browser.tell('Browser.setPermission', { permission: { name }, setting, origin })
  }

  /**
   * Closes a page that hasn't started, before it requests its address. It must start all the same: the page that opened
   * it waits for that.
   */
  refuse(page: Page) {
    page.channel.tell('Fetch.enable')
    page.start()
    this.close(page)
  }

  /** Closes a page without its `beforeunload` question. */
  close(page: Page) {
    this.#chromium?.browser.tell('Target.closeTarget', { targetId: page.id })
  }

  /** Chromium writes the pages' storage to disk while it ends, so wait for it. */
  async end() {
    const chromium = this.#chromium
    this.#chromium = undefined
    chromium?.browser.tell('Browser.close')
    const hanging = setTimeout(() => chromium?.kill(), 5000)
    await this.#ended
    clearTimeout(hanging)
  }

  async #setBounds(page: Page, bounds: Protocol.Browser.Bounds) {
    const browser = this.#chromium?.browser
    const window = await browser?.tell('Browser.getWindowForTarget', { targetId: page.id })
    if (window) await browser?.tell('Browser.setWindowBounds', { windowId: window.windowId, bounds })
  }

  #start(flags: string[]) {
    const chromium = new Chromium(flags)
    const { browser } = chromium
    this.#chromium = chromium
    this.#ended = chromium.ended.then(() => {
      for (const close of this.#closings.values()) close()
      if (this.#chromium !== chromium) return
      this.#chromium = undefined
      if (!this.#awaited.size) return
      console.error(`Chromium ended before it showed the program's window\n${chromium.lastLine}`)
      process.exit(1)
    })
    browser.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
      const channel = chromium.channel(sessionId)
      const start = () => channel.tell('Runtime.runIfWaitingForDebugger')
      if (targetInfo.type !== 'page') return start()
      const closed = new Promise<void>(resolve => this.#closings.set(sessionId, resolve))
      const page = { id: targetInfo.targetId, channel, start, closed }
      const take = this.#awaited.get(targetInfo.url) ?? this.#openers.get(targetInfo.openerId ?? '')
      // Neither the host nor a page opened this window: the user pressed a key of Chromium's own, such as Ctrl+N.
      if (!take) return browser.tell('Target.closeTarget', { targetId: page.id })
      this.#awaited.delete(targetInfo.url)
      take(page)
    })
    browser.on('Target.detachedFromTarget', ({ sessionId }) => {
      this.#closings.get(sessionId)?.()
      if (this.#closings.delete(sessionId) && !this.#closings.size) this.end()
    })
    browser.tell('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true })
  }
}
