import type { Server } from 'node:http'
import type { BrowserWindow, Tray } from 'electron'

interface HostState {
  /** Runs from its source tree: the development server is trusted and the developer tools open. */
  isDev: boolean
  mainWindow?: BrowserWindow
  localServer?: Server
  tray?: Tray
  /** A real quit is under way: closing the window no longer hides it. Never goes back. */
  isQuitting: boolean
  /** The first window of this launch stays hidden. */
  startHidden: boolean
  /** -1 when no bounce is pending. */
  dockBounceId: number
  /** -1 when the computer may sleep. */
  powerSaveBlockerId: number
  /** Times (ms) at which a crashed page was loaded again. */
  crashReloads: number[]
  /** The page crashed too often and waits for the user. */
  isPageDead: boolean
}

/** Everything in the host that changes and that more than one module reads. */
export const host: HostState = {
  isDev: false,
  isQuitting: false,
  startHidden: false,
  dockBounceId: -1,
  powerSaveBlockerId: -1,
  crashReloads: [],
  isPageDead: false,
}

export const getMainWindow = () => (host.mainWindow?.isDestroyed() === false ? host.mainWindow : undefined)
