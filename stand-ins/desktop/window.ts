/*
 * Gives a Chromium page the behaviour of an Electron window. The constructor returns at once while
 * the page is still opening, so methods that need it wait for `#page`, and the getters answer from
 * stored state. `#update` refreshes that state after each change, on a timer and on focus reports,
 * and emits events for the differences. Closing goes through `#announceClose`, where listeners can
 * refuse, and finishes in `#end` once the contents are destroyed.
 */
import { EventEmitter } from 'node:events'
import { readFileSync } from 'node:fs'
import { pathToFileURL } from 'node:url'
import { app } from './app'
import type { Page, WindowState } from './browser'
import { WebContents } from './contents'
import { refusable } from './events'
import { record } from './options'
import { type Session, sessionOf } from './session'
import { strict } from './strict'

type Options = Electron.BrowserWindowConstructorOptions
type Members =
  | 'loadURL'
  | 'loadFile'
  | 'show'
  | 'showInactive'
  | 'focus'
  | 'minimize'
  | 'restore'
  | 'maximize'
  | 'unmaximize'
  | 'isMaximized'
  | 'isMinimized'
  | 'isVisible'
  | 'isFocused'
  | 'isDestroyed'
  | 'close'
  | 'destroy'
  | 'flashFrame'

export class BrowserWindow extends EventEmitter implements Pick<Electron.BrowserWindow, Members> {
  static getAllWindows() {
    // A copy, so a caller can close windows while looping over it.
    return [...app.windows]
  }

  readonly webContents: WebContents
  readonly #session: Session
  readonly #page: Promise<Page>
  /** Last state that Chromium reported, because the getters must answer at once. */
  #state: WindowState = 'normal'
  #focused = false
  #visible: boolean
  /**
   * True once a close has been agreed to, so that listeners aren't asked again for the same close.
   */
  #closing = false
  /** Polls the window's state: Chromium doesn't report when the user minimises, maximises or restores the window. */
  readonly #stateWatch = setInterval(() => this.#update(), 200).unref()

  constructor(options: Options = {}, openedByPage?: Page) {
    super()
    const { preload, javascript, partition } = options.webPreferences ?? {}
    this.#visible = options.show !== false
    // Must be set before `#open` is called, which reads it immediately.
    this.#session = sessionOf(partition)
    this.#page = openedByPage ? Promise.resolve(openedByPage) : this.#open(options)
    this.webContents = new WebContents({
      session: this.#session,
      page: this.#page,
      preload: preload && readFileSync(preload, 'utf8'),
      javascript,
      isPopup: openedByPage !== undefined,
      adopt: (page, childOptions) => this.#adopt(page, childOptions),
      focusChanged: focused => this.#update(focused),
      closing: () => this.#announceClose(),
      staysOpen: () => this.#stayOpen(),
    })
    this.webContents.once('dom-ready', () => this.emit('ready-to-show'))
    this.webContents.once('destroyed', () => this.#end())
    app.windows.add(this)
    app.emit('web-contents-created', {}, this.webContents)
  }

  loadURL(url: string) {
    return this.webContents.load(url)
  }

  loadFile(path: string) {
    return this.loadURL(pathToFileURL(path).href)
  }

  show() {
    this.showInactive()
    this.focus()
  }

  showInactive() {
    // As on Windows, where showing a minimised window also restores it.
    if (this.isMinimized()) this.restore()
    if (this.#visible) return
    // Set before `#change`, because `#update` ignores a window that isn't visible.
    this.#visible = true
    this.#state = 'normal'
    this.#change('normal')
    record('show')
    this.emit('show')
  }

  async focus() {
    const { channel } = await this.#page
    channel.tell('Page.bringToFront')
  }

  minimize() {
    this.#change('minimized')
  }

  restore() {
    this.#change('normal')
  }

  maximize() {
    this.#change('maximized')
  }

  unmaximize() {
    this.#change('normal')
  }

  isMaximized() {
    return this.#state === 'maximized'
  }

  isMinimized() {
    return this.#state === 'minimized'
  }

  isVisible() {
    return this.#visible
  }

  isFocused() {
    return this.#focused && !this.isMinimized()
  }

  isDestroyed() {
    return this.webContents.isDestroyed()
  }

  flashFrame(on: boolean) {
    record('flashFrame', on)
  }

  close() {
    if (this.#announceClose()) this.webContents.close()
    else this.#stayOpen()
  }

  destroy() {
    // Marks the close as agreed, so no `close` event is emitted and listeners can't refuse.
    this.#closing = true
    this.webContents.destroy()
  }

  async #open(options: Options) {
    const { browser } = this.#session
    const page = await browser.open(options, options.backgroundColor)
    // Chromium has no hidden windows; a minimised one comes nearest.
    if (!this.#visible) await browser.setWindowState(page, 'minimized')
    return page
  }

  #adopt(page: Page, options: Options) {
    const child = new BrowserWindow(options, page)
    // A window that the page opened doesn't outlive its opener.
    this.webContents.once('destroyed', () => child.destroy())
    return child
  }

  async #change(state: WindowState) {
    await this.#session.browser.setWindowState(await this.#page, state)
    // Reads the new state now, without waiting for the next poll.
    await this.#update()
  }

  /**
   * The timer passes no argument, which keeps the last known focus.
   */
  async #update(focused = this.#focused) {
    const state = await this.#session.browser.windowState(await this.#page)
    // Checked after the wait, since the window may have been destroyed meanwhile. A hidden window
    // is really a minimised one, and that must not be reported as `minimize`.
    if (!this.#visible || this.isDestroyed()) return
    const wasMinimized = this.isMinimized()
    const wasFocused = this.#focused
    this.#state = state
    this.#focused = focused
    // Only entering or leaving the minimised state counts: from minimised to maximised emits
    // `restore`, from normal to maximised emits nothing.
    if (wasMinimized !== this.isMinimized()) this.emit(wasMinimized ? 'restore' : 'minimize')
    if (wasFocused !== focused) this.emit(focused ? 'focus' : 'blur')
  }

  /**
   * Returns false when the host refuses to close the window. When the user closes it, Chromium reports that only
   * afterwards, or when the page objects: the host's refusal then has no effect.
   */
  #announceClose() {
    if (this.#closing) return true
    const event = refusable()
    this.emit('close', event)
    this.#closing = !event.defaultPrevented
    return this.#closing
  }

  #stayOpen() {
    // The next attempt to close asks the listeners again.
    this.#closing = false
    app.keepRunning()
  }

  #end() {
    clearInterval(this.#stateWatch)
    // Emits `close` if nothing has announced it yet. After an agreed close it does nothing.
    this.#announceClose()
    // Removed before `closed` is emitted, so listeners no longer find this window in
    // `getAllWindows`.
    app.windows.delete(this)
    this.emit('closed')
    app.windowClosed()
  }
}

// The class itself is guarded for its static members, and the prototype for those of its
// instances.
strict('BrowserWindow', BrowserWindow)
strict('BrowserWindow', BrowserWindow.prototype)
