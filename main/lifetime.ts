import { app } from 'electron'
import { host } from './hostState'
import { stopPowerSaveBlocker } from './keepAwake'
import { HIDDEN_LAUNCH_ARG } from './launchRules'
import { stopLocalServer } from './localServer'
import { showMainWindow } from './mainWindow'

/** The one real quit of the program's own commands. */
export function quitApp() {
  host.isQuitting = true
  app.quit()
}

export function watchLifetime() {
  app.on('second-instance', (_event, argv) => {
    // The computer's own start at login came late: nothing may show up unasked.
    if (argv.includes(HIDDEN_LAUNCH_ARG)) return
    showMainWindow()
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
  // Elsewhere than on macOS the main window's end has quit already.
  app.on('window-all-closed', stopLocalServer)
}
