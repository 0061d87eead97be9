import { pathToFileURL } from 'node:url'
import { app, Menu, powerMonitor, session } from 'electron'
import { buildProductionAppMenu } from './appMenu'
import { attempt } from './attempt'
import { isFromMainWindow, registerBridgeHandlers } from './bridgeHandlers'
import { registerFiscalHandlers } from './fiscal/fiscalService'
import { host } from './hostState'
import { quitApp, watchLifetime } from './lifetime'
import { registerPrinterHandlers } from './printing/printerService'
import { readDesktopPrefs } from './startup/desktopPrefs'
import { buildSingleInstanceData } from './startup/instanceUpdate'
import { canHideWindow, isHiddenLaunch, isRunningFromSourceTree } from './startup/launchRules'
import { syncLoginItemOnLaunch } from './startup/loginItem'
import { createTray } from './tray/tray'
import { PAGE_FOLDER } from './window/mainPage'
import { createWindow, showMainWindow } from './window/mainWindow'
import { guardEveryPage, installPermissionHandlers } from './window/windowGuards'
import { configureAppOrigins } from './window/windowOpenPolicy'

/** Must equal the installer's `appId`: otherwise Windows doesn't show the program's notifications. */
const APP_USER_MODEL_ID = 'com.korvanta.desktop'

// Date fields follow the language of the computer otherwise: on an English one 12 January reads 01/12.
app.commandLine.appendSwitch('lang', 'tr')
// Writes local storage a second after a change. By default that takes up to a minute, and Windows ends the program
// without waiting when it shuts down: a user who had signed out would be signed in again.
app.commandLine.appendSwitch('enable-aggressive-domstorage-flushing')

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

// A second process would ring every alarm and print every kitchen ticket twice.
const hasSingleInstanceLock =
  attempt('Tek örnek kilidi istenemedi (devam ediliyor)', () =>
    app.requestSingleInstanceLock(buildSingleInstanceData(app.getVersion(), process.execPath)),
  ) ?? true
if (!hasSingleInstanceLock) app.quit()

watchLifetime()
guardEveryPage()
registerBridgeHandlers()

void app.whenReady().then(() => {
  if (!hasSingleInstanceLock) return
  host.desktopPrefs = readDesktopPrefs(app.getPath('userData'))
  const macLogin =
    process.platform === 'darwin'
      ? attempt('Başlatma kipi belirlenemedi (pencere gösterilecek)', () => app.getLoginItemSettings())
      : undefined
  syncLoginItemOnLaunch(macLogin)
  createTray()
  host.startHidden = isHiddenLaunch(process.argv, macLogin) && canHideWindow(process.platform, host.tray !== undefined)

  installPermissionHandlers(session.defaultSession)
  if (!host.isDev) {
    attempt('Uretim menusu kurulamadi', () => Menu.setApplicationMenu(Menu.buildFromTemplate(buildProductionAppMenu())))
  }
  registerPrinterHandlers({ isTrustedSender: isFromMainWindow })
  registerFiscalHandlers({ isTrustedSender: isFromMainWindow })
  void createWindow()
  app.on('activate', showMainWindow)
  // Sent on macOS and Linux only. Without a real quit, the window would only hide and hold up the shutdown.
  attempt('Kapanış bildirimi dinlenemiyor', () => powerMonitor.on('shutdown', quitApp))
})
