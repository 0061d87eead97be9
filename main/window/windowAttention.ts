import { app, type BrowserWindow } from 'electron'
import { attempt } from '../attempt'
import { getMainWindow, host } from '../hostState'
import { sendToPage } from '../sendToPage'

export const isWindowVisibleToUser = (window: BrowserWindow) => window.isVisible() && !window.isMinimized()

/**
 * The page can't see this by itself: its own `visibilityState` never changes, because its timers and its alarm must go
 * on while it is hidden.
 */
export function sendWindowVisibility() {
  const window = getMainWindow()
  if (window) sendToPage('onWindowVisibilityChange', isWindowVisibleToUser(window))
}

/** Draws the eye to a new order without taking the keyboard from the program that the cashier types in. */
export function requestWindowAttention(reveal: boolean) {
  const window = getMainWindow()
  if (!window) return
  attempt('Dikkat çekme başarısız', () => {
    if (reveal && canRevealQuietly(window)) window.showInactive()
    if (window.isFocused()) return
    window.flashFrame(true)
    if (process.platform !== 'darwin' || !app.dock) return
    if (host.dockBounceId !== -1) app.dock.cancelBounce(host.dockBounceId)
    host.dockBounceId = app.dock.bounce('critical')
  })
}

/** On macOS restoring a minimised window would activate the program. */
const canRevealQuietly = (window: BrowserWindow) =>
  process.platform === 'darwin' ? !window.isVisible() && !window.isMinimized() : !isWindowVisibleToUser(window)

export function stopWindowAttention(window: BrowserWindow) {
  attempt('Dikkat çekme durdurulamadı', () => {
    window.flashFrame(false)
    if (host.dockBounceId !== -1) app.dock?.cancelBounce(host.dockBounceId)
  })
  host.dockBounceId = -1
}
