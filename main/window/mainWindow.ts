import { join } from 'node:path'
import { app, BrowserWindow, screen } from 'electron'
import { attempt } from '../attempt'
import { getMainWindow, host } from '../hostState'
import { stopPowerSaveBlocker } from '../keepAwake'
import { canHideWindow } from '../startup/launchRules'
import { showTrayHintOnce } from '../tray/trayHint'
import { hideMainWindowToTray } from './hideWindow'
import { installLeaveGuard } from './leaveGuard'
import { loadPage, reviveDeadPage, watchPage } from './mainPage'
import { startSize } from './startSize'
import { sendWindowVisibility, stopWindowAttention } from './windowAttention'
import { installWindowGuards } from './windowGuards'
import { focusFromTop, windowRefocuser } from './windowRefocus'

const LATEST_SHOW_MS = 5000

export async function createWindow() {
  const window = new BrowserWindow({
    ...startSize(screen.getPrimaryDisplay().workArea),
    show: false,
    backgroundColor: '#1a1a2e',
    autoHideMenuBar: true,
    ...(process.platform === 'darwin' && { titleBarStyle: 'hiddenInset' }),
    webPreferences: {
      preload: join(import.meta.dirname, 'preload.cjs'),
      contextIsolation: true,
      nodeIntegration: false,
      sandbox: true,
      // For the PDF viewer, which shows a label's preview in the page.
      plugins: true,
      // Names and products would be underlined in red.
      spellcheck: false,
      devTools: host.isDev,
      // The order alarm rings and kitchen tickets print while the window is hidden.
      backgroundThrottling: false,
    },
  })
  host.mainWindow = window
  if (!host.startHidden) showWhenReady(window)
  host.startHidden = false
  installWindowGuards(window)
  watchWindow(window)
  watchPage(window)
  installLeaveGuard(window)
  await loadPage(window)
}

function showWhenReady(window: BrowserWindow) {
  const show = () => window.show()
  // Armed before loading: a load that never ends must not leave the user without a window.
  const latest = setTimeout(show, LATEST_SHOW_MS)
  const disarm = () => clearTimeout(latest)
  window.once('ready-to-show', show)
  window.once('show', disarm)
  window.once('closed', disarm)
}

function watchWindow(window: BrowserWindow) {
  window.on('show', sendWindowVisibility)
  window.on('hide', sendWindowVisibility)
  window.on('minimize', sendWindowVisibility)
  window.on('restore', sendWindowVisibility)
  window.on('focus', () => {
    sendWindowVisibility()
    stopWindowAttention(window)
    // On Windows the window can have the focus while its page gets no keys.
    window.webContents.focus()
    windowRefocuser.onWindowFocus(window)
  })
  window.on('close', event => {
    if (host.isQuitting || !canHideWindow(process.platform, host.tray !== undefined)) return
    event.preventDefault()
    hideMainWindowToTray(window)
    showTrayHintOnce()
  })
  // Windows is logging off: a hidden window would hold it up.
  window.on('session-end', () => {
    host.isQuitting = true
  })
  window.on('closed', () => {
    host.mainWindow = undefined
    stopPowerSaveBlocker()
    // A print pop-up left open would keep the program alive without its window.
    if (process.platform !== 'darwin') app.quit()
  })
}

/** Call this only after a user's action: the window takes the focus from other programs. */
export function showMainWindow() {
  const window = getMainWindow()
  if (!window) {
    if (app.isReady()) void createWindow()
    return
  }
  attempt('Pencere öne getirilemedi', () => {
    if (window.isMinimized()) window.restore()
    if (!window.isVisible()) window.show()
    if (process.platform === 'win32') focusFromTop(window)
    else window.focus()
    window.webContents.focus()
    if (process.platform === 'darwin') app.focus({ steal: true })
    window.flashFrame(false)
    reviveDeadPage(window)
  })
}
