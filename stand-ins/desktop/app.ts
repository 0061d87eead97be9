/*
 * Stands in for Electron's `app` object: it announces readiness, answers questions about the
 * program and runs the shutdown. `quit` asks `before-quit`, closes the windows and tries to end;
 * `windowClosed` tries again until `windows` is empty. Then `will-quit` is asked, the `beforeExit`
 * steps are awaited and the process exits. A refusal by a window or by `will-quit` resets the
 * attempt, so a later `quit` starts afresh.
 */
import { EventEmitter } from 'node:events'
import { commandLine } from './commandLine'
import { refusable } from './events'
import { takeInstanceLock } from './instanceLock'
import { options, program, programFolder, userDataFolder } from './options'
import { strict } from './strict'
import type { BrowserWindow } from './window'

type Members =
  | 'isPackaged'
  | 'getVersion'
  | 'getAppPath'
  | 'getPath'
  | 'whenReady'
  | 'isReady'
  | 'quit'
  | 'requestSingleInstanceLock'

class App extends EventEmitter implements Pick<Electron.App, Members> {
  readonly commandLine = commandLine
  readonly isPackaged = options.packaged === true
  /** Undefined as in Electron on Windows and Linux: only macOS has a dock. */
  readonly dock = undefined
  readonly windows = new Set<BrowserWindow>()
  readonly beforeExit: (() => Promise<void>)[] = []
  #ready = false
  #quitting = false
  #ending = false

  constructor() {
    super()
    // Deferred because no listener for `ready` can exist while the constructor still runs.
    setImmediate(() => {
      this.#ready = true
      this.emit('ready')
    })
  }

  getVersion() {
    return program.version
  }

  getAppPath() {
    return programFolder
  }

  getPath(name: string) {
    if (name !== 'userData') throw new Error(`The desktop stand-in has no folder ${name}`)
    return userDataFolder
  }

  isReady() {
    return this.#ready
  }

  async whenReady() {
    if (!this.#ready) await new Promise(resolve => this.once('ready', resolve))
  }

  requestSingleInstanceLock(data: unknown = {}) {
    const start = { args: process.argv, folder: process.cwd(), data }
    return takeInstanceLock(userDataFolder, start, second =>
      this.emit('second-instance', {}, second.args, second.folder, second.data),
    )
  }

  quit() {
    if (this.#quitting || !this.#allows('before-quit')) return
    this.#quitting = true
    for (const window of this.windows) window.close()
    // Ends a program that has no window open. While windows remain it returns at once, and
    // `windowClosed` calls it again.
    this.#endWithoutWindows()
  }

  /** Ends the attempt to quit. Called when a window stays open because its host or its page refused to close it. */
  keepRunning() {
    this.#quitting = false
  }

  windowClosed() {
    // Outside a quit, closing the last window quits only if nobody listens for
    // `window-all-closed`: `emit` returns false without listeners.
    if (this.#quitting) this.#endWithoutWindows()
    else if (!this.windows.size && !this.emit('window-all-closed')) this.quit()
  }

  async #endWithoutWindows() {
    if (this.windows.size || this.#ending) return
    // Stays true once `will-quit` has passed, so a further call during the awaited steps can't run
    // them twice.
    this.#ending = this.#allows('will-quit')
    if (!this.#ending) return this.keepRunning()
    await Promise.all(this.beforeExit.map(end => end()))
    process.exit()
  }

  #allows(name: string) {
    const event = refusable()
    this.emit(name, event)
    return !event.defaultPrevented
  }
}

strict('app', App.prototype)

export const app = new App()
