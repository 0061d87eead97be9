import { join } from 'node:path'
import { type BrowserWindow, session } from 'electron'
import { host } from '../hostState'
import { stopPowerSaveBlocker } from '../keepAwake'
import { startLocalServer } from '../localServer'
import { mayReloadAgain } from './crashReload'
import { sendWindowVisibility } from './windowAttention'
import { DEV_SERVER_ORIGIN, PACKAGED_APP_ORIGIN } from './windowOpenPolicy'

/** The whole host is built into one file, dist/main/index.cjs: paths start from there. */
export const PAGE_FOLDER = join(import.meta.dirname, '../renderer')

export function watchPage(window: BrowserWindow) {
  const { webContents } = window
  webContents.on('did-finish-load', sendWindowVisibility)
  webContents.on('did-fail-load', (_event, code, description) =>
    console.error('[Main] Page failed to load:', code, description),
  )
  // The new page sets the blocker again when its alarm starts.
  webContents.on('did-navigate', stopPowerSaveBlocker)
  webContents.on('render-process-gone', (_event, { reason }) => {
    stopPowerSaveBlocker()
    if (host.isQuitting || reason === 'clean-exit') return
    console.error('[Main] Sayfa süreci sona erdi:', reason)
    reloadAfterCrash(window)
  })
}

const crashReloads: number[] = []
let isPageDead = false

function reloadAfterCrash(window: BrowserWindow) {
  const now = Date.now()
  isPageDead = !mayReloadAgain(crashReloads, now)
  if (isPageDead) return
  crashReloads.push(now)
  void loadPage(window)
}

/** The user asked for the window: a page that crashed too often gets another chance. */
export function reviveDeadPage(window: BrowserWindow) {
  if (!isPageDead) return
  isPageDead = false
  void loadPage(window)
}

export async function loadPage(window: BrowserWindow) {
  if (host.isDev) {
    window.webContents.openDevTools()
    await window.loadURL(DEV_SERVER_ORIGIN).catch(ignoreLoggedFailure)
    return
  }
  try {
    await loadFromServer(window)
  } catch (error) {
    // The page navigated elsewhere while it loaded: its address is not at fault.
    if (window.isDestroyed() || (error instanceof Error && 'code' in error && error.code === 'ERR_ABORTED')) return
    console.error('[Main] Yerel sunucudan yüklenemedi, sayfa dosyası açılıyor:', error)
    await window.loadFile(join(PAGE_FOLDER, 'index.html')).catch(ignoreLoggedFailure)
  }
}

const ignoreLoggedFailure = () => {}

async function loadFromServer(window: BrowserWindow) {
  // Pages of older builds may still be in the cache: they were sent without the headers that forbid caching.
  await session.defaultSession
    .clearCache()
    .catch(error => console.error('[Main] Önbellek temizlenemedi (devam ediliyor):', error))
  if (!host.localServer) {
    const port = await startLocalServer(PAGE_FOLDER)
    console.log(`[Main] Local server started on port ${port}`)
  }
  await window.loadURL(`${PACKAGED_APP_ORIGIN}/index.html`)
}
