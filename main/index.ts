import { pathToFileURL } from 'node:url'
import { app, Menu, powerMonitor, session } from 'electron'
import { buildProductionAppMenu } from './appMenu'
import { attempt } from './attempt'
import { registerBridgeHandlers } from './bridgeHandlers'
import { host } from './hostState'
import { canHideWindow, HIDDEN_LAUNCH_ARG, isRunningFromSourceTree } from './launchRules'
import { quitApp, watchLifetime } from './lifetime'
import { createWindow, PAGE_FOLDER, showMainWindow } from './mainWindow'
import { guardEveryPage, installPermissionHandlers } from './windowGuards'
import { configureAppOrigins } from './windowOpenPolicy'

/** The same as the installer's: only then does Windows show the program's notifications. */
const APP_USER_MODEL_ID = 'com.korvanta.desktop'

host.isDev =
  attempt('Çalışma kipi belirlenemedi (üretim kipi)', () =>
    isRunningFromSourceTree({
      isPackaged: app.isPackaged,
      resourcesPath: process.resourcesPath,
      appPath: app.getAppPath(),
    }),
  ) ?? false
configureAppOrigins({ allowDevServer: host.isDev, rendererFileRootHref: pathToFileURL(PAGE_FOLDER).href })

if (process.platform === 'win32' && app.isPackaged) {
  attempt('Uygulama kimliği ayarlanamadı (devam ediliyor)', () => app.setAppUserModelId(APP_USER_MODEL_ID))
}

const hasSingleInstanceLock =
  attempt('Tek örnek kilidi istenemedi (devam ediliyor)', () => app.requestSingleInstanceLock()) ?? true
if (!hasSingleInstanceLock) app.quit()

watchLifetime()
guardEveryPage()
registerBridgeHandlers()

void app.whenReady().then(() => {
  if (!hasSingleInstanceLock) return
  host.startHidden =
    process.argv.includes(HIDDEN_LAUNCH_ARG) && canHideWindow(process.platform, host.tray !== undefined)
  installPermissionHandlers(session.defaultSession)
  if (!host.isDev) {
    attempt('Uretim menusu kurulamadi', () => Menu.setApplicationMenu(Menu.buildFromTemplate(buildProductionAppMenu())))
  }
  void createWindow()
  app.on('activate', showMainWindow)
  attempt('Kapanış bildirimi dinlenemiyor', () => powerMonitor.on('shutdown', quitApp))
})
