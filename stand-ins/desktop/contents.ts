/*
 * Drives one Chromium page over its protocol channel and presents it as Electron's `WebContents`.
 * `#join` installs the hooks while the page is still held back and then starts it; methods that
 * talk to the page first await `#joined`. From then on protocol events become Electron events, and
 * requests, popups and unload questions are put to the host before they go ahead. Messages from
 * the page arrive in `#receive`, and replies and events leave through `#tellPage`. A few flags
 * record who is navigating, because the protocol events alone don't tell.
 */
import { EventEmitter } from 'node:events'
import type { Protocol } from '../../node_modules/playwright-core/types/protocol'
import { addPageScripts, callHandler } from './bridge'
import { isPlaceholder, type Page } from './browser'
import { refusable } from './events'
import { record } from './options'
import type { HostMessage, PageMessage } from './pageScripts'
import { listPrinters, printPage } from './printing'
import type { Session } from './session'
import { strict } from './strict'
import { decode, encode } from './wire'

type OpenHandler = Parameters<Electron.WebContents['setWindowOpenHandler']>[0]

/** Electron reports a failed load by Chromium's error number, but Chromium's protocol gives only the error's name. */
const FAULT_NUMBERS: Record<string, number> = {
  ERR_FAILED: -2,
  ERR_ABORTED: -3,
  ERR_FILE_NOT_FOUND: -6,
  ERR_CONNECTION_REFUSED: -102,
}

interface ContentsSettings {
  session: Session
  page: Promise<Page>
  preload?: string
  javascript?: boolean
  isPopup: boolean
  /** Creates the window for a page that this page opened. */
  adopt: (page: Page, options: Electron.BrowserWindowConstructorOptions) => { webContents: WebContents }
  focusChanged: (focused: boolean) => void
  closing: () => void
  staysOpen: () => void
}

let lastId = 0

export class WebContents
  extends EventEmitter
  implements
    Pick<
      Electron.WebContents,
      | 'id'
      | 'send'
      | 'focus'
      | 'isDestroyed'
      | 'getType'
      | 'openDevTools'
      | 'setWindowOpenHandler'
      | 'executeJavaScript'
      | 'getPrintersAsync'
      | 'print'
    >
{
  readonly id = ++lastId
  readonly #settings: ContentsSettings
  /** The page, once its hooks are in place. */
  readonly #joined: Promise<Page>
  #openHandler: OpenHandler = () => ({ action: 'allow' })
  /**
   * Details of opened windows whose pages haven't been handled yet. `#decideChild` takes the
   * oldest entry for each new page, so the pairing relies on both arriving in the same order.
   */
  readonly #opened: Protocol.Events['Page.windowOpen'][] = []
  /**
   * Execution context of the document that last reported `ready`. Until one has, `#tellPage` drops
   * messages addressed to it.
   */
  #hostWorld?: number
  /**
   * True while `Page.navigate` awaits its answer. It keeps the host's own load from being put to
   * `will-navigate`, and an unload question during that load from being taken for the closing of
   * the window.
   */
  #hostLoads = false
  /** Whether the page is navigating to another address. */
  #leaving = false
  /**
   * False for the placeholder and for Chromium's error page, so that neither of them reports
   * `dom-ready` or `did-finish-load`.
   */
  #showsDocument = false
  #destroyed = false

  constructor(settings: ContentsSettings) {
    super()
    this.#settings = settings
    this.#joined = settings.page.then(page => this.#join(page))
    this.#joined.then(page => page.closed).then(() => this.destroy())
  }

  send(channel: string, ...args: unknown[]) {
    this.#tellPage({ kind: 'event', channel, args })
  }

  /** Does nothing: a Chromium window that gets the focus passes it on to its page. */
  focus() {}

  isDestroyed() {
    return this.#destroyed
  }

  getType() {
    return 'window' as const
  }

  openDevTools() {
    record('openDevTools')
  }

  setWindowOpenHandler(handler: OpenHandler) {
    this.#openHandler = handler
  }

  async executeJavaScript(expression: string) {
    const { channel } = await this.#joined
    const { result, exceptionDetails } = await channel.send('Runtime.evaluate', {
      expression,
      awaitPromise: true,
      returnByValue: true,
    })
    // A script that throws, or whose promise rejects, has an exception here. The description is
    // preferred because it carries the error's own text.
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
    return result.value
  }

  getPrintersAsync() {
    return listPrinters()
  }

  print(options: Electron.WebContentsPrintOptions = {}, done?: (success: boolean, failureReason: string) => void) {
    // Both outcomes go to a single `then`, so an exception thrown by `done` after a success
    // doesn't call `done` again as a failure.
    this.#joined
      .then(({ channel }) => printPage(channel, options))
      .then(
        () => done?.(true, ''),
        fault => done?.(false, String(fault.message)),
      )
  }

  /** Called by the window's `loadURL`. Electron's `WebContents` has a `loadURL` too, but the program doesn't use it. */
  async load(url: string) {
    const { channel, closed } = await this.#joined
    // Listens before navigating, since the load event may come before the code after
    // `Page.navigate` continues.
    const loaded = new Promise<void>(resolve => this.once('did-finish-load', resolve))
    this.#hostLoads = true
    const { errorText } = await channel.send('Page.navigate', { url })
    this.#hostLoads = false
    // For example, `net::ERR_CONNECTION_REFUSED` loses its prefix, is looked up as -102, and
    // rejects the load after `did-fail-load` was emitted.
    if (errorText) throw this.#failLoad(errorText.replace('net::', ''), url)
    // A page that closes halfway never finishes loading. Without `closed` the caller would wait
    // forever; with it the load fails as `ERR_FAILED`.
    await Promise.race([loaded, closed])
    if (this.#destroyed) throw this.#failLoad('ERR_FAILED', url)
  }

  /** Closes the page unless it refuses, as when the user closes its window. */
  async close() {
    const { channel } = await this.#joined
    channel.tell('Page.close')
  }

  destroy() {
    if (this.#destroyed) return
    // Set before the page is told to close, because its closing calls `destroy` again. The second
    // call then returns early and `destroyed` is emitted once.
    this.#destroyed = true
    this.#joined.then(page => this.#settings.session.browser.close(page))
    this.emit('destroyed')
  }

  async #join(page: Page) {
    const { channel } = page
    const { session, preload, javascript = true } = this.#settings
    session.browser.whenPageOpens(page, child => this.#decideChild(child))
    channel.on('Page.windowOpen', details => this.#opened.push(details))
    channel.on('Fetch.requestPaused', request => this.#decideRequest(page, request))
    channel.on('Runtime.bindingCalled', ({ payload, executionContextId }) =>
      this.#receive(decode(payload) as PageMessage, executionContextId),
    )
    channel.on('Page.frameNavigated', ({ frame }) => {
      // Frames inside the page and the blank first page aren't navigations that the host should
      // hear of.
      if (frame.parentId || isPlaceholder(frame.url)) return
      this.#showsDocument = !frame.unreachableUrl
      if (this.#showsDocument) this.emit('did-navigate', {}, frame.url, 200, '')
    })
    // `frameRequestedNavigation` reports a navigation by the page itself, `frameStartedNavigating` also one by the
    // user, such as Ctrl+R.
    const leave = ({ frameId }: { frameId: string }) => {
      if (frameId === page.id) this.#leaving = true
    }
    channel.on('Page.frameRequestedNavigation', leave)
    channel.on('Page.frameStartedNavigating', leave)
    channel.on('Page.navigatedWithinDocument', () => {
      this.#leaving = false
    })
    channel.on('Page.domContentEventFired', () => this.#showsDocument && this.emit('dom-ready', {}))
    channel.on('Page.loadEventFired', () => this.#showsDocument && this.emit('did-finish-load'))
    channel.on('Page.javascriptDialogOpening', ({ type }) => {
      if (type !== 'beforeunload') return
      // Neither the page nor the host navigates, so the window is being closed.
      if (!this.#leaving && !this.#hostLoads) this.#settings.closing()
      this.#leaving = false
      // The meaning is inverted: `preventDefault` here overrules the page's objection. Then
      // `accept` is true and the page unloads. If no listener does so, `accept` is false, the page
      // stays, and `staysOpen` lets the window drop its attempt to close.
      const event = refusable()
      this.emit('will-prevent-unload', event)
      if (!event.defaultPrevented) this.#settings.staysOpen()
      channel.tell('Page.handleJavaScriptDialog', { accept: event.defaultPrevented })
    })
    channel.on('Inspector.targetCrashed', () =>
      this.emit('render-process-gone', {}, { reason: 'crashed', exitCode: 1 }),
    )
    await Promise.all([
      channel.tell('Page.enable'),
      channel.tell('Runtime.enable'),
      channel.tell('Inspector.enable'),
      channel.tell('Fetch.enable', { patterns: [{ resourceType: 'Document' }] }),
      channel.tell('Emulation.setScriptExecutionDisabled', { value: !javascript }),
      addPageScripts(channel, preload),
    ])
    // Must come last. A page started earlier could run its scripts without the bridge, or request
    // a document that nobody holds back for a decision.
    page.start()
    return page
  }

  #mayLeaveFor(url: string) {
    const event = refusable({ url, isSameDocument: false, isMainFrame: true, frame: null })
    this.emit('will-navigate', event, url, false, true)
    return !event.defaultPrevented
  }

  /**
   * A paused request hangs until it is failed or continued, so each path ends in one of the two.
   * The host is asked about the main frame only, and not again for a redirect, which carries the
   * id of the request before it.
   */
  async #decideRequest(page: Page, paused: Protocol.Events['Fetch.requestPaused']) {
    const { requestId, frameId, redirectedRequestId, request } = paused
    const isMainFrame = frameId === page.id
    if (isMainFrame) this.#leaving = false
    if (isMainFrame && !redirectedRequestId && !this.#hostLoads && !this.#mayLeaveFor(request.url))
      return page.channel.tell('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
    // Chromium keeps permissions by address, not by window, so a popup must not change them.
    if (isMainFrame && !this.#settings.isPopup) await this.#settings.session.settlePermissions(this, request.url)
    page.channel.tell('Fetch.continueRequest', { requestId })
  }

  #decideChild(page: Page) {
    const { url = '', windowName = '', windowFeatures = [] } = this.#opened.shift() ?? {}
    const details = {
      url,
      frameName: windowName,
      features: windowFeatures.join(),
      disposition: 'new-window' as const,
      referrer: { url: '', policy: 'default' as const },
    }
    const answer = this.#openHandler(details)
    const { browser } = this.#settings.session
    if (answer.action === 'deny') return browser.refuse(page)
    const options = answer.overrideBrowserWindowOptions ?? {}
    const child = this.#settings.adopt(page, options)
    // Comes before the `will-navigate` question below, so that the host can add a listener to the
    // child in time to refuse the address.
    this.emit('did-create-window', child, { ...details, options })
    // All other addresses cause a request, and `#decideRequest` asks the host then.
    if (/^(blob|data):/.test(url) && !child.webContents.#mayLeaveFor(url)) browser.close(page)
  }

  async #receive(message: PageMessage, world: number) {
    switch (message.kind) {
      case 'ready':
        this.#hostWorld = world
        return
      case 'state':
        return this.#settings.focusChanged(message.focused)
      case 'leaving':
        if (this.#mayLeaveFor(message.url)) this.#tellPage({ kind: 'leave', url: message.url })
        return
      case 'invoke': {
        const { id, channel, args } = message
        try {
          // The reply goes to the world that asked, even if a newer document has become
          // `#hostWorld` while the handler ran. The `await` matters: a value that can't be encoded
          // rejects here, and the page gets a fault instead of no answer.
          await this.#tellPage({ kind: 'answer', id, value: await callHandler(this, channel, args) }, world)
        } catch (fault) {
          this.#tellPage({ kind: 'answer', id, fault: `Error invoking remote method '${channel}': ${fault}` }, world)
        }
      }
    }
  }

  async #tellPage(message: HostMessage, world = this.#hostWorld) {
    if (!world) return
    // `JSON.stringify` turns the encoded message into a literal, so its quotes and line breaks
    // can't break the expression.
    const expression = `fromHost(${JSON.stringify(encode(message))})`
    const { channel } = await this.#joined
    channel.tell('Runtime.evaluate', { expression, contextId: world })
  }

  /**
   * Returns the error instead of throwing it, so the caller decides. A name missing from the table
   * gets -2 but keeps its own name in `code` and in the message.
   */
  #failLoad(reason: string, url: string) {
    const errno = FAULT_NUMBERS[reason] ?? -2
    this.emit('did-fail-load', {}, errno, reason, url, true)
    return Object.assign(new Error(`${reason} (${errno}) loading '${url}'`), { code: reason, errno, url })
  }
}

strict('WebContents', WebContents.prototype)
