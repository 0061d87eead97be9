import type { Server } from 'node:http'
import type { BrowserWindow, Tray } from 'electron'
import { DEFAULT_DESKTOP_PREFS, type DesktopPrefs } from './startup/desktopPrefs'

interface HostState {
  /** Runs from its source tree: the development server is trusted and the developer tools open. */
  isDev: boolean
  desktopPrefs: DesktopPrefs
  mainWindow?: BrowserWindow
  localServer?: Server
  tray?: Tray
  /** A real quit is under way: closing the window no longer hides it. Never becomes false again. */
  isQuitting: boolean
  /** The first window of this launch stays hidden. */
  startHidden: boolean
  /** -1 when no bounce is pending. */
  dockBounceId: number
  /** -1 when the computer may sleep. */
  powerSaveBlockerId: number
}

/** Everything in the host that changes and that more than one module reads. */
export const host: HostState = {
  isDev: false,
  desktopPrefs: DEFAULT_DESKTOP_PREFS,
  isQuitting: false,
  startHidden: false,
  dockBounceId: -1,
  powerSaveBlockerId: -1,
}

export const getMainWindow = () => (host.mainWindow?.isDestroyed() === false ? host.mainWindow : undefined)
