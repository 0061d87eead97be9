/*
 * Hides a window at once, except a full-screen one on macOS, which is first told to leave full
 * screen. After that the event or the timer hides it, whichever comes first, and cancels the
 * other.
 */
import type { BrowserWindow } from 'electron'
import { attempt } from '../attempt'

const FULLSCREEN_HIDE_FALLBACK_MS = 1500

type HideableWindow = Pick<BrowserWindow, 'hide' | 'isDestroyed' | 'isFullScreen' | 'setFullScreen'> &
  Pick<NodeJS.EventEmitter, 'once' | 'removeListener'>

const pendingFullScreenHide = new WeakSet<HideableWindow>()

export function hideMainWindowToTray(window: HideableWindow, platform = process.platform) {
  attempt('Pencere gizlenemedi', () => {
    if (platform === 'darwin' && window.isFullScreen()) hideAfterFullScreen(window)
    else window.hide()
  })
}

/** Hidden at once, a full-screen window would leave its own desktop behind as a black screen. */
function hideAfterFullScreen(window: HideableWindow) {
  if (pendingFullScreenHide.has(window)) return
  pendingFullScreenHide.add(window)
  const hide = () => {
    clearTimeout(fallback)
    window.removeListener('leave-full-screen', hide)
    pendingFullScreenHide.delete(window)
    // The window may have been closed during the wait, and calls on a destroyed window throw.
    if (!window.isDestroyed()) window.hide()
  }
  const fallback = setTimeout(hide, FULLSCREEN_HIDE_FALLBACK_MS)
  // Attached before the request below, so the event can't be missed.
  window.once('leave-full-screen', hide)
  window.setFullScreen(false)
}
