/*
 * Keeps one session, with its own Chromium browser and profile, for each partition. `sessionOf`
 * returns the known session or makes it on first use; making one also registers its shutdown with
 * the app and announces it with `session-created`. The program's check handler is stored in the
 * session, and `settlePermissions` turns its answers into browser settings for the origin of an
 * address.
 */
import { EventEmitter } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { app } from './app'
import { Browser } from './browser'
import { debuggingPort, headless, userDataFolder } from './options'
import { strict } from './strict'

type CheckHandler = Parameters<Electron.Session['setPermissionCheckHandler']>[0]
type Permission = Parameters<NonNullable<CheckHandler>>[1]

/** Each permission's name in Electron and in Chromium. */
const PERMISSIONS: [Permission, string][] = [
  ['notifications', 'notifications'],
  ['clipboard-sanitized-write', 'clipboard-write'],
  ['clipboard-read', 'clipboard-read'],
  ['geolocation', 'geolocation'],
  ['media', 'camera'],
  ['media', 'microphone'],
  ['midi', 'midi'],
]

export class Session
  extends EventEmitter
  implements Pick<Electron.Session, 'clearCache' | 'setPermissionRequestHandler' | 'setPermissionCheckHandler'>
{
  readonly browser: Browser
  #check: CheckHandler = null

  constructor(browser: Browser) {
    super()
    this.browser = browser
  }

  async clearCache() {
    await this.browser.clearCache()
  }

  setPermissionCheckHandler(handler: CheckHandler) {
    this.#check = handler
  }

  /**
   * Does nothing, because Chromium's protocol doesn't report permission requests. `settlePermissions` sets each
   * permission in advance, as the check handler answers.
   */
  setPermissionRequestHandler() {}

  async settlePermissions(contents: object, url: string) {
    const { origin, protocol } = new URL(url)
    // Without a check handler, or for an address such as `data:`, the browser's permissions stay
    // as they are.
    if (!protocol.startsWith('http') || !this.#check) return
    const check = this.#check
    await Promise.all(
      PERMISSIONS.map(([permission, name]) => {
        const details = { requestingUrl: url, isMainFrame: true }
        // Camera and microphone are both asked as `media`, so the handler is called twice for that
        // permission, with equal arguments.
        const isGranted = check(contents as Electron.WebContents, permission, origin, details)
        return this.browser.setPermission(name, isGranted, origin)
      }),
    )
  }
}

// Applied to the prototype, so the class's own methods are found before the guard is reached.
strict('Session', Session.prototype)

const sessions = new Map<string, Session>()

function makeSession(partition: string) {
  // Only the hidden print window has a partition of its own. Its Chromium is headless, because one with a display can't
  // print from a hidden window.
  const isDefault = partition === ''
  const profile = isDefault ? join(userDataFolder, 'chromium') : mkdtempSync(join(tmpdir(), 'partition-'))
  const flags = isDefault && debuggingPort ? [`--remote-debugging-port=${debuggingPort}`] : []
  const browser = new Browser(profile, headless || !isDefault, flags)
  app.beforeExit.push(async () => {
    // The browser must have ended before its profile is deleted, because it uses that folder while
    // it runs.
    await browser.end()
    if (!isDefault) rmSync(profile, { recursive: true, force: true })
  })
  const session = new Session(browser)
  // Stored before the event, so a listener that asks for this partition gets this session and
  // doesn't start a second browser.
  sessions.set(partition, session)
  app.emit('session-created', session)
  return session
}

export const sessionOf = (partition = '') => sessions.get(partition) ?? makeSession(partition)

export const session = strict('session', {
  // A getter, so importing this module doesn't make the session yet.
  get defaultSession() {
    return sessionOf()
  },
})
