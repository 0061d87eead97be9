import { app, dialog } from 'electron'
import { getMainWindow, host } from './hostState'
import { stopPowerSaveBlocker } from './keepAwake'
import { stopLocalServer } from './localServer'
import { decideSecondInstanceUpdate, shouldQuitForUpdate, updateReadyDialogOptions } from './startup/instanceUpdate'
import { HIDDEN_LAUNCH_ARG } from './startup/launchRules'
import { showMainWindow } from './window/mainWindow'
import { refocusMainWindow } from './window/windowRefocus'

/** Every quit command of the program must call this: closing the window alone may only hide it. */
export function quitApp() {
  host.isQuitting = true
  app.quit()
}

export function watchLifetime() {
  app.on('second-instance', (_event, argv, _folder, data) => {
    // The start-at-login entry ran while the program was already running: the window must not appear unasked.
    if (argv.includes(HIDDEN_LAUNCH_ARG)) return
    showMainWindow()
    void promptUpdateReadyIfNewer(data)
  })
  app.on('before-quit', () => {
    host.isQuitting = true
    stopPowerSaveBlocker()
    stopLocalServer()
  })
  app.on('will-quit', () => {
    host.tray?.destroy()
    host.tray = undefined
  })
  // Matters on macOS only: elsewhere the program quits when its main window closes.
  app.on('window-all-closed', stopLocalServer)
}

let isUpdateDialogOpen = false

async function promptUpdateReadyIfNewer(data: unknown) {
  const running = app.getVersion()
  const update = decideSecondInstanceUpdate(data, running)
  if (!update || isUpdateDialogOpen) return
  console.log(
    `[Main] Yeni sürüm açıldı (${update.newVersion}, ${update.execPath ?? 'yol bilinmiyor'}); ` +
      `çalışan eski sürüm ${running} (${process.execPath}).`,
  )
  isUpdateDialogOpen = true
  try {
    const options = updateReadyDialogOptions(update.newVersion, running)
    const window = getMainWindow()
    const { response } = await (window ? dialog.showMessageBox(window, options) : dialog.showMessageBox(options))
    if (shouldQuitForUpdate(response)) quitApp()
    if (!host.isQuitting) refocusMainWindow()
  } catch (error) {
    console.error('[Main] Güncelleme diyaloğu gösterilemedi (devam ediliyor):', error)
  }
  isUpdateDialogOpen = false
}
