import { join } from 'node:path'
import { app, BrowserWindow, session } from 'electron'
import { attempt } from './attempt'
import { mayReloadAgain } from './crashReload'
import { hideMainWindowToTray } from './hideWindow'
import { getMainWindow, host } from './hostState'
import { stopPowerSaveBlocker } from './keepAwake'
import { canHideWindow } from './launchRules'
import { installLeaveGuard } from './leaveGuard'
import { startLocalServer } from './localServer'
import { sendWindowVisibility, stopWindowAttention } from './windowAttention'
import { installWindowGuards } from './windowGuards'
import { DEV_SERVER_ORIGIN, PACKAGED_APP_ORIGIN } from './windowOpenPolicy'

export const PAGE_FOLDER = join(import.meta.dirname, '../renderer')

const LATEST_SHOW_MS = 5000

export async function createWindow() {
  const window = new BrowserWindow({
    width: 1400,
    height: 900,
    minWidth: 1024,
    minHeight: 768,
    show: false,
    backgroundColor: '#1a1a2e',
    autoHideMenuBar: true,
    ...(process.platform === 'darwin' && { titleBarStyle: 'hiddenInset' }),
    webPreferences: {
      preload: join(import.meta.dirname, 'preload.cjs'),
      contextIsolation: true,
      nodeIntegration: false,
      sandbox: true,
      devTools: host.isDev,
      // The order alarm rings and kitchen tickets print while the window is hidden.
      backgroundThrottling: false,
    },
  })
  host.mainWindow = window
  if (!host.startHidden) showWhenReady(window)
  host.startHidden = false
  installWindowGuards(window)
  wireWindow(window)
  installLeaveGuard(window)
  wirePage(window)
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

function wireWindow(window: BrowserWindow) {
  const sendVisibility = () => sendWindowVisibility(window)
  window.on('show', sendVisibility)
  window.on('hide', sendVisibility)
  window.on('minimize', sendVisibility)
  window.on('restore', sendVisibility)
  window.on('focus', () => {
    sendVisibility()
    stopWindowAttention(window)
    // On Windows the window can have the focus while its page gets no keys.
    window.webContents.focus()
  })
  window.on('close', event => {
    if (host.isQuitting || !canHideWindow(process.platform, host.tray !== undefined)) return
    event.preventDefault()
    hideMainWindowToTray(window)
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

function wirePage(window: BrowserWindow) {
  const { webContents } = window
  webContents.on('did-finish-load', () => sendWindowVisibility(window))
  webContents.on('did-fail-load', (_event, code, description) =>
    console.error('[Main] Page failed to load:', code, description),
  )
  // The page asks for the hold again when its alarm starts.
  webContents.on('did-navigate', stopPowerSaveBlocker)
  webContents.on('render-process-gone', (_event, { reason }) => {
    stopPowerSaveBlocker()
    if (host.isQuitting || reason === 'clean-exit') return
    console.error('[Main] Sayfa süreci sona erdi:', reason)
    reloadAfterCrash(window)
  })
}

function reloadAfterCrash(window: BrowserWindow) {
  const now = Date.now()
  host.isPageDead = !mayReloadAgain(host.crashReloads, now)
  if (host.isPageDead) return
  host.crashReloads.push(now)
  void loadPage(window)
}

async function loadPage(window: BrowserWindow) {
  if (host.isDev) {
    void window.loadURL(DEV_SERVER_ORIGIN)
    window.webContents.openDevTools()
    return
  }
  try {
    await loadFromServer(window)
  } catch (error) {
    // The page went on by itself while it loaded: its address is not at fault.
    if (window.isDestroyed() || (error instanceof Error && 'code' in error && error.code === 'ERR_ABORTED')) return
    console.error('[Main] Yerel sunucudan yüklenemedi, sayfa dosyası açılıyor:', error)
    void window.loadFile(join(PAGE_FOLDER, 'index.html'))
  }
}

async function loadFromServer(window: BrowserWindow) {
  // Older builds sent their files without the headers that forbid caching.
  await session.defaultSession
    .clearCache()
    .catch(error => console.error('[Main] Önbellek temizlenemedi (devam ediliyor):', error))
  if (!host.localServer) {
    const port = await startLocalServer(PAGE_FOLDER)
    console.log(`[Main] Local server started on port ${port}`)
  }
  await window.loadURL(`${PACKAGED_APP_ORIGIN}/index.html`)
}

/** Only after something the user did: it takes the focus from other programs. */
export function showMainWindow() {
  const window = getMainWindow()
  if (!window) {
    if (app.isReady()) void createWindow()
    return
  }
  attempt('Pencere öne getirilemedi', () => {
    if (window.isMinimized()) window.restore()
    if (!window.isVisible()) window.show()
    focusWindow(window)
    window.webContents.focus()
    if (process.platform === 'darwin') app.focus({ steal: true })
    window.flashFrame(false)
    if (host.isPageDead) {
      host.isPageDead = false
      void loadPage(window)
    }
  })
}

function focusWindow(window: BrowserWindow) {
  if (process.platform !== 'win32') return window.focus()
  // Gets past the system's protection against stolen focus.
  window.setAlwaysOnTop(true)
  window.focus()
  window.setAlwaysOnTop(false)
}
